// One thing that the draftsman can research, as it is at this moment.
#pragma once

#include "objects/factories/factory_base_recipe_data.h"

namespace wrenholt {

class FactoryDraftsman;

struct DraftsmanFactoryBaseRecipeData : FactoryBaseRecipeData {
    using FactoryBaseRecipeData::FactoryBaseRecipeData;

    tessel::Handle<FactoryDraftsman> factory;
    bool isFactoryLevelEnough = false;
};

}  // namespace wrenholt

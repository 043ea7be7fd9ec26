// One thing that a research takes. Beside goods that may be something that must stand on the estate, or a
// task, of which it shows how many goals are reached.
#pragma once

#include "objects/factories/windows/factory_ingredient_item_icon.h"

namespace wrenholt {

class DraftsmanIngredientItemIcon : public FactoryIngredientItemIcon {
public:
    static constexpr std::string_view ITEM_TYPE_TASK = "task", ITEM_TYPE_FIELD = "field";
    static constexpr float IMAGE_WIDTH = 97, IMAGE_HEIGHT = 97, GOAL_IMAGE_WIDTH = 40, GOAL_IMAGE_HEIGHT = 40;

    DraftsmanIngredientItemIcon()
        : FactoryIngredientItemIcon("windows/DraftsmanIngredientItemIcon.json",
                                    "DraftsmanIngredientItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;

    void showTask();
    void onHelpHandler();

    ImageItem characterImageItem_, goalImageItem_;
};

}  // namespace wrenholt

// For windows whose rewards shall fly out of the places where they show them:
//
//     action.clientParams = DropHelper::completeVisualParams(rewardIcons);
#pragma once

#include "core/data/parameters_collection.h"
#include "display/objects/ijx_object.h"
#include "economy/drops/drop_params.h"

namespace wrenholt {

struct DropHelper {
    // Over the screen from one view to another, all at once, and costs too. What is left out is the usual.
    static DropParams getWindowVisualParams(const Ref<IJXObject>& from, const Ref<IJXObject>& to = nullptr,
                                            std::optional<Size> startSize = {},
                                            std::optional<Size> endSize = {});

    // What these icons say of themselves, by their items' ids. Of two with the same item the last counts.
    template <class Icons>
    static ParametersCollection completeVisualParams(const Icons& objectsIcons) {
        ParametersCollection all;
        for (const auto& icon : objectsIcons)
            for (const auto& [itemId, params] : icon->getVisualParams())
                all.set(itemId, params);
        return all;
    }

    // As definitions name it.
    static DropParams::DropIconType getDrop3dIconTypeFromString(std::string_view dropIconType) {
        return dropIconType == "icon3dType2" ? DropParams::icon3dType2 : DropParams::icon3dStandart;
    }
};

}  // namespace wrenholt

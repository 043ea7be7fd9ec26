/*
 * Builds the parameters for rewards that leave a window, reading the points from the views'
 * places.
 */
#include "economy/drops/drop_helper.h"

namespace wrenholt {

DropParams DropHelper::getWindowVisualParams(const Ref<IJXObject>& from, const Ref<IJXObject>& to,
                                             std::optional<Size> startSize, std::optional<Size> endSize) {
    // A null view gives no point, so the drop falls back on its usual start or on the item's
    // counter.
    const auto placeOf = [](const Ref<IJXObject>& view) {
        return view ? std::optional(view->getWorldPosition()) : std::nullopt;
    };
    return {.startPoint = placeOf(from),
            .endPoint = placeOf(to),
            .startSize = startSize,
            .endSize = endSize,
            .screenDrop = true,
            .visualizeNegative = true,
            .simulataneousDrop = true};
}

}  // namespace wrenholt

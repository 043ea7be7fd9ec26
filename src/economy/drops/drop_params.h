// How a drop flies from where it was won to its counter on the screen.
// TODO(economy/drops): its way, sizes and transparency
#pragma once

namespace wrenholt {

struct DropParams {
    enum DropIconType {
        icon2dStandart,
        icon2dType2,
        icon2dType3,
        icon2dType4,
        icon2dType5,
        icon3dTypeUndefined,
        icon3dStandart,
        icon3dType2
    };

    // In seconds; -1 for the usual
    float duration = -1;
    float dropDelay = -1;
    DropIconType iconType = icon2dStandart;
    DropIconType icon3dType = icon3dStandart;

    bool operator==(const DropParams&) const = default;
};

}  // namespace wrenholt

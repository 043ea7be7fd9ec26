/*
 * Fills in the parameters for a picture that rises straight up with its number on the left.
 */
#include "economy/drops/drop_params.h"

#include "tessel/ui/canvas.h"

namespace wrenholt {

DropParams DropParams::rising(const Vec3& start, float height) {
    // The point is in pixels but the height in units, hence the factor: 100 units at a scale of 2
    // are 200 pixels. Splitting is off, so one picture carries the whole number.
    return {.startPoint = start,
            .endPoint = start + Vec3(0, height * tessel::Canvas::main()->scaleFactor(), 0),
            .startSize = Size{50, 50},
            .endSize = Size{50, 50},
            .startCorrectionY = 5,
            .startCorrectionX = -45,
            .screenDrop = true,
            .visualizeNegative = true,
            .duration = 0.4f,
            .dropDelay = 0,
            .needSplitDrop = false,
            .iconType = icon2dType4};
}

}  // namespace wrenholt

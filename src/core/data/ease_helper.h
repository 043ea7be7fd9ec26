// Curves between two values, for a share of the way from 0 to 1.
#pragma once

#include <cmath>

#include "core/data/math_helper.h"

namespace wrenholt {

class EaseHelper {
public:
    // The share itself: how far `current` is on the way. Not held within 0 and 1.
    static float getPercent(float min, float max, float current) { return (current - min) / (max - min); }

    static float easeLinear(float start, float end, float percent) {
        return MathHelper::Lerp(start, end, percent);
    }
    static float easeOutQuad(float start, float end, float percent) {
        return start - (end - start) * percent * (percent - 2);
    }
    static float easeOutExpo(float start, float end, float percent) {
        return (end - start) * (1 - std::exp2(-10 * percent)) + start;
    }
};

}  // namespace wrenholt

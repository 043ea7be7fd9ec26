// Sizes and places on screens of any density.
#pragma once

#include "tessel/math/vector.h"

namespace wrenholt {

class ScreenHelper {
public:
    static constexpr int MEDIUM_SCREEN_DPI_VALUE = 160;

    // How dense the screen is, compared to a usual one.
    static float dpiFactor();
    // Grows on a dense screen and never shrinks.
    static float getDpiValue(float value);
    // From units of the interface to pixels.
    static float getScaledValue(float value);
    static float getScaledDpiValue(float value) { return getScaledValue(getDpiValue(value)); }

    // In pixels, edges included.
    static bool isOnScreen(const tessel::Vec2& place);
    static bool isInLeftScreenPart(float x);
};

}  // namespace wrenholt

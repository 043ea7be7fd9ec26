// A screen without a window, with a real OpenGL context, for whatever draws:
//
//     OffscreenScreen screen(640, 360);
//     ... draw ...
//     Bitmap picture = screen.picture();
#pragma once

#include "tessel/platform/screen.h"

namespace tessel {

struct OffscreenScreen : Screen {
    explicit OffscreenScreen(int width = 256, int height = 256) : Screen({"test", width, height, true}) {}
};

}  // namespace tessel

// Everything that drawing needs, and a look at single pixels of the result:
//
//     Stage stage;
//     ... draw ...
//     EXPECT_EQ(stage.pixel(50, 50), 0xFF0000);
#pragma once

#include "support/offscreen_screen.h"
#include "tessel/base/clock.h"
#include "tessel/gfx/draw_list.h"
#include "tessel/gfx/shader.h"

namespace tessel {

struct Stage {
    explicit Stage(int width = 100, int height = 100) : screen(width, height) {
        startPicture(screen.size(), colorFrom(0));
    }

    // 0xRRGGBB of what was drawn, from the lower left.
    uint32_t pixel(int x, int y) {
        const Bitmap picture = screen.picture();
        const uint32_t color = picture.pixels[static_cast<size_t>(y) * picture.width + x];
        return (color & 0xFF) << 16 | (color & 0xFF00) | (color >> 16 & 0xFF);
    }

    Clock clock;
    OffscreenScreen screen;
    Shaders shaders;
};

}  // namespace tessel

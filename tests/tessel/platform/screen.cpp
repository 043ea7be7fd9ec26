/*
 * Draws plain colours into an offscreen screen and reads them back, to check that resizing takes
 * effect at once, that textures outlive it and that screens can be made one after another.
 */
#include "tessel/platform/screen.h"

#include <epoxy/gl.h>
#include <gtest/gtest.h>

#include "support/offscreen_screen.h"

namespace tessel {
namespace {

void fill(const Color& color) {
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

uint32_t upperRight(const Bitmap& picture) {
    return picture.pixels.back();
}

TEST(Screen, drawsAtItsNewSizeRightAfterAResize) {
    OffscreenScreen screen(40, 30);
    unsigned texture;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    int widthAtEvent = 0;
    screen.resized.add([&] { widthAtEvent = screen.width(); });

    screen.resize(300, 200);
    EXPECT_EQ(widthAtEvent, 300);
    EXPECT_TRUE(glIsTexture(texture)) << "what was uploaded must survive";
    glViewport(0, 0, 300, 200);
    fill({1, 0, 0, 0});
    screen.show();

    Bitmap picture = screen.picture();
    EXPECT_EQ(picture.width, 300);
    EXPECT_EQ(picture.height, 200);
    // Pixels hold alpha in the top byte and red in the lowest. The clear wrote alpha 0, yet the
    // picture has to come back opaque.
    EXPECT_EQ(upperRight(picture), 0xFF0000FF);
}

TEST(Screen, canBeStartedAndEndedManyTimes) {
    for (int i = 0; i < 3; i++) {
        OffscreenScreen screen(16, 16);
        fill({0, 1, 0, 1});
        EXPECT_EQ(upperRight(screen.picture()), 0xFF00FF00);
    }
}

}  // namespace
}  // namespace tessel

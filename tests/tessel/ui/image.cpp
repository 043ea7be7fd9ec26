#include "tessel/ui/image.h"

#include "ui_test.h"

namespace tessel {
namespace {

using ImageTest = UiTest;

// A picture of 100 pixels, of which 20 on each side keep their size: what of it is seen at the inner edges.
TEST_F(ImageTest, isStretchedInItsMiddleButNeverSqueezedThere) {
    const auto sprite = std::make_shared<Sprite>(
        Sprite{.texture = std::make_shared<Texture>("button", Bitmap::filled(100, 100, {})),
               .rect = {Vec2(0), Vec2(100)},
               .border = Vec4(20)});
    const struct {
        float width, left, right;  // of the place, and where its inner edges lie
        float leftPixel, rightPixel;
    } cases[] = {{200, 20, 180, 20, 80}, {60, 30, 30, 30, 70}, {20, 10, 10, 20, 80}};
    for (const auto& expected : cases) {
        Element& element = addPicture("button", canvas.object(), {0, 0}, {expected.width, 100});
        Image& image = *element.object().get<Image>();
        image.setSprite(sprite);
        image.setType(Image::Type::sliced);
        const auto& corners = image.mesh().vertices;
        const float start = element.rect().position.x;
        EXPECT_FLOAT_EQ(corners[1].position.x - start, expected.left);
        EXPECT_FLOAT_EQ(corners[2].position.x - start, expected.right);
        EXPECT_FLOAT_EQ(corners[1].uv.x * 100, expected.leftPixel);
        EXPECT_FLOAT_EQ(corners[2].uv.x * 100, expected.rightPixel);
    }
}

}  // namespace
}  // namespace tessel

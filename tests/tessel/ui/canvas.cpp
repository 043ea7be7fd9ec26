/*
 * Checks how a canvas fits its window and how it draws, skips and batches its elements. The
 * evidence is pixels read back from an offscreen screen, the painter's number of calls and the
 * number of heap allocations. For the last, the global operators new and delete are replaced,
 * which affects the whole program this is linked into. The drawing tests build a tree of elements,
 * draw it and look at points given by their distance from the centre.
 */
#include "tessel/ui/canvas.h"

#include <cstdlib>
#include <new>

#include "support/offscreen_screen.h"
#include "tessel/base/clock.h"
#include "tessel/gfx/draw_list.h"
#include "tessel/ui/effects.h"
#include "tessel/ui/mask.h"
#include "ui_test.h"

// Counts what the thread takes from the heap, for the frame that must take nothing.
static thread_local int allocations = 0;

// The plain operator new below goes through this one, so each allocation is counted once. A size
// of zero becomes one byte because malloc(0) may return null, which would look like a failure.
void* operator new(size_t size, const std::nothrow_t&) noexcept {
    allocations++;
    return std::malloc(size ? size : 1);
}
void* operator new(size_t size) {
    if (void* memory = operator new(size, std::nothrow)) return memory;
    throw std::bad_alloc();
}
// Memory from the operators above comes from malloc, so both forms of delete must hand it to free.
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}

namespace tessel {
namespace {

TEST_F(UiTest, theCanvasFitsItsReferenceIntoEveryWindow) {
    canvas.setReference({1920, 1080});
    struct Case {
        Vec2 screen;
        float factor;
        Vec2 size;
    };
    // The factor is the smaller of the two ratios between screen and reference, and the size is
    // the screen divided by it. For 960 x 1080 the ratios are 0.5 and 1, so the factor is 0.5 and
    // the size 1920 x 2160.
    const Case cases[] = {
        {{1920, 1080}, 1, {1920, 1080}},
        {{2340, 1080}, 1, {2340, 1080}},
        {{960, 1080}, 0.5f, {1920, 2160}},
        {{3840, 2160}, 2, {1920, 1080}},
    };
    const Element& root = *Element::find(canvas.object());
    Element& layer = add("layer", canvas.object(), {}, Vec2(0));
    Element& icon = add("icon", layer.object(), {100, -50}, Vec2(10));
    for (const Case& one : cases) {
        canvas.setScreen(one.screen);
        EXPECT_EQ(canvas.scaleFactor(), one.factor);
        EXPECT_EQ(root.size(), one.size);
        // Positions count from the centre of the screen in canvas units. At 960 x 1080 the icon
        // stands at (480, 540) + 0.5 * (100, -50) = (530, 515).
        EXPECT_EQ(Vec2(icon.object().transform().worldPosition()),
                  one.screen / 2.0f + one.factor * Vec2(100, -50));
    }
    canvas.setScreen(Vec2(0));  // minimised
    // A screen without size leaves the last layout in place.
    EXPECT_EQ(root.size(), Vec2(1920, 1080));
    // The canvas alone decides the size of its root, so a size set from outside doesn't last.
    Element::find(canvas.object())->setSize(Vec2(0));
    EXPECT_EQ(root.size(), Vec2(1920, 1080));
}

struct CanvasTest : UiTest {
    static constexpr uint32_t black = 0xFF000000;

    Clock clock;
    OffscreenScreen screen{1000, 500};
    Shaders shaders;
    Painter painter;

    void draw() {
        startPicture(screen.size(), colorFrom(0x000000));
        canvas.draw(painter);
    }
    // The centre of the 1000 x 500 screen is pixel (500, 250), so (-340, 0) reads column 160 of
    // row 250. Red is the lowest byte of a pixel, so an area of 0xFF0000 reads as 0xFF0000FF.
    static uint32_t at(const Bitmap& picture, const Vec2& fromCenter) {
        const Vec2 pixel = fromCenter + Vec2(500, 250);
        return picture.pixels[static_cast<size_t>(pixel.y) * picture.width + static_cast<size_t>(pixel.x)];
    }
    Element& addArea(std::string name, Object& parent, const Vec2& position, const Vec2& size, uint32_t rgb) {
        Element& area = addPicture(std::move(name), parent, position, size);
        area.graphic()->setColor(colorFrom(rgb));
        return area;
    }
};

TEST_F(CanvasTest, drawsTheTreeInItsOrderWithFadesAndClips) {
    // A texture whose left half is transparent.
    Bitmap half = Bitmap::filled(64, 64, Color{1, 1, 1, 1});
    // Clears the alpha of the first 32 pixels in each row of 64.
    for (int y = 0; y < 64; y++)
        std::fill_n(half.pixels.begin() + y * 64, 32, 0x00FFFFFFu);
    const auto sprite = Sprite::whole(std::make_shared<Texture>("half", half, Wrap::clamp));

    Object& root = canvas.object();
    // The two overlap between x -300 and -250, where the later sibling must win.
    addArea("lower", root, {-300, 0}, Vec2(100), 0xFF0000);
    addArea("upper", root, {-250, 0}, Vec2(100), 0x00FF00);
    // White at half alpha over black gives 127.5 of 255, hence the 128 give or take 1 at the end.
    Element& faded = addArea("faded", root, {-300, 150}, Vec2(100), 0xFFFFFF);
    faded.object().add<Group>().setAlpha(0.5f);

    Element& emblem = addPicture("emblem", root, {0, 0}, Vec2(100));
    emblem.object().get<Image>()->setSprite(sprite);
    // The emblem itself is drawn with no colour, yet its mask must still take its shape from the
    // sprite. So the flag shows only from x 0 to 50, the opaque half.
    emblem.graphic()->setColor({0, 0, 0, 0});
    emblem.object().add<Mask>();
    addArea("flag", emblem.object(), {}, Vec2(200), 0x0000FF);

    Element& list = add("list", root, {300, 0}, Vec2(100));
    list.object().add<Mask>(Mask::Shape::rectangle);
    addArea("row", list.object(), {}, {50, 400}, 0xFFFF00);
    Element& turned = add("turned", root, {300, 170}, Vec2(100));
    turned.object().add<Mask>(Mask::Shape::rectangle);
    // Turned by 45 degrees, the square reaches 50 * 1.414 = 70.7 from its centre along the axes.
    // (300, 235) is 65 above the centre and inside. (340, 210) is 40 off in both directions, which
    // an unturned clip would let through, but 40 + 40 is more than 70.7.
    turned.object().transform().setRotation({0, 0, 45});
    addArea("below it", turned.object(), {}, Vec2(300), 0xFFFF00);

    draw();
    const Bitmap picture = screen.picture();
    const std::tuple<const char*, Vec2, uint32_t> cases[] = {
        {"lower", {-340, 0}, 0xFF0000FF},
        {"upper covers it", {-290, 0}, 0xFF00FF00},
        {"emblem, opaque half", {25, 0}, 0xFFFF0000},
        {"emblem, transparent half", {-25, 0}, black},
        {"beside the emblem", {60, 0}, black},
        {"row in the list", {300, 40}, 0xFF00FFFF},
        {"row above the list", {300, 60}, black},
        {"corner of the turned clip", {300, 235}, 0xFF00FFFF},
        {"beside that corner", {340, 210}, black},
    };
    for (const auto& [what, place, expected] : cases)
        EXPECT_EQ(at(picture, place), expected) << what;
    EXPECT_NEAR(at(picture, {-300, 150}) & 0xFF, 128, 1);
}

TEST_F(CanvasTest, twoHundredMovingPicturesTakeOneCallAndNoMemory) {
    std::vector<Transform*> pieces;
    for (int i = 0; i < 200; i++) {
        Element& piece = addArea("piece", canvas.object(), {i * 4 - 400, 0}, Vec2(20), i * 1000);
        piece.object().add<Group>().setAlpha(0.5f + i * 0.002f);
        pieces.push_back(&piece.object().transform());
    }
    // Every step turns all the pieces and moves the pointer, so the count covers the pointer's
    // update as well as the drawing.
    auto step = [&](float angle) {
        for (Transform* piece : pieces)
            piece->setRotation({0, 0, angle});
        input.feedPointer({500 + angle, 250});
        pointer.update(1 / 60.0f);
        canvas.draw(painter);
    };
    // The first frames may still take memory for buffers that later ones use again, so the count
    // starts only after them.
    for (int i = 0; i < 5; i++)
        step(i);
    allocations = 0;
    step(10);
    EXPECT_EQ(allocations, 0);
    EXPECT_EQ(painter.calls(), 1);
}

// What is hidden, far off or clipped away isn't even built, and shows as soon as that ends.
TEST_F(CanvasTest, skipsWhatCantBeSeen) {
    // Counts its own builds. The counter is mutable because build is const.
    struct Counted : Graphic {
        std::shared_ptr<Texture> texture() const override { return nullptr; }
        std::shared_ptr<Component> copy() const override { return std::make_shared<Counted>(*this); }
        void build(FlatMesh& mesh) const override {
            built++;
            mesh.addRect(element().rect(), {Vec2(0), Vec2(1)}, color());
        }
        mutable int built = 0;
    };
    Element& panel = add("panel", canvas.object(), {}, Vec2(300));
    Group& group = panel.object().add<Group>();
    group.setAlpha(0);
    group.setBlocks(false);
    Counted& text = add("text", panel.object(), {}, Vec2(100)).object().add<Counted>();
    auto lit = [&] {
        draw();
        return at(screen.picture(), {}) == 0xFFFFFFFF;
    };
    // Even when a rebuild is asked for, a graphic faded out by its group must wait until it can be
    // seen.
    text.rebuild();
    EXPECT_FALSE(lit());
    EXPECT_EQ(text.built, 0);
    group.setAlpha(1);
    EXPECT_TRUE(lit());

    Transform& place = panel.object().transform();
    place.setPosition({-10000, -10000, 0});
    EXPECT_FALSE(lit());
    place.setPosition(Vec3(0));
    EXPECT_TRUE(lit());
    // Here the text alone is far off, while its parent stays in sight.
    text.object().transform().setPosition({5000, 0, 0});
    EXPECT_FALSE(lit());
    text.object().transform().setPosition(Vec3(0));
    EXPECT_TRUE(lit());
    panel.object().setActive(false);
    EXPECT_FALSE(lit());
    // Moved while inactive, the text must show at its new place without a further build. It is 100
    // wide, so it still covers the centre after moving by 10.
    text.object().transform().setPosition(Vec3(10, 0, 0));
    panel.object().setActive(true);
    EXPECT_TRUE(lit());
    // One build serves all the draws above: fading, moving and switching off and on don't cause
    // another.
    EXPECT_EQ(text.built, 1);
}

}  // namespace
}  // namespace tessel

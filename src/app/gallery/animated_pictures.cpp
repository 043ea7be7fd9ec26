// Animated pictures as layouts have them, at rest and in motion, and in all that happens to a picture in a
// window. Behind the last ones stands a house of the estate, with a bird of its own.
#include "app/gallery/gallery.h"
#include "app/pieces.h"
#include "display/views/tessel_animated_image_jx_object.h"
#include "tessel/ui/canvas.h"
#include "tessel/ui/mask.h"
#include "ui/windows/gui_build_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Shows eight ways to treat an animated picture, one in each cell of a page, and below them two
// hens over a placed house. The layout serves as a stock of templates: BirdsPage fetches a child
// by name, clones it and puts the clone into a cell, so one hen can appear many times. The
// BirdsPage itself lives only while show() runs in the callback of loadGuiView, so nothing that
// lasts longer may refer to it.
constexpr const char* birdsLayout = R"({"childs": [
    {"resourceName": "Hen", "type": "skeletonGraphic", "assetFile": "chicken.fbx",
     "scale": "160:160:160", "rotation": "-20:0:0"},
    {"resourceName": "BrownHen", "type": "skeletonGraphic", "assetFile": "chicken_brown.fbx",
     "scale": "160:160:160", "rotation": "-20:0:0"},
    {"resourceName": "Medal", "type": "image", "assetFile": "/gui/controls/round_close_button.png",
     "width": 200, "height": 200, "mask": true, "childs": [
        {"type": "image", "assetFile": "/gui/controls/plain.png", "color": "#8FBF5A", "width": 200, "height": 200},
        {"resourceName": "HenOfMedal", "type": "skeletonGraphic", "assetFile": "chicken.fbx",
         "x": -40, "y": -170, "scale": "250:250:250", "rotation": "-20:0:0"}]}
]})";

class BirdsPage {
public:
    explicit BirdsPage(const Ref<IJXObject>& birds) : birds_(birds) {}

    // Each call of addCell takes the next free place, so the order of the calls here is the order
    // on the page.
    void show() {
        addBird(addCell("at rest"), "Hen");
        play(addBird(addCell("looks"), "Hen"), "idle_look");
        play(addBird(addCell("eats"), "BrownHen"), "eat");
        play(addBird(addCell("runs"), "Hen"), "run");

        Object& faded = addCell("half faded");
        // Written before the hen is added, so that the half transparent hen has something to show
        // through.
        write(faded, "what lies behind", {0, 0}, {420, 40}, 34);
        const Ref<IJXObject> ghost = addBird(faded, "Hen");
        play(ghost, "idle");
        ghost->setAlpha(0.5f);

        const Ref<IJXObject> medal = birds_->getChild("Medal")->clone();
        addCell("in a mask").addChild(medal->object());
        // The hen is looked up in the cloned medal. Asked of birds_, the same name would lead to
        // the template, which stands in no cell.
        play(medal->getChild("HenOfMedal"), "idle_look");

        Object& among = addCell("among others");
        addButton(among, {0, 40});
        play(addBird(among, "Hen", {-60, ground}), "run");
        play(addBird(among, "BrownHen", {40, ground - 20}), "run");
        addButton(among, {0, -110});

        Object& sizes = addCell("small and large");
        // The large hen outgrows its cell, so the mask cuts it at the edges.
        sizes.add<Mask>(Mask::Shape::rectangle);
        play(addBird(sizes, "Hen", {60, -240}, 2.2f), "eat");
        play(addBird(sizes, "BrownHen", {-120, ground}, 0.3f), "idle");

        lookAtSamples();
        place("buildings/cottage/cottage", groundAt({0, -420}), 180);
        place("animals/chicken/chicken", groundAt({-220, -460}));
        // Unlike a cell, this parent has no image, which would cover the house.
        Object& estate = element(Canvas::main()->object(), "over the estate", {60, -360}, Vec2(0));
        play(addBird(estate, "Hen", {-60, ground}), "run");
        play(addBird(estate, "BrownHen", {60, ground}), "run");
    }

private:
    static constexpr int columns = 4;
    static constexpr Vec2 cell{460, 340};
    static constexpr float ground = -80;

    Object& addCell(const std::string& name) {
        const int number = cells_++;
        // Both number % columns and number / columns are whole numbers. Cell 5 is in column 1 of
        // the second row: x is (1 - 1.5) * 460 = -230, and y is (1 - 1) * 340 = 0.
        const Vec2 place(static_cast<float>(number % columns) - (columns - 1) / 2.0f, 1 - number / columns);
        Object& panel = element(Canvas::main()->object(), name, place * cell, cell - Vec2(20));
        panel.add<Image>().setColor({1, 0.97f, 0.88f, 1});
        write(panel, name, {0, 130}, {420, 40}, 28);
        return panel;
    }

    Ref<IJXObject> addBird(Object& parent, const char* name, const Vec2& place = {0, ground},
                           float size = 1) {
        const Ref<IJXObject> bird = birds_->getChild(name)->clone();
        parent.addChild(bird->object());
        bird->setPosition(place.x, place.y);
        // Multiplies the scale of the layout instead of replacing it: 160 becomes 352 at size 2.2
        // and 48 at 0.3.
        bird->setScale(bird->getScale() * size);
        return bird;
    }

    static void addButton(Object& parent, const Vec2& place) {
        element(parent, "button", place, {260, 76})
            .add<Image>(spriteOf("normal_green_button_wren_embed"))
            .setType(Image::Type::sliced);
    }

    static void play(const Ref<IJXObject>& bird, const char* animation) {
        bird.as<TesselAnimatedImageJXObject>()->playAnimation(animation, 0,
                                                              TesselAnimatedImageJXObject::Loop::yes);
    }

    Ref<IJXObject> birds_;
    int cells_ = 0;
};

}  // namespace

void showAnimatedPictures() {
    GuiBuildManager::instance().loadGuiView("birds", Json::parse(birdsLayout),
                                            [](const Ref<IJXObject>& birds) { BirdsPage(birds).show(); });
}

}  // namespace wrenholt

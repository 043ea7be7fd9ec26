// A small scene with one of everything that the engine draws: a place to see at a glance whether models,
// water, shadows, particles, pictures, lists, fields and all scripts look as they should.
#include "app/gallery/gallery.h"
#include "app/pieces.h"
#include "core/startup/game_context.h"
#include "tessel/assets/resources.h"
#include "tessel/font/arabic.h"
#include "tessel/scene/camera.h"
#include "tessel/scene/clips.h"
#include "tessel/scene/particles.h"
#include "tessel/ui/image.h"
#include "tessel/ui/input_field.h"
#include "tessel/ui/mask.h"
#include "tessel/ui/scroll_view.h"

namespace wrenholt {

using namespace tessel;

namespace {

// The eye stands above and behind the scene. With a tilt of 30 degrees, a height of 19 reaches 19
// / tan 30, about 33 units along the ground, and the origin lies 24 * sqrt 2, about 34 units away,
// so the scene has to stay around the origin.
void placeCamera() {
    Transform& eye = Camera::main()->object().transform();
    eye.setPosition({-24, 19, -24});
    eye.setRotation({30, 45, 0});
}

void buildEstate() {
    // The ground comes before everything that lies on it.
    Object& ground = place("world/meadow/meadow", {0, -0.02f, 0});
    // A model may have several renderers, each with several materials. All of them get the same
    // queue, or parts of the ground would be sorted differently from the rest.
    for (Renderer* renderer : ground.getAllBelow<Renderer>())
        for (const auto& material : renderer->copyMaterials())
            material->setQueue(2900);
    place("buildings/cottage/cottage", {2, 0, 3}, 180);
    place("wild_objects/linden/linden", {-4, 0, 4});
    place("wild_objects/linden/linden", {6, 0, 5}, 70);
    // One bed for each stage of growth, at x = -4, -2, 0 and 2. The limit of the loop has to match
    // the number of stages.
    for (int i = 0; i < 4; i++) {
        const Vec3 bed(-4 + 2.0f * i, 0, -3);
        const char* stages[] = {"wheat_1_1", "wheat_1_2", "wheat_1_3", "wheat_2"};
        place("crops/garden_bed/garden_bed", bed);
        place(std::string("crops/wheat/") + stages[i], bed);
    }
    place("animals/chicken/chicken", {-1, 0, -0.5f}, 130).get<ClipPlayer>()->play("walk");
    place("animals/chicken/chicken_brown", {0.8f, 0, -1}, 200);
    for (int i = 0; i < 5; i++)
        place("decor/fence/fence_1", {-6, 0, -3 + 1.0f * i}, 90);
    Object& dust = place("effects/dust/dust", {4, 0, 0});
    if (auto* particles = dust.get<Particles>()) particles->play();
}

void buildSea() {
    const auto sea =
        std::make_shared<Material>(Shaders::instance().find("Nimbrel Works/Unlit/OceanWater"), "sea");
    sea->set("_MainTex", textureOf("sea"));
    sea->setTiling("_MainTex", Vec2(30));
    sea->set("_NormalMap", textureOf("water_norm"));
    Object& object = Object::make("sea");
    object.add<MeshRenderer>(planeMesh(200, 200), MaterialList{sea});
    // Lower than the ground at -0.02, so the water does not cover the meadow. The boat shares this
    // height.
    object.transform().setPosition({0, -0.4f, 0});

    const Handle<Object> boat = place("buildings/boat/boat", {-12, -0.4f, -6}, 200);
    // The listener outlives this function, so it holds the boat by value.
    GameContext::framesListener->add([boat](float) {
        // The angles come from the clock and not from summed frame steps, so they cannot drift.
        // Pitch swings by 2 degrees in about 4.8 seconds, roll by 3 in about 6.3. The heading of
        // 200 is repeated because the rotation is set as a whole.
        const auto time = static_cast<float>(Clock::instance().seconds());
        boat->transform().setRotation({2 * std::sin(time * 1.3f), 200, 3 * std::sin(time)});
    });
}

void buildPanel() {
    Object& panel = element(Canvas::main()->object(), "panel", {560, 0}, {680, 940});
    panel.add<Image>(spriteOf("window_wood_bg_01_wren_embed")).setType(Image::Type::sliced);

    write(panel, "Good morning, Wrenholt!", {0, 390}, {600, 60}, 46, "Tahoma-Bold-Ex");
    write(panel, "Доброе утро, усадьба!", {0, 330}, {600, 50}, 34);
    write(panel, "おはようございます、農園へようこそ", {0, 280}, {600, 50}, 34);
    write(panel, shapeArabic("صبح بخیر، به مزرعه خوش آمدید", Digits::asWritten), {0, 230}, {600, 50}, 34);

    Object& frame = element(panel, "field", {0, 150}, {560, 72});
    frame.add<Image>(spriteOf("bg_load_bar_back")).setType(Image::Type::sliced);
    Text& typed = write(frame, "Type here", {0, 0}, {500, 50}, 32);
    typed.setColor({1, 0.97f, 0.88f, 1});
    typed.object().setName("typed");
    typed.object().add<InputField>();

    Object& list = element(panel, "list", {0, -160}, {580, 480});
    list.add<Image>().setColor({1, 0.95f, 0.82f, 1});
    list.add<Mask>(Mask::Shape::rectangle);
    // Thirty rows at 84 units each make 2520, far more than the 480 of the list, so there is
    // something to scroll and to clip.
    Object& rows = element(list, "rows", {0, 0}, {580, 30 * 84});
    // Anchors and pivot sit at the top middle, so that the list begins with its first row.
    Element::of(rows).setAnchors({0.5f, 1}, {0.5f, 1});
    Element::of(rows).setPivot({0.5f, 1});
    const char* colors[] = {"green", "blue", "red", "diamond", "grey"};
    for (int i = 0; i < 30; i++) {
        // Counted from the middle of the rows: the first is at 1260 - 42 = 1218, the last at 1218
        // - 29 * 84 = -1218. A height of 76 leaves gaps of 8.
        Object& row = element(rows, "row " + std::to_string(i + 1), {0, 30 * 42 - 42 - 84.0f * i}, {540, 76});
        row.add<Image>(spriteOf(fmt::format("normal_{}_button_wren_embed", colors[i % 5])))
            .setType(Image::Type::sliced);
        write(row, row.name(), {0, 4}, {500, 50}, 34, "Tahoma-Bold-Ex").setColor({1, 0.97f, 0.88f, 1});
    }
    ScrollView& scroll = list.add<ScrollView>();
    scroll.setHorizontal(false);
    scroll.setContent(&Element::of(rows));
}

}  // namespace

void showShowcase() {
    placeCamera();
    buildSea();
    buildEstate();
    buildPanel();
}

}  // namespace wrenholt

// The home estate as a new player finds it, from as high as the game looks at it. Every three seconds the
// camera goes to another place.
#include "app/gallery/gallery.h"
#include "app/pieces.h"
#include "core/time/timer_helper.h"
#include "display/objects/tessel_3d_jx_object.h"
#include "quests/locations/location_scenery.h"
#include "tessel/assets/resources.h"
#include "tessel/scene/camera.h"
#include "tessel/scene/clips.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Without the bundled location this returns quietly, and the farm and the wood are still built,
// only with no scenery under them. What was found is copied first, so the position and the world
// shaders go to the copy and not to the shared resource.
void showScenery() {
    const auto original =
        Resources::instance().find<Object>("tilvane/embeded_by_platform/gfx/2d_models/world/home_location");
    if (!original) return;
    Object& scenery = original->copy();
    scenery.transform().setPosition({382.1f, -0.01f, 331.7f});
    LocationScenery::loadWorldShaders(scenery.add<Tessel3DJXObject>());
}

// Puts a model on the ground, at height 0. The clip is played only if the model has a ClipPlayer,
// so fences, roads and the like can go through here with the default "idle" and simply stand
// still.
Object& stand(const std::string& model, float x, float z, float yaw = 0, const char* clip = "idle") {
    Object& object = place(model, {x, 0, z}, yaw);
    if (auto* player = object.get<ClipPlayer>()) player->play(clip);
    return object;
}

void buildFarm() {
    stand("factories/farmhouse_factory/farmhouse_factory", 322, 296, 0, "work");
    stand("decor/well/well", 329, 301);
    stand("avatar/male/farmer", 331, 297, 45, "walk");
    stand("avatar/female/farmer_woman", 328, 294, 45, "work");
    stand("avatar/male/foreman", 326.5f, 298, 20, "like");
    stand("animals/chicken/chicken", 333, 299, 30);
    stand("fruit_trees/apple_tree/apple_tree_03", 321, 303);
    stand("fruit_trees/orange_tree/orange_tree_03", 324, 304);
    const char* crops[] = {"wheat", "carrot", "tomato", "corn", "lavender"};
    const char* stages[] = {"2", "1_3", "1_2", "1_1"};
    // Five columns of four beds, each column one crop and each bed in it a different stage. All of
    // it rests on whole-number division: i = 7 gives x = 332 + 1 * 2 = 334, z = 302 + 3 * 2 = 308,
    // the crop "carrot" and stages[0], which is "2". The first bed of a column takes stages[3],
    // "1_1".
    for (int i = 0; i < 20; i++) {
        const float x = 332 + i / 4 * 2, z = 302 + i % 4 * 2;
        stand("crops/garden_bed/garden_bed", x, z);
        const std::string crop = crops[i / 4];
        stand(fmt::format("crops/{0}/{0}_{1}", crop, stages[3 - i % 4]), x, z);
    }
    for (int i = 0; i < 8; i++)
        stand("decor/white_fence/white_fence_1", 327.5f + i, 291.5f);
    for (int i = 0; i < 9; i++)
        stand("decor/road/road_2", 325.5f + i, 292.5f);
    stand("decor/lamp/lamp_1", 327, 290.6f);
    stand("decor/bench/bench", 330, 290.4f, 90);
}

void buildWilderness() {
    const char* things[] = {
        "tree/tree_linden",     "fir/fir",         "grass/grass_tall",    "tree/tree_high_linden",
        "stone/stone_medium",   "birch/birch",     "flower/flower_poppy", "bush/bush_berry",
        "tree/tree_old_linden", "stump/stump_big", "grass/grass_small",   "log/log",
        "flower/flower_daisy",  "stone/stone_big", "bush/bush_green",     "tree/tree_new_linden"};
    // Scatters without chance, so the page looks the same each time. The steps 7 and 13 share no
    // factor with 54 and 50, so no place comes twice within 260 turns. The corner of the farm
    // stays free: i = 3 falls on 317.5, 303.5 and is skipped, while i = 10 falls on 312.5, 294.5
    // and stays.
    for (int i = 0; i < 260; i++) {
        const float x = 296.5f + i * 7 % 54, z = 264.5f + i * 13 % 50;
        if (x > 317 && z > 288) continue;
        stand(std::string("wild_objects/") + things[i * 5 % 16], x, z, static_cast<float>(i * 90));
    }
    for (int x = 284; x < 308; x += 8)
        for (int z = 287; z < 315; z += 8)
            stand("objects/fogs/fog8x8", x, z);
}

// Moves the eye back from the place along its own line of sight, so that the place is in the
// middle of the picture. The factor 2 belongs to the pitch of 30 degrees, whose sine is a half:
// for a height of 13.4 the eye is 26.8 away and 13.4 above the ground. Another pitch needs another
// factor.
void lookAt(const Vec2& place, float height) {
    const Vec3 angles(30, 315, 0);
    Transform& eye = Camera::main()->object().transform();
    eye.setRotation(angles);
    eye.setPosition(Vec3(place.x, 0, place.y) - transformDirection(rotationFrom(angles), {0, 0, 2 * height}));
}

}  // namespace

void showEstate() {
    showScenery();
    buildFarm();
    buildWilderness();
    // The lambda is mutable because it carries its own turn from one call to the next; the
    // remainder brings it back to the first place after the fifth.
    const auto next = [turn = 0]() mutable {
        const std::pair<Vec2, float> places[] = {{{329, 299}, 13.4f},
                                                 {{325, 296}, 24.5f},
                                                 {{372, 284}, 24.5f},
                                                 {{310, 290}, 29},
                                                 {{345, 262}, 19.5f}};
        const auto& [place, height] = places[turn++ % std::size(places)];
        lookAt(place, height);
    };
    TimerHelper::setTimeout(next, 3, 0);
    // This opening view is not among the places of the timer, so it does not come back once the
    // round has begun.
    lookAt({334, 303}, 8.2f);
}

}  // namespace wrenholt

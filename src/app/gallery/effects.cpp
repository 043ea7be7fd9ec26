// All particle effects by their names. Those that end begin again every four seconds.
#include "app/gallery/gallery.h"
#include "app/pieces.h"
#include "core/time/timer_helper.h"
#include "display/effects/visual_effects.h"
#include "tessel/scene/camera.h"
#include "tessel/scene/particles.h"

namespace wrenholt {
namespace {

using Effects = VisualEffects;

// What covers a whole location fills the page, so it has none here.
constexpr Effects::Name smallEffects[] = {Effects::DUST,
                                          Effects::FALLING_DIRT,
                                          Effects::CLICK,
                                          Effects::WILD_OBJECTS_DUST,
                                          Effects::GRASS_DUST,
                                          Effects::GRASS_PARTICLES,
                                          Effects::STONE_PARTICLES,
                                          Effects::WOOD_PARTICLES,
                                          Effects::LEAFS,
                                          Effects::LEAFS_RAND,
                                          Effects::LEAFS_KICK,
                                          Effects::LEAFS_XL,
                                          Effects::WATERING,
                                          Effects::SPLASH,
                                          Effects::SPARKS,
                                          Effects::ITEM_READY,
                                          Effects::HEARTS,
                                          Effects::EXTENSION_EFFECT,
                                          Effects::EXPANSION_OPEN,
                                          Effects::LEVEL_UP_EFFECT,
                                          Effects::BOX_OPEN,
                                          Effects::CHEST_OPEN_EFFECT,
                                          Effects::CHEST_OPEN_EFFECT_BIG,
                                          Effects::LIGHT_1,
                                          Effects::MAGIC_GREEN,
                                          Effects::BATTLE_ANIMAL_ZONE,
                                          Effects::CONFETTI_EXPLOSION_RAINBOW,
                                          Effects::CONFETTI_DIRECTIONAL_GREEN,
                                          Effects::CONFETTI_DIRECTIONAL_MAGIC,
                                          Effects::CONFETTI_DIRECTIONAL_HALLOWEEN,
                                          Effects::CONFETTI_DIRECTIONAL_PURPLE,
                                          Effects::CONFETTI_DIRECTIONAL_ROMANTIC,
                                          Effects::CONFETTI_DIRECTIONAL_RAINBOW,
                                          Effects::BUTTERFLIES,
                                          Effects::FIREFLIES_1,
                                          Effects::FIREFLIES_2,
                                          Effects::SMOKE,
                                          Effects::FIRE1,
                                          Effects::FIRE2,
                                          Effects::EXPLOSION1,
                                          Effects::VOLCANO_SMOKE,
                                          Effects::VOLCANO_FIRE_1,
                                          Effects::VOLCANO_FIRE_2,
                                          Effects::FIRE_BOTTOM,
                                          Effects::FIRE_LIGHT,
                                          Effects::FIRE_DARK,
                                          Effects::FIRE_SPARKS,
                                          Effects::FIRE_SMOKE,
                                          Effects::FIRE_THICK_SMOKE,
                                          Effects::FIRE_SPARKS_BURST,
                                          Effects::FIRE_SMOKE_WHITE};

}  // namespace

// Places each small effect in a grid with its name below it, then plays them all together, once at
// the start and again every four seconds. The grid has nine columns, and the 51 effects fill six
// rows of it. The effects stay on the page for good, and the timer relies on that.
void showEffects() {
    constexpr int columns = 9;
    // Nine columns take 1890 units and six rows 1032, which just fits a page of 1920 by 1080.
    constexpr Vec2 cell{210, 172};
    // Comes before the first effect is placed, as on the page of animated pictures.
    lookAtSamples();
    // Holds one entry for each name, even where no particles were found, because its size also
    // gives the next place in the grid. Without the empty entries, two effects would share a cell.
    std::vector<tessel::Particles*> shown;
    for (const Effects::Name name : smallEffects) {
        const auto number = static_cast<int>(shown.size());
        // The last effect, number 50, is in column 5 of the sixth row: x is (5 - 4) * 210 = 210,
        // and y is (2.5 - 5) * 172 = -430.
        const Vec2 middle = cell * Vec2(number % columns - 4, 2.5f - static_cast<float>(number / columns));
        write(tessel::Canvas::main()->object(), std::string(name), middle - Vec2(0, 78), {cell.x, 24}, 16);
        // The name is used twice, for the folder and for what lies in it. The effect stands 45
        // below the middle of the cell, which leaves it 33 above the middle of its name.
        shown.push_back(place(fmt::format("effects/{0}/{0}", name), groundAt(middle - Vec2(0, 45)))
                            .get<tessel::Particles>());
    }
    // Takes a copy of the list, since the timer goes on calling this after the function has
    // returned. The pointers in it are plain ones, so whoever removes an effect from the page has
    // to stop the timer as well.
    const auto play = [shown] {
        // An entry is null where the placed object has no particles of its own, and is passed
        // over.
        for (tessel::Particles* effect : shown)
            if (effect) effect->play();
    };
    play();
    // The timer waits four seconds before its first call, so the effects are started once by hand
    // before it. The last argument, 0, makes it repeat without end.
    TimerHelper::setTimeout(play, 4, 0);
}

}  // namespace wrenholt

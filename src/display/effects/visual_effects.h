// The names of the particle effects that the estate has. Models name them in their definitions, too:
//
//     VisualEffectManager::instance().playEffectAtObject(VisualEffects::DUST, house);
#pragma once

#include <string_view>

namespace wrenholt {

// Holds the effects' names as compile-time text, with two questions about a name and, apart from
// them, the keys under which a model's definition lists effects by state. Both kinds of text meet
// in VisualEffectMeta: its of() takes a state key, and the `path` found under that key becomes the
// effect's name. The constants are views of string literals, so they stay valid for the whole run
// and are cheap to pass by value. No list of permitted names is kept here; a name unknown to both
// questions gets false from each.
struct VisualEffects {
    using Name = std::string_view;

    // What the player does
    static constexpr Name DUST = "dust";
    static constexpr Name FALLING_DIRT = "falling_dirt";
    // The same text as VisualEffectNames::CLICK, yet another thing: this one names an effect, that
    // one a state in which a model may play any effect.
    static constexpr Name CLICK = "click";
    static constexpr Name DUST_CONSTRUCTION = "dust_construction";
    static constexpr Name WILD_OBJECTS_DUST = "wild_objects_dust";
    static constexpr Name GRASS_DUST = "grass_dust";
    static constexpr Name GRASS_PARTICLES = "grass_particles";
    static constexpr Name STONE_PARTICLES = "stone_particles";
    static constexpr Name WOOD_PARTICLES = "wood_particles";
    static constexpr Name LEAFS = "leafs";
    static constexpr Name LEAFS_RAND = "leafs_rand";
    static constexpr Name LEAFS_KICK = "leafs_kick";
    static constexpr Name LEAFS_XL = "leafs_xl";
    static constexpr Name WATERING = "watering";
    static constexpr Name SPLASH = "splash";
    static constexpr Name SPARKS = "sparks";

    // What he is told
    static constexpr Name ITEM_READY = "item_ready";
    static constexpr Name PET_FEED = "pet_feed";
    static constexpr Name HEARTS = "hearts";
    static constexpr Name EXTENSION_EFFECT = "extension_effect";
    static constexpr Name EXPANSION_OPEN = "expansion_open";
    static constexpr Name LEVEL_UP_EFFECT = "level_up_effect";
    static constexpr Name BOX_OPEN = "box_open";
    static constexpr Name CHEST_OPEN_EFFECT = "chest_open_effect";
    static constexpr Name CHEST_OPEN_EFFECT_BIG = "chest_open_effect_big";
    static constexpr Name LIGHT_1 = "light_1";
    static constexpr Name MAGIC_GREEN = "magic_green";
    static constexpr Name BATTLE_ANIMAL_ZONE = "battle_animal_zone";
    // From here to the last confetti name the text has no underscores, unlike the constant, so it
    // can't be derived from the constant's spelling. Copy it exactly when a definition refers to
    // it.
    static constexpr Name CONFETTI_EXPLOSION_RAINBOW = "confettiexplosionrainbow";
    static constexpr Name CONFETTI_DIRECTIONAL_GREEN = "confettidirectionalgreen";
    static constexpr Name CONFETTI_DIRECTIONAL_MAGIC = "confettidirectionalmagic";
    static constexpr Name CONFETTI_DIRECTIONAL_HALLOWEEN = "confettidirectionalhalloween";
    static constexpr Name CONFETTI_DIRECTIONAL_PURPLE = "confettidirectionalpurple";
    static constexpr Name CONFETTI_DIRECTIONAL_ROMANTIC = "confettidirectionalromantic";
    static constexpr Name CONFETTI_DIRECTIONAL_RAINBOW = "confettidirectionalrainbow";

    // Weather, animals, fire
    static constexpr Name RAIN_LIGHT = "rain_light";
    static constexpr Name RAIN_HEAVY = "rain_heavy";
    static constexpr Name SNOW = "snow";
    static constexpr Name BUTTERFLIES = "butterflies";
    static constexpr Name FIREFLIES_1 = "fireflies_1";
    static constexpr Name FIREFLIES_2 = "fireflies_2";
    static constexpr Name FIREFLIES_3 = "fireflies_3";
    static constexpr Name FIREFLIES_4 = "fireflies_4";
    static constexpr Name FIREFLIES_LOCATION_100X100 = "fireflies_location_100x100";
    static constexpr Name FIREFLIES_LOCATION_80X60 = "fireflies_location_80x60";
    static constexpr Name FIREFLIES_LOCATION_60X60 = "fireflies_location_60x60";
    static constexpr Name FIREFLIES_LOCATION_50x50 = "fireflies_location_50x50";
    static constexpr Name SMOKE = "smoke";
    // No underscore before the number here, while the volcano fires have one in both the constant
    // and the text.
    static constexpr Name FIRE1 = "fire1";
    static constexpr Name FIRE2 = "fire2";
    static constexpr Name EXPLOSION1 = "explosion1";
    static constexpr Name VOLCANO_SMOKE = "volcano_smoke";
    static constexpr Name VOLCANO_FIRE_1 = "volcano_fire_1";
    static constexpr Name VOLCANO_FIRE_2 = "volcano_fire_2";
    static constexpr Name FIRE_BOTTOM = "fire_bottom";
    static constexpr Name FIRE_LIGHT = "fire_light";
    static constexpr Name FIRE_DARK = "fire_dark";
    static constexpr Name FIRE_SPARKS = "fire_sparks";
    static constexpr Name FIRE_SMOKE = "fire_smoke";
    static constexpr Name FIRE_THICK_SMOKE = "fire_thick_smoke";
    static constexpr Name FIRE_SPARKS_BURST = "fire_sparks_burst";
    static constexpr Name FIRE_SMOKE_WHITE = "fire_smoke_white";

    // Grows with the object that it plays at.
    static constexpr bool isScalable(Name name) {
        // Compares the text and not the address, so a name read from a definition works as well as
        // a constant. The whole name must match: "dust" gives true, "grass_dust" false. A new
        // effect stays unscaled until it is added here.
        return name == DUST || name == FALLING_DIRT || name == ITEM_READY ||
               name == CONFETTI_EXPLOSION_RAINBOW;
    }
    // Is seen through everything.
    static constexpr bool isAlwaysOnTop(Name name) {
        // Matched by the whole text as well: "fire1" gives true, "fire2" and "fire_light" false.
        return name == CLICK || name == LIGHT_1 || name == FIRE1;
    }
};

// For what a model may name effects in its definition.
struct VisualEffectNames {
    using Name = std::string_view;

    // These texts are keys in the models' data. VisualEffectMeta::of(meta, WORK) reads
    // meta["effects"]["work"], and an entry that is no object yields no effect, without any error.
    // Whoever changes a text here must change the definitions along with it.
    static constexpr Name OVER = "over";
    static constexpr Name REMOVE = "remove";
    static constexpr Name WORK = "work";
    static constexpr Name INIT = "init";
    static constexpr Name CREATED = "created";
    static constexpr Name ALWAYS = "always";
    static constexpr Name IDLE = "idle";
    static constexpr Name MOVE = "move";
    static constexpr Name CLICK = "click";
    static constexpr Name OPEN = "open";
    static constexpr Name PICK = "pick";
    static constexpr Name TUTORIAL = "tutorial";
};

}  // namespace wrenholt

// The names by which definitions sort their items into the shop and the windows like it.
#pragma once

#include <string_view>

namespace wrenholt {

// These strings have to match the definitions letter by letter. The compiler can't check that, so
// a changed value simply finds no items. As constexpr members they need no source file of their
// own.
struct GameShopDepartments {
    static constexpr std::string_view NEW_ITEMS = "new_items";
    static constexpr std::string_view PREMIUM = "premium";
    static constexpr std::string_view DECOR = "decor";
    static constexpr std::string_view BUILDINGS = "buildings";
    static constexpr std::string_view OTHER = "other";
    static constexpr std::string_view FARM = "farm";
    static constexpr std::string_view WILD_ANIMAL = "wild_animal";
    static constexpr std::string_view PRODUCTS = "products";
    // The same string is also a sub department. Only the place where it is passed tells the two
    // levels apart.
    static constexpr std::string_view COMMON = "common";
    static constexpr std::string_view UNLOCKS = "unlocks";
    static constexpr std::string_view WORKERS = "workers";
    static constexpr std::string_view CHARACTERS = "characters";
    static constexpr std::string_view MINI_GAMES = "mini_games";
};

// The second level, used along with a department: showGoldWindow passes PREMIUM with GOLD, and
// showEnergyWindow asks for OTHER with ENERGY.
struct GameShopSubDepartments {
    static constexpr std::string_view COMMON = "common";
    static constexpr std::string_view PATRICK = "patrick";
    static constexpr std::string_view SPECIAL_DECOR = "special_decor";
    static constexpr std::string_view EXCHANGE = "exchange";
    static constexpr std::string_view TREASURES = "treasures";
    static constexpr std::string_view OTHER_BUILDINGS = "other_buildings";
    static constexpr std::string_view PACKS = "packs";
    static constexpr std::string_view SPECIAL = "special";
    static constexpr std::string_view CARAMEL_BOOM = "caramel_boom";
    static constexpr std::string_view WARM_ISLAND_D = "warm_island_d";
    static constexpr std::string_view CROPS = "crops";
    static constexpr std::string_view FACTORIES = "factories";
    static constexpr std::string_view TROPICS = "tropics";
    static constexpr std::string_view WATCH = "watch";
    static constexpr std::string_view GROWING_AMBITION = "growing_ambition";
    static constexpr std::string_view SOFA_SCIENTISTS = "sofa_scientists";
    static constexpr std::string_view PASSWORD_BARREL = "password_barrel";
    // Not the same as "caretaker" in the next line; a comparison by prefix would mix them up.
    static constexpr std::string_view CARETAKER2 = "caretaker2";
    static constexpr std::string_view CARETAKER = "caretaker";
    static constexpr std::string_view DETECTIVE = "detective";
    static constexpr std::string_view FARMERS_THEATER = "farmers_theater";
    static constexpr std::string_view ANIMALS = "animals";
    static constexpr std::string_view TREES = "trees";
    // Written without underscores, unlike the other names of several words around it. Keep it as
    // it is, since the value has to match.
    static constexpr std::string_view WINTERWILDOBJECTS = "winterwildobjects";
    static constexpr std::string_view NATURE = "nature";
    static constexpr std::string_view DRIFTING = "drifting";
    static constexpr std::string_view GOLD = "gold";
    // The only value here with capitals. Comparing string views is case sensitive, so
    // "summerparty" would not match.
    static constexpr std::string_view SUMMERPARTY = "SummerParty";
    static constexpr std::string_view COINS = "coins";
    static constexpr std::string_view STOCKS = "stocks";
    static constexpr std::string_view EVENTS = "events";
    static constexpr std::string_view PETS = "pets";
    static constexpr std::string_view ENERGY = "energy";
    // Differs from the department "mini_games" by its ending, so the two are not interchangeable.
    static constexpr std::string_view MINI_GAMES_LIST = "mini_games_list";
};

// A separate set, though "decor" and "energy" occur in the shop as well, the first as a department
// and the second as a sub department. All these constants have the same type, so the compiler does
// not notice one taken from the wrong struct.
struct ExchangeDepartments {
    static constexpr std::string_view DECOR = "decor";
    static constexpr std::string_view BOOST = "boost";
    static constexpr std::string_view ENERGY = "energy";
    static constexpr std::string_view COLLECTION = "collection";
};

// These values carry a prefix and a suffix, so "draftsman_decor_tab" never equals the "decor" of
// the other structs.
struct DraftsmanDepartments {
    static constexpr std::string_view DRAFTSMAN_DECOR_TAB = "draftsman_decor_tab";
    static constexpr std::string_view DRAFTSMAN_RECIPE_TAB = "draftsman_recipe_tab";
};

// "premium", "decor" and "buildings" are spelled as in GameShopDepartments, while "craft",
// "harvest" and "misc" have no counterpart there. A storage name can therefore not be passed to
// the shop in general.
struct StorageDepartments {
    static constexpr std::string_view PREMIUM = "premium";
    static constexpr std::string_view CRAFT = "craft";
    static constexpr std::string_view DECOR = "decor";
    static constexpr std::string_view BUILDINGS = "buildings";
    static constexpr std::string_view HARVEST = "harvest";
    static constexpr std::string_view MISC = "misc";
};

}  // namespace wrenholt

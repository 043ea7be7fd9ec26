// The small pictures of actions that are shown beside the pointer and in tooltips. Items name theirs by a
// short name, with or without ".png":
//
//     icon_.show(PredefinedActionCursors::getFullUrl(PredefinedActionCursors::SICKLE), anchor);
#pragma once

#include <string>
#include <string_view>

namespace wrenholt {

// Gives names to the cursor pictures and turns such a name into a path or an address. The
// constants hold the middle part of a file name, between "cursor_" and ".png", so a changed value
// points to another picture. The address is made from the path, and the path from the name,
// without asking whether the name is known; whoever needs to be sure asks hasCursor() first.
class PredefinedActionCursors {
public:
    // A name like the others, not an empty string: it leads to
    // "cursor_icons_pack/cursor_empty.png".
    static constexpr const char* EMPTY = "empty";
    static constexpr const char* ROTATE = "rotate";
    static constexpr const char* MOVE = "move";
    static constexpr const char* SELL = "sell";
    static constexpr const char* WATER = "water";
    // The value differs from the constant's name here and in some others below, so data has to use
    // the value: "material_shovel", not "shovel".
    static constexpr const char* SHOVEL = "material_shovel";
    static constexpr const char* PICKER = "material_picker";
    static constexpr const char* SICKLE = "sickle";
    static constexpr const char* AXE = "ax_game";
    static constexpr const char* AXE_MULTI = "ax_multi_game";
    // Items must write "hammer"; the spelling of the constant matters only in code.
    static constexpr const char* HUMMER = "hammer";
    static constexpr const char* BUCKET = "bucket";
    static constexpr const char* HAND = "hand";
    static constexpr const char* ANIMAL_FOOD = "animal_food";
    static constexpr const char* BUTTERFLY_NET = "butterfly_net";
    static constexpr const char* INVENTORY = "inventory";
    static constexpr const char* GOLD = "gold";
    static constexpr const char* SPEED_MIXTURE = "speed_mixture";
    static constexpr const char* GOLD_KEY = "gold_key";
    static constexpr const char* CHRISTMAS_KEY = "christmas_key";
    static constexpr const char* LINEN = "linen";
    static constexpr const char* POTATO = "potato";
    static constexpr const char* SWEET_PEPPER = "sweet_pepper";
    static constexpr const char* TOMATO = "tomato";
    static constexpr const char* WHEAT = "wheat";
    static constexpr const char* CARROT = "carrot";
    static constexpr const char* WHITE_GRAPES = "white_grapes";
    static constexpr const char* PRODUCT_CHICKEN_EGG = "product_chicken_egg";
    static constexpr const char* PRODUCT_CHICKEN_FEED = "product_chicken_feed";
    static constexpr const char* PRODUCT_COW_FEED = "product_cow_feed";
    static constexpr const char* PRODUCT_COW_MILK = "product_cow_milk";
    static constexpr const char* PRODUCT_GRAIN_MIXTURE = "product_grain_mixture";
    static constexpr const char* PRODUCT_PIG_FEED = "product_pig_feed";
    static constexpr const char* PRODUCT_TURKEY_FEED = "product_turkey_feed";
    static constexpr const char* PRODUCT_HAIRBRUSH = "product_hairbrush";
    static constexpr const char* BP_UNIVERSAL_BALL = "bp_universal_ball";
    static constexpr const char* PRESENT = "christmas_present";
    static constexpr const char* SNOWBALL = "snowball";
    static constexpr const char* SANTA_STAFF = "santa_staff";
    static constexpr const char* FIR_CANDY = "fir_candy";

    // Any name gives a path and an address, also one that doesn't stand above.
    static std::string getPath(std::string_view name);
    // The same name as for getPath(), which it calls itself; a finished path would get the folder
    // put before it twice.
    static std::string getFullUrl(std::string_view name);

    // Compares with a fixed list and doesn't look for the picture, so false only means that the
    // name isn't one of the above.
    static bool hasCursor(std::string_view name);
};

}  // namespace wrenholt

/*
 * Builds the paths of cursor pictures from short names and tells whether a name is among the known
 * ones.
 */
#include "ui/controls/predefined_action_cursors.h"

#include "core/data/string_helper.h"
#include "core/resources/resource_paths.h"

namespace wrenholt {

namespace {

constexpr std::string_view ending = ".png";

}  // namespace

std::string PredefinedActionCursors::getPath(std::string_view name) {
    std::string path = "cursor_icons_pack/cursor_" + std::string(name);
    // Looked for anywhere in the path, so "sickle" and "sickle.png" both give
    // "cursor_icons_pack/cursor_sickle.png".
    if (path.find(ending) == std::string::npos) path += ending;
    return path;
}

std::string PredefinedActionCursors::getFullUrl(std::string_view name) {
    return ResourcePaths::getItemUrl(getPath(name), "CursorsgetFullUrl");
}

// The ending is taken off before the comparison, which heeds upper and lower case. The list is
// kept by hand: a constant added to the header is unknown here until it is entered too.
bool PredefinedActionCursors::hasCursor(std::string_view name) {
    // clang-format off
    static constexpr std::string_view known[] = {
        EMPTY, ROTATE, MOVE, SELL, WATER, SHOVEL, PICKER, SICKLE, AXE, AXE_MULTI, HUMMER, BUCKET, HAND,
        ANIMAL_FOOD, BUTTERFLY_NET, INVENTORY, GOLD, SPEED_MIXTURE, GOLD_KEY, CHRISTMAS_KEY, LINEN, POTATO,
        SWEET_PEPPER, TOMATO, WHEAT, CARROT, WHITE_GRAPES, PRODUCT_CHICKEN_EGG, PRODUCT_CHICKEN_FEED,
        PRODUCT_COW_FEED, PRODUCT_COW_MILK, PRODUCT_GRAIN_MIXTURE, PRODUCT_PIG_FEED, PRODUCT_TURKEY_FEED,
        PRODUCT_HAIRBRUSH, BP_UNIVERSAL_BALL, PRESENT, SNOWBALL, SANTA_STAFF, FIR_CANDY};
    // clang-format on
    return std::ranges::find(known, StringHelper::replaceAll(name, ending, "")) != std::end(known);
}

}  // namespace wrenholt

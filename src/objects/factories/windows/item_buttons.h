// The four marks of an icon that tell what can be done about its item: "ButtonHelp", "ButtonSocial",
// "ButtonWish" and "ButtonGift". A tap on the icon offers those that are shown.
#pragma once

#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

struct ItemMeta;

struct ItemButtons {
    // A tap on a mark is one on the icon, for whose initResourcesIcon() this is.
    static void takeTaps(GameItemIconBase& icon, const std::string& prefix = "Button");
    // Without an item, none. Some layouts begin their names otherwise.
    static void show(const GameItemIconBase& icon, const ItemMeta* item,
                     const std::string& prefix = "Button");
    static void offer(const GameItemIconBase& icon, const ItemMeta& item);
};

}  // namespace wrenholt

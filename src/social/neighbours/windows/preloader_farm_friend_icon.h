// One wish of a friend, with what the player has of it, and a button to give or to buy one.
#pragma once

#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

class GameUser;
struct ItemMeta;

struct PreloaderFarmFriendIconData {
    const ItemMeta* item = nullptr;  // null for an empty place on his list
    GameUser* friendUser = nullptr;
    bool isOpenFromUnion = false;

    int64_t storageQuantity() const;
};

class PreloaderFarmFriendIcon : public GameItemIcon<PreloaderFarmFriendIconData> {
public:
    PreloaderFarmFriendIcon()
        : GameItemIcon("windows/PreloaderFarmFriendIcon.json", "PreloaderFarmFriendIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void showStock(const ItemMeta& item);
    void explainWishes();
    void onHelpHandler();
    void onBuyHandler();

    Ref<IJXObject> full_, empty_, help_, buy_;
};

}  // namespace wrenholt

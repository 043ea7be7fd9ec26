// The catalogue of free gifts, and the tile that shows one of them.
#pragma once

#include "ui/icons/game_item_icon_base_data_entity.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class GameUser;

struct GiftItemData : GameItemIconBaseDataEntity {
    // The pool of the player's union, or the common one.
    static std::vector<GiftItemData> pool(bool ofUnion, GameUser* userToDeliver = nullptr);
    using GameItemIconBaseDataEntity::GameItemIconBaseDataEntity;

    GameUser* userToDeliver = nullptr;
    bool withButtons = true;
    int maxQuantity = 0;  // how many of a limited one may still be given today

    bool isAvailable() const;
};

class GiftFreeWindowIcon : public GameItemIcon<GiftItemData> {
public:
    static constexpr Size IMAGE_SIZE{150, 150};

    GiftFreeWindowIcon() : GameItemIcon("windows/QZGiftFreeWindowIcon.json", "GiftFreeWindowIcon") {}

protected:
    using GameItemIcon::GameItemIcon;
    void onRefresh() override;
    void onMouseClick() override;
    // Of a gift that is limited.
    virtual std::string leftText(int quantity) const { return std::to_string(quantity); }
    virtual void sendGiftButtonHandler();

private:
    void initResourcesIcon() override;
    void hideAll();
    void showStatus(const ItemMeta& item);
    void showLock(std::string_view container);
};

// The same without anything to tap.
class GiftSendFreeWindowIcon : public GiftFreeWindowIcon {
public:
    GiftSendFreeWindowIcon()
        : GiftFreeWindowIcon("windows/QZGiftSendFreeWindowIcon.json", "GiftSendFreeWindowIcon") {}

private:
    void onRefresh() override;
    void onMouseClick() override {}
};

// Parameters: "user", to whom; "needShowUnionGifts", which stays for the next time.
class GiftFreeWindow : public UIWindow {
public:
    GiftFreeWindow()
        : UIWindow({.resourcePath = "windows/QZGiftFreeWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;

    bool needShowUnionGifts_ = false;
    InfiniteScrollablePanel<GiftFreeWindowIcon> giftsList_{*this,
                                                           {.orientation = Orientation::Horizontal,
                                                            .tableSize = {2, 4},
                                                            .itemsCellSize = {280, 310},
                                                            .scrollItemsCount = 4}};
};

}  // namespace wrenholt

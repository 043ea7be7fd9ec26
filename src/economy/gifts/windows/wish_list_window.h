// The four slots of the player's wish list. A tap on an empty one puts "wishItem" there, whose picture is at
// "imageUrl".
#pragma once

#include "ui/panels/scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

struct WishSlot {
    int itemID;
    const ItemMeta* wishItem;  // what a tap would put there
    Ref<IJXObject> wishImage;  // and where the window shows that
};

class WishListIcon : public GameItemIcon<WishSlot> {
public:
    WishListIcon() : GameItemIcon("windows/QZWishListIcon.json", "WishItemIcon") {}

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseOver() override { empty_->setScale(1.1f, 1.1f, 1); }
    void onMouseOut() override { empty_->setScale(1, 1, 1); }
    void onMouseClick() override;
    void onDeleteClick();
    bool isEmpty() const;

    Ref<IJXObject> empty_;
};

class WishListWindow : public UIWindow {
public:
    WishListWindow()
        : UIWindow({.resourcePath = "windows/QZWishListWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;

    ImageItem image_;
    ScrollablePanel<WishListIcon> itemsPanel_{
        *this, {.tableSize = {2, 2}, .itemsCellSize = {235, 244}, .panelCorrection = {-126, 135}}};
};

}  // namespace wrenholt

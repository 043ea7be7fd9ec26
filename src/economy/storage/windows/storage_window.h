// The barn and the shed in one window: a card for each stack, a tab for each department, and a search.
//
//     WindowProvider::showWindow(Windows::StorageWindow, {{"itemName", "bench"}});
//
// "itemName" and "itemID" have it point at a card, and "search_element" is searched for. It always opens on
// its first tab.
#pragma once

#include "economy/storage/windows/storage_window_item_icon.h"
#include "ui/controls/point_arrow.h"
#include "ui/controls/text_input.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/panels/tab_row.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class StorageWindow : public UIWindow {
public:
    StorageWindow()
        : UIWindow({.resourcePath = "windows/QZStorageWindow.json", .needPlaySoundClose = false}) {}

    // Of the chosen tab, whatever is searched for: those of the barn, then those of the shed.
    std::vector<StorageItemData> getItemsData() const;
    // For whoever points at something that can be given away. Null if none is in sight.
    StorageWindowItemIcon* getAnyGiftedIcon() const;

    void alignWindowPosition() override;

    // ---- For its cards ----
    // The player is told once the stack has really left.
    void sendHome(const ItemMeta& item);

private:
    void preinitWindowResources() override;
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override;
    void onWindowRemoveFromScene() override;

    void showItems();
    void explainEmptyList();
    void pointAt(const ItemMeta& item);

    TabRow<> tabs_{*this, 5};
    InfiniteScrollablePanel<StorageWindowItemIcon> itemsPanel_{*this,
                                                               {.orientation = Orientation::Horizontal,
                                                                .tableSize = {2, 4},
                                                                .itemsCellSize = {286, 301},
                                                                .deltaPosition = {-4, -124}}};
    std::optional<TextInput> inputSearchText_;
    bool isOnScene_ = false;

    // What it was opened with, until that is shown
    std::optional<std::string> searchElement_;
    const ItemMeta* itemToAccent_ = nullptr;

    PointArrow accentArrow_;
    std::function<bool()> hasLeftForHome_;
};

}  // namespace wrenholt

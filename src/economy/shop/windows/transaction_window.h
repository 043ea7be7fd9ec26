// The history of the player's diamonds, a row for each change, as the server told it last. The
// TransactionManager opens it.
#pragma once

#include "economy/shop/transaction_item.h"
#include "ui/icons/game_item_icon_base.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class TransactionWindowIcon : public GameItemIcon<TransactionItem> {
public:
    TransactionWindowIcon() : GameItemIcon("windows/QZTransactionItem.json", "TransactionItem") {}

private:
    void onRefresh() override;
};

class TransactionWindow : public UIWindow {
public:
    TransactionWindow()
        : UIWindow({.resourcePath = "windows/QZTransactionWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;

    InfiniteScrollablePanel<TransactionWindowIcon> rows_{
        *this, {.tableSize = {9, 1}, .itemsCellSize = {1147, 66}, .deltaPosition = {-2, -104}}};
};

}  // namespace wrenholt

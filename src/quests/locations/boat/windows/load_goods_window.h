// The hold and the pier side by side. Goods cross one kind at a time, or all at once. It keeps nothing: both
// lists are made anew at every refresh.
#pragma once

#include "quests/locations/boat/windows/cargo_line_icons.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class LoadGoodsWindow : public UIWindow {
public:
    LoadGoodsWindow()
        : UIWindow({.resourcePath = "windows/LoadGoodsWindow.json", .needPlaySoundClose = false}) {}

    // Asks first.
    static void unloadEverything();

private:
    static constexpr InfinitePanelSettings SIDE{
        .tableSize = {2, 2}, .itemsCellSize = {230, 188}, .scrollItemsCount = 2};

    void initWindowResources() override;
    void onRefreshWindow() override;
    void onOutHold() { unloadEverything(); }
    void onOutPier();

    std::optional<ProgressBarBase> holdProgressBar_;
    InfiniteScrollablePanel<LoadGoodIcon> holdItemsPanel_{*this, SIDE}, pierItemsPanel_{*this, SIDE};
};

}  // namespace wrenholt

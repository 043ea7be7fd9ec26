// A card for every kind of buff. With "accentOnBuffType" it opens at that one.
#pragma once

#include "economy/buffs/windows/buff_list_item_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class BuffListWindow final : public UIWindow {
public:
    // Sets both the columns of the list and the length of a paginator page, so the two stay in
    // step.
    static constexpr int BUFFS_PER_PAGE = 4;

    BuffListWindow()
        : UIWindow({.resourcePath = "windows/QZBuffListWindow.json", .needPlaySoundClose = false}) {}

    void closeWindow(const Ref<IJXObject>& caller = nullptr) override;
    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    // Read at each showing, so an accent left over from the last one doesn't carry on.
    void initBeforeShow() override { accentOnBuffType_ = parameters().get("accentOnBuffType"); }
    void onRefreshWindow() override;

    // Empty when no card is to be brought forward. onRefreshWindow clears it as soon as it has
    // found the card.
    std::string accentOnBuffType_;
    // One row of four cells, 4 x 400 = 1600 wide. The panel is made together with the window, and
    // initWindowResources later attaches it to the elements of the layout.
    InfiniteScrollablePanel<BuffListItemIcon> buffs_{*this,
                                                     {.orientation = Orientation::Horizontal,
                                                      .tableSize = {1, BUFFS_PER_PAGE},
                                                      .itemsCellSize = {400, 844},
                                                      .deltaPosition = {0, -21},
                                                      .centerByOrientation = true,
                                                      .fullScreen = {.x = 0}}};
};

}  // namespace wrenholt

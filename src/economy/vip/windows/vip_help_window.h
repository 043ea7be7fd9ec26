// Explains the VIP levels: how far it is to the next one, and a card for each. It opens at the player's own.
#pragma once

#include "economy/vip/windows/vip_control.h"
#include "economy/vip/windows/vip_level_item_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class VipHelpWindow final : public UIWindow {
public:
    static constexpr float VIP_PROGRESS_MOVIE_MAX_WIDTH = 201.1071f;

    VipHelpWindow()
        : UIWindow({.resourcePath = "windows/QZVipHelpWindow.json", .needPlaySoundClose = false}) {}

    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;

    InfiniteScrollablePanel<VipLevelItemIcon> vipLevelPanel_{*this,
                                                             {.orientation = Orientation::Horizontal,
                                                              .tableSize = {1, 2},
                                                              .itemsCellSize = {860, 600},
                                                              .centerByOrientation = true,
                                                              .masked = Clipped::no,
                                                              .fullScreen = {.x = 115}}};
    std::optional<VipControl> vipControl_;
};

}  // namespace wrenholt

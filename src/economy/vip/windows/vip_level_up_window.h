// Greets the player with his new VIP title, and shows what he gets for it. The level is his when the window
// goes, whichever way.
#pragma once

#include "ui/icons/reward_item_icon.h"
#include "ui/panels/resizable_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class VipLevelUpWindow final : public UIWindow {
public:
    VipLevelUpWindow();

    void deactivate(UIWindow&) override {}
    void alignWindowPosition() override;

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override;
    void onWindowRemoveFromScene() override;
    void showButton();
    void learnMore();

    int64_t newLevel_ = 0;
    float buttonY_ = 0;  // in the layout
    ImageItem levelImage_;
    ResizableScrollablePanel<RewardItemIcon> rewardPanel_{
        *this, {.tableSize = {1, 2}, .itemsCellSize = {262, 100}, .centerByX = true, .scrollItemsCount = 1}};
};

}  // namespace wrenholt

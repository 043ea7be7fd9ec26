// The general reward window; reward_window.h tells how to open it. A server's message has no descriptor, and
// gives "type", "rewards", "user" and "imaginary" as parameters of their own.
#pragma once

#include "economy/rewards/windows/reward_window.h"
#include "ui/icons/reward_icon_base.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

struct VisitFriendRewardIcon : RewardIconBase {
    VisitFriendRewardIcon()
        : RewardIconBase("windows/QZOrderDetailRewardItemIcon.json", "OrderDetailRewardItemIcon",
                         {.imageSize = {95, 95}, .stretchTextField = false, .shortNumbersFormat = true}) {}
};

class VisitFriendBonusWindow : public UIWindow {
public:
    VisitFriendBonusWindow();

private:
    using Type = VisitFriendBonusWindowType;

    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;

    void showTexts();
    std::string descriptionText() const;
    void showButtons();
    void showVideoChoice();
    void hideVideoChoice();

    void accept();
    void cancel();
    void takeWithoutVideo();
    void buyForPremium();
    void onVideoClick();
    void watchVideo();
    void showHelp();

    RewardWindowDescriptor shown_;
    bool hasAskedForVideo_ = false;
    InfiniteScrollablePanel<VisitFriendRewardIcon> rewardsPanel_{*this,
                                                                 {.orientation = Orientation::Horizontal,
                                                                  .tableSize = {1, 2},
                                                                  .itemsCellSize = {216, 95},
                                                                  .scrollItemsCount = 2,
                                                                  .centerByOrientation = true}};
    ImageItem portrait_;
};

// No window that waits opens before it has gone.
struct VisitFriendBonusSpecialWindow : VisitFriendBonusWindow {
    VisitFriendBonusSpecialWindow() { settings_.windowDisplayPriority = WindowsPriorities::RewardWindow; }
};

}  // namespace wrenholt

// The window around an advert, in the form that its "type" names: what the advert would bring, its reward,
// that it broke off, or that there is none. Only the RewardedVideoRewardsController opens it.
#pragma once

#include "economy/rewards/windows/reward_window.h"
#include "ui/icons/game_item_icon_base.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

enum class CinemaTabState { STATE_LOCKED, STATE_ACTIVE, STATE_DONE };

// A step on the way to the additional reward, which is the last one.
class AdmobCinemaWindowTabIcon : public GameItemIcon<CinemaTabState> {
public:
    AdmobCinemaWindowTabIcon()
        : GameItemIcon("windows/AdmobCinemaWindowTabIcon.json", "AdmobCinemaWindowTabIcon") {}

private:
    void onRefresh() override;
    bool isLastIconIndex() const;
    std::string_view imageName() const;
};

class AdmobCinemaWindowRewardIcon : public GameItemIcon<RewardData> {
public:
    AdmobCinemaWindowRewardIcon()
        : GameItemIcon("windows/AdmobCinemaWindowRewardIcon.json", "AdmobCinemaWindowRewardIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("ImageAnchor")); }
    void onRefresh() override;
};

class AdmobCinemaWindow : public UIWindow {
public:
    AdmobCinemaWindow();

private:
    using Action = std::function<void()>;
    using Form = VisitFriendBonusWindowType;

    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowRemoveFromScene() override;

    void showForm();
    void accept();
    void discard();

    Form state_ = Form::NONE_REWARDED_VIDEO_TYPE;
    Action acceptHandler_, discardHandler_, closeHandler_;
    InfiniteScrollablePanel<AdmobCinemaWindowTabIcon> tabs_{*this,
                                                            {.orientation = Orientation::Horizontal,
                                                             .tableSize = {1, 6},
                                                             .itemsCellSize = {85, 52},
                                                             .centerByOrientation = true}};
    InfiniteScrollablePanel<AdmobCinemaWindowRewardIcon> rewards_{*this,
                                                                  {.orientation = Orientation::Horizontal,
                                                                   .tableSize = {1, 5},
                                                                   .itemsCellSize = {120, 150},
                                                                   .scrollItemsCount = 1,
                                                                   .centerByOrientation = true}};
};

}  // namespace wrenholt

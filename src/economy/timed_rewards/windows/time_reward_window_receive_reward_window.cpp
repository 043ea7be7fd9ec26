/*
 * Shows what a chest holds, offers a video if one is to be had, and gives the reward as the window
 * leaves the scene. No button gives it: the take button only closes, so every way out ends in the
 * same getReward call. The chest's name comes in as a window parameter and is kept for the gains,
 * the analytics and that call.
 */
#include "economy/timed_rewards/windows/time_reward_window_receive_reward_window.h"

#include "core/startup/seasons_manager.h"
#include "core/startup/shortcuts.h"
#include "economy/timed_rewards/time_reward_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/analytics.h"

namespace wrenholt {

using ReceiveWindow = TimeRewardWindowReceiveRewardWindow;

void ReceiveWindow::initWindowResources() {
    // Both buttons do the same; a refresh shows the left one beside the video button, or the
    // middle one alone.
    for (const char* name : {"LeftTakeButton", "MiddleTakeButton"})
        setupButton(name, &ReceiveWindow::onTakeButtonClick, localized("app_promo_button_reward"));
    ButtonHelper::setupButtonImage(setupButton("VideoAdButton", &ReceiveWindow::onVideoAdButtonClick,
                                               localized("timeRewardAdVideoButton")),
                                   SeasonsManager::instance().giveCorrectVideoIconPath());
    getTextField("TitleText")->setText(localized("RewardedVideoRewardTitle"));
    rewards_.attachPanel(getChild("RewardsAnchor"));
    for (const char* name : {"ChestHalfOpen", "ChestClosed"})
        getChild(name)->setActive(false);
}

void ReceiveWindow::initBeforeShow() {
    // Has to be set before a refresh, which looks up the gains by this name.
    checkpointName_ = parameters().get("checkpointName");
    lure_.start(getChild("ChestOpen"), getChild("Effect"));
}

void ReceiveWindow::onRefreshWindow() {
    // Once the video has been watched it is not offered again, and the single button in the middle
    // takes over.
    const bool offersVideo = TimeRewardManager::isVideoEnable() && !TimeRewardManager::isWatchedAd();
    getChild("MiddleTakeButton")->setActive(!offersVideo);
    getChild("LeftTakeButton")->setActive(offersVideo);
    getChild("VideoAdButton")->setActive(offersVideo);
    // The action is asked for at each refresh, so the list follows it if it has changed.
    rewards_.show(
        linesOfGains(TimeRewardManager::getGains(checkpointName_, TimeRewardManager::dropAction())));
}

// The one place where the reward is given. Moving it to a button would lose it when the window is
// closed in another way.
void ReceiveWindow::onWindowRemoveFromScene() {
    lure_.stop();
    TimeRewardManager::instance().getReward(checkpointName_);
}

void ReceiveWindow::onTakeButtonClick() {
    // Closing comes first, so the advert does not decide whether the window goes.
    closeWindow();
    RewardedVideoManager& videos = RewardedVideoManager::instance();
    if (videos.isAnyInterstitialAdvAvailableAndConfigAllows(TimeRewardManager::isVideoEnable()))
        videos.viewInterstitialAd("time_reward_take", RewardedVideoManager::WithReward::no);
}

void ReceiveWindow::onVideoAdButtonClick() {
    // The name is copied into the callback, which therefore needs nothing of this window when it
    // runs.
    RewardedVideoManager::instance().viewAd(TimeRewardManager::DOUBLE_REWARD, [name = checkpointName_] {
        Analytics::trackTimeRewardVideoAd(name);
    });
    refreshWindow();
}

}  // namespace wrenholt

/*
 * Fills the three windows and passes the player's choices on to the game manager. The start window
 * shows supplies and a shop, then starts the level. The completion window reads the waiting
 * rewards from the manager, may offer an advert, and hands the rewards over before it closes. Its
 * order matters: once the rewards are taken, the manager no longer describes the level on show.
 */
#include "minigames/doubles/windows/doubles_small_windows.h"

#include "core/config/dynamic_config.h"
#include "core/data/number_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/seasons_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "economy/rewards/windows/reward_window.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/users/game_user.h"
#include "social/unions/union_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using Doubles = DoublesGameManager;

// ---- Before a level ----

void DoublesStartGameWindow::initWindowResources() {
    setupButton("CloseButton", &DoublesStartGameWindow::closeWindowHandler);
    setupButton("StartButton", &DoublesStartGameWindow::start, localized("startText"));
    getTextField("ShopTitle")->setText(localized("doublesStartGameShopTitle"));
    stats_.attachPanel(getChild("StatsAnchor"));
    shop_.attachPanel(getChild("ShopItemsAnchor"));
    shop_.attachArrows(getChild("LeftArrowButton"), getChild("RightArrowButton"));
}

void DoublesStartGameWindow::onRefreshWindow() {
    getTextField("WindowTitle")
        ->setText(
            tessel::formatText(localized("doublesStartGameWindowTitle"), Doubles::instance().level() + 1));
    // Both lists are built anew at each refresh, so counts and offers follow what the player has
    // now.
    stats_.show(DoublesStatItemData::getStatsData());
    shop_.show(DoublesShopItemData::getShopData());
}

void DoublesStartGameWindow::start() {
    closeWindow();
    Doubles::instance().startGame();
}

// ---- After it ----

void DoublesCompleteLevelWindow::initWindowResources() {
    setupButton("CloseButton", &DoublesCompleteLevelWindow::takeRewards);
    setupButton("NextButton", &DoublesCompleteLevelWindow::takeRewards, localized("btnNext"));
    setupButton("VideoButton", &DoublesCompleteLevelWindow::watchVideo, localized("admob_bonus_text"));
    getTextField("RewardTitle")->setText(localized("yourReward"));
    setItemTooltip(getChild("ExpRateIcon"),
                   ItemMeta::orNone(itemNamed(ResourceNames::MINI_GAME_DOUBLE_POINTS)),
                   {Align::UpperLeft, 1});
    videoIcon_.show(SeasonsManager::instance().giveCorrectVideoIconPath(), getChild("VideoIconAnchor"),
                    {130, 114});
    rewards_.attachPanel(getChild("RewardItemsAnchor"));
    rewards_.attachArrows(getChild("LeftArrowButton"), getChild("RightArrowButton"));
    rewards_.attachArrowsBackgrounds(getChild("LeftArrowBackground"), getChild("RightArrowBackground"));
    // Read once, before showVideoButton moves the button. Taking it from the button later would
    // add the shift again at each refresh.
    defaultPosX_ = getChild("NextButton")->x();
}

void DoublesCompleteLevelWindow::onRefreshWindow() {
    const Doubles& doubles = Doubles::instance();
    // This check keeps the finished level on show: a refresh after the rewards are taken would
    // otherwise fill in the number and rewards of another level.
    if (!doubles.isWaitTakeRewards()) return;
    getTextField("WindowTitle")->setText(tessel::formatText(localized("completedLvl"), doubles.level() + 1));
    getTextField("ExpRateCounter")->setText(NumberHelper::formatToShortForm(player().miniGameDoublesPoints));

    std::vector<RewardItem> rewards = Doubles::rewardsForLevel(doubles.level()).getPositiveRewardsArray();
    // A bonus without an item means there is none to add.
    if (const RewardItem bonus = UnionManager::instance().miniGamesBonus(); bonus.meta)
        rewards.push_back(bonus);
    rewards_.show(rewardLines(itemCounts(rewards)));
    showVideoButton();
}

// Side by side, or the one in the middle.
void DoublesCompleteLevelWindow::showVideoButton() {
    const RewardedVideoManager& videos = RewardedVideoManager::instance();
    // All three must hold: the offer isn't used up in this showing, an advert is ready and
    // allowed, and watching it would count.
    const bool hasVideo = bonusAvailable_ &&
                          videos.isAnyAdvAvailableAndConfigAllows(Doubles::isVideoEnable()) &&
                          videos.wouldCount("doubles_complete_level");
    const Ref<IJXObject> next = getChild("NextButton"), video = getChild("VideoButton");
    video->setActive(hasVideo);
    // With a middle of 400 and both buttons 200 wide, next goes to 500 and video to 300. Without a
    // video, next returns to 400.
    next->setX(defaultPosX_ + (hasVideo ? next->width() / 2 : 0));
    video->setX(defaultPosX_ - video->width() / 2);
}

void DoublesCompleteLevelWindow::watchVideo() {
    // The same callback is given for both arguments of viewAd, so whichever is called, the offer
    // is used up until the next showing. The window may be gone by then, hence whileAlive.
    const auto end = whileAlive(this, [this] {
        bonusAvailable_ = false;
        getChild("VideoButton")->setActive(false);
    });
    RewardedVideoManager::instance().viewAd("doubles_complete_level", end, end);
}

// Without its prize a level doesn't go on: the next time the game opens, it begins with this window.
void DoublesCompleteLevelWindow::closeWindow(const Ref<IJXObject>& caller) {
    UIWindow::closeWindow(caller);
    // Leaving with the rewards still waiting takes the doubles window away too. Once they are
    // taken, it is left open.
    if (Doubles::instance().isWaitTakeRewards()) WindowProvider::closeWindow(Windows::DoublesWindow);
}

void DoublesCompleteLevelWindow::takeRewards() {
    // Both the close and the next button lead here, so neither skips the rewards. A further press,
    // when nothing waits any more, just closes the window.
    if (!Doubles::instance().isWaitTakeRewards()) return closeWindow();
    // The visual parameters come from the reward icons on show, so they are collected while this
    // window is still open.
    Doubles::instance().takeRewards(rewards_.completeVisualParams());
    // The window stays for 0.75 seconds more, while the doubles window is called up at once. A
    // second press may close this one sooner, which whileAlive allows for.
    TimerHelper::setTimeout(whileAlive(this, [this] { closeWindow(); }), 0.75f);
    WindowProvider::showWindow(Windows::DoublesWindow);
}

// ---- Its rules ----

void DoublesTutorialWindow::initWindowResources() {
    setupButton("CloseButton", &DoublesTutorialWindow::closeWindowHandler);
    getTextField("WindowTitle")->setText(localized("support"));
    pages_.attachPanel(getChild("ItemsAnchor"));
    pages_.attachArrows(getChild("LeftArrowButton"), getChild("RightArrowButton"));
}

}  // namespace wrenholt

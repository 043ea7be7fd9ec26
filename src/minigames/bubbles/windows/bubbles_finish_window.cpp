/*
 * Shows the rewards and stars of a finished game and has them granted when a button is pressed.
 * While they are waiting, each refresh puts the list together anew from the level's rewards and
 * the union's bonus. takeRewards asks for them at once and closes this window a little later,
 * whereas closeWindow alone takes nothing. Either way the game's own window is closed too.
 */
#include "minigames/bubbles/windows/bubbles_finish_window.h"

#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "display/tweens/jx_tween.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "social/unions/union_manager.h"
#include "ui/windows/season_decorations.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

void BubblesFinishWindow::initWindowResources() {
    getTextField("TitleText")->setText(localized("completedBubbleGame"));
    getTextField("RewardText")->setText(localized("yourReward"));
    setupButton("CloseButton", &BubblesFinishWindow::takeRewards);
    setupButton("ButtonTake", &BubblesFinishWindow::takeRewards, localized("btnContinue"));
    rewards_.attachPanel(getChild("RewardAnchor"));
}

void BubblesFinishWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    if (isInitialized()) alignSeasonDecorations(loadedView());
}

void BubblesFinishWindow::closeWindow(const Ref<IJXObject>& caller) {
    UIWindow::closeWindow(caller);
    WindowProvider::closeWindow(Windows::BubblesWindow);
}

// Once they are taken, it stays as it was until it closes.
void BubblesFinishWindow::onRefreshWindow() {
    if (!bubblesGame().isWaitTakeRewards()) return;
    std::vector<RewardItem> rewards = bubblesGame().currentLevelRewards().getPositiveRewardsArray();
    // A bonus without an item means that there is none. If its item is already among the rewards,
    // the two are added, so 50 and a bonus of 5 show as a single 55; otherwise it gets an icon of
    // its own.
    if (const RewardItem bonus = UnionManager::instance().miniGamesBonus(); bonus.meta) {
        const auto same = std::ranges::find(rewards, bonus.meta, &RewardItem::meta);
        if (same == rewards.end())
            rewards.push_back(bonus);
        else
            same->requiredQuantity += bonus.requiredQuantity;
    }
    rewards_.show(rewards);
    showStars(BubblesGameManager::bubblesLeftToStars(bubblesGame().countBubbles()));
}

void BubblesFinishWindow::showStars(int stars) {
    // The first star is lit whatever number comes in; 2 lights the second as well, and 3 all of
    // them.
    getChild("Star1")->setActive(true);
    getChild("Star2")->setActive(stars >= 2);
    getChild("Star3")->setActive(stars >= 3);
}

// The rewards fly out of their icons before the window goes.
void BubblesFinishWindow::takeRewards() {
    constexpr float untilTheyFly = 0.75f;
    // The visual params come from the icons, so they are asked for while this window is still
    // open. Its closing is put off by 0.75 seconds, but the game's window behind it goes at once.
    bubblesGame().takeRewards(rewards_.completeVisualParams());
    TimerHelper::setTimeout(whileAlive(this, [this] { closeWindow(); }), untilTheyFly);
    WindowProvider::closeWindow(Windows::BubblesWindow);
}

}  // namespace wrenholt

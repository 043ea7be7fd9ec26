/*
 * Shows the hunt's state and passes the player's wishes back to the manager. initWindowResources()
 * ties the controls to the window's children and has to run before onRefreshWindow(), which fills
 * them. Each refresh reads the manager afresh, and the window keeps no copy of the tasks. What a
 * button may do is decided in the manager.
 */
#include "minigames/hidden_decor/windows/hidden_decor_window.h"

#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_utils.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "social/ratings/rate_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

static HiddenDecorGameManager& hunt() {
    return HiddenDecorGameManager::instance();
}

void HiddenDecorWindow::initWindowResources() {
    getTextField("TitleText")->setText(localized("hiddenTitle"));
    getTextField("RefreshTasksText")->setText(localized("hiddenNewTasksNow"));
    setupButton("CloseButton", &HiddenDecorWindow::closeWindowHandler);
    setupButton("RateButton", &HiddenDecorWindow::openRates);
    setupButton("TakeHiddenRewardButton", &HiddenDecorWindow::takeCommonReward, localized("btnTake"));
    tasks_.attachPanel(getChild("HiddenTaskAnchor"));
    tasks_.attachArrows(getChild("HiddenLeftArrow"), getChild("HiddenRightArrow"));
    commonRewards_.attachPanel(getChild("RewardsHiddenAnchor"));
    // Built here because it needs a child of the loaded window. showCommonTask() uses it without
    // checking that it exists.
    commonBar_.emplace(getChild("CommonBar"));
    timer_.attach(getChild("TimerPanel"));
    setTooltip(getChild("TimerPanel"), localized("hiddenTimerHint"));
}

void HiddenDecorWindow::onRefreshWindow() {
    // The level changes only the hint; the list is filled either way.
    const bool isOpen = hunt().isEnoughLevelToPlay();
    getTextField("HintText")->setText(isOpen ? localized("hiddenHint") : hunt().getLockedMessage());
    tasks_.show(hunt().allTasks);
    // Counts down to the day's deadline; the week's isn't shown here.
    timer_.start([] { return hunt().day.evalSecondsToFinish(); });
    getChild("HiddenBonusPanel")->setActive(hunt().commonTask.has_value());
    if (hunt().commonTask) showCommonTask(*hunt().commonTask);
    // Depends on finished tasks alone, not on the price, so it also appears for a player who can't
    // pay yet.
    getChild("RefreshTasksPanel")->setActive(hunt().canResetTasks());
    // Set up at each refresh, as an answer from the server may change the cost.
    ButtonHelper::setupPremiumButton(getChild("RefreshTasksButton"), this, &HiddenDecorWindow::askForNewTasks,
                                     static_cast<float>(hunt().costResetTasks));
}

// An active task shows its progress only, a waiting one adds the button to take the reward, and a
// completed one has the done image instead. The rewards stay visible in all three.
void HiddenDecorWindow::showCommonTask(const HiddenDecorTask& task) {
    getTextField("HiddenMessageLabel")
        ->setText(localized(task.isCompleted() ? "hiddenCommonDone" : "hiddenCommonTask"));
    commonBar_->init(task.currentCountProgress, task.maxCountProgress);
    commonRewards_.show(HiddenRewardIcon::rewardsOf(task));
    getChild("TakeHiddenRewardButton")->setActive(task.canComplete());
    getChild("CommonDoneImage")->setActive(task.isCompleted());
}

void HiddenDecorWindow::takeCommonReward() {
    hunt().getCommonTaskReward();
}

// The price is checked before the question, so nobody confirms what he can't afford. resetTasks()
// checks it again, since the balance or the tasks may change while the question is open.
void HiddenDecorWindow::askForNewTasks() {
    if (GameShopUtils::isEnoughPremiumCurrency(hunt().costResetTasks, ShowMessage::yes))
        MessageBoxUtil::askAreYouSure(
            tessel::formatText(localized("hiddenResetTasks"), hunt().costResetTasks),
            [] { hunt().resetTasks(); });
}

void HiddenDecorWindow::openRates() {
    RateManager::openRateWindow(RateManager::instance().findRate("hidden_decor_points"));
}

}  // namespace wrenholt

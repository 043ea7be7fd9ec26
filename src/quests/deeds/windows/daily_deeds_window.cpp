/*
 * Runs the window with a page for the day's deeds and one for the week's, both of the same
 * DeedsPage type and told apart by their sets of names. The resources are wired once; the daily
 * task then comes from the window's parameters, while the weekly one is asked of the manager at
 * each refresh. A refresh fills both pages, rebuilds the tabs and ends in showCurrentTab(), which
 * decides what is visible. That method also runs when the tab changes or a page's time is up. The
 * third tab is a doorway to another window and has no page here.
 */
#include "quests/deeds/windows/daily_deeds_window.h"

#include "core/commands/done_at_home.h"
#include "core/data/log.h"
#include "core/resources/resource_paths.h"
#include "core/startup/shortcuts.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/tasks/task_manager.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// The list's arrows and the bonus's arrows have the same names here, so a name alone doesn't tell
// them apart. The weekly set has separate names for them.
constexpr DeedsPageNames dailyNames = {.list = "DeedsList",
                                       .anchor = "TasksAnchor",
                                       .leftArrow = "LeftArrow",
                                       .rightArrow = "RightArrow",
                                       .counterLabel = "DeedsCounterLabel",
                                       .timerLabel = "TimerCounterLabel",
                                       .timerId = "daily_deeds_timer",
                                       .bonusPanel = "BonusPanel",
                                       .messageLabel = "MessageLabel",
                                       .rewardsPanel = "RewardsPanel",
                                       .takeButton = "TakeRewardButton",
                                       .rewardsAnchor = "RewardsAnchor",
                                       .bonusLeftArrow = "LeftArrow",
                                       .bonusRightArrow = "RightArrow"};

// The timer id has to differ from the daily one, as both pages are filled in the same refresh and
// can count down together.
constexpr DeedsPageNames weeklyNames = {.list = "WeeklyDeedsList",
                                        .anchor = "WeeklyTaskAnchor",
                                        .leftArrow = "WeeklyLeftArrow",
                                        .rightArrow = "WeeklyRightArrow",
                                        .counterLabel = "WeeklyCounterLabel",
                                        .timerLabel = "WeeklyTimerCounterLabel",
                                        .timerId = "weekly_deeds_timer",
                                        .bonusPanel = "WeeklyBonusPanel",
                                        .messageLabel = "WeeklyMessageLabel",
                                        .rewardsPanel = "WeeklyRewardsPanel",
                                        .takeButton = "TakeWeeklyRewardButton",
                                        .rewardsAnchor = "RewardsWeeklyAnchor",
                                        .bonusLeftArrow = "BonusWeeklyLeftArrow",
                                        .bonusRightArrow = "BonusWeeklyRightArrow"};

}  // namespace

DailyDeedsWindow::DailyDeedsWindow()
    : UIWindow({.resourcePath = "windows/QZDailyDeedsWindow.json", .needPlaySoundClose = false}),
      daily_(*this, dailyNames),
      weekly_(*this, weeklyNames) {}

void DailyDeedsWindow::initWindowResources() {
    setupButton("CloseButton", &DailyDeedsWindow::closeWindowHandler, {}, {.sound = Sounds::none});
    getTextField("RefreshTasksText")->setText(localized("hiddenRefreshTasks"));
    // Turned off once, here; neither a refresh nor a change of tab turns them on again.
    for (const char* name :
         {"RateButton", "RefreshTasksPanel", "HiddenCounterLabel", "HiddenBonusPanel", "HiddenList"})
        getChild(name)->setActive(false);
    // Both pages report to the same handler, which redraws whichever tab is in view, even if the
    // time ran out on the other page.
    for (DeedsPage* page : {&daily_, &weekly_}) {
        page->attach();
        page->onTimeIsUp.add(this, &DailyDeedsWindow::showCurrentTab);
    }
    daily_.onTakeClick.add(this, &DailyDeedsWindow::takeDailyBonus);
    weekly_.onTakeClick.add(this, &DailyDeedsWindow::takeWeeklyBonus);

    using X = ElementHorizontalPosition;
    // All three go to the top edge; the tabs also go to the left corner, while the two panels keep
    // their horizontal place.
    for (const auto& [name, edge] : {std::pair{"TabsAnchor", X::LeftCorner},
                                     {"StatusPanel", X::NotChange},
                                     {"TimerPanel", X::NotChange}})
        pins_.pin(getChild(name), loadedView(), edge, ElementVerticalPosition::TopCorner);
    tabs_.attachPanel(getChild("TabsAnchor"));
    tabs_.onTabChanged.add(this, &DailyDeedsWindow::onTabChanged);
    frame_.attach(loadedView());
}

void DailyDeedsWindow::initBeforeShow() {
    // An empty optional is logged but doesn't stop the window: the daily page is then shown
    // without a task, and its title stays blank.
    dailyDeedsTask_ = parameters().get<std::optional<DailyDeedsTask>>("dailyDeedsTask");
    if (!dailyDeedsTask_) Log::w("Invalid format data passed to DailyDeedsWindow.");
}

void DailyDeedsWindow::onRefreshWindow() {
    using Tab = WindowDailyTasksTabData;
    // The pages keep the tasks they are given, and the bonus handlers read them back from there.
    daily_.show(dailyDeedsTask_);
    weekly_.show(DailyDeedsManager::instance().getActiveWeeklyDeedsTask());
    Tab weeklyTab(localized(WEEKLY_TAB_NAME), "icon_weekly", Tab::WEEKLY_TASKS_TAB);
    // Locked while no weekly task is active.
    weeklyTab.locked = !weekly_.task();
    Tab huntTab(localized("hiddenTitle"), {}, Tab::HIDDEN_TASKS_TAB);
    huntTab.otherIconUrl = ResourcePaths::getUrlByResourceName("hidden_decor_game");
    huntTab.locked = !HiddenDecorGameManager::isEnoughLevelToPlay();
    huntTab.getLockedMessage = HiddenDecorGameManager::getLockedMessage;
    tabs_.show({Tab(localized(DAILY_TAB_NAME), "icon_daily", Tab::DAILY_TASKS_TAB), weeklyTab, huntTab});
    // The week may have ended while its tab was selected, and a locked tab must not stay in view.
    if (weeklyTab.locked) tabs_.select(Tab::DAILY_TASKS_TAB);
    // Called outright, because a refresh that leaves the tab as it was still has new contents to
    // show.
    showCurrentTab();
}

// Stops both, since a refresh fills both pages whichever tab is selected.
void DailyDeedsWindow::onWindowRemoveFromScene() {
    daily_.stopCountdown();
    weekly_.stopCountdown();
}

void DailyDeedsWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    // Until initWindowResources() has attached the frame, the base class's alignment is all that
    // runs.
    if (!frame_.isAttached()) return;
    frame_.alignInSafeArea();
    daily_.align();
    weekly_.align();
    pins_.align(UiLayoutHelper::Paddings::fixed);
}

// ---- The tabs ----

void DailyDeedsWindow::onTabChanged() {
    // The hunt has a window of its own.
    if (tabs_.selected() == WindowDailyTasksTabData::HIDDEN_TASKS_TAB) {
        // Moves the selection back before the other window opens, so that this one isn't left on a
        // tab without a page.
        tabs_.select(WindowDailyTasksTabData::DAILY_TASKS_TAB);
        return WindowProvider::showWindow(Windows::HiddenDecorWindow);
    }
    showCurrentTab();
    // Tells the task manager which tab was opened, after its page is in view.
    TaskManager::instance().generateFakeEventAction("open_tab", tabs_.selected());
}

// Title, timer and tooltip are taken from the selected page, so they must be set again whenever
// the tab or the page's time changes. Without a task the title is blank and isAllDone is false,
// which picks the ordinary tooltip.
void DailyDeedsWindow::showCurrentTab() {
    const bool isWeekly = tabs_.selected() == WindowDailyTasksTabData::WEEKLY_TASKS_TAB;
    daily_.setActive(!isWeekly);
    weekly_.setActive(isWeekly);

    const DeedsPage& page = isWeekly ? weekly_ : daily_;
    const bool isAllDone = page.task() && page.task()->isCompleted();
    getTextField("HeaderTitleLabel")->setText(page.task() ? page.task()->title() : "");
    getChild("TimerPanel")->setActive(page.hasTimeLeft());
    setTooltip(getChild("TimerPanel"),
               localized(isAllDone ? "dailyDeedsTimeRemainingRefresh" : "dailyDeedsTimeRemaining"),
               {Align::UpperLeft, 0.2f});

    // The weekly tab counts as available whatever its time. A day that has run out dims and
    // disables these parts, and switching to the weekly tab restores them, so StatusPanel doesn't
    // stay dimmed there.
    const bool isContentAvailable = isWeekly || daily_.hasTimeLeft();
    for (const char* name : {"StatusPanel", "TasksAnchor", "BonusPanel"}) {
        getChild(name)->setAlpha(isContentAvailable ? AVAILABLE_CONTENT_OPACITY
                                                    : UNAVAILABLE_CONTENT_OPACITY);
        getChild(name)->setEnable(isContentAvailable);
    }
}

// ---- The bonuses ----

void DailyDeedsWindow::takeDailyBonus() {
    const std::optional<DailyDeedsTask>& day = daily_.task();
    // The page's button may be clicked after the state has changed, so everything is tested again.
    // canComplete() is true only if the final task exists, which is what allows getMainTask() to
    // be dereferenced below.
    if (!day || !day->canComplete() || isOnlyDoneAtHome(Command::TASK_COMPLETE)) return;
    // With no video to offer, the day's bonus is paid without a dialog.
    if (!DeedClaim::canOfferVideo()) return daily_.bonusClaim().take();
    const bool isFinal = day->getMainTask()->taskData().isFinalDailyDeedsTask;
    // The dialog shows the parent task's rewards; the last argument tells a final daily task from
    // an ordinary one.
    daily_.bonusClaim().offerVideo(day->getBonusRewardsData(), isFinal ? "daily_deeds_final" : "daily_deeds");
}

// The week's is shown in the dialog even if there is no video.
void DailyDeedsWindow::takeWeeklyBonus() {
    const std::optional<DailyDeedsTask>& week = weekly_.task();
    // The same tests in the same order as for the day, and the final task's existence again
    // follows from canComplete().
    if (!week || !week->canComplete() || isOnlyDoneAtHome(Command::TASK_COMPLETE)) return;
    const bool isFinal = week->getMainTask()->taskData().isFinalWeeklyDeedsTask;
    weekly_.bonusClaim().offerVideo(week->getBonusRewardsData(),
                                    isFinal ? "weekly_deeds_final" : "weekly_deeds");
}

}  // namespace wrenholt

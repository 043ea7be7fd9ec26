/*
 * Fills one tab from an optional task and reports back through two events, so that the owner
 * decides what a click or the end of time leads to. attach() has to come before show(), which uses
 * the rewards panel and the lists that attach() ties to the layout. show() then sets the cards,
 * the texts and the bonus and starts the timer, whose reports all go through showTimeLeft().
 */
#include "quests/deeds/windows/deeds_page.h"

#include "core/data/date.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/windows/reward_window.h"
#include "tessel/data/format.h"

namespace wrenholt {

// The timer's own callback passes 0, which takes showTimeLeft() straight to its branch for a
// countdown that is over.
DeedsPage::DeedsPage(IParentPanel& window, const DeedsPageNames& names)
    : window_(window),
      names_(names),
      deedsList_(window, {.orientation = Orientation::Horizontal,
                          .tableSize = {1, 4},
                          .itemsCellSize = DEED_ITEM_SIZE + Vec2(DEED_ITEM_PADDING),
                          .centerByOrientation = true,
                          .masked = Clipped::no,
                          .fullScreen = {.x = 0}}),
      bonusRewardsList_(window, {.tableSize = {1, 2},
                                 .itemsCellSize = BONUS_REWARD_ITEM_SIZE,
                                 .centerByX = true,
                                 .scrollItemsCount = 1}),
      timer_([this] { showTimeLeft(0); }, std::string(names.timerId)) {}

// Some names occur in both panels, and on the cards that come later.
void DeedsPage::attach() {
    const Ref<IJXObject> list = part(names_.list), bonus = part(names_.bonusPanel);
    const Ref<IJXObject> left = list->getChild(names_.leftArrow), right = list->getChild(names_.rightArrow);
    arrows_.pinArrows(left, right, window_.resourceView());
    deedsList_.attachPanel(part(names_.anchor));
    deedsList_.attachArrows(left, right);

    rewardsPanel_ = bonus->getChild(names_.rewardsPanel);
    bonusRewardsList_.attachPanel(bonus->getChild(names_.rewardsAnchor));
    bonusRewardsList_.attachArrows(bonus->getChild(names_.bonusLeftArrow),
                                   bonus->getChild(names_.bonusRightArrow));
    ButtonHelper::setupButton(part(names_.takeButton), this, [this] { onTakeClick.raise(); },
                              localized("btnTake"), {.sound = Sounds::none});
}

void DeedsPage::setActive(bool active) const {
    for (const std::string_view name :
         {names_.list, names_.bonusPanel, names_.counterLabel, names_.timerLabel})
        part(name)->setActive(active);
}

// Keeps its own copy of the task, which task() and bonusClaim() read later. With no task the list
// gets no cards, the rewards panel is hidden and the countdown stops.
void DeedsPage::show(const std::optional<DailyDeedsTask>& task) {
    task_ = task;
    deedsList_.show(task ? task->getDeedsData() : std::vector<DailyDeedItemData>());
    rewardsPanel_->setActive(task && !task->isCompleted());
    if (!task) return stopCountdown();

    // The format gets what is left first and the total second: with 5 deeds available and 2
    // completed it is given 3 and 5.
    const int available = task->getAvailableDeedsCount();
    part<TesselTextFieldJXObject>(names_.counterLabel)
        ->setText(tessel::formatText(localized("deedsCounterMessageFormat"),
                                     available - task->getCompletedDeedsCount(), available));
    showBonus(*task);
    timer_.updateTick(task->refreshTime(), EntityTick::IfPassed::ignore);
    timer_.startCountDown([this](int64_t seconds) { showTimeLeft(seconds); });
}

void DeedsPage::showBonus(const DailyDeedsTask& task) {
    part<TesselTextFieldJXObject>(names_.messageLabel)
        ->setWrapAndFitText(task.isCompleted() ? task.finishText() : task.description());
    part(names_.takeButton)->setActive(task.canComplete());
    bonusRewardsList_.show(rewardLines(itemCounts(task.getBonusRewardsData())));
}

// There must be a task with a main task, as neither is checked here. The drop parameters come from
// the reward icons in the list, so showBonus() has to have filled it.
DeedClaim DeedsPage::bonusClaim() const {
    return {task_->getMainTask()->taskId(), bonusRewardsList_.completeVisualParams()};
}

// ---- The countdown ----

void DeedsPage::showTimeLeft(int64_t seconds) {
    // The countdown is stopped before the event is raised. A handler therefore finds hasTimeLeft()
    // false, and if it calls show() with a new task, the countdown begun there isn't reset
    // afterwards.
    if (seconds < 1) {
        stopCountdown();
        return onTimeIsUp.raise();
    }
    // Set by a report of the countdown, not by show() itself.
    hasTimeLeft_ = true;
    part<TesselTextFieldJXObject>(names_.timerLabel)
        ->setText(
            Date::getFormattedTimeTickString(seconds, DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY));
}

void DeedsPage::stopCountdown() {
    timer_.reset();
    hasTimeLeft_ = false;
}

}  // namespace wrenholt

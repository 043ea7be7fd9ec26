/*
 * Fills the four looks of an order and turns their buttons into commands. onSetup stores the
 * slot's data and calls the look's showOrder, and the button handlers later work on that stored
 * data. As the order may vanish between a refresh and a click, handlers check the slot again
 * before they act. Timers are started by showOrder and stopped when the container leaves the
 * scene.
 */
#include "quests/expeditions/windows/order_containers.h"

#include "core/startup/seasons_manager.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_utils.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/users/game_user.h"
#include "quests/expeditions/expedition_manager.h"
#include "quests/expeditions/traveller_manager.h"
#include "quests/help/task_help_controller.h"
#include "quests/tasks/task_base.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

void OrderContainer::onSetup(const ExpeditionOrderWindowData& data) {
    data_ = data;
    showOrder();
}

// Only the first goal is looked at; the display, the help and the developer's button all use index
// 0.
const TaskGoal* OrderContainer::goal() const {
    return task() ? task()->goal(0) : nullptr;
}

void OrderContainer::sendForOrder(std::string_view command) const {
    // A slot that has gone is passed over silently, so a confirmation given too late sends
    // nothing.
    if (data_.isThere()) data_.order->send(command, {{"task_id", data_.order->taskId}});
}

void OrderContainer::showProduct() {
    getChild("ProductGoldenBackView")->setActive(data_.isGolden());
    getChild("ProductBackView")->setActive(!data_.isGolden());
    // An empty path stands for no task, which a finished order may have.
    product_.show(task() ? task()->goalIconPath(0) : "", getChild("ProductAnchorView"), {100, 100});
}

void OpenOrderContainer::initResources() {
    quantity_.emplace(getChild("QuantityInternalContainerView"), 2);
    rewards_.attachTo(getChild("RewardContainerView"), "RewardsPanelAnchorView");
}

// Uses task() without a check, because the order's line chooses an open container only for a slot
// that has a task.
void OpenOrderContainer::showOrder() {
    showProduct();
    // The two parts fill the two fields of quantity_: 3 of 10 goods gives "3" and "/10".
    quantity_->setText({std::to_string(task()->goalCurrent(0)), fmt::format("/{}", task()->goalRequired(0))});
    rewards_.show(data_.getRewards());
    // Only a new order goes back to the first page of rewards. The line clears the flag after the
    // setup, so later refreshes leave the page where the player turned it.
    if (data_.isNewState()) rewards_.resetPage();
}

// ---- One that is worked on ----

void ActiveTaskContainer::initResources() {
    // The base must run too, as it creates quantity_, which showOrder dereferences.
    OpenOrderContainer::initResources();
    timer_.attach(getChild("TimerView"), "TimerTextView");
    setTooltip(getChild("ProductAnchorView"), [this] { return hint(); }, {Align::UpperLeft, 0});
    setupButton("RejectButtonView", &ActiveTaskContainer::onRejectClick);
    setupButton("HelpButtonView", &ActiveTaskContainer::onHelpClick);
    setupButton("DevButtonView", &ActiveTaskContainer::onDevClick)->setActive(player().isDeveloper);
}

// A golden order can't be declined, so it has no button for that.
void ActiveTaskContainer::showOrder() {
    OpenOrderContainer::showOrder();
    const bool isMystery = data_.order->isMysteryOrder();
    // The container is reused for other orders, so the filter has to be taken off as well as put
    // on.
    isMystery ? product_.view()->applyBlackFilter() : product_.view()->deleteBlackFilter();
    // The slot is tested inside the function because it is asked again after this refresh, when
    // the order may be gone. Orders that aren't golden count as 0.
    timer_.start([this] { return data_.isThere() && data_.isGolden() ? data_.timeToGoldenTickSec() : 0; },
                 DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
    getTextField("DescriptionTextView")->setText(task()->taskData().descriptionText);
    getChild("RejectButtonView")
        ->setActive(!data_.isGolden() && !ExpeditionManager::instance().needManualTaskData());
    getChild("HelpButtonView")->setActive(!isMystery && goal() && TaskHelpController::canProcess(*goal()));
}

std::string ActiveTaskContainer::hint() const {
    return goal() && !data_.order->isMysteryOrder() ? task()->getGoalObjectHint(0) : "";
}

void ActiveTaskContainer::onRejectClick() {
    // The command waits for the confirmation; whileAlive ties the answer to this container, and
    // sendForOrder checks the slot once more.
    MessageBoxUtil::askAreYouSure(localized("expedition_task_decline_wnd_esc"), whileAlive(this, [this] {
                                      sendForOrder(Command::DECLINE_EXPEDITION_TASK);
                                  }));
}

void ActiveTaskContainer::onHelpClick() {
    if (!goal() || !TaskHelpController::canProcess(*goal())) return;
    // Copied before the windows close, since the pointer comes from this container's data, which
    // may not outlive them.
    const TaskGoal wanted = *goal();
    WindowsManager::instance().closeAll();
    TaskHelpController::instance().process(wanted);
}

void ActiveTaskContainer::onDevClick() {
    if (!player().isDeveloper || !goal()) return;
    // A barn goal gets all that is missing at once, so 4 of 10 buys 6. Other goals advance by 1
    // with each click.
    if (task()->isBarnGoal(0))
        GameShopUtils::buyPseudoItem(*goal()->itemMeta, task()->goalRequired(0) - task()->goalCurrent(0));
    else
        task()->sendGoalIncCounter(0, 1);
}

// ---- One that can be handed in, and one that was ----

void ReadyTaskContainer::initResources() {
    OpenOrderContainer::initResources();
    setupButton("CompleteButtonView", &ReadyTaskContainer::onCompleteClick, localized("btnComplete"),
                {.slowTaps = true});
}

void ReadyTaskContainer::onCompleteClick() {
    // Asked again at the click, as the goods may have been spent since the last refresh.
    if (task() && task()->canCompleteTask()) sendForOrder(Command::COMPLETE_EXPEDITION_ORDER);
}

// Once all is packed the other orders rest here too, and nobody has taken their goods.
void CompletedTaskContainer::showOrder() {
    showProduct();
    getChild("DoneImageView")->setActive(data_.state() == TravellerExpeditionOrderState::FINISHED);
    // The task may be null here: a finished order is shown whether or not its task still exists.
    getTextField("DescriptionTextView")->setText(task() ? task()->taskData().descriptionText : "");
}

// ---- One that was declined ----

void WaitTaskContainer::initResources() {
    timer_.attach(getChild("TimerView"), "TimerTextView");
    getTextField("DescriptionTextView")->setText(localized("expedition_task_speedup_tool_tip"));
    // The price of 0 is only a start; the timer's function in showOrder writes the real one.
    ButtonHelper::setupPremiumButton(getChild("SpeedUpButtonView"), this, &WaitTaskContainer::onSpeedUpClick,
                                     0, {70, 70});
    setupButton("SpeedUpForVideoButton", &WaitTaskContainer::onSpeedUpForVideoClick, {},
                {.needsPause = true});
    ButtonHelper::setupButtonImage(setupButton("VideoButton", &WaitTaskContainer::onVideoClick),
                                   SeasonsManager::instance().giveCorrectVideoIconPath(),
                                   {VIDEO_ICON_IMAGE_WIDTH, VIDEO_ICON_IMAGE_HEIGHT});
}

void WaitTaskContainer::showOrder() {
    // At most one of the two video buttons is visible: with enough items in storage the one that
    // spends them, otherwise the one that shows an ad. Without video for this task both are
    // hidden.
    getChild("SpeedUpForVideoButton")->setActive(isVideoEnable() && TravellerManager::canSpeedUpForVideo());
    getChild("VideoButton")->setActive(isVideoEnable() && !TravellerManager::canSpeedUpForVideo());
    timer_.start(
        [this] {
            // The price is worked out along with the countdown, so the label falls with the time
            // that is left.
            const int price = TravellerManager::speedUpPrice(secondsLeft());
            ButtonHelper::setupButtonLabel(getChild("SpeedUpButtonView"), std::to_string(price));
            return secondsLeft();
        },
        DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
}

bool WaitTaskContainer::isVideoEnable() const {
    return task() && task()->isVideoEnable();
}

void WaitTaskContainer::onSpeedUpClick() {
    const int price = TravellerManager::speedUpPrice(secondsLeft());
    if (GameShopUtils::isEnoughPremiumCurrency(price, ShowMessage::yes))
        MessageBoxUtil::askAreYouSure(
            tessel::formatText(localized("areYouShureSkipOrderForGold"), price),
            whileAlive(this, [this] { speedUp(TravellerManager::SPEED_UP_BUTTON); }));
}

void WaitTaskContainer::onVideoClick() {
    // Only opens the ad. The wait is shortened by the other button, once enough items are in
    // storage.
    RewardedVideoManager::instance().viewAd("time_essence");
}

void WaitTaskContainer::onSpeedUpForVideoClick() {
    if (isVideoEnable() && TravellerManager::canSpeedUpForVideo())
        speedUp(TravellerManager::SPEED_UP_FOR_VIDEO_BUTTON);
}

void WaitTaskContainer::speedUp(std::string_view source) const {
    // The source tells how to pay: payForSpeedUp takes the item for the video source and premium
    // currency for any other.
    if (data_.isThere()) data_.expedition->speedUpDeclineExpeditionTask(data_.order->taskId, source);
}

}  // namespace wrenholt

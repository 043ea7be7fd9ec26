/*
 * Shows the list of slots and the details of the chosen one, and turns its buttons into commands
 * on the action queue. Refreshes and changes of the selection both end in showSlotAt(), which
 * reads the manager's current slots and shows an order, a wait or nothing. The buttons act on
 * lastSelectedOrderData_; selectedOrder_ only remembers which order was shown last, and setting it
 * to NO_ORDER makes the next one count as new. The window changes no order itself: it sends the
 * slot's number, and the manager checks and plays the command.
 */
#include "quests/orders/windows/order_window.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "guidance/dialogs/characters_helper.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/model/object_base.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/orders/order_manager.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

void sendForOrder(std::string_view command, int orderNumber, ParametersCollection flights = {}) {
    GameActionProcessor::actionsQueue().enqueueAction(command, {{"orderNumber", orderNumber}},
                                                      std::move(flights));
}

// An empty slot shows nothing, so nobody needs to scroll to those at the end.
OrderManager::Orders slotsInUse() {
    OrderManager::Orders slots = OrderManager::instance().ordersData();
    // Works on a copy and cuts only the end, so list index and slot index stay equal, which
    // showSlotAt() relies on. With slots 4, 11 and 12 empty, ten entries remain and slot 4 keeps
    // index 3.
    while (!slots.empty() && slots.back()->isEmpty())
        slots.pop_back();
    return slots;
}

}  // namespace

void OrderWindow::initWindowResources() {
    descriptionPanel_ = getChild("OrderDescriptionPanel");
    waitPanel_ = getChild("UpdateOrderPanel");
    popup_.attach(getChild("CharacterPopup"), SpeechBubble::From::left);
    wait_.attach(waitPanel_);
    timeRewards_.attach(getChild("AdditionalRewardPanel"), "AdditionalRewardTimerText");
    initLists();

    getTextField("RewardText")->setText(localized("UIRewadWord"));
    getTextField("AdditionalRewardEmptyText")->setWrapAndFitText(localized("orderBoardRewardDescription"));
    waitPanel_->getChild<TesselTextFieldJXObject>("TitleText")->setText(localized("UIOrderBoardWaitOrder"));
    getTextField("DescriptionText")->setWrapAndFitText(localized("UIOrderBoardRefreshingOrder"));
    setTooltip(getChild("AdditionalRewardTimerText"), localized("additionalRewardTimerTooltip"),
               {Align::UpperLeft, 0});
    getChild("QuestOrderIcon")->setActive(false);
    getChild("DraftsmanOrderIcon")->setActive(false);
    videoIcon_.show(SeasonsManager::instance().giveCorrectVideoIconPath(), getChild("VideoIcon"), {90, 90});

    setupButton("CloseButton", &OrderWindow::closeWindowHandler);
    setupButton("CompleteOrderButton", &OrderWindow::completeOrder, localized("btnCompleteOrder"),
                {.slowTaps = true});
    setupButton("DeclineOrderButton", &OrderWindow::declineOrder);
    setupButton("LearnMoreButton", &OrderWindow::explainTimeRewards);
    setupButton("VideoButton", &OrderWindow::watchVideo, RewardedVideoManager::instance().buttonText());
    setupButton("SpeedUpForVideoButton", &OrderWindow::speedUp, localized("btnSpeeding"),
                {.needsPause = true});

    frame_.attach(loadedView(), "WindowTitleContainer");
    for (const char* arrow : {"OrdersListUpArrow", "OrdersListDownArrow"})
        arrowPins_.pin(getChild(arrow), loadedView(), ElementHorizontalPosition::LeftCorner,
                       ElementVerticalPosition::NotChange);
}

void OrderWindow::initLists() {
    ordersList_.attachPanel(getChild("OrdersListAnchor"));
    ordersList_.attachArrows(getChild("OrdersListUpArrow"), getChild("OrdersListDownArrow"));
    // This is how a tapped row reaches the details: the row selects itself, and the list reports
    // the new index.
    ordersList_.onSelectedDataIndexChanged.add(this, &OrderWindow::showSlotAt);
    orderDetailsList_.attachPanel(getChild("OrderDetailsListAnchor"));
    orderDetailsList_.attachArrows(getChild("OrderDetailsListLeftArrow"),
                                   getChild("OrderDetailsListRightArrow"));
    rewardsList_.attachPanel(getChild("RewardsListAnchor"));
    rewardsList_.attachArrows(getChild("RewardsListLeftArrow"), getChild("RewardsListRightArrow"));
    additionalRewardsList_.attachPanel(getChild("AdditionalRewardAnchor"));
}

void OrderWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    // Without its panels the window has nothing to align yet; this one stands for all that
    // initWindowResources() sets up.
    if (!descriptionPanel_) return;
    frame_.align();
    arrowPins_.align();
    UiLayoutHelper::stretchElementVerticallyToScreenSize(getChild("OrdersListPanel"));
    UiLayoutHelper::alignElementPosition(getChild("OrdersListPanel"), ElementHorizontalPosition::LeftCorner,
                                         ElementVerticalPosition::NotChange);
}

void OrderWindow::initBeforeShow() {
    // The tutorial enables it when its time has come.
    completeOrderButtonView()->setEnable(TutorManager::instance().isCompletedBaseTutor());
    getTextField("WindowTitleText")->setText(target() ? target()->description() : "");
    wayBack_.remember(parameters());

    popup_.hide();
    alignWindowPosition();
}

void OrderWindow::onRefreshWindow() {
    const OrderManager::Orders orders = slotsInUse();
    ordersList_.show(orders);
    const bool isChosen = ordersList_.selectedDataIndex() >= 0;
    if (!isChosen && !orders.empty() && !TutorManager::instance().tutorIsActive())
        ordersList_.setSelectedDataIndex(0);
    // Called even if the index is the same, since the order behind it may have changed. If the
    // selection above has already shown it, updateOrder() meets the same id and leaves page and
    // bubble alone.
    showSlotAt(ordersList_.selectedDataIndex());
}

void OrderWindow::onWindowAddToScene() {
    isOnScene_ = true;
    // An order shown before the window was on the scene has its bubble put off until now. The flag
    // is cleared at once, so the bubble pops up only once for it.
    if (std::exchange(shouldShowTooltipAnim_, false)) popup_.popUp();
}

void OrderWindow::onWindowRemoveFromScene() {
    isOnScene_ = false;
    // Forgetting the order lets its bubble pop up again at the next opening.
    selectedOrder_ = NO_ORDER;
    hideAllDetails();
    popup_.hide();
    wayBack_.go(target());
}

// ---- The chosen slot ----

void OrderWindow::hideAllDetails() {
    // With no order here, completing, declining and speeding up do nothing.
    lastSelectedOrderData_ = nullptr;
    wait_.stop();
    timeRewards_.stop();
    descriptionPanel_->setActive(false);
    characterPanelView()->setActive(false);
}

void OrderWindow::showSlotAt(int index) {
    const OrderManager::Orders& orders = OrderManager::instance().ordersData();
    // An index of -1, when nothing is selected, hides the details.
    index >= 0 && index < std::ssize(orders) ? updateOrder(orders[index]) : hideAllDetails();
}

// Nothing that stays is hidden on the way, or a refresh would take a button from under the finger.
void OrderWindow::updateOrder(const std::shared_ptr<OrderDetailBase>& order) {
    if (!order->isActive()) {
        // Has to come before lastSelectedOrderData_ is set, because hideAllDetails() clears it. It
        // is left out when the wait panel is already up and the slot isn't empty.
        if (order->isEmpty() || !waitPanel_->active()) hideAllDetails();
        selectedOrder_ = NO_ORDER;
        lastSelectedOrderData_ = order;
        if (!order->isEmpty()) showWait();
        return;
    }
    lastSelectedOrderData_ = order;
    wait_.stop();
    showOrder();
    // The former id comes back from exchange(), so a refresh of the same order ends here and keeps
    // its page and bubble. A new order in the same slot has the same id; it counts as new because
    // NO_ORDER was set when the old one was sent off or seen waiting.
    if (std::exchange(selectedOrder_, order->id()) == order->id()) return;
    rewardsList_.resetPage();
    popup_.hide();
    shouldShowTooltipAnim_ = !isOnScene_;
    if (isOnScene_) popup_.popUp();
}

void OrderWindow::showWait() {
    const OrderManager& board = OrderManager::instance();
    const bool canPay = board.canSpeedUp(*lastSelectedOrderData_);
    // At most one of the two buttons shows: speeding up for those who can pay, the video for the
    // others, and neither while videos are off.
    getChild("SpeedUpForVideoButton")->setActive(board.isVideoEnable() && canPay);
    getChild("VideoButton")->setActive(board.isVideoEnable() && !canPay);
    // The callback holds a shared pointer of its own, so the countdown still has its order after
    // loadOrders() has replaced the slots.
    wait_.start([order = lastSelectedOrderData_] { return order->secondsToRefresh(); });
}

void OrderWindow::showOrder() {
    const OrderDetailBase& order = *lastSelectedOrderData_;
    descriptionPanel_->setActive(true);
    characterPanelView()->setActive(true);
    characterImage_.show(CharactersHelper::instance().getCharacterIconURL(order.character(), IconType::Full),
                         getChild("CharacterAnchor"), {455, 986});
    descriptionPanel_->getChild<TesselTextFieldJXObject>("TitleText")->setText(order.character().description);
    getTextField("CharacterPopupText")->setWrapAndFitText(order.character().descriptionText);
    orderDetailsList_.show(order.itemsData());
    rewardsList_.show(order.rewards());
    showTimeRewards();
}

void OrderWindow::showTimeRewards() {
    timeRewards_.start(
        [this, order = lastSelectedOrderData_] {
            // Runs along with the countdown, so the text for the empty place appears by itself
            // once less than a second is left.
            const int64_t seconds = order->timeRewardsSecondsLeft();
            getChild("AdditionalRewardEmptyText")->setActive(seconds < 1);
            return seconds;
        },
        DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
    additionalRewardsList_.show(lastSelectedOrderData_->timeRewardsInfo());
}

// ---- Its buttons ----

void OrderWindow::completeOrder() {
    const auto order = lastSelectedOrderData_;
    if (!order || !order->isActive()) return;
    // Missing goods end here with a message, and no command is sent. The manager checks again when
    // the command is played, as the barn may have changed by then.
    if (!order->isReady()) return EnoughResourceInfoHelper::showResourceMessage(order->requirements());
    selectedOrder_ = NO_ORDER;
    sendForOrder(Command::COMPLETE_ORDER, order->id(), rewardsList_.completeVisualParams());
}

void OrderWindow::declineOrder() {
    if (!lastSelectedOrderData_) return;
    selectedOrder_ = NO_ORDER;
    MessageBoxUtil::askAreYouSure(
        localized("msgYouSureWantDeclineOrder"),
        [id = lastSelectedOrderData_->id()] { sendForOrder(Command::DECLINE_ORDER, id); });
}

void OrderWindow::watchVideo() {
    RewardedVideoManager& videos = RewardedVideoManager::instance();
    // A delivered slot gets another kind of advert than a declined one. No command for the slot is
    // sent from here.
    if (lastSelectedOrderData_ && lastSelectedOrderData_->isCompleted())
        videos.viewInterstitialAd("time_essence_interstitial", RewardedVideoManager::WithReward::yes);
    else
        videos.viewAd("time_essence");
}

void OrderWindow::speedUp() {
    if (const auto order = lastSelectedOrderData_)
        sendForOrder(
            order->isCompleted() ? Command::SPEED_UP_COMPLETED_ORDER : Command::SPEED_UP_DECLINED_ORDER,
            order->id());
}

void OrderWindow::explainTimeRewards() {
    const auto order = lastSelectedOrderData_;
    if (!order || !order->paysTimeRewards()) return;
    // The window wants milliseconds: 90 seconds left are passed as 90000. If the time has just run
    // out it gets 0, which it raises to 1 itself.
    WindowProvider::showWindow(Windows::AdditionalRewardWindow,
                               {{"additionalRewards", order->timeRewardsInfo()},
                                {"additionalRewardsTimerData", order->timeRewardsSecondsLeft() * 1000}});
}

}  // namespace wrenholt

/*
 * Draws the icons of the order windows from their data and decides who gets a tap. A row of the
 * list takes what it shows from the state of its slot, and while it is on the scene it may keep
 * two clocks running, one for the wait and one for the marks. Parts of a row that have a hint of
 * their own would keep taps from it, so they pass them on, and the row answers by becoming the
 * selected one.
 */
#include "quests/orders/windows/order_icons.h"

#include "core/startup/shortcuts.h"
#include "core/time/global_count_down_timer.h"
#include "guidance/tutorial/tutor_manager.h"
#include "quests/help/task_helper.h"
#include "ui/popups/wish_help_post_gift_control.h"

namespace wrenholt {

// ---- Rewards ----

void OrderDetailRewardItemIcon::onRefresh() {
    RewardIconBase::onRefresh();
    // Its number explains it, too.
    resetTooltip(imageHolder());
    setItemTooltip(loadedView(), *data().itemMeta);
}

OrderItemRewardIcon::OrderItemRewardIcon()
    : OrderDetailRewardItemIcon("windows/QZOrderItemRewardIcon.json", "OrderItemRewardIcon",
                                {.stretchTextField = false,
                                 .shortNumbersFormat = true,
                                 .imageAnchor = "ImageAnchor",
                                 .quantityText = "QuantityText"}) {}

void OrderItemRewardIcon::initResourcesIcon() {
    OrderDetailRewardItemIcon::initResourcesIcon();
    // With the image deaf to the mouse, the whole small icon takes hover and taps, so number and
    // picture act alike.
    imageHolder()->setMouseEnabled(false);
    setMouseOverObject(loadedView());
}

// What has a hint keeps its taps to itself.
void OrderItemRewardIcon::onMouseClick() {
    // If the panel's parent isn't an icon itself, the tap ends here.
    if (auto* row = dynamic_cast<GameItemIconBase*>(panel()->parent())) row->sendMouseClick();
}

// ---- Goods ----

void OrderDetailItemIcon::initResourcesIcon() {
    setImageHolder(getChild("ProductItemAnchor"));
    setMouseOverObject(imageHolder());
    setupButton("HelpButton", &OrderDetailItemIcon::showHelp);
}

void OrderDetailItemIcon::onRefresh() {
    const OrderItemBase& item = data();
    loadImage(item.iconBundleUrl(), IMAGE_SIZE);
    setItemTooltip(imageHolder(), *item.itemMeta, {Align::LowerLeft, 0.4f});
    getTextField("RequiredItemCountText")->setText(fmt::format("/{}", item.count));
    const auto held = getTextField("AvailableItemCountText");
    // Only an amount that suffices is shortened. With 120 held, an order for 50 shows 99+, while
    // one for 150 shows 120 in red, so the player can see how many are missing.
    held->setText(item.isReady() && item.userCount() > 99 ? "99+" : std::to_string(item.userCount()));
    held->setColor(item.isReady() ? COLOR_BROWN : COLOR_RED);
}

void OrderDetailItemIcon::onMouseClick() {
    WishHelpPostGiftControl::Create(*data().itemMeta, data().iconBundleUrl(), imageGlobalPos(),
                                    {.social = false, .gift = false});
}

void OrderDetailItemIcon::showHelp() {
    TaskHelper::leadTo(*data().itemMeta);
}

// ---- A row ----

void OrderItemIcon::initResourcesIcon() {
    setImageHolder(getChild("OrderSourceImageAnchor"));
    setMouseOverObject(loadedView());
    for (const Ref<IJXObject>& withHint : {imageHolder(), getChild("TemporaryOrderIcon")})
        withHint->onMouseClick.add(this, [this] { sendMouseClick(); });
    rewardsList_.attachPanel(getChild("RewardsListAnchor"));
    wait_.attach(getChild("UpdateTaskTimerPanel"), "UpdateTaskTimerText");
    // The resting places of the two marks. showMarks() runs again and again and shifts from these,
    // so the shifts don't add up.
    posYIconBlueClock_ = getChild("TemporaryOrderIcon")->y();
    posYDoneIcon_ = getChild("OrderDoneIcon")->y();
    setTooltip(getChild("TemporaryOrderIcon"), localized("additionalRewardOrderItemIconTooltip"),
               {Align::LowerLeft, 1});
    getChild("QuestOrderIcon")->setActive(false);
    getChild("DraftsmanOrderIcon")->setActive(false);
}

void OrderItemIcon::onRefresh() {
    const OrderDetailBase& order = *data();
    const bool waits = !order.isEmpty() && order.isDeclined();
    showBackground();
    getChild("OrderSourceImageBackground")->setActive(!order.isEmpty());
    getChild("UpdateTaskIcon")->setActive(waits);
    imageHolder()->setActive(order.isActive());
    getChild("RewardsListAnchor")->setActive(order.isActive());
    // The callback asks data() each time, so it follows the slot that the icon shows now.
    waits ? wait_.start([this] { return data()->secondsToRefresh(); }) : wait_.stop();
    showMarks();

    if (order.isActive()) showOrder();
    // An icon that showed an order before would otherwise keep its picture and its hover size.
    if (order.isEmpty()) {
        loadedView()->setScale(1, 1, 1);
        removeImage();
    }
}

void OrderItemIcon::showBackground() {
    getChild("SelectedBackground")->setActive(!data()->isEmpty() && isSelected());
    getChild("UnselectedBackground")->setActive(!data()->isEmpty() && !isSelected());
}

void OrderItemIcon::showOrder() {
    const ItemMeta& customer = data()->character();
    loadImage(GameItemIconBaseDataEntity(customer).iconBundleUrl(), ORDER_SOURCE_IMAGE_SIZE);
    setItemTooltip(imageHolder(), customer);
    rewardsList_.show(data()->rewards());
}

// Two marks make room for each other.
void OrderItemIcon::showMarks() {
    const bool isTimed = data()->timeRewardsSecondsLeft() > 0, isReady = data()->isReady();
    // With both marks on, the clock's y is 33 less and the other's 33 more than at rest; a mark
    // that is alone stands at its resting place.
    const float shift = isTimed && isReady ? 33 : 0;
    const Ref<IJXObject> clock = getChild("TemporaryOrderIcon"), done = getChild("OrderDoneIcon");
    clock->setActive(isTimed);
    clock->setY(posYIconBlueClock_ - shift);
    done->setActive(isReady);
    done->setY(posYDoneIcon_ + shift);

    GlobalCountDownTimer& seconds = GlobalCountDownTimer::instance();
    // While extras are timed this method runs on every tick. Once no seconds are left it hides the
    // clock and takes itself off the timer.
    isTimed ? seconds.addMeOnTick(this, [this] { showMarks(); }) : seconds.removeMeFromTick(this);
}

// Both clocks call back into this icon, so they stop when it leaves. onAddToScene() refreshes it,
// which starts them again where needed.
void OrderItemIcon::onRemoveFromScene() {
    wait_.stop();
    GlobalCountDownTimer::instance().removeMeFromTick(this);
}

void OrderItemIcon::onSelect() {
    showBackground();
    // Undoes the hover size, as a tapped row has the pointer over it and onMouseOver() doesn't
    // enlarge a selected one.
    loadedView()->setScale(1, 1, 1);
}

void OrderItemIcon::onMouseOver() {
    if (!data()->isEmpty() && !isSelected()) loadedView()->setScale(1.05f, 1.05f, 1);
}

void OrderItemIcon::onMouseClick() {
    if (!data()->isEmpty()) setSelected(true);
}

void OrderItemIcon::onTutorIconClick() {
    if (!TutorManager::instance().isCompletedBaseTutor()) sendMouseClick();
}

}  // namespace wrenholt

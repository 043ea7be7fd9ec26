/*
 * Fills the tooltip of a tapped object with tool buttons and up to two progress bars. onRefresh()
 * asks the object for a descriptor and spreads it over five prepared slots and two prepared bars,
 * hiding what isn't needed. A chosen tool goes back with its object through onItemSelected_.
 * initTooltipResources() must run first, as the later steps use the nodes and the full bar width
 * that it stores. onResize() counts the active slots, so its result depends on the last refresh.
 */
#include "ui/tooltips/object_base_click_tooltip.h"

#include "core/data/date.h"
#include "core/startup/game_context.h"
#include "display/tweens/wrenholt_animation_factory.h"
#include "objects/model/object_base.h"
#include "objects/selection/game_object_ui.h"
#include "tessel/base/log.h"

namespace wrenholt {
namespace {

// The first three stand in an arc, for three tools; the other two side by side, for one or two.
constexpr int SLOTS = 5, SLOTS_IN_ARC = 3;
constexpr float ACTIONS_ABOVE_TOP = 80;
constexpr float ACTION_ROOM = 180;
constexpr Size INDICATOR_IMAGE_SIZE{100, 100};
constexpr float SECOND_TIMER_Y = -65;

}  // namespace

void ObjectBaseClickTooltip::Indicator::find(const Ref<IJXObject>& indicator, std::string_view labelName) {
    view = indicator;
    bar = view->getChild("BarImage");
    imageAnchor = view->getChild("ImageAnchor");
    label = view->getChild<TesselTextFieldJXObject>(labelName);
}

void ObjectBaseClickTooltip::initTooltipResources() {
    using Mirrored = ObjectBaseActionTooltipItemView::Mirrored;
    actionRoot_ = rootView()->getChild("action_root");
    // The buttons' listeners hold their addresses, and a deque leaves its elements in place as it
    // grows. Node numbers start at 1, so the mirrored action_4 is actions_[3].
    for (int number = 1; number <= SLOTS; number++)
        actions_.emplace_back(actionRoot_, number, number == 4 ? Mirrored::yes : Mirrored::no)
            .setActive(false);

    indicatorRoot_ = rootView()->getChild("indicator_root");
    indicatorRoot_->setY(-indicatorRoot_->height() / 2);
    indicatorRoot_->setEnable(false);
    descriptionLabel_ = indicatorRoot_->getChild<TesselTextFieldJXObject>("DescriptionLabel");
    timer_.find(indicatorRoot_->getChild("TimerIndicator"), "TimeLabel");
    counter_.find(indicatorRoot_->getChild("CountIndicator"), "CountLabel");
    resourceQuantityText_ = timer_.view->getChild<TesselTextFieldJXObject>("NumText");
    // Measured before any setWidth(), so that fractions are taken of the full bar and not of a
    // shortened one.
    progressStartWidth_ = counter_.bar->width();
}

void ObjectBaseClickTooltip::onRefresh(bool isFirstShow) {
    const GameObjectUI& ui = *object().objectUI();
    const bool isCovered = ui.isHoldTooltipDisplayed() || ui.isMoveTooltipDisplayed();
    // Some act on being asked, as a pet whose days are over, and that may be the end of both.
    const std::shared_ptr<ObjectBase> life = object().weak_from_this().lock();
    // life holds a shared object until this method ends, and self tells whether the tooltip
    // outlived the question. If it didn't, no member may be touched any more.
    const tessel::Handle self(this);
    const auto descriptor = isCovered ? std::nullopt : object().getClickTooltipDescriptor();
    if (!self) return;
    if (!descriptor) return view()->setActive(false);
    applyIndicators(*descriptor);
    applyActionItems(descriptor->items);
    if (isFirstShow) startViewAnimation();
}

void ObjectBaseClickTooltip::onResize(const Vec3& topAnchorPos) {
    const auto count = std::ranges::count_if(actions_, &ObjectBaseActionTooltipItemView::active);
    // Two active tools reserve 360 by 180.
    keepInSight(topAnchorPos, {static_cast<float>(count) * ACTION_ROOM, ACTION_ROOM});
    actionRoot_->setPosition(topAnchorPos.x, topAnchorPos.y + ACTIONS_ABOVE_TOP);
    // Aimed after the move, since the direction to the object depends on where the buttons now
    // stand.
    for (ObjectBaseActionTooltipItemView& action : actions_)
        action.pointAt(getObjectBaseWorldPosition());
}

// ---- The bars ----

void ObjectBaseClickTooltip::applyIndicators(const ObjectBaseClickTooltipDescriptor& descriptor) {
    const auto &first = descriptor.firstIndicatorDescriptor, &second = descriptor.secondIndicatorDescriptor;
    indicatorRoot_->setActive(first.has_value());
    // Both bars are hidden first, so that one from the last refresh doesn't linger. A second
    // descriptor counts just when there is a first.
    timer_.view->setActive(false);
    counter_.view->setActive(false);
    if (!first) return;
    descriptionLabel_->setText(first->titleText);
    setupIndicator(*first, 0);
    if (second) setupIndicator(*second, SECOND_TIMER_Y);
}

void ObjectBaseClickTooltip::setupIndicator(const ObjectBaseClickTooltipIndicatorDescriptor& descriptor,
                                            float y) {
    const bool isTimer = descriptor.type == ObjectBaseClickTooltipIndicatorType::Time;
    const int64_t current = descriptor.currentValue, total = descriptor.totalValue;
    Indicator& indicator = isTimer ? timer_ : counter_;
    indicator.view->setActive(true);
    indicator.view->setY(y);
    indicator.image.show(descriptor.iconUrl, indicator.imageAnchor, INDICATOR_IMAGE_SIZE);

    // A timer tells what is left, and its bar what is done. Of no time at all, nothing is.
    const float fraction = total > 0 ? std::clamp(static_cast<float>(current) / total, 0.0f, 1.0f) : 0;
    // A timer with 30 left of 120 has a fraction of 0.25 and fills 0.75 of its bar, while a
    // counter at 30 of 120 fills 0.25. A timer with 0 of 0 stays empty instead of full.
    const bool hasTime = isTimer && (total > 0 || current > 0);
    indicator.bar->setWidth((hasTime ? 1 - fraction : fraction) * progressStartWidth_);
    if (!isTimer) return indicator.label->setText(fmt::format("{}/{}", current, total));

    // From here on it is a timer. A given fullText replaces the formatted time.
    if (current > 0)
        indicator.label->setText(descriptor.fullText.empty() ? Date::getFormattedTimeTickString(current)
                                                             : descriptor.fullText);
    resourceQuantityText_->setText(descriptor.itemCountText);
}

// ---- The tools ----

void ObjectBaseClickTooltip::applyActionItems(const std::vector<ObjectBaseClickTooltipItemInfo>& items) {
    const bool hasRoom = items.size() <= SLOTS_IN_ARC;
    if (!hasRoom) tessel::logWarning("{} offers {} tools, and shows none", object().itemName(), items.size());
    const size_t count = hasRoom ? items.size() : 0;
    // Three tools take slots 0 to 2, while one or two start at slot 3. Four or more give a count
    // of 0, so no slot is in range and all are hidden.
    const size_t first = count == SLOTS_IN_ARC ? 0 : SLOTS_IN_ARC;
    for (size_t slot = 0; slot < SLOTS; slot++)
        actions_[slot].setActive(slot >= first && slot < first + count);
    // One alone stands right above the object.
    slotRoot(4)->setX(count == 1 ? 0 : -slotRoot(5)->x());
    // Each callback keeps its own copy of the item, as the list belongs to the descriptor, which
    // is gone once onRefresh() returns.
    for (size_t i = 0; i < count; i++)
        actions_[first + i].setItemInfo(
            items[i], [this, item = items[i]] { tell(onItemSelected_, std::ref(object()), item); });
}

void ObjectBaseClickTooltip::startViewAnimation() {
    for (int number = 1; number <= SLOTS; number++)
        GameContext::animationFactory->getAnimation(WrenholtAnimationFactory::TYPE_BUBBLE_APPEAR_ANIMATION)
            ->start(slotRoot(number));
}

Ref<IJXObject> ObjectBaseClickTooltip::slotRoot(int number) const {
    return actionRoot_->getChild(fmt::format("action_{}_root", number));
}

std::optional<Vec3> ObjectBaseClickTooltip::firstActionPosition() const {
    const auto shown = std::ranges::find_if(actions_, &ObjectBaseActionTooltipItemView::active);
    // Slots are searched in order, so with one or two tools this is action_4, and with three it is
    // action_1.
    if (shown == actions_.end() || !isDisplayed()) return {};
    return shown->view()->getWorldPosition();
}

}  // namespace wrenholt

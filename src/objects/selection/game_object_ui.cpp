/*
 * Holds what is shown around one object: the frame, a tooltip for each slot, the arrow and the
 * helping hand. The tooltips go through show(), which makes one when its slot is first needed,
 * passes it its arguments and then lets refreshMultipleVisibilities() decide which of them cover
 * others. The arrow and the hand are placed by followers that read the tooltips, so they depend on
 * what the slots hold at that moment. Showing a tooltip can destroy the object, and the code after
 * such a call has to allow for that.
 */
#include "objects/selection/game_object_ui.h"

#include "display/objects/follower.h"
#include "objects/model/object_base.h"
#include "objects/selection/game_object_selection.h"
#include "ui/controls/hand_help_tool.h"
#include "ui/controls/point_arrow.h"
#include "ui/tooltips/object_base_click_tooltip.h"
#include "ui/tooltips/object_base_crops_tooltip.h"
#include "ui/tooltips/object_base_hold_tooltip.h"
#include "ui/tooltips/object_base_icons_tooltip.h"
#include "ui/tooltips/object_base_move_tooltip.h"
#include "ui/tooltips/object_base_post_with_gift_tooltip.h"
#include "ui/tooltips/object_base_special_tooltip.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

GameObjectUI::GameObjectUI(ObjectBase& object) : object_(object) {}

GameObjectUI::~GameObjectUI() = default;

// Drops the tooltips outright, without asking onTryHide(), so none can refuse as it may in hide().
void GameObjectUI::cleanUp() {
    hidePointArrow();
    hideHandHelpTool();
    hideSelection();
    tooltips_ = {};
}

// ---- The frame ----

void GameObjectUI::showSelection(uint32_t color) {
    const ItemMeta& item = object_.meta();
    if (object_.destroyed() || item.dontShowSelection() || item.modelType == ObjectBase::TYPE_2D) return;
    // A frame of the same colour is kept, so asking again does not make it pop up anew.
    if (!selection_ || selection_->color() != color)
        selection_ = std::make_unique<GameObjectSelection>(object_, color);
}

void GameObjectUI::hideSelection() {
    selection_.reset();
}

// ---- Tooltips ----

template <class Tooltip, class... Given>
void GameObjectUI::show(Slot slot, const UserActionBase* userAction, Given&&... given) {
    if (object_.destroyed()) return;
    // A slot has to be used with one Tooltip class only, because the cast below is unchecked. A
    // tooltip that is still in its slot is used again and given the new arguments.
    if (!tooltips_[slot]) tooltips_[slot] = std::make_unique<Tooltip>(object_);
    auto& tooltip = static_cast<Tooltip&>(*tooltips_[slot]);
    if constexpr (sizeof...(given) > 0) tooltip.init(std::forward<Given>(given)...);
    // Asking the object what to show may be its end.
    const std::shared_ptr<ObjectBase> life = object_.weak_from_this().lock();
    // The pointer in life is held to the end of the method, so destroyed() can still be asked
    // after this call. If the object has gone, the slots are not touched any more.
    tooltip.show(userAction);
    if (!object_.destroyed()) refreshMultipleVisibilities();
}

void GameObjectUI::hide(Slot slot) {
    // The tooltip may refuse to go, and then it keeps its slot.
    if (tooltips_[slot] && tooltips_[slot]->onTryHide()) tooltips_[slot].reset();
}

bool GameObjectUI::isDisplayed(Slot slot) const {
    return tooltips_[slot] && tooltips_[slot]->isDisplayed();
}

// What is put out of sight here comes back with its own next refresh, if it may.
void GameObjectUI::refreshMultipleVisibilities() {
    // In each pair the first slot covers the second, and it is enough that the first is filled,
    // displayed or not. With icons, click and move all filled, click hides icons and move hides
    // both, so only move is left in sight. The buy and postWithGift slots are in no pair, so they
    // neither cover nor get covered.
    constexpr std::pair<Slot, Slot> covers[] = {{click, icons}, {click, special}, {hold, click},
                                                {move, icons},  {move, special},  {move, click},
                                                {crops, icons}, {crops, special}, {crops, click}};
    for (const auto& [front, behind] : covers)
        if (tooltips_[front] && tooltips_[behind]) tooltips_[behind]->view()->setActive(false);
    if (pointArrow_) pointArrow_->setVisible(tooltips_[icons] || tooltips_[special]);
    if (!tooltips_[click]) hideHandHelpTool();
}

void GameObjectUI::refreshIconsTooltip() {
    if (isDisplayed(icons)) tooltips_[icons]->refreshTooltip();
}

void GameObjectUI::showIconsTooltip(const UserActionBase* userAction) {
    show<ObjectBaseIconsTooltip>(icons, userAction);
}

Ref<IJXObject> GameObjectUI::iconsTooltipView() const {
    return tooltips_[icons] ? tooltips_[icons]->view() : Ref<IJXObject>();
}

// Building the bubble asks the object what to show, which may be the end of both.
Vec3 GameObjectUI::iconsTooltipPlace() const {
    // Both references are copied before build() runs, and after it only these locals are read,
    // since the members may be gone by then.
    const Ref<IJXObject> owner = object_.view, bubble = iconsTooltipView();
    if (bubble) tooltips_[icons]->build();
    return bubble ? bubble->getWorldPosition() : owner->getScreenCoords();
}

// The arrow's follower takes 0 as the sign that there is no bubble to stand on.
float GameObjectUI::iconsTooltipHeight() const {
    return tooltips_[icons] ? static_cast<ObjectBaseIconsTooltip&>(*tooltips_[icons]).heightOnScreen() : 0;
}

void GameObjectUI::showSpecialTooltip(const UserActionBase* userAction) {
    show<ObjectBaseSpecialTooltip>(special, userAction);
}

void GameObjectUI::showClickTooltip(const UserActionBase* userAction, OnItemSelected onItemSelected) {
    show<ObjectBaseClickTooltip>(click, userAction, std::move(onItemSelected));
}

void GameObjectUI::hideClickTooltip() {
    hide(click);
    // The hand goes even if the tooltip has refused to hide.
    hideHandHelpTool();
}

void GameObjectUI::showCropsTooltip(const UserActionBase* userAction, OnCropSelected onCropSelected) {
    show<ObjectBaseCropsTooltip>(crops, userAction, std::move(onCropSelected));
}

void GameObjectUI::showPostWithGiftTooltip(const UserActionBase* userAction, OnCropSelected onItemSelected) {
    show<ObjectBasePostWithGiftTooltip>(postWithGift, userAction, std::move(onItemSelected));
}

void GameObjectUI::showHoldTooltip(const UserActionBase* userAction, float holdTime,
                                   std::function<void()> onHoldComplete) {
    if (object_.needShowHoldTooltip())
        show<ObjectBaseHoldTooltip>(hold, userAction, holdTime, std::move(onHoldComplete));
}

void GameObjectUI::showMoveTooltip(const UserActionBase* userAction,
                                   const ObjectBaseMoveTooltipActions& actions) {
    show<ObjectBaseMoveTooltip>(move, userAction, ObjectBaseMoveTooltipType::OnHold, actions);
}

void GameObjectUI::showBuyTooltip(const UserActionBase* userAction,
                                  const ObjectBaseMoveTooltipActions& actions) {
    // The same tooltip class as for moving, but in its own slot, so that buying and moving do not
    // replace each other's callbacks.
    show<ObjectBaseMoveTooltip>(buy, userAction, ObjectBaseMoveTooltipType::OnBuy, actions);
}

// ---- The arrow and the hand ----

void GameObjectUI::showPointArrow(float shiftX) {
    if (object_.destroyed()) return;
    // Kept in a member so that a second call also shifts an arrow that is already there, as its
    // follower reads the value on every turn.
    pointArrowShiftX_ = shiftX;
    if (!pointArrow_) {
        pointArrow_ = std::make_unique<PointArrow>();
        Follower::add(pointArrow_->view(), [this] {
            // Aligning comes first, since the bubble's height is added to the y that the arrow
            // then has. From a y of 2, a bubble of 1.5 at scale 0.5 brings it to 2.75.
            pointArrow_->alignToGameObjectTop(object_, pointArrowShiftX_);
            // A bubble would hide it, so it stands on top of that.
            if (const float bubble = iconsTooltipHeight(); bubble > 0)
                pointArrow_->view()->setY(pointArrow_->view()->y() + bubble * iconsTooltipView()->scaleY());
        });
    }
    pointArrow_->show(UIContext::instance().staticsScene);
}

void GameObjectUI::hidePointArrow() {
    pointArrow_.reset();
}

void GameObjectUI::showHandHelpTool(const Vec2& startShift, const Vec2& endShift) {
    // A hand that is still active stays with its old shifts; one that is no longer active is
    // replaced.
    if (object_.destroyed() || isHandHelpToolActive()) return;
    handHelpTool_ = std::make_unique<HandHelpTool>(UIContext::instance().staticsGui, startShift, endShift);
    Follower::add(handHelpTool_->view(), [this] { updateHandHelpToolPosition(); });
}

void GameObjectUI::hideHandHelpTool() {
    handHelpTool_.reset();
}

bool GameObjectUI::isHandHelpToolActive() const {
    return handHelpTool_ && handHelpTool_->isActive();
}

void GameObjectUI::updateHandHelpToolPosition() {
    auto* tooltip = static_cast<ObjectBaseClickTooltip*>(tooltips_[click].get());
    // Without a click tooltip there is no action to point at, so the hand is left where it is.
    if (!tooltip) return;
    tooltip->alignView();  // its own turn may come later in this frame
    handHelpTool_->alignToGameObjectTop(object_, tooltip->firstActionPosition());
}

}  // namespace wrenholt

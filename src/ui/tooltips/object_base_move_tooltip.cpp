/*
 * Gives the callbacks from init() to three slots for actions and to the two buttons for yes and
 * no. onRefresh() decides which slots are in use and whether they are enabled, and onResize()
 * keeps them at the object's top. A choice goes through tell(), so nothing happens once the tool
 * is out of use.
 */
#include "ui/tooltips/object_base_move_tooltip.h"

#include "guidance/tutorial/tutor_manager.h"
#include "objects/model/object_base.h"
#include "ui/controls/button_helper.h"
#include "ui/controls/predefined_action_cursors.h"

namespace wrenholt {

void ObjectBaseMoveTooltip::initTooltipResources() {
    actionRoot_ = rootView()->getChild("action_root");
    for (int number = 1; number <= 3; number++)
        items_.emplace_back(actionRoot_, number).setActive(false);
    cancelButton_ = rootView()->getChild("button_cancel");
    // These two read actions_ at the tap, so a later init() reaches them at once. The slots hold
    // copies, which change with the next refresh.
    ButtonHelper::setupButton(rootView()->getChild("button_accept"), this,
                              [this] { tell(actions_.onAccept); });
    ButtonHelper::setupButton(cancelButton_, this, [this] { tell(actions_.onCancel); });
}

void ObjectBaseMoveTooltip::onRefresh(bool) {
    cancelButton_->setActive(TutorManager::instance().isCompletedBaseTutor());
    // Slots 1 and 2 aren't touched here, and stay inactive unless an earlier refresh was for
    // OnHold.
    if (type_ == ObjectBaseMoveTooltipType::OnBuy)
        return updateActionItemData(0, PredefinedActionCursors::ROTATE, object().canRotate(),
                                    actions_.onRotate);
    updateActionItemData(0, PredefinedActionCursors::INVENTORY, object().canBeSendToShedByTool(),
                         actions_.onSendToShed);
    updateActionItemData(1, PredefinedActionCursors::ROTATE, object().canBeRotatedByTool(),
                         actions_.onRotate);
    updateActionItemData(2, PredefinedActionCursors::SELL, object().canSell(), actions_.onSell);
}

void ObjectBaseMoveTooltip::updateActionItemData(int index, const std::string& cursorName, bool isEnabled,
                                                 const std::function<void()>& onSelect) {
    constexpr float ACTION_ICON_SIZE = 178;
    items_[index].setItemInfo({.showLabel = false,
                               .iconCursorName = cursorName,
                               .iconWidth = ACTION_ICON_SIZE,
                               .iconHeight = ACTION_ICON_SIZE,
                               .isEnabled = isEnabled},
                              [this, onSelect] { tell(onSelect); });
    if (cursorName == PredefinedActionCursors::ROTATE) items_[index].takeQuickTaps();
    // What can't be done now keeps its slot, but isn't enabled.
    items_[index].setActive(true);
}

void ObjectBaseMoveTooltip::onResize(const Vec3& topAnchorPos) {
    // The lower part of the object stays free, to be taken by.
    const float height = actionRoot_->height();
    // If the top is 120 above the foot and the buttons reach 90 under the panel, they come down by
    // 80, two thirds of 120, and not by 90.
    const float lowered = std::min(reachUnderPanel(topAnchorPos, height), topAnchorPos.y * 2 / 3);
    actionRoot_->setPosition(topAnchorPos.x, topAnchorPos.y + height / 2 - lowered);
    // After the move, as the items hang from actionRoot_.
    for (ObjectBaseActionTooltipItemView& item : items_)
        item.pointAt(getObjectBaseWorldPosition());
}

}  // namespace wrenholt

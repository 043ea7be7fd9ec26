/*
 * Repeats one object's smart action while the pointer rests on it. init sends the first action at
 * once and starts the timer, whose ticks come to addAction. That checks anew what is under the
 * cursor and sends a quantityForTick that grows with totalSeconds_. When the pointer leaves or the
 * check fails, the growth starts over.
 */
#include "display/tools/clicker_tool.h"

#include "core/startup/game_settings.h"
#include "display/input/world_3d_controller.h"
#include "objects/model/object_base.h"
#include "objects/selection/game_object_ui.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

WrenholtUserActionClickerObject::WrenholtUserActionClickerObject(ObjectBase& object, std::string cursorName)
    : HeldTool(object, std::move(cursorName)), initObjState_(object.state()) {}

bool WrenholtUserActionClickerObject::isAllowedForAction(const ObjectBase& obj) const {
    // The state must still be the one the object had when the tool was made, so a tap that changes
    // it ends the run at the next tick.
    return initialObject_ == &obj && isOpenToPlayer(obj) && obj.meta().superClass == "clicker_object" &&
           obj.state() == initObjState_ && GameSettings::instance().multibuyEnabled;
}

// What flies out of the object must not come between it and the pointer.
void WrenholtUserActionClickerObject::init() {
    HeldTool::init();
    lockField();
    acceptOnly(*initialObject_);
    UIContext::instance().drop2d->setEnable(false);
    actionTimer_.onTick.add(this, &WrenholtUserActionClickerObject::addAction);
    HeldTool::onObjectOver(*initialObject_);
    onObjectOver(*initialObject_);
    initialObject_->executeSmartAction();
}

void WrenholtUserActionClickerObject::cleanUp() {
    hideStaticTooltips();
    UIContext::instance().drop2d->setEnable(true);
    HeldTool::cleanUp();
}

void WrenholtUserActionClickerObject::onObjectOver(ObjectBase& obj) {
    obj.objectUI()->showIconsTooltip(this);
    actionTimer_.start();
}

void WrenholtUserActionClickerObject::onObjectOut(ObjectBase&) {
    hideStaticTooltips();
    resetRun();
}

void WrenholtUserActionClickerObject::addAction() {
    ObjectBase* under = controller().objectUnderCursor();
    if (!under || !isAllowedForAction(*under)) return resetRun();
    totalSeconds_ += std::max(actionTimer_.secondsToFinish(), 0.0f);
    // Two seconds give 2, ten give 148, and from about 13.8 the limit of 1000 holds. The limit is
    // applied to the float, before the cast, because the exponential would outgrow an int.
    const float quantity = std::min<float>(std::exp(totalSeconds_ * 0.5f), MAX_QUANTITY_FOR_TICK);
    under->executeSmartAction({{"quantityForTick", static_cast<int>(quantity)}});
}

void WrenholtUserActionClickerObject::resetRun() {
    totalSeconds_ = 0;
    actionTimer_.reset();
}

}  // namespace wrenholt

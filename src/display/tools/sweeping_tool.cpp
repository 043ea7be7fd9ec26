/*
 * Runs the tools that last while the pointer is down, by checking on each frame whether it still
 * is. Sweeping begins once the pointer has moved farther than the drag threshold; until then
 * onObjectOver() ignores what it meets. Objects then go through sweep(), which checks, confirms,
 * records and treats them in that order. A release with nothing treated sends the first object
 * down the same path. The multi tool narrows the choice to the first object's kind and state, and
 * hands what is treated to the function it was given.
 */
#include "display/tools/sweeping_tool.h"

#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/game_settings.h"
#include "display/input/world_3d_controller.h"
#include "objects/model/object_base.h"
#include "objects/selection/game_object_ui.h"
#include "tessel/platform/input.h"

namespace wrenholt {

// ---- While the pointer is down ----

HeldTool::HeldTool(ObjectBase& initialObject, std::string cursorName, Mark hoverMark)
    : UserActionBase(hoverMark), initialObject_(initialObject), cursorName_(std::move(cursorName)) {}

void HeldTool::init() {
    UserActionBase::init();
    // This event ends the tool just as a release does, so a sweeping tool that has treated nothing
    // yet still tries its first object.
    GameContext::eventManager->onGameFieldMultitouchEnable.add(this, &HeldTool::onRelease);
    addActionCursorRelativeScreen(cursorName_);
    controller().allowMouseOverOut = true;
    // Needs no counterpart in cleanUp() below, as UserActionBase::cleanUp() unlocks what was
    // locked.
    if (canDragField()) lockField();
}

void HeldTool::cleanUp() {
    controller().allowMouseOverOut = false;
    UserActionBase::cleanUp();
}

void HeldTool::onFrame() {
    if (!isPointerHeld()) onRelease();
}

void HeldTool::hideStaticTooltips() {
    if (!initialObject_) return;
    initialObject_->objectUI()->hideIconsTooltip();
    initialObject_->objectUI()->hideSpecialTooltip();
}

// ---- Sweeping ----

bool SweepingTool::isAllowedForAction(const ObjectBase& obj) const {
    return isOpenToPlayer(obj) && isReachable(obj) && !obj.isGhost &&
           (treatsAgain() || !processObjects_.contains(obj.objectDBID()));
}

void SweepingTool::init() {
    HeldTool::init();
    restsAt_ = tessel::Input::instance().pointer();
    mark(*initialObject_, Mark::frame);
}

void SweepingTool::cleanUp() {
    // The frame from init() was set with mark() directly and not through currentOverObject_, so
    // the base class wouldn't take it off.
    if (initialObject_) unSetSelection(*initialObject_);
    HeldTool::cleanUp();
}

// What happens to lie behind the tooltip isn't meant by a mere tap on that.
void SweepingTool::onObjectOver(ObjectBase& obj) {
    if (!restsAt_) sweep(obj);
}

void SweepingTool::onFrame() {
    const tessel::Input& input = tessel::Input::instance();
    if (restsAt_ && glm::distance(*restsAt_, input.pointer()) > static_cast<float>(input.dragThreshold())) {
        restsAt_.reset();
        // The object may have been reported while restsAt_ was still set, and was ignored then. It
        // has to be fetched here, or it would be missed until the pointer left it and came back.
        if (ObjectBase* under = controller().objectUnderCursor()) sweep(*under);
    }
    // Treating an object may have replaced this tool, and then it must not go on to handle a
    // release.
    if (!destroyed()) HeldTool::onFrame();
}

void SweepingTool::onRelease() {
    // The set is also empty after a sweep over nothing but unsuitable objects, so the first one
    // gets its turn then too.
    if (processObjects_.empty() && initialObject_) sweep(*initialObject_);
    stopTool();
}

void SweepingTool::sweep(ObjectBase& obj) {
    HeldTool::onObjectOver(obj);
    if (!isAllowedForAction(obj) || !confirm(obj)) return;
    // The first object loses its frame as soon as another one is treated first.
    if (processObjects_.empty() && initialObject_ && initialObject_ != &obj) unSetSelection(*initialObject_);
    // Recorded before treat(), which may end the tool or change the object.
    processObjects_.insert(obj.objectDBID());
    obj.playClickAnimation(ObjectBase::Bounce::yes, ObjectBase::Restart::yes);
    treat(obj);
}

// ---- With what was chosen in a click tooltip ----

WrenholtUserActionMultiToolBase::WrenholtUserActionMultiToolBase(
    ObjectBase& initialObject, std::string cursorName, std::function<void(ObjectBase&)> onObjectOverAction)
    : SweepingTool(initialObject, std::move(cursorName), Mark::both),
      onObjectOverAction_(std::move(onObjectOverAction)),
      initialObjectState_(initialObject.state()),
      initialObjectSuperClass_(initialObject.meta().superClass),
      allowApplyToSimilarObjects_(initialObject.allowMultiToolApplyToSimilarObjects()),
      allowMultiSelectSameObject_(initialObject.allowMultiToolApplyToMeMultipleTimes()),
      useSingleModeMultiTool_(!initialObject.meta().multitoolEnabled()) {}

bool WrenholtUserActionMultiToolBase::isAllowedForAction(const ObjectBase& obj) const {
    // Compared with the state at the start, not the present one. If the first object was in state
    // 3 and treating it brings it to 0, others in state 3 still match, but it doesn't any more.
    const bool isSimilar =
        obj.meta().superClass == initialObjectSuperClass_ && obj.state() == initialObjectState_;
    return SweepingTool::isAllowedForAction(obj) && isSimilar && GameSettings::instance().multibuyEnabled &&
           (allowApplyToSimilarObjects_ || initialObject_ == &obj);
}

void WrenholtUserActionMultiToolBase::init() {
    SweepingTool::init();
    if (!useSingleModeMultiTool_) return;
    // In single mode the icons stay open beside the tool, and cleanUp() hides them again.
    initialObject_->objectUI()->showIconsTooltip(this);
    if (canDragField()) acceptOnly(*initialObject_);
}

void WrenholtUserActionMultiToolBase::cleanUp() {
    if (useSingleModeMultiTool_) hideStaticTooltips();
    SweepingTool::cleanUp();
}

void WrenholtUserActionMultiToolBase::treat(ObjectBase& obj) {
    if (onObjectOverAction_) onObjectOverAction_(obj);
}

}  // namespace wrenholt

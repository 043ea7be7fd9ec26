/*
 * Turns hovering, holding and tapping into tooltips, actions and further tools. Three handles
 * carry the state: currentOverObject_ is what the pointer is over or has pressed,
 * lastObjectBaseWithTooltip_ what was tapped last, and lastHoldTooltipObjectBase_ what is being
 * held. isTap_ is set by the press, taken back once the hold tooltip appears, and used up by
 * onSceneClick(), so one press becomes either a hold or a tap. The tool that chooses for a helper
 * keeps the hovering, but has its own rule for what is allowed and its own click.
 */
#include "display/tools/smart_tool.h"

#include "core/commands/game_action_processor.h"
#include "core/data/math_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/resolution_provider.h"
#include "display/input/touch_support.h"
#include "display/world/world_3d.h"
#include "guidance/cheats/cheat_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/animals/animal_base.h"
#include "objects/characters/avatar_manager.h"
#include "objects/farm/fruit_tree_base.h"
#include "objects/farm/garden_bed_base.h"
#include "objects/model/fog_object_base.h"
#include "objects/posts/post_with_gift_object.h"
#include "objects/selection/game_object_ui.h"
#include "quests/locations/cluster_manager.h"
#include "tessel/platform/input.h"
#include "tessel/scene/camera.h"
#include "ui/windows/ui_align_helper.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

bool hasTapTooltip(ObjectBase& obj) {
    const GameObjectUI& ui = *obj.objectUI();
    return ui.isClickTooltipDisplayed() || ui.isCropsTooltipDisplayed() ||
           ui.isPostWithGiftTooltipDisplayed();
}

void hideTapTooltips(ObjectBase& obj) {
    obj.objectUI()->hideClickTooltip();
    obj.objectUI()->hideCropsTooltip();
    obj.objectUI()->hidePostWithGiftTooltip();
}

// At the sides it steps aside by itself. But under the counters it would lie on the object, and the buttons
// along the bottom, which are higher in the corners, would cover it.
bool hasRoomForTooltip(const ObjectBase& obj) {
    constexpr float counters = 310, buttons = 270, cornerButtons = 450, cornerWidth = 345;
    using Side = UIAlignHelper::Side;
    const ResolutionProvider& units = *GameContext::resolutionProvider;
    // Positions count from the middle of the screen, with y upwards. On 1920 x 1080 units the
    // middle is (960, 540). A top at y = 200 leaves 340 above it, which is enough. A foot at (100,
    // -200) leaves 340 below, enough for the buttons; at (700, -200) it is only 260 from the side,
    // so 450 would be needed and there is no room.
    const Vec2 middle = Vec2(units.screenScaleWidth(), units.screenScaleHeight()) / 2.0f;
    const float top = middle.y - UIAlignHelper::getObjectUIPos(&obj, Side::Top).y;
    const Vec2 foot(UIAlignHelper::getObjectUIPos(&obj, Side::Bottom));
    const float bottom = middle.y + foot.y, side = middle.x - std::abs(foot.x);
    return top > counters && bottom > (side < cornerWidth ? cornerButtons : buttons);
}

bool isRipe(const ObjectBase& obj) {
    const std::string& kind = obj.meta().superClass;
    // These two kinds are ripe in whatever state they are; the others are asked for theirs.
    if (kind == "wild_object_base" || kind == "wild_animal_base") return true;
    if (const auto* tree = dynamic_cast<const FruitTreeBase*>(&obj)) return tree->isReadyForAction();
    if (const auto* animal = dynamic_cast<const AnimalBase*>(&obj))
        return animal->isProductCompleted() || animal->isWaiting();
    return dynamic_cast<const GardenBedBase*>(&obj) && obj.state() == GardenBedBase::STATE_COMPLETED;
}

constexpr float WORDS_SECONDS = 3;

void moveAvatarToSelectedPosition(const Point& tile) {
    GameAvatarBase* avatar = AvatarManager::instance().currentAvatar();
    if (!avatar || !TutorManager::instance().isCompletedBaseTutor()) return;
    GameActionProcessor::actionsQueue().enqueueActionWithObject(
        Command::AVATAR_MOVE, avatar, {{"avatar_id", avatar->objectDBID()}, {"x", tile.x}, {"y", tile.y}});
}

}  // namespace

using Smart = WrenholtUserActionSmart;

bool Smart::isAllowedForAction(const ObjectBase& obj) const {
    return isOpenToPlayer(obj) && isReachable(obj);
}

// The first tap on what is ripe shows a tool, and the second takes it all.
bool Smart::takesQuickTaps(const ObjectBase* obj) const {
    // Empty ground takes quick taps as well.
    return !obj || (isRipe(*obj) && TutorManager::instance().isCompletedBaseTutor());
}

bool Smart::isInUse() const {
    return needShowCancelMovie() ||
           (lastObjectBaseWithTooltip_ && hasTapTooltip(*lastObjectBaseWithTooltip_));
}

void Smart::init() {
    UserActionBase::init();
    iconsTooltipTimerFocus_.onTick.add(this, &Smart::onShowIconsTooltip);
    holdTooltipTimer_.onTick.add(this, &Smart::onShowHoldTooltip);
    GameContext::eventManager->onGameFieldDragStarted.add(this, &Smart::undoPreviousClickObjectSelection);
    // The pointer may already rest on an object when the tool starts, and then it would not enter
    // it again. With touch there is no hovering.
    ObjectBase* under = controller().objectUnderCursor();
    if (under && !isTouchSupported()) onObjectOver(*under);
}

void Smart::cleanUp() {
    // Ends a hold that is still going on, with its timer and its tooltip, as a release would.
    onMouseUp();
    undoPreviousClickObjectSelection();
    UserActionBase::cleanUp();
}

// ---- Looking ----

// Such an object stays marked while the pointer goes to its tooltip.
bool Smart::isTappedAndOpen(ObjectBase& obj) const {
    return lastObjectBaseWithTooltip_ == &obj && obj.objectUI()->isClickTooltipDisplayed();
}

void Smart::onObjectOver(ObjectBase& obj) {
    if (!isTappedAndOpen(obj)) UserActionBase::onObjectOver(obj);
}

void Smart::onObjectOut(ObjectBase& obj) {
    if (isTappedAndOpen(obj)) return;
    // Leaving the object before the time is up means that it is not being held.
    holdTooltipTimer_.reset();
    leaveCurrentObject();
}

void Smart::setSelection(ObjectBase& obj) {
    UserActionBase::setSelection(obj);
    iconsTooltipTimerFocus_.start();
    obj.onOver();
}

void Smart::unSetSelection(ObjectBase& obj) {
    // Takes back what setSelection() did, in the opposite order, so the base class comes last.
    iconsTooltipTimerFocus_.reset();
    obj.objectUI()->hideIconsTooltip();
    obj.objectUI()->hideSpecialTooltip();
    obj.onOut();
    UserActionBase::unSetSelection(obj);
}

void Smart::onShowIconsTooltip() {
    // Time has passed since the timer was started: the object may be gone, or the camera zooming.
    if (currentOverObject_ && !GameContext::world3D->camera.zooming())
        currentOverObject_->objectUI()->showIconsTooltip(this);
}

// ---- Holding ----

void Smart::onMouseDown(ObjectBase* obj) {
    // A quick further tap on an object counts only if it is ripe and was the one tapped before. So
    // a hasty double tap on anything else acts once, while taps on the ground all count.
    isTap_ = !isFurtherTap() || !obj || isSecondTapOnRipe(*obj);
    ObjectBase* tapped = lastObjectBaseWithTooltip_.get();
    // The tapped object kept its marks while the pointer went to its tooltip. A press elsewhere
    // takes them off.
    if (tapped && tapped != obj && isTappedAndOpen(*tapped)) unSetSelection(*tapped);
    currentOverObject_ = obj;
    // The last condition matters for a quick tap that is already over: its timer would run without
    // a release to stop it.
    if (obj && isAllowedForAction(*obj) && !obj->objectUI()->isClickTooltipDisplayed() &&
        !TutorManager::instance().tutorIsActive() && isPointerHeld())
        holdTooltipTimer_.start();
}

void Smart::onMouseUp() {
    holdTooltipTimer_.reset();
    if (const auto held = std::exchange(lastHoldTooltipObjectBase_, nullptr))
        held->objectUI()->hideHoldTooltip();
}

void Smart::onShowHoldTooltip() {
    if (!currentOverObject_) return;
    if (lastObjectBaseWithTooltip_) hideTapTooltips(*lastObjectBaseWithTooltip_);
    // The release that follows a hold must not be taken for a tap.
    isTap_ = false;
    lastHoldTooltipObjectBase_ = currentOverObject_;
    currentOverObject_->objectUI()->showHoldTooltip(this, HOLD_TIME_BEFORE_ENABLE_MOVE_TOOL,
                                                    [this] { onShowMoveTool(); });
}

void Smart::onShowMoveTool() {
    // Emptied before the move tool is set, since that ends this one, and cleanUp() would otherwise
    // find the object still held. If the pointer was released first, onMouseUp() has emptied it
    // and nothing happens.
    const auto held = std::exchange(lastHoldTooltipObjectBase_, nullptr);
    if (!held) return;
    held->objectUI()->hideHoldTooltip();
    // One of the three is enough, as the tooltip of the move tool also has buttons for selling and
    // for the shed.
    if (held->canBeMovedByTool() || held->canBeSendToShedByTool() || held->canSell())
        manager().setMoveToolAction(*held);
    else
        refuse(*held, "msgCantMoveObject");
}

// ---- Tapping ----

void Smart::processFakeObjectClick(ObjectBase& obj) {
    leaveCurrentObject();
    // Sets up what a real press would have left behind, because onSceneClick() goes by the pressed
    // object and by isTap_.
    currentOverObject_ = obj;
    isTap_ = true;
    onSceneClick(Vec3(0), &obj);
}

// What counts is the object that was pressed.
void Smart::onSceneClick(const Vec3& clickPos, ObjectBase* clicked) {
    UserActionBase::onSceneClick(clickPos, clicked);
    // Used up here, so a click without a new press that counts as a tap does nothing more.
    if (!std::exchange(isTap_, false)) return;
    ObjectBase* obj = currentOverObject_.get();
    // Comes before the dialog below, which may return early and would leave the old tooltip open.
    if (!obj || dynamic_cast<FogObjectBase*>(obj)) undoPreviousClickObjectSelection();
    if (!CheatManager::instance().mapGenerationMode() &&
        ClusterManager::instance().tryShowDialogAndTaskWindow(clickPos.x, clickPos.z))
        return;

    // Asked before canClick(), which would refuse the object while its tooltip is open, or else
    // only repeat the first tap. The tooltip is closed first, as the action may take the object
    // away.
    if (obj && isSecondTapOnRipe(*obj)) {
        undoPreviousClickObjectSelection();
        return obj->executeSmartAction({{"force_all", true}});
    }
    if (obj && canClick(*obj)) return doObjectOnClickAction(*obj);
    // A tap on the object whose tooltip is open leaves it open; a tap on anything else closes it.
    if (lastObjectBaseWithTooltip_ != obj) undoPreviousClickObjectSelection();
    onGroundClick(clickPos);
}

bool Smart::isSecondTapOnRipe(const ObjectBase& obj) const {
    return lastObjectBaseWithTooltip_ == &obj && isAllowedForAction(obj) && takesQuickTaps(&obj);
}

bool Smart::canClick(ObjectBase& obj) const {
    // An object already showing its tooltip is not clicked again. Once that has been closed, it
    // can be.
    return isAllowedForAction(obj) && (lastObjectBaseWithTooltip_ != &obj || !hasTapTooltip(obj));
}

// The action comes last: it may take the object away, or end this tool.
void Smart::doObjectOnClickAction(ObjectBase& obj) {
    // Clears lastObjectBaseWithTooltip_, so it has to run before the new object is stored there.
    // If the same object is tapped again, its marks are taken off and then set anew.
    undoPreviousClickObjectSelection();
    // Hovering may have started this timer, and the icons would then appear on top of the tooltip
    // of the tap.
    iconsTooltipTimerFocus_.reset();
    lastObjectBaseWithTooltip_ = obj;
    mark(obj, Mark::both);

    // The tool that follows ends this one, which closes the tooltip.
    using Item = ObjectBaseClickTooltipItemInfo;
    using Crop = ObjectBaseCropsTooltipItemInfo;
    GameObjectUI& ui = *obj.objectUI();
    if (obj.clickTooltipType() != ObjectBaseTooltipType::None && !hasRoomForTooltip(obj))
        bringIntoTheClear(obj);
    switch (obj.clickTooltipType()) {
        case ObjectBaseTooltipType::ClickTooltip:
            return ui.showClickTooltip(this, [](ObjectBase& chosen, const Item& item) {
                manager().setMultiToolForClickedObject(chosen, item.iconCursorName, item.onOverAction);
            });
        case ObjectBaseTooltipType::ClickerObject:
            return ui.showClickTooltip(this, [](ObjectBase& chosen, const Item& item) {
                manager().setClickerObjectAction(chosen, item.iconCursorName);
            });
        case ObjectBaseTooltipType::CropsTooltip:
            return ui.showCropsTooltip(this, [](ObjectBase& chosen, const Crop& item) {
                manager().setSeedToolForClickedObject(chosen, item.cropId);
            });
        case ObjectBaseTooltipType::PostWithGiftTooltip:
            return ui.showPostWithGiftTooltip(this, [this](ObjectBase& chosen, const Crop& item) {
                const int product = item.cropId;  // the item goes with its tooltip
                // No other tool is set here that would end this one, so the tooltip is closed by
                // hand.
                undoPreviousClickObjectSelection();
                if (auto* post = dynamic_cast<PostWithGiftObject*>(&chosen)) post->clickToolTooltip(product);
            });
        default:
            // What has no tooltip acts at once.
            obj.playClickAnimation(ObjectBase::Bounce::yes, ObjectBase::Restart::yes);
            obj.executeSmartAction();
    }
}

void Smart::undoPreviousClickObjectSelection() {
    // Emptied first, so the object no longer counts as tapped while its marks are removed. With
    // nothing tapped this does nothing, and can be called at any time.
    const auto tapped = std::exchange(lastObjectBaseWithTooltip_, nullptr);
    if (!tapped) return;
    hideTapTooltips(*tapped);
    unSetSelection(*tapped);
}

void Smart::onGroundClick(const Vec3& clickPos) {
    CheatManager::instance().onFieldMisclickHandler();
    const std::string landmark = GameContext::world->map.location().landmarkText(
        tessel::Camera::main()->rayThrough(tessel::Input::instance().pointer()));
    // A landmark in the line of sight goes before walking, but only if no object was pressed.
    if (!currentOverObject_ && !landmark.empty())
        return UIContext::instance().showNotification(landmark, 0, WORDS_SECONDS);
    // The z of the world is the y of the map. A click at x = 12.6, z = 7.2 means the tile (13, 7).
    const Point tile{MathHelper::RoundToInt(clickPos.x), MathHelper::RoundToInt(clickPos.z)};
    // The avatar also walks if an object was pressed that could not be clicked, provided the tile
    // is free. The message, however, is only for bare ground.
    if (GameContext::world->map.isFreeForWalk(tile.x, tile.y))
        moveAvatarToSelectedPosition(tile);
    else if (!currentOverObject_)
        UIContext::instance().showNotification(GameContext::text->get("territoryIsNotPassable"), RED);
}

// ---- Choosing for a helper ----

bool WrenholtUserActionChoose::isAllowedForAction(const ObjectBase& obj) const {
    const ItemMeta& item = obj.meta();
    // Without a factory nothing can be chosen, and this is tested before its name is asked for.
    if (!factory_ ||
        item.canBeRemovedBy()["factories"].asText().find(factory_->itemName()) == std::string::npos)
        return false;
    // Being removable by this factory is not enough: the object must also be in the state that its
    // meta data names, and within reach unless the item is exempt from that.
    return item.canBeRemovedState() == obj.state() && !obj.isGhost &&
           (obj.isAccessibleByPassable() || item.isAccessibleOutExtension);
}

void WrenholtUserActionChoose::init() {
    Smart::init();
    addActionCursor(factory_->meta().chooseCursor());
}

void WrenholtUserActionChoose::onSceneClick(const Vec3&, ObjectBase* obj) {
    // Takes the place of the whole tap handling above: no tooltip opens and nobody walks. The
    // clicked object counts here, not the pressed one, and is handed to the factory as its target.
    if (obj && isAllowedForAction(*obj)) factory_->executeSmartAction({{"target", obj}});
}

}  // namespace wrenholt

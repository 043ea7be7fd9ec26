/*
 * Carries an object from its first id to its end. An object comes either from saved attributes or
 * from a command; both ways set its state through setState(), which redraws it and tells the
 * listeners. Its timer sends a "tick" command, and that command leads back to the object's
 * doTick(). An object that turns into another one leaves the estate first, and its product then
 * goes through the same creation within the same command.
 */
#include "objects/model/object_base.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/time/time_manager.h"
#include "core/time/timer_helper.h"
#include "display/effects/visual_effect_manager.h"
#include "display/effects/visual_effects.h"
#include "display/models/object_base_model.h"
#include "display/objects/tessel_game_object_provider.h"
#include "display/world/world_3d.h"
#include "display/world/world_objects_manager.h"
#include "guidance/notifications/notify_manager.h"
#include "objects/model/object_manager.h"
#include "objects/model/produce_build.h"
#include "objects/selection/game_object_ui.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/users/user_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

ObjectBase::ObjectBase(const ItemMeta& meta)
    : ObjectTypeBase(meta),
      timerForNextTick([this] { onTick(); }, fmt::format("object_{}", id())),
      layer_(World3DLayers::GAME_OBJECT) {}

// Stands here because the header merely declares GameObjectUI, and the unique_ptr that holds it
// needs the whole class to delete it.
ObjectBase::~ObjectBase() = default;

void ObjectBase::init(int objectDBID) {
    // The exchange hands over the old id, 0 on the first call, while the new one takes its place.
    // A later call ends at the next line, as there is a view already.
    WorldObjectsManager::instance().releaseFreeId(std::exchange(objectDBID_, objectDBID));
    if (view || !GameContext::gameObjectProvider) return;
    TesselGameObjectProvider& provider = *GameContext::gameObjectProvider;
    const std::string name = "ObjectBase_root_" + itemName();
    view = meta().modelType == TYPE_2D ? provider.create2DEmpty(name) : provider.create3DEmpty(name);
    // Scale, rotation and place may have been set while there was no view to show them, so the new
    // view gets them here.
    view->setScale(scale_, scale_, scale_);
    turnView();
    placeView();  // a model that is there already glitters as it comes
}

// ---- What the server knows of it ----

void ObjectBase::loadObjectInfo(const XmlElement& element) {
    element.read("level", level_);
    changeSkin(element.get("current_skin", currentSkinIndex()));
    // Here a missing attribute counts as 0, as it does for z and the state, and a missing scale as
    // 1. Level, skin, x and y keep what they had.
    setRotation(element.get("rotation", 0));
    setPosition(element.get("x", x_), element.get("y", y_), element.get("z", 0.0f));
    setScale(element.get("scale", 1.0f));
    // This place was read, not chosen by the player, so there is no move left to send.
    moved = false;
    element.read("dependency_object_id", dependencyObjectID);
    element.read("extra_int_data", extraIntData_);
    if (int64_t milliseconds = 0; element.read("next_tick_time", milliseconds))
        updateTick(TimeManager::instance().leftOf(milliseconds));
    // Comes last, as it redraws the object and calls the listeners, who should find the level,
    // skin, place and timer that were read.
    setState(element.get("state", 0));
}

void ObjectBase::saveObjectInfo(XmlElement& element) const {
    element.setAttribute("x", x_);
    element.setAttribute("y", y_);
    element.setAttribute("z", z_);
    element.setAttribute("rotation", rotation_);
    element.setAttribute("scale", scale_);
    element.setAttribute("state", state_);
    if (currentSkinIndex() != 0) element.setAttribute("current_skin", currentSkinIndex());
    if (level_ != LEVEL_DEFAULT) element.setAttribute("level", level_);
    // An empty id and a zero are what a new object starts with, so leaving them out loses nothing
    // when it is loaded.
    if (!dependencyObjectID.empty()) element.setAttribute("dependency_object_id", dependencyObjectID);
    if (extraIntData_ != 0) element.setAttribute("extra_int_data", extraIntData_);
    // What is due already is still to be done.
    if (!timerForNextTick.isUndefined())
        element.setAttribute("next_tick_time", std::max<int64_t>(millisecondsToFinish(), 1));
}

void ObjectBase::setState(int state) {
    if (state == state_) return;
    // The two states differ just while updateAll() and the listeners run. Going from 1 to 2, they
    // see 1 as the previous state and 2 as the present one; afterwards both are 2.
    previousState_ = std::exchange(state_, state);
    updateAll();
    onStateChanged.raise(*this);
    previousState_ = state_;
}

void ObjectBase::updateTick(int64_t millisecondsToTick) {
    if (!UserManager::instance().sceneOwner()->isPlayer()) return;
    if (millisecondsToTick < 1) return timerForNextTick.reset();
    // This makes 3,153,600,000,000 milliseconds, far beyond 32 bits, so the LL has to stand at the
    // first factor.
    constexpr int64_t century = 100LL * 365 * 24 * 3600 * 1000;  // more could overflow the clock
    timerForNextTick.createTickFromNow(std::min(millisecondsToTick, century));
}

// Without a target, as nobody sees that it waits.
void ObjectBase::onTick() {
    GameActionProcessor::actionsQueue().enqueueAction(Command::TICK, {{"itemID", objectDBID_}});
}

bool ObjectBase::isVideoEnable() const {
    const tessel::Json settings = meta().videoSettings();
    // An item without video settings allows the video; the manager is asked when there are some.
    return !settings.exists() ||
           RewardedVideoManager::instance().adIsAvailableAndConfigAllows(settings, "video_enable");
}

bool ObjectBase::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    return !inProcessRemoving && queue.getObjectActionStatus(this, actionName);
}

// One that is still a ghost was not made after all.
void ObjectBase::onEndProcessAction(GameAction&) {
    updateQueueFilters();
    if (isGhost) GameContext::world->discardGhostObject(*this);
}

bool ObjectBase::isMoveCommandForObject(const GameAction& action) const {
    return action.name() == Command::PICK;
}

std::optional<CharacterAnimations> ObjectBase::getAvatarAnimation(const GameAction& action) const {
    if (action.name() != Command::PICK) return {};
    return CharacterAnimations{CharacterAnimations::WORK};
}

// ---- It comes ----

void ObjectBase::processLocalMeCreate(GameAction& action) {
    if (isGhost) GameContext::world->removeGhostObject(*this);
    processCreateSelf(action);
}

void ObjectBase::processCreateSelf(GameAction&, std::optional<int> defaultState) {
    init(WorldObjectsManager::instance().getNextItemId());
    // A state that the caller names wins over the item's own, even if it is 0.
    setState(defaultState.value_or(meta().defaultCreateState()));
    // A timer that the object brings along, perhaps from inheritObjectInfo(), goes on with the
    // time it has left. The item's setting counts when there is none.
    if (!timerForNextTick.isUndefined())
        updateTick(millisecondsToFinish());
    else if (meta().setStageAfterCreate())
        updateTick(timeForCurrentState());
    // Id, state and timer are in place by now, so whoever hears of the object below finds it
    // complete. It must be held by a shared_ptr already, or shared_from_this() throws.
    GameContext::world->registerObject(shared_from_this());
    onFinishLoadObjectInfo();
    NotifyManager::instance().announceFirst(meta());
    WorldObjectsManager::instance().onPlaceItemOnField(meta());
    GameContext::eventManager->onNewObjectBaseCreated.raise(*this);
    onObjectCreated();
}

void ObjectBase::onObjectCreated() {
    playObjectEffect(VisualEffectNames::CREATED);
}

// ---- It goes ----

void ObjectBase::removeSelf(GameAction& action) {
    action.events.push_back({"remove", itemName(), state()});
    GameContext::world->removeObject(*this, World::Farewell::fadeOut);
}

// The place of a product is the same each time, and the last one may still stand there.
static int xBesideTwins(const ObjectBase& product, int x, int y) {
    const auto twins = GameContext::world->objects.getObjectsByItemName(product.itemName());
    const auto isTaken = [&] {
        return std::ranges::any_of(twins,
                                   [&](const ObjectBase* twin) { return twin->x() == x && twin->y() == y; });
    };
    // Goes left by whole widths until no twin has this very place. With a width of 2, a wanted x
    // of 10 and twins at 10 and 8, it ends at 6. The step is at least 1, so the loop comes to an
    // end.
    while (isTaken())
        x -= std::max(product.fieldWidth(), 1);
    return x;
}

void ObjectBase::replaceSelfOrRemove(GameAction& action) {
    // The estate may drop its reference in removeSelf(), but the lines after it still read this
    // object.
    const std::shared_ptr<ObjectBase> life = shared_from_this();
    if (meta().produceBuild.empty()) playObjectEffect(VisualEffectNames::REMOVE);
    removeSelf(action);
    const std::string productName = ProduceBuild(meta().produceBuild).choose();
    // The old object is gone by now, so an item that produces nothing is simply removed.
    if (productName.empty()) return;
    const ItemMeta* item = GameContext::dynamicConfig->getItemMetaByName(productName);
    const auto product = item ? ObjectManager::createNewObjectBase(*item) : nullptr;
    if (!product) return Log::w(fmt::format("{} can't turn into {}", itemName(), productName), LogTag::WORLD);

    int x = x_, y = y_, z = 0;
    const std::string place = meta().produceCoords();
    // The place counts as fixed when all three numbers are read: "12:7:0" means x 12, y 7 and
    // height 0. With an empty text the product takes the place and height of this object.
    const bool isElsewhere = std::sscanf(place.c_str(), "%d:%d:%d", &x, &y, &z) == 3;
    // Has to come before xBesideTwins(), whose step is the field width, and a quarter turn swaps
    // width and height.
    product->setRotation(tessel::readNumber<int>(meta().produceRotation()).value_or(rotation_));
    if (isElsewhere) x = xBesideTwins(*product, x, y);
    product->setPosition(x, y, isElsewhere ? static_cast<float>(z) : z_);
    product->buildedBy_ = *this;
    // Must come before processCreateSelf(), which keeps a timer that is set already and registers
    // the product.
    inheritObjectInfo(*product);
    product->processCreateSelf(action);
    if (GameContext::world3D && product->getPosition2D() != getPosition2D())
        GameContext::world3D->camera.centerCameraOnObject(*product,
                                                          {.whenDrag = CameraDragStrategy::IgnoreDrag});
}

void ObjectBase::destroy() {
    TimerHelper::clearTimeout(overTimeout_);
    if (view) VisualEffectManager::instance().removeAllEffectsFromObject(*this);
    // The member is null before release() runs, so neither that nor onRemove() meets the old
    // model.
    if (const auto last = std::exchange(model, nullptr)) last->release();
    onRemove();
    // Asks the member itself, as objectUI() would make one just to clean it up.
    if (objectUI_) objectUI_->cleanUp();
    WorldObjectsManager::instance().releaseFreeId(objectDBID_);
    timerForNextTick.reset();
    view->destroy();
    markGone();
}

}  // namespace wrenholt

/*
 * Lets the player place new objects, from the shop or from the shed. Both tools carry a ghost that
 * was made outside the map. When a place is confirmed, a clone of the ghost is dropped there and a
 * creation command is queued for the clone, while the ghost moves on to the next place or the tool
 * stops. The tool with buttons queues the command when the clone has landed, the one that works by
 * clicks does so at once. Questions about a further object are asked with this order in mind, and
 * cleanUp() discards the ghost.
 */
#include "display/tools/buy_tools.h"

#include "core/commands/game_action_processor.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/tools/drag_manager.h"
#include "display/tools/offered_place.h"
#include "display/world/map_coords_converter.h"
#include "display/world/world_3d.h"
#include "display/world/world_objects_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/storage/shed_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/farm/wild_object_base.h"
#include "objects/model/object_manager.h"
#include "objects/selection/game_object_ui.h"
#include "quests/help/task_helper.h"
#include "tessel/data/format.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

constexpr int INITIAL_MIN_TILE_CHECK_RADIUS = 1, INITIAL_MAX_TILE_CHECK_RADIUS = 10;
constexpr float TIME_TO_SHIFT_CAMERA_TO_TOOL = 0.3f;

// ---- Ghosts ----

// Outside the map. Null for what can't stand anywhere.
ObjectBase* createGhost(const ItemMeta& item) {
    const auto ghost = item.pseudoItem ? nullptr : ObjectManager::createNewObjectBase(item);
    if (!ghost) return nullptr;
    ghost->init(WorldObjectsManager::instance().getNextFreeId());
    ghost->setPosition(-1, -1);
    GameContext::world->addGhostObject(ghost);
    ghost->setState(0);
    // The local shared pointer ends here, so callers rely on the world to hold the ghost until
    // discardGhostObject().
    return ghost.get();
}

// Takes null, so the tools can call it without knowing whether a ghost was ever made. Dragging
// stops first, while the ghost still exists.
void discard(ObjectBase* ghost) {
    if (!ghost) return;
    GameContext::world3D->actionManager.dragDropManager->stopDrag();
    GameContext::world->discardGhostObject(*ghost);
}

void setToolPosition(ObjectBase& ghost, const Point& tile) {
    ghost.setPosition(tile.x, tile.y, GameContext::world->map.getMapElevation(tile.x, tile.y));
}

// False if there is no room for it, and the player has been told what to clear or to move.
bool setInitialPosition(ObjectBase& ghost, float seconds) {
    constexpr float IN_SIGHT = 5;
    TesselCameraManager& camera = GameContext::world3D->camera;
    const Vec3 middle = camera.getCurrentWorldCenterPosition();
    const std::optional<Point> place = offeredPlace(ghost);
    // Obstacles matter only if no place could be offered. If neither is found, the ghost goes to
    // the middle of the view.
    const Obstacle obstacle = place ? Obstacle() : obstacleInTheWay(ghost);
    if (ObjectBase* first = obstacle.first) {
        const bool isGrowth = dynamic_cast<const WildObjectBase*>(first) != nullptr;
        std::string words = tessel::formatText(localized(isGrowth ? "helpNoRoom" : "helpNoRoomAmongHisOwn"),
                                               ghost.description());
        if (obstacle.others > 0)
            words += " " + tessel::formatText(localized("helpMoreInTheWay"), obstacle.others);
        // The dialog may outlive the obstacle, so the highlight is tied to its life.
        WindowProvider::showVuzuvuDialogWindow(
            words, whileAlive(first, [first] { TaskHelper::highlightObject(first); }));
        return false;
    }
    // Rounded up: a field 3 wide gives 2, and so does one 4 wide. With the middle at tile (20,
    // 20), a 3 by 3 ghost is put at (18, 18).
    const Point half{(ghost.fieldWidth() + 1) / 2, (ghost.fieldHeight() + 1) / 2};
    setToolPosition(ghost, place.value_or(MapCoordsConverter::fromWorldToMap(middle) - half));
    // The camera stays where it is if the ghost is near enough to the middle already.
    if (TaskHelper::getDistance(ghost.center2d(), middle.x, middle.z) > IN_SIGHT)
        camera.centerCameraOnObject(ghost, {.seconds = seconds,
                                            .whenDrag = CameraDragStrategy::IgnoreDrag,
                                            .helpZoomIndex = TesselCameraManager::FOCUS_ZOOM_INDEX});
    return true;
}

void enqueueCreation(std::string_view command, ObjectBase& copy) {
    URLVariables variables{{"x", copy.x()},
                           {"y", copy.y()},
                           {"z", copy.z()},
                           {"rotation", copy.rotation()},
                           {"className", copy.itemName()}};
    if (copy.scale() != 1) variables.set("scale", copy.scale());
    // Keeps the copy alive to the end of this function, even if the queue lets go of it; the two
    // lines below still use it.
    const std::shared_ptr<ObjectBase> life = copy.shared_from_this();
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    queue.enqueueActionWithObject(command, &copy, std::move(variables));
    // A copy that the queue didn't take would be left standing without a command.
    if (!queue.objectInQueue(&copy)) GameContext::world->discardGhostObject(copy);
}

// It needs no tool to land and to be asked for.
ObjectBase& createDragObjectClone(const ObjectBase& ghost) {
    // A ghost of the same item exists already, so creating one is expected to work here; null
    // isn't checked.
    ObjectBase& copy = *createGhost(ghost.meta());
    copy.setRotation(ghost.rotation());
    copy.setScale(ghost.scale());
    copy.setPosition(ghost.x(), ghost.y(), ghost.z());
    copy.lift();
    return copy;
}

void drop(ObjectBase& copy, std::function<void(ObjectBase&)> onLanded = {}) {
    copy.drop([onLanded = std::move(onLanded)](ObjectBase& landed) {
        GameContext::sound->playSound(landed.soundPut());
        if (onLanded) onLanded(landed);
    });
}

// ---- Whether another one may follow. They are asked before the command for this one is queued. ----

bool isLimitReachedOnNextObject(const ItemMeta& item) {
    using Counts = WorldObjectsManager;
    const Counts& counts = Counts::instance();
    // Includes what is queued and what is being produced. The one being placed isn't queued yet,
    // hence the + 1 in each check: with a limit of 5 and 4 counted, this one is the last, and the
    // answer is true.
    const int total =
        counts.getTotalObjectsCountByTypeId(item.id, Counts::Queued::counted, Counts::Produced::counted);
    if (GameShopUtils::isLimitedByObject(item) && total + 1 >= GameShopUtils::getLimitCount(item))
        return true;
    const GameShopManager& shop = GameShopManager::instance();
    if (shop.isLimitedByPseudo(item) &&
        shop.getCurrentPseudoCount(item) + 1 >= shop.getPseudoLimitedCount(item))
        return true;
    return GameShopUtils::isLimitedByObjectType(item) &&
           GameShopUtils::currentCountByObjectType(item) + 1 >= GameShopUtils::limitCountByObjectType(item);
}

bool isChangedCreateRequirementsOnNextObject(const ItemMeta& item, std::string_view command) {
    const int count = WorldObjectsManager::instance().getWorldObjectsCountByTypeId(std::to_string(item.id));
    // Compares what this one asks for with what the next one would. With 2 in the world, these are
    // the third and the fourth; if they differ, the player has to start the next purchase anew.
    return GameShopUtils::getPreprocessedAction(item, command, count + 1) !=
           GameShopUtils::getPreprocessedAction(item, command, count + 2);
}

bool canPlaceObjectAgain(const ItemMeta& item, std::string_view command) {
    return item.multiBuy() && !TutorManager::instance().tutorIsActive() &&
           !isLimitReachedOnNextObject(item) && !isChangedCreateRequirementsOnNextObject(item, command);
}

bool lacksDependency(const ItemMeta& item) {
    // Type 0 means that the item depends on nothing.
    return item.dependencyObjectType() != 0 && !GameShopUtils::getDependencyObjectStatus(item);
}

}  // namespace

// ---- With buttons ----

void WrenholtUserActionBuyTool::init() {
    constexpr float focusSeconds = 0.5f;
    CarryingTool::init();
    ObjectBase* ghost = createGhost(item_);
    if (!ghost) return stopTool();
    // With a restricted drag area no place is looked for here. If there is no room, carry() hasn't
    // had the ghost yet, so it is discarded on the spot.
    if (!dragManager().dragAreaRestricted() && !setInitialPosition(*ghost, focusSeconds)) {
        discard(ghost);
        return stopTool();
    }
    dragManager().startDrag(*ghost);
    carry(*ghost, focusSeconds);
    checkPositionForPlace();
}

void WrenholtUserActionBuyTool::cleanUp() {
    // Read before the base class cleans up, so that the ghost can still be discarded whatever
    // happens to the target there.
    ObjectBase* ghost = target();
    CarryingTool::cleanUp();
    discard(ghost);
}

void WrenholtUserActionBuyTool::showTooltip() {
    using Tool = WrenholtUserActionBuyTool;
    target()->objectUI()->showBuyTooltip(this, {.onRotate = button(&Tool::rotateObject),
                                                .onAccept = button(&Tool::onAcceptAction),
                                                .onCancel = button(&Tool::onCancelAction)});
}

void WrenholtUserActionBuyTool::hideTooltip() {
    target()->objectUI()->hideBuyTooltip();
}

void WrenholtUserActionBuyTool::onCancelAction() {
    // During a tutorial the button does nothing, and the tool stays.
    if (!TutorManager::instance().tutorIsActive()) stopTool();
}

void WrenholtUserActionBuyTool::onAcceptAction() {
    // While the last copy is still in the air, a further press is ignored; landing_ is emptied
    // when it comes down.
    if (!confirmPlace() || landing_) return;
    if (!GameShopUtils::isEnoughToBuy(item_, correctAction(), ShowMessage::yes)) return stopTool();
    // The shed goes first. The dependency is asked only for what has to be bought.
    if (GameShopUtils::isFreeAfford(item_)) return placeFromShed();
    if (lacksDependency(item_)) return stopTool();
    placeFromShop();
}

void WrenholtUserActionBuyTool::placeFromShed() {
    // The tool may be stopped before the copy lands. Then only this part is skipped: the command
    // is queued all the same, as the callback of drop() doesn't need the tool.
    const std::function<void()> goOn = whileAlive(this, [this] {
        landing_ = nullptr;
        // Asked again after the command was queued, since that may have been the last one in the
        // shed.
        if (!item_.multiBuy() || !GameShopUtils::isFreeAfford(item_)) stopTool();
    });
    landing_ = createDragObjectClone(*target());
    drop(*landing_, [goOn](ObjectBase& copy) {
        enqueueCreation(Command::RECEIVE_ITEM_FROM_SHED, copy);
        goOn();
    });
    // This copy is still counted in the shed until it lands, so there must be more than 1: with 2,
    // one is left for the next turn.
    doAfterBuyActions(ShedManager::instance().countObjectInShed(item_.id) > 1 &&
                      !isLimitReachedOnNextObject(item_));
}

void WrenholtUserActionBuyTool::placeFromShop() {
    const std::function<void()> goOn = whileAlive(this, [this] { landing_ = nullptr; });
    landing_ = createDragObjectClone(*target());
    // The command is taken along by value, because the tool may be gone when the copy lands.
    drop(*landing_, [goOn, command = correctAction()](ObjectBase& copy) {
        enqueueCreation(command, copy);
        goOn();
    });
    doAfterBuyActions(canPlaceObjectAgain(item_, correctAction()));
}

void WrenholtUserActionBuyTool::doAfterBuyActions(bool again) {
    if (!again) return stopTool();
    setNextToolPosition();
    shiftCameraToTool();
}

// Two that stand side by side are the beginning of a row, which ends where something is in its way.
void WrenholtUserActionBuyTool::setNextToolPosition() {
    ObjectBase& ghost = *target();
    const WorldMap& map = GameContext::world->map;
    const Point place = ghost.getPosition2D();
    const std::optional<Point> last = std::exchange(lastPlace_, place);
    // From (10, 10) to (12, 10) the step is (2, 0), so the next place to try is (14, 10).
    const Point step = last ? place - *last : Point{}, onward = place + step;
    // A step no longer than the field in both directions counts as side by side, diagonals
    // included. For a field 2 wide, a step of 3 leaves a gap and is no row.
    const bool isRow =
        last && std::abs(step.x) <= ghost.fieldWidth() && std::abs(step.y) <= ghost.fieldHeight();
    if (isRow && map.canPlaceObject(ghost, onward.x, onward.y)) return setToolPosition(ghost, onward);
    std::optional<Point> free = map.getNeighbourFreePlace(ghost);
    if (!free)
        free = map.getNearestFreePlaceForPosition(ghost, place, INITIAL_MIN_TILE_CHECK_RADIUS,
                                                  INITIAL_MAX_TILE_CHECK_RADIUS);
    // If nothing is free within the radius either, the ghost goes one field height further,
    // whether there is room or not.
    setToolPosition(ghost, free.value_or(place + Point{0, ghost.fieldHeight()}));
}

void WrenholtUserActionBuyTool::shiftCameraToTool() {
    if (!TutorManager::instance().isCompletedBaseTutor() || CheatManager::instance().mapGenerationMode())
        return;
    GameContext::world3D->camera.centerCameraOnObject(
        *target(), {.seconds = TIME_TO_SHIFT_CAMERA_TO_TOOL, .whenDrag = CameraDragStrategy::IgnoreDrag});
}

// ---- Without ----

bool WrenholtUserActionBuy::needShowCancelMovie() const {
    return TutorManager::instance().isCompletedBaseTutor();
}

void WrenholtUserActionBuy::init() {
    PlacingTool::init();
    setTarget(createGhost(item_));
    if (!target()) return stopTool();
    dragManager().startDrag(*target(), {.followMouseCursor = true, .needRestrictDragArea = true});
}

void WrenholtUserActionBuy::cleanUp() {
    // As with the other tool, read before the base class cleans up.
    ObjectBase* ghost = target();
    PlacingTool::cleanUp();
    discard(ghost);
}

void WrenholtUserActionBuy::onSceneClick(const Vec3&, ObjectBase*) {
    if (!target() || !GameShopUtils::isEnoughToBuy(item_, Command::CREATE, ShowMessage::yes))
        return stopTool();
    if (!confirmPlace()) return;
    const bool isFree = GameShopUtils::isFreeAfford(item_);
    // Must be asked before the command is queued below, because the checks add this object
    // themselves and would count it twice.
    const bool mayBuyAgain = canPlaceObjectAgain(item_, Command::CREATE);
    ObjectBase& copy = createDragObjectClone(*target());
    // Nothing waits for the landing here; the command follows while the copy is still falling.
    drop(copy);
    enqueueCreation(isFree ? Command::RECEIVE_ITEM_FROM_SHED : Command::CREATE, copy);
    // The shed is asked anew, now that the command is queued. An object from the shed is followed
    // only by another from the shed, never by a purchase without a new start of the tool.
    const bool again = isFree ? item_.multiBuy() && GameShopUtils::isFreeAfford(item_)
                              : mayBuyAgain && !lacksDependency(item_);
    if (!again) stopTool();
}

}  // namespace wrenholt

// The commands of campaigns. They give and take; the campaign's next status comes with the server's answer.

#include "core/commands/command.h"
#include "core/commands/game_actions.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "display/world/world.h"
#include "economy/rewards/reward_manager.h"
#include "guidance/dialogs/dialog_manager.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "objects/decor/time_limited_object_base.h"
#include "objects/model/object_base.h"
#include "objects/model/object_manager.h"
#include "objects/posts/post_with_gift_object.h"
#include "platform/analytics/analytics.h"
#include "quests/campaigns/task_event_manager.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// Serves gifts and prices alike: which it is depends on the group in the entry. The action is
// handed over so that the outcome goes with the command.
void addDrop(const tessel::Json& root, std::string_view group, GameAction& action) {
    RewardManager::instance().collectAllRequirements(root, group, action);
}

// The player may have built on the place of a building, which then goes to a free one nearby. The server is
// told where, as it doesn't see the animals walk.
constexpr int buildingSearchRadius = 20;

std::optional<Point> toldPlaceOfBuilding(int number, const GameAction& action) {
    const std::string x = fmt::format("x{}", number), y = fmt::format("y{}", number);
    // No x means that no place was told. A missing y becomes -1 and isn't taken for a missing
    // place.
    if (!action.urlVars.hasItem(x)) return {};
    return Point{action.urlVars.get(x, -1), action.urlVars.get(y, -1)};
}

// Numbers the buildings from 0 in the order of the entry, just as the start handler does. Both
// counts must stay in step, or a told place would be checked against the wrong building.
bool areBuildingsNearTheirPlaces(const TaskEventBase& event, const GameAction& action) {
    int number = 0;
    return std::ranges::all_of(event.specialBuildings(), [&](const TaskEventSpecialBuilding& building) {
        const std::optional<Point> told = toldPlaceOfBuilding(number++, action);
        // A building without a told place passes, as placeBuilding finds one for it. Its own place
        // passes without a search.
        if (!told || *told == Point{building.x, building.y}) return true;
        // Another place has to lie within the search radius and be a tile of the map. For a
        // building meant for x 30, y 40, a told x of 60 with the same y is 30 tiles off, so the
        // whole start is skipped.
        return std::ranges::count(
                   WorldMap::getAllTilePositionsInRadius(building.x, building.y, buildingSearchRadius),
                   *told) > 0 &&
               GameContext::world->map.getTileSafe(*told);
    });
}

Point freePlaceNear(const ObjectBase& object, Point place) {
    const WorldMap& map = GameContext::world->map;
    if (map.canPlaceObject(object, place.x, place.y)) return place;
    // If nothing is free within the radius, the wished place is returned although it is taken, so
    // the caller gets a place in any case.
    return map.getNearestFreePlaceForPosition(object, place, 1, buildingSearchRadius).value_or(place);
}

// What the last round has left on the estate, he gets before the next one locks it again.
void openLeftovers(const TaskEventBase& event, GameAction& action) {
    for (auto* left : GameContext::world->objects.getAllByClass<TimeLimitedObjectBase>()) {
        // The campaigns are compared by address, so objects of other campaigns stay untouched.
        if (left->activeOnEvent() != &event) continue;
        const std::shared_ptr<ObjectBase> kept =
            left->shared_from_this();  // as it takes itself off the estate
        left->processLocalPick(action);
    }
}

void placeBuilding(const TaskEventSpecialBuilding& building, int number, GameAction& action) {
    // An unknown item places nothing, but the caller has counted its number already, so the
    // buildings after it keep theirs.
    const auto object = building.itemMeta ? ObjectManager::createNewObjectBase(*building.itemMeta) : nullptr;
    if (!object) return;
    // A post stays as long as it holds a gift. Then it is there for this round, too.
    const WorldObjects& estate = GameContext::world->objects;
    if (dynamic_cast<PostWithGiftObject*>(estate.getFirstByItemName(building.itemMeta->itemName))) return;
    // The wished position and the rotation are set before the search, as the map is asked with the
    // object itself.
    object->setPosition(building.x, building.y, static_cast<float>(building.z));
    object->setRotation(building.rotationAngle);
    const std::optional<Point> told = toldPlaceOfBuilding(number, action);
    // A told place goes before a search of our own, so the building stands where the command says.
    const Point place = told ? *told : freePlaceNear(*object, {building.x, building.y});
    // The place goes into the command even if it is the wished one. If the action already told it,
    // the same values are written again.
    action.urlVars.set(fmt::format("x{}", number), place.x);
    action.urlVars.set(fmt::format("y{}", number), place.y);
    object->setPosition(place.x, place.y, static_cast<float>(building.z));
    object->processCreateSelf(action);
}

}  // namespace

void addCampaignCommands(GameActions& commands) {
    // Shared by the commands that ask for the server's answer at once. The handlers read the
    // variables by the names listed here, so both must change together. The # stands for the
    // number of a building, as in x0 or x1.
    const CommandTraits atOnce{.needServerSyncRequest = true};
    commands.add(Command::TASK_EVENT_START, &TaskEventManager::processLocalTaskStartEvent,
                 atOnce.with({Variable::text("event_name"), Variable::id("x#"), Variable::id("y#")}));
    commands.add(
        Command::TASK_EVENT_TICK, &TaskEventManager::processLocalTaskEventTick,
        {.takes = {Variable::text("event_name")}, .needServerSyncRequest = true, .clearOnStop = false});
    commands.add(Command::TASK_EVENT_ADD_TIME, &TaskEventManager::processLocalTaskAddTime,
                 atOnce.with({Variable::text("event_name"), Variable::id("cost_index")}));
    // The rewards of one campaign may still be flying when the next is finished.
    commands.add(Command::TASK_EVENT_FINISH, &TaskEventManager::processLocalTaskFinishEvent,
                 {.takes = {Variable::text("event_name")}, .canBeFrozen = false});
    commands.add(Command::WILLOW_CHRONICLES_EVENT_START,
                 &TaskEventManager::processLocalWillowChroniclesStartEvent,
                 atOnce.with({Variable::text("event_name")}));
    commands.add(Command::WILLOW_CHRONICLES_SKIP_TIMER,
                 &TaskEventManager::processLocalWillowChroniclesSkipTimer,
                 atOnce.with({Variable::text("event_name")}));
}

// Null if no campaign has the name that the command carries. The handlers below skip the command
// then.
TaskEventBase* TaskEventManager::eventOf(const GameAction& action) const {
    return getEventByName(action.urlVars["event_name"]);
}

void TaskEventManager::processLocalTaskStartEvent(GameAction& action) {
    TaskEventBase* event = eventOf(action);
    // All checks come before the first change, so a skipped start has given nothing and placed
    // nothing.
    if (!event || !event->isWaitToStart() || !areBuildingsNearTheirPlaces(*event, action))
        return action.skip();
    if (event->hasStartRewards()) addDrop(event->startRewardsRoot(), "start_event", action);
    // Leftovers go before the new buildings, as the tiles they free can then be used.
    openLeftovers(*event, action);
    int number = 0;
    for (const TaskEventSpecialBuilding& building : event->specialBuildings())
        placeBuilding(building, number++, action);
    // It may have been played in an earlier round. How much of a chronicle stays done, the server tells.
    if (!event->isWillowChronicles()) TaskManager::instance().forgetTasks(event->eventTasks());
    // Without a dialog in the entry the id is -1. A dialog that waits for a click is started by
    // openEventWindow instead.
    if (event->startDialogId() > 0 && !event->startDialogByClick())
        DialogManager::instance().startDialog(event->startDialogId());
    SpeedrunManager::instance().start(event->speedrunName(), "task event " + event->eventName());
    Analytics::trackQuestEvent(event->eventName(), "start");
    // This comes last, as the steps above belong to the start. With the status undefined, a second
    // start is skipped until the server has answered.
    event->resetEventData();
}

void TaskEventManager::processLocalTaskEventTick(GameAction& action) {
    TaskEventBase* event = eventOf(action);
    // These are the states that onEventTimerComplete sends a tick for. An active campaign isn't
    // among them, as it ends by finishEvent.
    if (!event || !(event->isBlocked() || event->isOnPromo() || event->isWaitToStart())) return action.skip();
    event->resetEventData();
}

void TaskEventManager::processLocalTaskAddTime(GameAction& action) {
    const TaskEventBase* event = eventOf(action);
    const std::optional<RewardItem> price = additionTimeCost(action.urlVars.get("cost_index", -1));
    if (!event || !event->isActive() || !price) return action.skip();
    // The price has a negative quantity, so adding it to the rewards takes the items away. The
    // deadline isn't moved here: the new one comes with the server's answer.
    if (price->isEnoughForApply()) return action.rewards.push_back(*price);
    // addTimeToEvent has checked the price before sending, so this is for a player who has spent
    // the items since.
    if (UIContext::exists()) UIContext::instance().showErrorMessage(nullptr, localized("no_resources"));
    action.skip();
}

void TaskEventManager::processLocalTaskFinishEvent(GameAction& action) {
    TaskEventBase* event = eventOf(action);
    if (!event || !event->isWaitForFinish()) return action.skip();
    // This drop is for each finished campaign, won or lost. The one for "complete_event" comes on
    // top of it.
    addDrop(event->finishRewardsRoot(), "ensure_reward", action);
    // The result is read before the tasks are taken from the active ones below.
    if (event->isCompleteEvent()) {
        addDrop(event->finishRewardsRoot(), "complete_event", action);
        // The window opens only if the entry names a known reward and asks for it.
        if (const ItemMeta* reward = event->rewardItem(); reward && event->autoOpenRewardWindow())
            WindowProvider::showWindow(Windows::StorageWindow, {{"search_element", reward->description}});
    }
    // Once the status is undefined, a repeated finish is skipped, so the rewards are given once.
    event->resetEventData();
    TaskManager::instance().removeTasksFromActive(event->eventTasks(),
                                                  TimeManager::instance().currentServerTimeInMilliseconds());
    Analytics::trackQuestEvent(event->eventName(), "finish");
}

// Takes the price and leaves the status alone. Since isReadyToRestart still holds until the server
// answers, only that answer ends the readiness.
void TaskEventManager::processLocalWillowChroniclesStartEvent(GameAction& action) {
    const TaskEventBase* event = eventOf(action);
    // The limit concerns all campaigns: while one restarted chronicle is active, no other can be
    // started again.
    if (!event || !event->isReadyToRestart() || isRestartedNumberExceeded()) return action.skip();
    addDrop(event->startPriceEventItems(), event->activationPriceKey(), action);
}

void TaskEventManager::processLocalWillowChroniclesSkipTimer(GameAction& action) {
    const TaskEventBase* event = eventOf(action);
    // The price is taken only while the block lasts. If the timer has run out before the command
    // is handled, the tick has made the status undefined and the player pays nothing.
    if (!event || !event->isBlocked()) return action.skip();
    addDrop(event->startPriceEventItems(), "skip_price", action);
}

}  // namespace wrenholt

/*
 * Holds the player's commands until their turn comes and hands them to GameActionProcessor one at
 * a time. A command is made, filled and given its target, then asked whether it may run, tagged
 * with its place and put at the end. processQueue() takes from the front, and does so only while
 * the processor has nothing in sync. The running command is therefore no longer in the list, which
 * is why the counts ask the processor for it as well. Listeners hear of additions and removals
 * through the event manager.
 */
#include "core/commands/actions_queue.h"

#include "core/commands/done_at_home.h"
#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/commands/queued_action_object.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "social/neighbours/neighbors_manager.h"
#include "tessel/base/errors.h"

namespace wrenholt {
namespace {

void log(std::string_view what, std::string_view command) {
    Log::i(fmt::format("{}{}", what, command), LogTag::COMMANDS);
}

// A SAVE_GAME with a target or with "user_first_name" has something of its own to bring, so it
// doesn't count as a mere question and must not be merged with another.
bool onlyAsksHowThingsStand(const GameAction& action) {
    return action.name() == Command::UPDATE_UNION_INFO ||
           (action.name() == Command::SAVE_GAME && !action.target() &&
            !action.urlVars.hasItem("user_first_name"));
}

// Friends may send many gifts at once, and each wants the mail to be read. One save that waits does for all.
bool isAskedAlready(const std::vector<std::shared_ptr<GameAction>>& queue, const GameAction& action) {
    // Searching from the back finds the latest command that does more than ask. Only the questions
    // after it can stand in for a new one. With SAVE_GAME, SELL, UPDATE_UNION_INFO waiting,
    // another UPDATE_UNION_INFO is dropped, but another plain SAVE_GAME is queued, since the first
    // would be answered before the sale.
    const auto last = std::find_if(queue.rbegin(), queue.rend(),
                                   [](const auto& waiting) { return !onlyAsksHowThingsStand(*waiting); });
    return onlyAsksHowThingsStand(action) &&
           std::any_of(queue.rbegin(), last, [&](const auto& it) { return it->name() == action.name(); });
}

}  // namespace

void ActionsQueue::enqueueActionWithObject(std::string_view command, IQueuedActionObject* target,
                                           URLVariables urlVars, ParametersCollection clientParams) {
    log("try enqueue Command: ", command);
    if (!enable) return log("skip command due to queue is disabled: ", command);

    const std::shared_ptr<GameAction> action = GameActions::instance().getAction(command);
    if (!action) return Log::e(fmt::format("undefined such action {}", command), LogTag::COMMANDS);
    action->urlVars = std::move(urlVars);
    // Set after the caller's variables have been moved in, so that a "command" among them can't
    // replace the real name.
    action->urlVars.set("command", command);
    action->clientParams = std::move(clientParams);
    // The target must be set before isRefused(), which asks it whether it accepts the command.
    action->setTarget(target);
    if (isRefused(*action)) return;

    const GameUser& owner = *UserManager::instance().sceneOwner();
    // On a visit the server has to know whose estate is meant. Both variables are among those that
    // GameAction::heard() accepts with all commands, so no command has to list them itself.
    if (!owner.isPlayer()) {
        action->urlVars.set("view_friend_id", owner.farmID());
        action->urlVars.set("is_friend", NeighborsManager::instance().isNeighbor(owner) ? "true" : "false");
    }
    LocationManager::instance().tagCommand(*action);
    addAction(action);
    processQueue();
}

// The order matters to the player. isRefusedOnVisit() may show a notice, so a command that its own
// object turns down is gone before that. For the same reason it is asked just once for each
// command.
bool ActionsQueue::isRefused(const GameAction& action) const {
    const auto refuse = [&](std::string_view reason) {
        log(reason, action.name());
        return true;
    };
    // The object gets the queue itself, so that it can count what already waits for it. Its answer
    // is true if the command may be queued; many can leave that to getObjectActionStatus().
    if (action.target() && !action.target()->objectActionStatus(*this, action.name()))
        return refuse("rejected as duplicate!!!!");
    if (isRefusedOnVisit(action)) return refuse("not allowed action on friend farm ");
    if (GameActionProcessor::instance().isFrozen(action)) return refuse("is frozen action! ");
    return false;
}

// The action is copied into the list and not moved, because it is still needed below. Should a
// listener empty the queue during the event, this pointer keeps the action alive for
// onActionAdded().
void ActionsQueue::addAction(std::shared_ptr<GameAction> action) {
    if (isAskedAlready(actionQueue_, *action)) return log("is asked already: ", action->name());
    actionQueue_.push_back(action);
    GameContext::eventManager->onCommandAddedToQueue.raise(*this);
    action->onActionAdded();
}

void ActionsQueue::processQueue() {
    GameActionProcessor& processor = GameActionProcessor::instance();
    if (actionQueue_.empty() || processor.actionInSync()) return;
    const std::shared_ptr<GameAction> action = actionQueue_.front();
    // Taken out before it starts, so that clear() and removeCommandsForObject() can't drop a
    // command that is already running, and the counts don't find it twice.
    actionQueue_.erase(actionQueue_.begin());
    log("process queue start command: ", action->name());
    GameContext::eventManager->onCommandRemovedFromQueue.raise(*this);
    processor.startSync(action);
}

// The target is told directly and not through GameAction::onEndProcessAction(). The ending of a
// subclass, such as that of ChangeUserField, thus doesn't run for a command that never began.
void ActionsQueue::drop(GameAction& action, StopAnimation stopAnimation) {
    if (stopAnimation == StopAnimation::yes && action.target()) action.target()->onEndProcessAction(action);
}

template <class Test>
void ActionsQueue::dropIf(Test test, StopAnimation stopAnimation) {
    // The partition has to be stable, or the commands that stay would lose their order. If B and D
    // of A, B, C, D are to go, the list becomes A, C, B, D, and "kept" is the range from B on:
    // despite its name, the part that is dropped.
    const auto kept = std::ranges::stable_partition(
        actionQueue_, [&](const std::shared_ptr<GameAction>& action) { return !test(*action); });
    // Copied out before the list is cut, because drop() calls into targets, which may use the
    // queue again. By then the list is complete, and these pointers keep the dropped actions
    // alive.
    const std::vector<std::shared_ptr<GameAction>> dropped(kept.begin(), kept.end());
    actionQueue_.erase(kept.begin(), kept.end());
    for (const std::shared_ptr<GameAction>& action : dropped)
        drop(*action, stopAnimation);
}

void ActionsQueue::clear(Remove which, const GameAction* failedAction) {
    dropIf(
        [&](const GameAction& action) {
            // With Remove::some and no failed action, clearOnStop alone decides. If a SELL failed,
            // the other SELL commands go too, whatever their traits say.
            return which == Remove::all || action.traits().clearOnStop ||
                   (failedAction && action.name() == failedAction->name());
        },
        StopAnimation::yes);
    // What survived may be able to start now. If the processor is still busy, this does nothing.
    processQueue();
    GameContext::eventManager->onCommandRemovedFromQueue.raise(*this);
}

// Unlike clear(), this doesn't start the next command. A null object would match the commands that
// have no target.
void ActionsQueue::removeCommandsForObject(const IQueuedActionObject* object, StopAnimation stopAnimation) {
    dropIf([&](const GameAction& action) { return action.target() == object; }, stopAnimation);
    GameContext::eventManager->onCommandRemovedFromQueue.raise(*this);
}

int ActionsQueue::countCommandsInQueueByFilter(const Filter& filter) const {
    const auto waiting = std::ranges::count_if(
        actionQueue_, [&](const std::shared_ptr<GameAction>& action) { return filter(*action); });
    const GameAction* running = GameActionProcessor::instance().actionInSync();
    // The running command adds one if it passes the filter: two that wait and one that runs give
    // 3. Without a running command the null pointer ends the test and adds 0.
    return static_cast<int>(waiting) + (running && filter(*running));
}

int ActionsQueue::getQuantityCmdCountWithObject(const IQueuedActionObject* object,
                                                std::string_view command) const {
    return countCommandsInQueueByFilter(
        [&](const GameAction& action) { return action.target() == object && action.name() == command; });
}

int ActionsQueue::getObjectTotalCommands(const IQueuedActionObject* object) const {
    return countCommandsInQueueByFilter([&](const GameAction& action) { return action.target() == object; });
}

int ActionsQueue::getClassCommandsCount(const ItemMeta& itemMeta) const {
    return countCommandsInQueueByFilter(
        [&](const GameAction& action) { return action.urlVars["className"] == itemMeta.itemName; });
}

// The pointers still belong to the queue. Use them at once and don't keep them, as a command may
// be started or dropped later.
std::vector<GameAction*> ActionsQueue::getCommandsWithObject(const IQueuedActionObject* object,
                                                             std::string_view command) const {
    std::vector<GameAction*> result;
    for (const std::shared_ptr<GameAction>& action : actionQueue_)
        if (action->target() == object && action->name() == command) result.push_back(action.get());
    return result;
}

// True means that the command may be queued. A command that estate objects ask about here must
// stand in one of the two lists, otherwise the call throws.
bool ActionsQueue::getObjectActionStatus(const IQueuedActionObject* object, std::string_view command) const {
    static constexpr std::string_view always[] = {Command::AVATAR_MOVE, Command::REMOVE_BUILD,
                                                  Command::HIDE_AVATAR};
    static constexpr std::string_view oneAtATime[] = {
        Command::MOVE,
        Command::RECEIVE_ITEM_FROM_SHED,
        Command::CREATE,
        Command::CHANGE_CUSTOMIZE_SKIN,
        Command::SELL,
        Command::PWG_GET_REWARD,
        Command::SPEED_UP_BY_SPEED_MIXTURE,
        Command::ADD_ITEM_TO_SHED,
        Command::SPEED_UP_BY_PREMIUM_CURRENCY,
        Command::PWG_SEND_ITEM,
        Command::SPEED_UP_BY_SPEED_ITEM2,
        Command::SPEED_UP_BY_SPEED_ITEM1,
        Command::SPREAD_ITEM_CREATE,
        Command::COMPLETE_BUILD,
        Command::CREATE_BY_VIDEO,
        Command::PICK,
    };
    if (std::ranges::find(always, command) != std::end(always)) return true;
    if (std::ranges::find(oneAtATime, command) == std::end(oneAtATime))
        throw tessel::ArgumentError(fmt::format("Unknown command: {}", command));
    // Counts per object and per command, with the running one included. While a SELL for an object
    // waits or runs, a second SELL for it is refused, but a MOVE is not.
    return getQuantityCmdCountWithObject(object, command) == 0;
}

}  // namespace wrenholt

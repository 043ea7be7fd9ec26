/*
 * Lets the avatar carry out commands one at a time before they take effect. A command enters
 * through addAction, waits in avatarCommands_ and becomes current_ when processQueue finds him
 * free. He walks and works, then finishAvatarCommand hands it to the base queue, or just drops it
 * if it was a mere move. While current_ is set it is the first entry of avatarCommands_, and
 * whatever changes the list must keep it so. Walks and timeouts end later, so their callbacks go
 * through ifStillCurrent.
 */
#include "objects/characters/avatar_actions_queue.h"

#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/time/timer_helper.h"
#include "objects/characters/avatar_manager.h"

namespace wrenholt {
namespace {

bool isMoveCommand(const GameAction& action) {
    return action.name() == Command::AVATAR_MOVE;
}

ObjectBase* targetOf(const GameAction& action) {
    return dynamic_cast<ObjectBase*>(action.target());
}

// Nothing will be done to them.
void tellTargets(const std::vector<std::shared_ptr<GameAction>>& dropped) {
    for (const auto& action : dropped)
        if (action->target()) action->target()->onEndProcessAction(*action);
}

GameAvatarBase* currentAvatar() {
    return AvatarManager::instance().currentAvatar();
}

}  // namespace

// ---- What waits for him ----

void AvatarActionsQueue::addAction(std::shared_ptr<GameAction> action) {
    const ObjectBase* target = targetOf(*action);
    const bool isForAvatar = isMoveCommand(*action) || (target && target->isMoveCommandForObject(*action));
    if (!isForAvatar || !currentAvatar()) return ActionsQueue::addAction(std::move(action));
    if (isMoveCommand(*action)) action->setTarget(nullptr);  // nobody works on the avatar itself
    // This runs for work on an object too: with one move under way and another waiting, a new
    // command leaves the first and replaces the second.
    dropWaitingMove();
    addAvatarCommand(std::move(action));
}

void AvatarActionsQueue::addAvatarCommand(std::shared_ptr<GameAction> action) {
    avatarCommands_.push_back(action);
    GameContext::eventManager->onCommandAddedToQueue.raise(*this);
    if (ObjectBase* target = targetOf(*action)) target->updateQueueFilters();
}

void AvatarActionsQueue::dropWaitingMove() {
    // The move he is already making must stay, since finishAvatarCommand erases the first entry
    // without looking which it is.
    std::erase_if(avatarCommands_,
                  [&](const auto& action) { return isMoveCommand(*action) && action != current_; });
}

int AvatarActionsQueue::countCommandsInQueueByFilter(const Filter& filter) const {
    const auto waiting =
        std::ranges::count_if(avatarCommands_, [&](const auto& action) { return filter(*action); });
    return static_cast<int>(waiting) + ActionsQueue::countCommandsInQueueByFilter(filter);
}

int AvatarActionsQueue::getObjectTotalAvatarCommands(const IQueuedActionObject* object) const {
    return static_cast<int>(std::ranges::count_if(
        avatarCommands_, [&](const auto& action) { return action->target() == object; }));
}

std::vector<GameAction*> AvatarActionsQueue::getCommandsWithObject(const IQueuedActionObject* object,
                                                                   std::string_view command) const {
    std::vector<GameAction*> result;
    for (const auto& action : avatarCommands_)
        if (action->target() == object && action->name() == command) result.push_back(action.get());
    const std::vector<GameAction*> others = ActionsQueue::getCommandsWithObject(object, command);
    result.insert(result.end(), others.begin(), others.end());
    return result;
}

// ---- What he does ----

// Where he has something new to do, what needs nobody goes on all the same.
void AvatarActionsQueue::processQueue() {
    if (!avatarCommands_.empty() && !current_) processAvatarCommand();
    ActionsQueue::processQueue();
}

void AvatarActionsQueue::processAvatarCommand() {
    current_ = avatarCommands_.front();
    GameAvatarBase* avatar = currentAvatar();
    ObjectBase* target = targetOf(*current_);
    if (avatar && isMoveCommand(*current_)) return moveToPlace(*avatar);
    if (!avatar || !target) return finishAvatarCommand();
    moveToTarget(*avatar, *target);
}

void AvatarActionsQueue::moveToPlace(GameAvatarBase& avatar) {
    // A missing coordinate is taken from where he is: with only x=12 given and him at (10, 7), he
    // goes to (12, 7).
    const Point place{current_->urlVars.get("x", avatar.x()), current_->urlVars.get("y", avatar.y())};
    if (place == avatar.getPosition2D()) return finishAvatarCommand();
    avatar.setTool({});
    const auto finish = ifStillCurrent([this] { finishAvatarCommand(); });
    avatar.moveToPosition(place, [finish](bool, const Point&) { finish(); });
}

// He goes once. If that fails, he works from where he is: nothing may hold up all that waits behind it.
void AvatarActionsQueue::moveToTarget(GameAvatarBase& avatar, ObjectBase& target) {
    if (avatar.isNeighbourToObject(target)) return work(avatar, target);
    avatar.setTool({});
    const auto begin = ifStillCurrent([this] {
        // Asked for again instead of captured, as the walk takes time and the command may have
        // lost its target meanwhile.
        ObjectBase* target = targetOf(*current_);
        if (!target) return finishAvatarCommand();
        work(*currentAvatar(), *target);
    });
    if (!avatar.moveToTarget(target, [begin](bool, const Point&) { begin(); })) begin();
}

void AvatarActionsQueue::work(GameAvatarBase& avatar, ObjectBase& target) {
    // The cast below drops any fraction, so 2.9 seconds would count as 2. Without an animation it
    // stays 0, yet the command still ends through the timeout.
    int seconds = 0;
    if (const auto animation = target.getAvatarAnimation(*current_)) {
        seconds = static_cast<int>(target.getAvatarTimeForAction(*current_));
        avatar.setTool(animation->tool, animation->animation, &target);
        // With a tool, the clip starts once the tool has loaded; with none to wait for, it has to
        // be started here.
        if (animation->tool.empty())
            avatar.animate(animation->animation, AnimationPlayer::TAKE_FROM_CONFIG, &target);
    }
    if (GameContext::sound) GameContext::sound->playSoundOnObject(avatar, target.getAvatarSound(*current_));
    workTimeout_ = TimerHelper::setTimeout(ifStillCurrent([this] { finishAvatarCommand(); }),
                                           static_cast<float>(seconds));
}

std::function<void()> AvatarActionsQueue::ifStillCurrent(std::function<void()> next) {
    // Remembers the command that is current now, so current_ must be set before this is called.
    // Holding the shared_ptr also keeps its address from going to a later command, which would
    // then pass the comparison.
    return whileAlive(this, [this, action = current_, next = std::move(next)] {
        if (action == current_) next();
    });
}

// The command comes into effect. What is next for him begins when that is over.
void AvatarActionsQueue::finishAvatarCommand() {
    // Emptied first, so that late callbacks of this command do nothing and processQueue may begin
    // the next. The local copy keeps the action alive once the list lets go of it.
    const std::shared_ptr<GameAction> action = std::exchange(current_, nullptr);
    avatarCommands_.erase(avatarCommands_.begin());
    if (isMoveCommand(*action)) {
        GameContext::eventManager->onCommandRemovedFromQueue.raise(*this);
        return processQueue();
    }
    GameAvatarBase* avatar = currentAvatar();
    if (avatar && avatarCommands_.empty()) {
        avatar->stop();
        avatar->checkTool();
    }
    // The base class is named because this class's own addAction would send the command back to
    // the avatar, again and again.
    ActionsQueue::addAction(action);
    ActionsQueue::processQueue();
}

// ---- What he needn't do any more ----

// On his way he goes on to where he was sent, but stops working.
void AvatarActionsQueue::forgetCurrent() {
    TimerHelper::clearTimeout(std::exchange(workTimeout_, {}));
    GameAvatarBase* avatar = currentAvatar();
    // The exchange stands first in the condition, so current_ is emptied even without an avatar or
    // while he walks.
    if (!std::exchange(current_, nullptr) || !avatar || avatar->isMoving()) return;
    avatar->stop();
    avatar->checkTool();
}

void AvatarActionsQueue::clear(Remove which, const GameAction* failedAction) {
    const auto dropped = std::exchange(avatarCommands_, {});
    // Noted before forgetCurrent empties current_. That call leaves a walking avatar on his way,
    // but here he has to halt, hence the extra stop.
    const bool wasBusy = current_ != nullptr;
    forgetCurrent();
    if (wasBusy && currentAvatar()) currentAvatar()->stop();
    tellTargets(dropped);
    ActionsQueue::clear(which, failedAction);
}

void AvatarActionsQueue::removeCommandsForObject(const IQueuedActionObject* object,
                                                 StopAnimation stopAnimation) {
    if (current_ && current_->target() == object) forgetCurrent();
    // Stable, so the others keep their order and a current command for another object stays first.
    // Removing object A from A1, B1, A2 puts B1 in front and leaves A1, A2 to drop.
    const auto kept = std::ranges::stable_partition(
        avatarCommands_, [&](const auto& action) { return action->target() != object; });
    const std::vector<std::shared_ptr<GameAction>> dropped(kept.begin(), kept.end());
    avatarCommands_.erase(kept.begin(), kept.end());
    if (stopAnimation == StopAnimation::yes) tellTargets(dropped);
    ActionsQueue::removeCommandsForObject(object, stopAnimation);
    processQueue();
}

}  // namespace wrenholt

// The queue of commands in a game that is seen: the player's avatar does the work. If an object says so, a
// command for it waits here until the avatar has walked there and has worked as long as the object wants, and
// only then it comes into effect. What else the player does happens at once.
//
// The command "avatar_move" only sends the avatar to a tile. Whoever taps the ground again and again sends
// him to the last place.
#pragma once

#include "core/commands/actions_queue.h"

namespace wrenholt {

class GameAvatarBase;
class ObjectBase;

class AvatarActionsQueue final : public ActionsQueue {
public:
    void clear(Remove which, const GameAction* failedAction = nullptr) override;
    void removeCommandsForObject(const IQueuedActionObject* object, StopAnimation stopAnimation) override;
    int countCommandsInQueueByFilter(const Filter& filter) const override;
    std::vector<GameAction*> getCommandsWithObject(const IQueuedActionObject* object,
                                                   std::string_view command) const override;
    void processQueue() override;

    bool hasAvatarCommandsQueue() const { return !avatarCommands_.empty(); }
    // Only those that wait for the avatar.
    int getObjectTotalAvatarCommands(const IQueuedActionObject* object) const;

protected:
    void addAction(std::shared_ptr<GameAction> action) override;

private:
    void addAvatarCommand(std::shared_ptr<GameAction> action);
    void dropWaitingMove();
    void processAvatarCommand();
    void moveToPlace(GameAvatarBase& avatar);
    void moveToTarget(GameAvatarBase& avatar, ObjectBase& target);
    void work(GameAvatarBase& avatar, ObjectBase& target);
    void finishAvatarCommand();
    void forgetCurrent();
    std::function<void()> ifStillCurrent(std::function<void()> next);

    std::vector<std::shared_ptr<GameAction>> avatarCommands_;
    std::shared_ptr<GameAction> current_;  // the first of them, once the avatar has begun with it
    std::string workTimeout_;
};

}  // namespace wrenholt

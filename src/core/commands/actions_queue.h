// Where all that the player does begins. It runs one command after the other, in the order in which they were
// asked for:
//
//     GameActionProcessor::actionsQueue().enqueueAction(Command::SET_BIRTH_YEAR, {{"user_birthdate", date}});
//
// A command that can't run now is dropped with a line in the log, and the caller isn't told. On another
// player's estate that is the fate of most: see done_at_home.h.
// In a game that is seen it is an AvatarActionsQueue, in which the avatar first walks to what it works on.
#pragma once

#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "core/commands/command.h"
#include "core/commands/game_action.h"

namespace wrenholt {

class ActionsQueue : public tessel::Trackable {
public:
    enum class StopAnimation { no, yes };
    enum class Remove { some, all };
    using Filter = std::function<bool(const GameAction&)>;

    ActionsQueue() = default;
    ActionsQueue(const ActionsQueue&) = delete;
    ActionsQueue& operator=(const ActionsQueue&) = delete;

    // Only while the game runs.
    bool enable = false;

    void enqueueAction(std::string_view command, URLVariables urlVars = {},
                       ParametersCollection clientParams = {}) {
        enqueueActionWithObject(command, nullptr, std::move(urlVars), std::move(clientParams));
    }
    void enqueueActionWithObject(std::string_view command, IQueuedActionObject* target,
                                 URLVariables urlVars = {}, ParametersCollection clientParams = {});

    // Removes what has not begun: all, or what is dropped when the player's actions are stopped, and whatever
    // has the name of the command that failed.
    virtual void clear(Remove which, const GameAction* failedAction = nullptr);
    virtual void removeCommandsForObject(const IQueuedActionObject* object, StopAnimation stopAnimation);

    // These count the command that runs now, too.
    virtual int countCommandsInQueueByFilter(const Filter& filter) const;
    int getQuantityCmdCountWithObject(const IQueuedActionObject* object, std::string_view command) const;
    int getObjectTotalCommands(const IQueuedActionObject* object) const;
    // Commands for objects of this kind that are still to be made.
    int getClassCommandsCount(const ItemMeta& itemMeta) const;
    bool objectInQueue(const IQueuedActionObject* object) const { return getObjectTotalCommands(object) > 0; }

    // Those that have not begun.
    virtual std::vector<GameAction*> getCommandsWithObject(const IQueuedActionObject* object,
                                                           std::string_view command) const;

    // What objects of the estate answer when they are asked whether a command for them may be queued.
    bool getObjectActionStatus(const IQueuedActionObject* object, std::string_view command) const;

    // Starts the next command, unless one is running.
    virtual void processQueue();

protected:
    virtual void addAction(std::shared_ptr<GameAction> action);

private:
    bool isRefused(const GameAction& action) const;
    void drop(GameAction& action, StopAnimation stopAnimation);
    template <class Test>
    void dropIf(Test test, StopAnimation stopAnimation);

    std::vector<std::shared_ptr<GameAction>> actionQueue_;
};

}  // namespace wrenholt

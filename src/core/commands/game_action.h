// A command: one thing that the player does. It runs at once on the client's copy of the game, and again on
// the server's, where there are no windows and no queue. So what a command needs to know stands in its
// variables, and what it does to the player goes through `rewards`:
//
//     void GardenManager::processLocalWater(GameAction& action) {
//         GardenBed* bed = find(action.urlVars.get("itemID", 0));
//         if (!bed) return action.skip();                                  // neither applied nor sent
//         action.rewards.push_back({.meta = water, .requiredQuantity = -1});
//         RewardManager::instance().checkCosts(action);                    // ends here if he has none
//         bed->water();
//         action.events.push_back({.eventName = action.name(), .itemName = bed->name()});
//     }
//
// GameActions tells how to add one, ActionsQueue how to send it. Most commands are just a method like this;
// a class of its own is for one that does more than that.
#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <vector>

#include "core/commands/controller.h"
#include "core/commands/variable.h"
#include "core/data/parameters_collection.h"
#include "core/data/url_variables.h"
#include "core/data/xml_document.h"
#include "economy/rewards/resource_error.h"
#include "economy/rewards/reward_item.h"
#include "quests/tasks/task_base_model.h"
#include "quests/tasks/task_event.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class IQueuedActionObject;

// What holds for all commands of a name.
struct CommandTraits {
    // What a request may bring to it, beside what every request tells. See variable.h.
    std::vector<Variable> takes = {};
    // It is sent at once, and the next command waits for the answer. Others leave together, later.
    bool needServerSyncRequest = false;
    bool isAllowedOnFriendFarm = false;
    // It is dropped when the player's actions are stopped.
    bool clearOnStop = true;
    // Not again until its rewards have arrived on the screen.
    bool canBeFrozen = true;
    bool needShowStorageWindowOnApply = false;
    // When the player sees that the game waits for the answer, in milliseconds; 0: never.
    int timeoutProgress = 3500;
    // After a failure it goes with the next request. For what only asks, or must not come as a surprise,
    // false.
    bool isSentAgain = true;
    // The server refuses it from anybody else.
    bool isForDevelopers = false;
    std::string_view controller = Controller::PROCESS;

    // The same for a command that takes these.
    CommandTraits with(std::vector<Variable> variables) const {
        CommandTraits traits = *this;
        traits.takes = std::move(variables);
        return traits;
    }
};

// What a command does. Who always finds its target in the same variables brings these along, as forObject().
struct CommandEffect {
    CommandEffect() = default;
    template <std::invocable<GameAction&> Play>
    CommandEffect(Play play, std::vector<Variable> variables = {})
        : play(std::move(play)), variables(std::move(variables)) {}

    std::function<void(GameAction&)> play;
    std::vector<Variable> variables;
};

// A command as GameActions knows it.
struct CommandMeta {
    std::string name;
    CommandTraits traits;
    std::function<void(GameAction&)> processLocal;
};

class GameAction : public tessel::Trackable {
public:
    const std::string& name() const { return meta_->name; }
    const CommandTraits& traits() const { return meta_->traits; }

    URLVariables urlVars;               // what the server is told. There, what it has heard()
    ParametersCollection clientParams;  // and what it is not

    // Collected by the local effect
    std::vector<RewardItem> rewards;
    std::vector<TaskEvent> events;
    std::vector<TaskBaseModel> tasksModels;  // changed records, which the TaskManager takes over
    // Why it was skipped, if it says so, and what the player lacked for it.
    std::string refusal;
    std::vector<ResourceError> errors;

    // The server's answer, while the managers read it
    XmlDocument xml;
    XmlElement gameDataXml;

    int startRoll = 0;  // RandomManager's count when the local effect began

    // Of all that a request says, what this command takes. The log tells of anything else.
    URLVariables heard(const URLVariables& request) const;

    // Null for a command without a target, and once that is gone.
    IQueuedActionObject* target() const { return targetLife_.there() ? target_ : nullptr; }
    void setTarget(IQueuedActionObject* target);

    // The reason is for the log.
    void skip(std::string_view reason = {});
    virtual bool shouldSkipRequest() const { return urlVars["skip"] == "true"; }
    virtual bool needServerSyncRequest() const { return traits().needServerSyncRequest; }

    // Does all that the command does to the game, unless it is skipped. False if that failed for another
    // reason than what the player lacks: then client and server no longer agree.
    bool play();
    // Reads the answer. False if it tells an error.
    virtual bool applyServerSyncXML(const XmlDocument& answer);

    virtual void onActionAdded();
    virtual void onStartProcessAction();
    virtual void onEndProcessAction();

    // How long the rewards fly, in seconds.
    virtual float refreshWindowTimeout() const;
    // Rewards fly as the client's parameters of the same item say, with these pictures.
    void applyDropIconType(DropParams::DropIconType iconType, DropParams::DropIconType icon3dType);

protected:
    // Runs the local effect. Whatever goes wrong, it takes no random number away.
    virtual bool tryProcessAction();
    virtual void processLocal();
    // For the log, when it failed.
    virtual std::string addDebugErrorTraces() const { return {}; }

private:
    friend class GameActions;

    // Gives the player what was collected.
    void applyActionChanges();
    void addEventOf(const RewardItem& reward);

    const CommandMeta* meta_ = nullptr;
    IQueuedActionObject* target_ = nullptr;
    tessel::Watch targetLife_;
};

}  // namespace wrenholt

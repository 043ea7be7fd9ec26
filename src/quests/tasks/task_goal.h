// One thing that a task asks for, or needs before it starts. How far it is, its task knows.
//
//     {"type": "event", "action": "pick", "className": "wheat", "min_state": 1, "count": 6}
//
//     type              what is counted                           className
//     "event"           the events that "action" lists            an item, its class or tag; else any
//     "barn", "user"    what the player has now                   goods; a counter such as "level"
//     "field"           what stands on the estate now             an item or a tag
//     "unlock"          with "count_by_task_tag" his unlocks      a tag
//     "task"            the task "count" is as "action" says: "completed" or "not_completed"
//     "location"        he has been at the location "count"
//     "mechanic_level"  he has the level for one of the mini-games in "classNames"
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "tessel/data/json.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

struct ItemMeta;
struct TaskEvent;

// Among the parameters of the event "order_complete", as "orderItems": quantities by the ids of their items.
using TaskEventOrderItems = std::vector<std::pair<int, int>>;

struct TaskGoal {
    static constexpr int ANY_LOCATION_ALLOWED = -1;
    static constexpr int NO_INITIAL_COUNTER = 0;
    static constexpr int UNLOCK_COST_NOT_SPECIFIED = -1;

    // What can't be read is left out with a line in the log.
    TaskGoal(int parentTaskId, int index, const tessel::Json& data);
    // One without a task, for the help to point at.
    TaskGoal(std::string type, int count, std::string className, std::string action, int minRequired,
             int maxRequired, std::string tip);

    int parentTaskId = 0;
    int index = 0;  // also of its counter

    // ---- What it asks for ----
    std::string type;
    std::string action;
    int count = 0;
    std::string className;
    std::vector<std::string> classNames;
    const ItemMeta* itemMeta = nullptr;  // if `className` is an item
    int requiredLocationId = ANY_LOCATION_ALLOWED;
    int initial = NO_INITIAL_COUNTER;
    std::optional<int> minState, maxState;            // of the event's object, both included
    tessel::OrderedMap<std::string, int> orderItems;  // what an order must consist of
    bool needCountProduce = true;                     // what the item was built into counts too

    bool hasEventType() const { return type == "event"; }
    bool hasBarnType() const { return type == "barn"; }
    bool hasUserType() const { return type == "user"; }
    bool hasFieldType() const { return type == "field"; }
    bool hasUnlockType() const { return type == "unlock"; }
    bool hasTaskType() const { return type == "task"; }
    bool hasLocationType() const { return type == "location"; }
    bool hasMechanicLevelType() const { return type == "mechanic_level"; }
    bool hasLocationRestriction() const { return requiredLocationId != ANY_LOCATION_ALLOWED; }
    bool isAllowedState(int state) const;
    bool countsEvent(const TaskEvent& event) const;
    // Windows that open, buttons that are tapped: no command tells the server of it.
    bool countsWhatIsSeen() const;

    // ---- When it is skipped ----
    std::optional<int> minRequired;  // above this level. Of a "task" goal: the task that its help leads to
    std::optional<int> maxRequired;  // below this one
    int skipIfReady = -1;            // once the goal of this index is ready; never the first one

    // ---- Paying instead ----
    int unlockCost = UNLOCK_COST_NOT_SPECIFIED;
    float unlockCostMultiplier = 1;  // on the price of missing goods
    bool unlockIsBlocked = false;
    bool hasUnlockCost() const { return unlockCost != UNLOCK_COST_NOT_SPECIFIED; }

    // ---- How it is shown ----
    std::string desc;
    std::optional<std::string> universalType;  // chooses texts that fit every item
    std::string itemIconPath;
    bool hidden = false;
    std::optional<int> startCount;  // its progress is shown from there on
    bool hasReplacementForUi = false;
    int uiTaskId = 0, uiTaskGoalIndex = 0;
    bool isGoalAnimationTracked = false;  // the player has seen that it is reached
    std::string description() const { return universalType ? universalTypeTaskText() : desc; }
    std::string universalTypeTaskText() const { return universalText("universal_task_desc_"); }
    std::string universalTypeHelpText() const { return universalText("universal_task_help_"); }

    // ---- Help ----
    std::string helpText;  // a key
    std::string tip;
    std::string targetObject, targetBuilding;
    std::optional<std::string> customTaskHelpHandlerName;
    bool handleTaskAsField = false;
    bool onlyTextHelp = false;
    bool textHelpBlocked = false;
    bool helpBlocked = false;

private:
    void readOrder(std::string_view order);
    void readReplacement(std::string_view replacement);
    bool isAbout(const std::string& itemName) const;
    bool fitsOrder(const TaskEventOrderItems& order) const;
    std::string universalText(std::string_view keyStart) const;

    std::vector<std::string> eventNames_;
};

// The pairs of "bench:1,gold:5". A part that is none is left out with a line in the log.
std::vector<std::pair<std::string, int>> readItemQuantities(std::string_view list);

}  // namespace wrenholt

// Deals the tasks of the hunt: new ones each day and for diamonds, a new common one each week. A task whose
// reward waits stays until that is taken. A find counts only if the player was shown the thing on a
// neighbour's estate, whatever the neighbour has done with it since.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/data/random_helper.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "objects/model/item_meta.h"
#include "server/social/ties.h"
#include "server/state_writers.h"
#include "server/turn.h"

namespace wrenholt {

using namespace tessel;

namespace {

using Hunt = HiddenDecorGameManager;

HiddenDecorTask huntTaskOf(const Json& pattern) {
    HiddenDecorTask task;
    task.state = HiddenDecorTask::STATE_ACTIVE;
    task.maxCountProgress = pattern["count"].asInt();
    task.tirDecor = pattern["tir"].asInt();
    task.taskReward = HiddenDecorTask::readRewards(pattern["reward"]);
    return task;
}

// One that no other task asks for.
const ItemMeta* drawDecor(const Json& names, const std::vector<HiddenDecorTask>& tasks) {
    for (const Json& name : RandomHelper::Shuffled(std::vector<Json>(names.begin(), names.end())))
        if (const ItemMeta* decor = itemNamed(name.asText());
            decor && std::ranges::count(tasks, decor, &HiddenDecorTask::decor) == 0)
            return decor;
    return nullptr;
}

void dealHuntTasks(Hunt& hunt) {
    std::vector<HiddenDecorTask> tasks = hunt.allTasks;
    std::erase_if(tasks, std::not_fn(&HiddenDecorTask::canComplete));
    const Json settings = Hunt::config();
    for (size_t place = tasks.size(); place < settings["tasks_of_a_day"].size(); place++) {
        const Json tier = settings["tiers"][settings["tasks_of_a_day"][place].asText()];
        HiddenDecorTask task = huntTaskOf(tier);
        task.decor = drawDecor(tier["decor"], tasks);
        if (task.decor) tasks.push_back(task);
    }
    for (int id = 0; HiddenDecorTask & task : tasks)
        task.taskId = id++;
    hunt.allTasks = std::move(tasks);
    hunt.inSight.clear();
}

// It bears the number of its week, as a reward that has waited is taken in a later one, which has its own.
void dealCommonTask(Hunt& hunt, const Period& week) {
    std::optional<HiddenDecorTask>& task = hunt.commonTask;
    if (task && (task->taskId == week.number || task->canComplete())) return;
    task = huntTaskOf(Hunt::config()["common_task"]);
    task->taskId = static_cast<int>(week.number);
}

void renewHunt(const GameAction& action) {
    Hunt& hunt = Hunt::instance();
    const Json settings = Hunt::config();
    const Period day = Period::runningNow(1), week = Period::runningNow(7);
    const bool isNewDay = hunt.day.serverTime() < day.end;
    if (isNewDay || action.name() == Command::HIDDEN_RESET_TASKS) dealHuntTasks(hunt);
    if (isNewDay) hunt.neighborsIDs.clear();
    dealCommonTask(hunt, week);
    hunt.costResetTasks = settings["reset_cost"].asInt();
    hunt.giftsForNeighbors.clear();
    for (const Json& name : settings["gifts"])
        if (const ItemMeta* gift = itemNamed(name.asText())) hunt.giftsForNeighbors.push_back(gift->id);
    hunt.day.await(day.end);
    hunt.week.await(week.end);
}

std::string thingInSight(std::string_view host, int64_t objectId, int decorId) {
    return fmt::format("{}:{}:{}", host, objectId, decorId);
}

bool isNeighbourOfPlayer(const std::string& farmID) {
    Turn& turn = Turn::current();
    return turn.cards.has(farmID) &&
           Ties(turn.players, turn.farmID()).with(farmID) == NeighbourStatus::ACTIVE;
}

// A visit shows him the estate as it stands now.
void lookAround(Hunt& hunt, const std::string& host) {
    if (!isNeighbourOfPlayer(host)) return;
    std::erase_if(hunt.inSight, [&](const std::string& thing) { return thing.starts_with(host + ":"); });
    const XmlElement field = Turn::current().fieldOf(host);
    for (const HiddenDecorTask& task : hunt.allTasks)
        for (const XmlElement& thing : field.getChildsByName(ItemMeta::orNone(task.decor).itemName))
            hunt.inSight.insert(thingInSight(host, thing.get("id", 0), task.decor->id));
}

void goOnWithHunt(GameAction& action) {
    if (!Hunt::isEnoughLevelToPlay()) return;
    renewHunt(action);
    lookAround(Hunt::instance(), action.urlVars["view_friend_id"]);
}

bool isTrueFind(const GameAction& action) {
    const URLVariables& told = action.urlVars;
    return told["userFarmID"] == told["view_friend_id"] &&
           Hunt::instance().inSight.contains(
               thingInSight(told["userFarmID"], told.get("objectDBID", -1), told.get("decorID", 0)));
}

}  // namespace

void addHiddenDecorShare(StateWriters& writers) {
    writers.push_back({"hidden_data",
                       savedBy<Hunt>,
                       {Command::GET_USER_DATA, Command::CHANGE_USER_FIELD, Command::LEVEL_UP,
                        Command::DEVELOPER_CHEAT_ACTION, Command::HIDDEN_RESET_TASKS,
                        Command::HIDDEN_DAY_TICK, Command::HIDDEN_WEEK_TICK},
                       goOnWithHunt});
    writers.push_back({.element = "hidden_data",
                       .write = savedBy<Hunt>,
                       .commands = {Command::HIDDEN_CLICK_ON_DECOR},
                       .believes = isTrueFind});
}

}  // namespace wrenholt

// The server deals the deeds, to every player who has completed the "after_task" of "daily_weekly_settings".
// Each of its "deals" is made anew when its period is over, with one deed from each group:
//
//     {"days": 1, "task": {...}, "final_task": {...}, "bonus": {"gold": 1}, "groups": [[
//         {"task": {...}, "goal": {...}, "gives": {"coins": 30}, "goods": "product_flour"}, ...], ...]}
//
// Those that the player can do take turns: he has their "level", has completed their "after_task" and can
// make their "goods". What a deed asks and gives grows with his level, as "percent_by_level" says.
//
// All these tasks are made up here. So one that isn't dealt doesn't exist, and nobody can start it by hand.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "platform/users/game_user.h"
#include "quests/deeds/daily_deeds_manager.h"
#include "quests/tasks/task_ids.h"
#include "quests/tasks/task_manager.h"
#include "server/economy/handover.h"
#include "server/quests/order_goods.h"
#include "server/state_writers.h"

namespace wrenholt {

using tessel::Json;

namespace {

// ---- The tasks of a deal ----

// Each after those that it waits for.
TaskManager::Ids possibleTasksOf(const Json& deal) {
    TaskManager::Ids ids;
    for (const Json& group : deal["groups"])
        for (const Json& deed : group)
            ids.push_back(deed["task"]["id"].asInt());
    ids.push_back(deal["final_task"]["id"].asInt());
    ids.push_back(deal["task"]["id"].asInt());
    return ids;
}

int percentOf(const Json& number, int percent) {
    return (number.asInt() * percent + 50) / 100;
}

Json rewardOfDeed(const Json& quantities, int percent = 100) {
    Json items = Json::array();
    for (const auto& [name, quantity] : quantities.members())
        items.add(Json::object({{name, Json::object({{"min_quantity", percentOf(quantity, percent)}})}}));
    return Json::object({{"complete", Json::array({Json::object({{"items", items}})})}});
}

Json goalToComplete(const Json& task) {
    return Json::object({{"type", "task"}, {"action", "completed"}, {"count", task["id"]}});
}

XmlElement addDealtTask(XmlElement& records, Json definition, const Json& goals, const Json& reward) {
    definition.set("goal", goals);
    definition.set("reward", reward);
    XmlElement record = records.addChild("task");
    record.setAttribute("id", definition["id"].asInt());
    record.setAttribute("dynamicTaskMeta", definition.write());
    return record;
}

// ---- Dealing ----

bool canDoDeed(const Json& deed, const Goods& canMake) {
    return player().level >= deed["level"].asInt() &&
           (!deed.has("after_task") || TaskManager::instance().isTaskCompleted(deed["after_task"].asInt())) &&
           (!deed.has("goods") || std::ranges::count(canMake, itemNamed(deed["goods"].asText())) > 0);
}

std::vector<Json> chooseDeeds(const Json& groups, const Period& period) {
    const Goods canMake = goodsHeCanMake();
    std::vector<Json> chosen;
    for (const Json& group : groups) {
        std::vector<Json> possible;
        for (const Json& deed : group)
            if (canDoDeed(deed, canMake)) possible.push_back(deed);
        if (!possible.empty()) chosen.push_back(possible[period.turnAmong(possible.size())]);
    }
    return chosen;
}

void dealAnew(const Json& deal) {
    handOverFinished(possibleTasksOf(deal));
    const Period period = Period::runningNow(deal["days"].asInt());
    const int percent = forPlayersLevel(DailyDeedsManager::config()["percent_by_level"]);
    XmlElement records("tasks");
    records.setAttribute("tasks_ids_to_remove", writeTaskIds(possibleTasksOf(deal)));

    Json allDone = Json::array();
    for (const Json& deed : chooseDeeds(deal["groups"], period)) {
        Json goal = deed["goal"];
        goal.set("count", percentOf(goal["count"], percent));
        addDealtTask(records, deed["task"], Json::array({goal}), rewardOfDeed(deed["gives"], percent));
        allDone.add(goalToComplete(deed["task"]));
    }
    const Json bonus = rewardOfDeed(deal["bonus"]);
    addDealtTask(records, deal["final_task"], allDone, bonus);

    // The task that holds them all only shows the bonus. It waits for itself, so it never pays it.
    allDone.add(goalToComplete(deal["final_task"]));
    allDone.add(goalToComplete(deal["task"]));
    addDealtTask(records, deal["task"], allDone, bonus).setAttribute("refresh_time", period.end);
    TaskManager::instance().loadRecords(records);
}

bool isDealRunning(const Json& deal) {
    const TaskBase* task = TaskManager::instance().getTaskById(deal["task"]["id"].asInt());
    const TimeManager& time = TimeManager::instance();
    return task && time.gameTime() < time.currentServerTimeInSeconds(task->taskModel().refreshTime);
}

void dealDeeds(GameAction& action) {
    // Of a command in a batch the client hears nothing.
    if (action.name() == Command::TASK_COMPLETE && !action.needServerSyncRequest()) return;
    const Json settings = DailyDeedsManager::config();
    if (!TaskManager::instance().isTaskCompleted(settings["after_task"].asInt())) return;
    for (const Json& deal : settings["deals"])
        if (!isDealRunning(deal)) dealAnew(deal);
}

// Told of all his tasks, the client would forget which of them are new.
XmlElement deedsAmong(const XmlElement& tasks) {
    TaskManager::Ids ids;
    for (const Json& deal : DailyDeedsManager::config()["deals"])
        std::ranges::copy(possibleTasksOf(deal), std::back_inserter(ids));
    XmlElement deeds("tasks");
    deeds.setAttribute("tasks_ids_to_remove", writeTaskIds(ids));
    for (const XmlElement& task : tasks.childrens()) {
        if (std::ranges::count(ids, task.get("id", 0)) == 0) continue;
        XmlElement record = deeds.addChild("task");
        for (const auto& [name, value] : task.attributes())
            record.setAttribute(name, value);
        if (task.get("counters") == "0") record.setAttribute("isNew", "true");
    }
    return deeds;
}

}  // namespace

// No tick comes for a time that has passed, so every answer that tells of all tasks may bring new deeds.
void addDeedsShare(StateWriters& writers) {
    writers.push_back({"tasks",
                       nullptr,  // the share of the tasks writes them with the others
                       {Command::GET_USER_DATA, Command::CHANGE_USER_FIELD, Command::DEVELOPER_CHEAT_ACTION,
                        Command::TASK_TICK, Command::TASK_COMPLETE},
                       dealDeeds,
                       deedsAmong});
}

}  // namespace wrenholt

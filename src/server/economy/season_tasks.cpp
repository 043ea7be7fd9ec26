/*
 * Deals a season's tasks, pays and forgets them, and keeps their ids by slot in the season's
 * state, while TaskManager holds the tasks themselves. Bringing can be repeated, as it adds only
 * what is newly due. Bringing and ending leave it to the caller to save the state; changeDailyTask
 * loads and saves its own.
 */
#include "server/economy/season_tasks.h"

#include "core/commands/game_actions.h"
#include "economy/season_pass/season_pass_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "server/economy/handover.h"

namespace wrenholt {

using tessel::Json;

namespace {

using Pass = SeasonPassManager;

// It starts anew, whatever became of it the last time.
Json startSeasonTask(int id) {
    TaskManager& tasks = TaskManager::instance();
    tasks.forgetTasks({id});
    const auto accept = GameActions::instance().getAction(Command::TASK_ACCEPT);
    if (TaskBase* task = tasks.getTaskById(id)) task->processLocalAcceptTask(*accept);
    tasks.loadState(*accept);
    return Json::object({{"task_id", id}});
}

void endTasks(const Json& slots) {
    TaskManager::Ids ids;
    for (const Json& slot : slots)
        ids.push_back(slot["task_id"].asInt());
    // Pay comes first, while the manager still knows the tasks.
    handOverFinished(ids);
    TaskManager::instance().forgetTasks(ids);
}

void bringDailyTasks(Json& state) {
    const Period day = Period::runningNow(1);
    // The state holds the end of the day last dealt for, so further calls on that day change
    // nothing.
    if (state[Pass::INFO_TIME_NEXT_DAILY_TASKS_ATTR].asLong() >= day.end) return;
    endTasks(state[Pass::INFO_DAILY_TASKS_IDS_ATTR]);
    const Json pool = seasonRounds()["daily_tasks"];
    const size_t count = std::min<size_t>(seasonRounds()["tasks_a_day"].asInt(), pool.size());
    Json slots = Json::object();
    // Each day goes on where the last stopped: with 5 in the pool and 3 a day, day 0 gets places
    // 0, 1, 2 and day 1 gets 3, 4, 0. An empty pool makes the count 0, so nothing is divided by
    // it.
    for (size_t slot = 0; slot < count; slot++)
        slots.set(std::to_string(slot),
                  startSeasonTask(pool[(day.number * count + slot) % pool.size()].asInt()));
    state.set(Pass::INFO_DAILY_TASKS_IDS_ATTR, slots);
    state.set(Pass::INFO_TIME_NEXT_DAILY_TASKS_ATTR, day.end);
}

void bringWeeklyTasks(Json& state) {
    const Json weeks = seasonRounds()["weekly_tasks"];
    // Counts calendar weeks, the season's first being 1: begun in week 10, it has 3 in week 12.
    const size_t begun = Period::runningNow(7).number - Period::runningAt(seasonPeriod().start, 7).number + 1;
    Json periods = state[Pass::INFO_PERIOD_TASKS_IDS_ATTR]["periods"].orElse(Json::array({Json::object()}));
    // Place 0 is an empty filler, so week n lies at place n. With 2 weeks begun and only the
    // filler there, both are added at once, which lets a late player catch up.
    while (periods.size() <= std::min(begun, weeks.size())) {
        Json slots = Json::object();
        for (const Json& id : weeks[periods.size() - 1])
            slots.set(std::to_string(slots.size()), startSeasonTask(id.asInt()));
        periods.add(slots);
    }
    state.child(Pass::INFO_PERIOD_TASKS_IDS_ATTR).set("periods", periods);
}

}  // namespace

Json seasonRounds() {
    return Pass::SeasonsPassSettings()["rounds"];
}

Period seasonPeriod() {
    return Period::runningNow(seasonRounds()["days"].asInt());
}

void bringSeasonTasks(Json& state) {
    bringDailyTasks(state);
    bringWeeklyTasks(state);
}

void endSeasonTasks(Json& state) {
    endTasks(state[Pass::INFO_DAILY_TASKS_IDS_ATTR]);
    for (const Json& week : state[Pass::INFO_PERIOD_TASKS_IDS_ATTR]["periods"])
        endTasks(week);
    state.remove(Pass::INFO_DAILY_TASKS_IDS_ATTR);
    state.remove(Pass::INFO_PERIOD_TASKS_IDS_ATTR);
}

void changeDailyTask(GameAction& action) {
    Json state = Pass::instance().state();
    Json& slots = state.child(Pass::INFO_DAILY_TASKS_IDS_ATTR);
    const std::string number = action.urlVars["task_number"];
    const Json pool = seasonRounds()["daily_tasks"], former = slots[number]["task_id"];
    const size_t place = std::distance(pool.begin(), std::ranges::find(pool, former));
    // Goes round from the former task's place; the last step comes back to it. If all are in use
    // today, nothing is changed or saved.
    for (size_t step = 1; step <= pool.size(); step++) {
        const Json id = pool[(place + step) % pool.size()];
        if (std::ranges::any_of(slots, [&](const Json& slot) { return slot["task_id"] == id; })) continue;
        TaskManager::instance().forgetTasks({former.asInt()});
        slots.set(number, startSeasonTask(id.asInt()));
        return Pass::instance().setState(state);
    }
}

}  // namespace wrenholt

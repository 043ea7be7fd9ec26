// A speedrun that is over can be run again in a later period, if its entry says so:
// "rounds": {"days": 7, "start_task": 301}. The task that starts it comes again too, and prizes that still
// wait are handed over.

#include "core/commands/command.h"
#include "core/commands/game_actions.h"
#include "core/time/period.h"
#include "minigames/speedrun/speedrun_manager.h"
#include "quests/tasks/task_manager.h"
#include "server/economy/handover.h"
#include "server/state_writers.h"

namespace wrenholt {
namespace {

void handOverPrizes(SpeedrunTask& speedrun) {
    for (const auto& step : speedrun.steps()) {
        const auto claim = GameActions::instance().getAction(Command::RECEIVE_SPEEDRUN_REWARD);
        step->processLocalReceiveReward(*claim);
        handOver(claim->rewards);
    }
}

void renewSpeedrun(SpeedrunTask& speedrun) {
    const tessel::Json rounds = speedrun.config["rounds"];
    if (!rounds.exists() || !(speedrun.isCompletedState() || speedrun.isClosedState())) return;
    const int64_t lastStart =
        speedrun.saveData()[SpeedrunTask::INFO_FINISH_TIME_ATTR].asLong() - speedrun.duration() / 1000;
    if (lastStart >= Period::runningNow(rounds["days"].asInt()).start) return;
    handOverPrizes(speedrun);
    speedrun.reset();
    TaskManager::instance().forgetTasks(speedrun.taskIds());
    TaskManager::instance().forgetTasks({rounds["start_task"].asInt()});
}

void decideOnSpeedruns(GameAction& action) {
    for (const auto& [name, speedrun] : SpeedrunManager::instance().speedruns()) {
        speedrun->tryComplete();
        if (dealsAll(action.name())) renewSpeedrun(*speedrun);
    }
}

}  // namespace

void addSpeedrunShare(StateWriters& writers) {
    writers.push_back({"speedrun_data",
                       savedBy<SpeedrunManager>,
                       {Command::GET_USER_DATA, Command::TASK_COMPLETE, Command::SPEEDRUN_TICK},
                       decideOnSpeedruns});
}

}  // namespace wrenholt

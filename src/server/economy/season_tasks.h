// The tasks of a season pass: some for each day, and more with every week, as "season_pass_settings" has
// them:
//
//     "rounds": {"daily_tasks": [ids], "tasks_a_day": 3,      they go round
//                "weekly_tasks": [[ids], [ids]]}              each week adds its own; all run to the end
//
// What was finished when its time ends is paid, whether the player has come for it or not.
#pragma once

#include "core/time/period.h"
#include "tessel/data/json.h"

namespace wrenholt {

class GameAction;

tessel::Json seasonRounds();
Period seasonPeriod();

// Those that are due by now, into the season's state.
void bringSeasonTasks(tessel::Json& state);
void endSeasonTasks(tessel::Json& state);
// One of the day for the next one of the round that the player doesn't have today.
void changeDailyTask(GameAction& action);

}  // namespace wrenholt

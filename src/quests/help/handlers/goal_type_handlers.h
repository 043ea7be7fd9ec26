// The help for each type of goal but "event".
#pragma once

namespace wrenholt {

struct TaskGoal;

void handleBarn(const TaskGoal& goal);
void handleField(const TaskGoal& goal);
// Of the player's counters only these have help.
bool isAboutNeighbours(const TaskGoal& goal);
void handleUser(const TaskGoal& goal);
// Where the player finds people who could be his neighbours.
void showWhereToAsk();
// Shows in the shop what the unlock would free.
void handleUnlock(const TaskGoal& goal);
void handleLocation(const TaskGoal& goal);
// Leads to the other task.
void handleTask(const TaskGoal& goal);

}  // namespace wrenholt

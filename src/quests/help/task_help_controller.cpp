#include "quests/help/task_help_controller.h"

#include "guidance/tutorial/tutor_manager.h"
#include "quests/tasks/task_goal.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

bool TaskHelpController::canProcess(const TaskGoal& goal) {
    if (!TutorManager::instance().isCompletedBaseTutor()) return false;
    if (goal.hasUserType())
        return goal.className == "invitees" || goal.className == "neighbors" || goal.customTaskHelpHandlerName;
    if (goal.hasEventType())
        return goal.action != "accept_request" && goal.action != "move_to_slot" &&
               goal.action != "catch_buttefly";
    return goal.hasLocationType() || goal.hasUnlockType() || goal.hasBarnType() || goal.hasFieldType() ||
           goal.hasTaskType();
}

void TaskHelpController::process(const TaskGoal& goal) {
    // TODO(quests/help): the handlers
    if (canProcess(goal)) WindowProvider::showVuzuvuDialogWindow(goal.tip);
}

}  // namespace wrenholt

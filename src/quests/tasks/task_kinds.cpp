/*
 * Chooses the class of a task by its definition's superClass, and lets tasks of the dynamic class
 * offer a video only as the config allows.
 */
#include "quests/tasks/task_kinds.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "platform/adverts/rewarded_video_manager.h"

namespace wrenholt {

bool DynamicTaskBase::isVideoEnable() const {
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(
        GameContext::dynamicConfig->adsSettings()["dynamic_task_ads_settings"], "video_enable");
}

std::unique_ptr<TaskBase> createTaskObject(const TaskMeta& taskData) {
    if (taskData.superClass == "task_base") return std::make_unique<TaskBase>(taskData);
    if (taskData.superClass == "dynamic_task_base") return std::make_unique<DynamicTaskBase>(taskData);
    // TaskManager::addTask relies on this null to log the class and leave the task out.
    return nullptr;
}

}  // namespace wrenholt

/*
 * Builds the list of achievements from the tasks that TaskManager groups by name, and derives the
 * medals, rewards and attention count from those tasks. The list is made on first use and again
 * once a task of a tier has gone. Between rebuilds the same shared records are handed out, so what
 * is kept in them, such as a card turned over, lasts that long. An achievement left without
 * playable tiers isn't listed.
 */
#include "economy/rewards/achievements/achievement_manager.h"

#include "core/commands/actions_queue.h"
#include "core/resources/resource_paths.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {
namespace {

// Without videos, the tiers that count them end their achievement.
TaskManager::Ids playableTiers(const TaskManager::Ids& ids) {
    TaskManager::Ids tiers;
    for (const int id : ids) {
        const TaskBase& tier = *TaskManager::instance().getTaskById(id);
        const bool countsVideos =
            tier.taskName().find(AchievementManager::ACHIEVEMENT_CINEMA_FAN) != std::string::npos;
        // This ends the loop, while a tier that the network lacks is merely skipped. With videos
        // off and the third of five tiers counting them, at most the first two remain.
        if (countsVideos && !tier.isVideoEnable()) break;
        if (tier.isAvailableForCurrentNetwork()) tiers.push_back(id);
    }
    return tiers;
}

// All tiers count at once, but only the first of them that isn't won yet stands out.
AchievementTaskIconData medalOf(TaskBase& tier, bool isCurrent, bool isLast) {
    using enum AchievementTaskIconDataState;
    std::string path = tier.taskData().iconName;
    // The prefix goes in front of the file name: "icons/star.png" becomes "icons/gold_star.png".
    // Without a slash, npos + 1 wraps round to 0, the start of the path.
    const size_t fileName = path.find('/') + 1;  // 0 where there is none
    AchievementTaskIconDataState state = isLast ? DISABLED_GOLD : DISABLED_SIMPLE;
    if (tier.isTaskCompleted()) {
        path.insert(fileName, AchievementManager::GOLD_PATH_PREFIX);
        state = isLast ? COMPLETED_GOLD : COMPLETED_SIMPLE;
    } else if (isCurrent && tier.isActiveTask()) {
        path.insert(fileName, AchievementManager::BROWN_PATH_PREFIX);
        state = isLast ? ACTIVE_GOLD : ACTIVE_SIMPLE;
    }
    // The last medal is big in each of its states, another one only while it is the current,
    // active tier. That is why ACTIVE_GOLD needs no test here.
    const bool isBig = isLast || state == ACTIVE_SIMPLE;
    return {isBig ? AchievementIconData::BIG_ICON_IMAGE_SIZE : AchievementIconData::ICON_IMAGE_SIZE,
            ResourcePaths::getGuiUrl(path), state, &tier};
}

}  // namespace

const AchievementManager::Achievements& AchievementManager::achievementsData() {
    // Tiers are checked before the list is given out, because the records dereference their tasks
    // without a test. The result refers to the member itself, which a later rebuild clears, so
    // take a copy to keep it longer.
    if (achievementsData_.empty() ||
        !std::ranges::all_of(achievementsData_, &AchievementIconData::hasAllTasks))
        recreateAchievementData();
    return achievementsData_;
}

void AchievementManager::recreateAchievementData() {
    achievementsData_.clear();
    for (const auto& [name, ids] : TaskManager::instance().achievementTaskIdsByName())
        if (TaskManager::Ids tiers = playableTiers(ids); !tiers.empty())
            achievementsData_.push_back(std::make_shared<AchievementIconData>(std::move(tiers)));
    // A stable sort keeps TaskManager's order among equal levels. Achievements without a level
    // goal count as level 0.
    std::ranges::stable_sort(achievementsData_, {}, &AchievementIconData::requiredLevel);
}

std::vector<AchievementTaskIconData> AchievementManager::getAchievementTasksImageIconData(
    const AchievementIconData& data) const {
    const std::vector<TaskBase*> tiers = data.achievementsTasks();
    std::vector<AchievementTaskIconData> medals;
    // Current and last are found by comparing addresses, which works as long as TaskManager gives
    // the same object for the same id.
    for (TaskBase* tier : tiers)
        medals.push_back(medalOf(*tier, tier == &data.getCurrentTask(), tier == tiers.back()));
    return medals;
}

std::vector<const ItemMeta*> AchievementManager::getTaskRewards(const TaskBase& currentTask) const {
    std::vector<const ItemMeta*> items;
    for (const RewardItem& reward : currentTask.rewardTaskItems().getPositiveRewardsArray())
        items.push_back(reward.meta);
    return items;
}

void AchievementManager::tryCompleteCurrentTask(TaskBase& currentTask,
                                                ParametersCollection rewardDropParams) const {
    if (currentTask.canCompleteTask()) currentTask.completeQuest(std::move(rewardDropParams));
}

std::vector<TaskBase*> AchievementManager::activeAchievementTasks() const {
    std::vector<TaskBase*> tiers;
    // Walks the active tasks and not achievementsData(), so the filter of playableTiers plays no
    // part in what is counted for attention.
    for (const auto& [id, task] : TaskManager::instance().activeTasks())
        if (task->isAchievement() && task->isActiveTask() && !task->isHiddenTask() && !task->isEventTask() &&
            task->canBeShown())
            tiers.push_back(task);
    return tiers;
}

int64_t AchievementManager::getAchievementsCountRequiredAttention() const {
    return std::ranges::count_if(activeAchievementTasks(), &TaskBase::canCompleteTask);
}

bool AchievementManager::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    // True when the queue holds no command of this name for the manager.
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

}  // namespace wrenholt

// Groups tasks into achievements. It has no state on the server and no command: the tiers are counted and
// completed as all tasks are.
#pragma once

#include <memory>

#include "core/commands/queued_action_object.h"
#include "core/data/parameters_collection.h"
#include "core/startup/singleton.h"
#include "economy/rewards/achievements/achievement_icon_data.h"

namespace wrenholt {

struct ItemMeta;

class AchievementManager : public Singleton<AchievementManager>, public IQueuedActionObject {
public:
    static constexpr std::string_view GOLD_PATH_PREFIX = "gold_", BROWN_PATH_PREFIX = "brown_";
    static constexpr std::string_view ACHIEVEMENT_CINEMA_FAN = "achievement_cinema_fan";

    // A card keeps its record while the list is made anew.
    using Achievements = std::vector<std::shared_ptr<AchievementIconData>>;

    // By their levels.
    const Achievements& achievementsData();
    void recreateAchievementData();

    std::vector<AchievementTaskIconData> getAchievementTasksImageIconData(
        const AchievementIconData& data) const;
    std::vector<const ItemMeta*> getTaskRewards(const TaskBase& currentTask) const;
    void tryCompleteCurrentTask(TaskBase& currentTask, ParametersCollection rewardDropParams) const;

    std::vector<TaskBase*> activeAchievementTasks() const;
    // Of the tiers whose rewards wait.
    int64_t getAchievementsCountRequiredAttention() const;

    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

private:
    Achievements achievementsData_;
};

}  // namespace wrenholt

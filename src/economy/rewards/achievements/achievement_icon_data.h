// One achievement: the tasks that name it under "achievement" are its tiers, in the order of their
// definitions. It keeps their ids, so it tells how things stand after any answer of the server.
#pragma once

#include <string>
#include <vector>

#include "core/data/geometry.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class TaskBase;

enum class AchievementTaskState {
    LOCKED = 0,
    LOCKED_NEED_HELP = 5,  // the player has asked what unlocks it
    ACTIVE = 10,
    COMPLETE = 15,
    NEED_HELP = 20
};

// The last tier is the golden one.
enum class AchievementTaskIconDataState {
    COMPLETED_SIMPLE,
    COMPLETED_GOLD,
    ACTIVE_SIMPLE,
    ACTIVE_GOLD,
    DISABLED_SIMPLE,
    DISABLED_GOLD
};

// The medal of one tier.
struct AchievementTaskIconData {
    Size iconImageSize;
    std::string iconImagePath;
    AchievementTaskIconDataState state;
    tessel::Handle<TaskBase> task;
};

class AchievementIconData {
public:
    static constexpr Size ICON_IMAGE_SIZE{51, 53}, BIG_ICON_IMAGE_SIZE{64, 66};

    // There is one at least.
    explicit AchievementIconData(std::vector<int> tierIds);

    // False once a server has taken one of its tiers away. Nothing else may be asked then.
    bool hasAllTasks() const;
    std::vector<TaskBase*> achievementsTasks() const;
    TaskBase& getFirstTask() const;
    // The one that runs; else the last if all are completed; else the first.
    TaskBase& getCurrentTask() const;
    int requiredLevel() const { return requiredLevel_; }
    bool isAvailbaleForLocation() const;

    // ---- Of the current tier ----
    const std::string& name() const;
    int requireGoalCount() const;
    int currentGoalCount() const;
    std::string goalDescription() const;
    std::string getAchievementRequiredText() const;  // why it is locked

    AchievementTaskState state() const { return state_; }
    void updateCurrentTaskState();

    bool isNeedHelp = false;  // the player has turned its card over

private:
    std::vector<int> tierIds_;
    int requiredLevel_ = 0;
    AchievementTaskState state_ = AchievementTaskState::ACTIVE;
};

}  // namespace wrenholt

// One step of a speedrun: a task, its place on the bar, and what it pays once that task is done in time.
#pragma once

#include <string>
#include <vector>

#include "core/commands/queued_action_object.h"
#include "economy/rewards/reward_item.h"
#include "tessel/base/handle.h"
#include "tessel/data/json.h"

namespace wrenholt {

class TaskBase;

class SpeedrunReward : public IQueuedActionObject, public tessel::Trackable {
public:
    SpeedrunReward(std::string speedrunName, int taskID, tessel::Json rewardsRoot)
        : speedrunName(std::move(speedrunName)), taskID(taskID), rewardsRoot_(std::move(rewardsRoot)) {}

    const std::string speedrunName;
    const int taskID;
    bool received = false;

    // Without what is left to chance.
    std::vector<RewardItem> rewards() const;
    std::string iconPath() const;
    std::string tooltipText() const;
    int percent() const { return rewardsRoot_["percent"].asInt(); }

    // From 0 to its percent, by the first goal of its task.
    float currentTaskProgressClean() const;
    int currentTaskProgress() const { return static_cast<int>(currentTaskProgressClean()); }
    bool isViewedByPlayer() const;
    void setIsViewedByPlayer(bool isViewed);

    bool canReceiveReward() const;
    void receiveReward();
    void processLocalReceiveReward(GameAction& action);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

private:
    TaskBase* task() const;

    tessel::Json rewardsRoot_;
};

}  // namespace wrenholt

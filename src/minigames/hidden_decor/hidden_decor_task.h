// A task of the hunt: to find so many of one decoration on the estates of neighbours. The common task is one
// too, without a decoration: it counts the others.
#pragma once

#include <string>
#include <vector>

#include "economy/rewards/reward_item.h"
#include "quests/deeds/idaily_task.h"
#include "tessel/data/json.h"

namespace wrenholt {

struct HiddenDecorTask : IDailyTask {
    static constexpr int STATE_ACTIVE = 0;
    static constexpr int STATE_WAITING = 1;  // for the player to take its reward
    static constexpr int STATE_COMPLETE = 2;

    static constexpr std::string_view INFO_TASK_REWARD_ATTR = "tra";
    static constexpr std::string_view INFO_GOAL_ATTR = "ga";
    static constexpr std::string_view INFO_CURRENT_COUNT_PROGRESS_ATTR = "ccpa";
    static constexpr std::string_view INFO_MAX_COUNT_PROGRESS_ATTR = "mcpa";
    static constexpr std::string_view INFO_TASK_STATE_ATTR = "tsa";

    int state = -1;
    int currentCountProgress = 0;
    int maxCountProgress = 0;
    int taskId = 0;  // its place in the list; the server numbers the common one as it likes
    const ItemMeta* decor = nullptr;
    int tirDecor = 0;
    std::vector<RewardItem> taskReward = {};
    // Each thing counts once. As "FARM:OBJECT".
    std::vector<std::string> found = {};

    static HiddenDecorTask read(const tessel::Json& record);
    tessel::Json write() const;
    // From the quantities by the names of items. Unknown ones are left out.
    static std::vector<RewardItem> readRewards(const tessel::Json& quantities);

    bool isActive() const { return state == STATE_ACTIVE; }
    bool canComplete() const override { return state == STATE_WAITING; }
    bool isCompleted() const override { return state == STATE_COMPLETE; }
    bool lacksFinds() const { return isActive() && currentCountProgress < maxCountProgress; }
    // One more, if it lacks any.
    void advance();
    void takeWaitingState() { state = isActive() ? STATE_WAITING : state; }
    void takeCompleteState() { state = canComplete() ? STATE_COMPLETE : state; }

    // As the deeds of a day tell them
    std::string title() const override;
    std::string description() const override;
    std::string finishText() const override;
    int64_t refreshTime() const override;  // in milliseconds
    int totalDeedsCount() const override;
};

}  // namespace wrenholt

// One task of the player: its definition, its goals, and how far he is. It waits until its requirements are
// reached, runs until it is completed, and pays once.
//
//     for (const TaskGoal* goal : task.getVisibleTaskGoals())
//         show(goal->description(), task.goalCurrent(goal->index), task.goalRequired(goal->index));
//     if (task.canCompleteTask()) task.completeQuest();
//
// An index is one of the current goals: the requirements while it waits, and its goals from then on. One
// beyond them is a goal that asks for nothing. Counts are never kept but asked anew, and cost a look-up each.
//
// An answer of the server may replace every task, so a window keeps the id, or a Handle.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/commands/queued_action_object.h"
#include "core/data/parameters_collection.h"
#include "core/time/entity_tick.h"
#include "economy/rewards/resource_requirements.h"
#include "quests/tasks/task_base_model.h"
#include "quests/tasks/task_goal.h"
#include "quests/tasks/task_meta.h"

namespace wrenholt {

class TaskBase : public IQueuedActionObject, public tessel::Trackable {
public:
    // The counter of a goal that was paid for.
    static constexpr int UNLOCKED_GOAL_COUNTER_VALUE = -1;
    static constexpr std::string_view sharedRewardKey = "share_task_";

    using Goals = std::vector<TaskGoal>;
    // DropParams by the ids of items: where the rewards fly from.
    using DropParamsByItem = ParametersCollection;
    using OnCompleteClick = std::function<void(TaskBase& task, const DropParamsByItem& dropParams)>;
    enum class ByVideo { no, yes };
    enum class AccentOnReward { no, yes };

    // The definition outlives it.
    explicit TaskBase(const TaskMeta& taskData);

    // ---- What it is ----
    const TaskMeta& taskData() const { return taskData_; }
    int taskId() const { return taskData_.id; }
    const std::string& taskName() const { return taskData_.qname; }
    int sortOrder() const { return taskData_.newSortOrder != 0 ? taskData_.newSortOrder : taskId(); }
    bool isAchievement() const { return !taskData_.achievement.empty(); }
    bool isTask() const { return !isAchievement(); }
    bool isEventTask() const { return !taskData_.activeOnEvent.empty(); }
    bool isSpeedRunTask() const { return !taskData_.activeOnSpeedrun.empty(); }
    bool hasNotTaskGroup() const { return taskData_.taskGroup.empty(); }
    bool isHiddenTask() const { return taskData_.isHiddenTask && taskData_.hidden; }
    bool isAvailableForCurrentLocation() const;
    bool isAvailableForCurrentNetwork() const;
    int getFirstAvailableLocationId() const;
    virtual bool isVideoEnable() const;
    virtual bool needAnalytics() const { return true; }
    // What "complete" gives and takes, without what is left to chance.
    ResourceRequirements rewardTaskItems() const;

    // ---- Where it stands ----
    const TaskBaseModel& taskModel() const { return model_; }
    bool isActiveTask() const { return model_.isActiveTask; }
    bool isTaskCompleted() const { return model_.isCompleted(); }
    bool isFailedTask() const { return model_.failed; }
    bool isNewTask() const { return model_.isNew; }
    void setIsNewTask(bool isNew) { model_.isNew = isNew; }
    bool isNewAndShouldBeAnimated() const { return model_.isNewAndShouldBeAnimated; }
    void setIsNewAndShouldBeAnimated(bool should) { model_.isNewAndShouldBeAnimated = should; }
    int64_t timeForNextTick() const;  // in milliseconds

    // ---- Goals ----
    const Goals& goalsTaskData() const { return goals_; }
    const Goals& requirements() const { return requirements_; }
    const Goals& currentTaskGoals() const { return hasBegun() ? goals_ : requirements_; }
    int goalsCount() const { return static_cast<int>(currentTaskGoals().size()); }
    bool hasGoal(int index) const { return goal(index) != nullptr; }
    const TaskGoal* goal(int index) const;
    bool isBarnGoal(int index) const { return hasGoal(index) && goal(index)->hasBarnType(); }
    bool isEventGoal(int index) const { return hasGoal(index) && goal(index)->hasEventType(); }
    bool isUserGoal(int index) const { return hasGoal(index) && goal(index)->hasUserType(); }
    bool isTaskGoal(int index) const { return hasGoal(index) && goal(index)->hasTaskType(); }
    bool isLocationGoal(int index) const { return hasGoal(index) && goal(index)->hasLocationType(); }
    std::string goalClass(int index) const { return hasGoal(index) ? goal(index)->className : ""; }
    bool isHiddenGoal(int index) const;
    std::vector<const TaskGoal*> getVisibleTaskGoals() const;
    bool isAskableGoal(int index) const;  // friends can send its item
    std::vector<const TaskGoal*> parentTaskGoalsRequired() const;
    TaskBase* firstNotCompletedParentTask() const;

    // ---- Counting (task_counting.cpp) ----
    int calculateCountForGoal(int index) const;
    // To be shown: never more than is asked for, and 0 unless the task runs.
    int goalCurrent(int index) const;
    int goalRequired(int index) const;
    static int goalRequiredMechanicLevel(const TaskGoal& goal);
    bool isUnlockedCounter(int index) const;
    bool isShouldBeSkipped(int index) const;
    // One that asks for 0 is ready as long as there is none.
    bool isReadyGoal(int index) const;
    bool isReadyTask() const;
    int completnessTask() const;           // how many goals are ready
    int getFirstNotCompletedGoal() const;  // or else the last one
    // False for none, and for one that may not be available and whose requirements aren't reached.
    static bool isTaskAvailable(const TaskBase* task);
    bool canStartTask() const;
    bool canCompleteTask() const;
    bool canBeShown() const;
    bool isRequiredAttention() const;

    // Goals that are ready, though the player hasn't seen it yet
    const TaskGoal* getFirstGoalWaitingComplete() const;
    bool hasCompletedGoals() const { return getFirstGoalWaitingComplete() != nullptr; }
    void setGoalAsTracked(int index);
    void setCompletedTaskGoalsAsTracked();

    // ---- Paying for a goal (task_unlocking.cpp) ----
    // In diamonds or videos. 0 if it is ready, or can't be had that way.
    int64_t goalUnlockCost(int index) const;
    int64_t goalBarnCost(int index) const;
    int goalUnlockVideoCost(int index) const;
    int diamondsCountPerVideo() const { return taskData_.goalSkip[0]["gold_per_video"].asInt(); }
    // For a "barn" goal, diamonds buy the missing goods.
    void unlockGoal(int index, ByVideo byVideo = ByVideo::no);
    void processLocalTaskUnlockCounter(GameAction& action);
    void processLocalTaskUnlockCounterByVideo(GameAction& action);

    // ---- Commands (task_actions.cpp) ----
    void completeQuest(DropParamsByItem dropParams = {});
    std::vector<RewardItem> completionCosts() const;  // those of its goals too
    void tryUpdateEventGoalCounter(int index, const TaskEvent& event) const;
    void sendGoalIncCounter(int index, int64_t increment) const;
    // On the server, where the client's commands count: what they may count of it.
    void rememberEvent(const TaskEvent& event, std::optional<int> location);
    void countMissedEvents();
    int64_t countable(int index) const;
    void processLocalAcceptTask(GameAction& action);
    // A reward starts it anew, whatever its state.
    void onApplyTaskReward(GameAction& action) { start(action, "apply_task_reward"); }
    // Also for other commands that complete a task. Whether its goals are reached is for them to ask.
    void processLocalTaskComplete(GameAction& action);
    void processLocalGoalIncCounter(GameAction& action);
    void processLocalTaskTick(GameAction& action);
    bool objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const override;

    // ---- Texts and pictures (task_looks.cpp) ----
    const std::string& taskTitle() const { return taskData_.name; }
    const std::string& hintTask() const { return taskData_.hint; }
    std::string descriptionTaskText() const;
    std::string finishText() const;
    std::string promoWindowTitle() const;
    std::string promoDescHeader() const;
    std::string promoDesc() const;
    std::string promoFinalDesc() const;
    std::string goalDescription(int index) const { return hasGoal(index) ? goal(index)->description() : ""; }
    std::string getGoalObjectHint(int index) const;
    const ItemMeta* character() const;  // who gives it; null if nobody does
    // Addresses; empty if there is no picture
    std::string taskItemIcon() const;
    std::string taskDescriptionCharacterIcon() const;
    std::string illustrationPath() const;
    std::string goalIconPath(int index) const;
    std::string currentGoalIcon() const { return goalIconPath(getFirstNotCompletedGoal()); }
    std::string achievementIconPath() const;
    // Goals whose help stays on the screen
    bool hasSpecialGoalHudHelp() const { return !taskData_.goalsWithHelp.empty(); }
    bool isGoalWithSpecialHudHelp(int index) const;
    int currentGoalWithSpecialHelp() const;  // the first that isn't ready, or else the last goal

    // ---- Windows (task_looks.cpp) ----
    // A new task with a dialog shows that first, and the dialog calls openTaskWindowAfterDialog().
    void openTaskWindow(OnCompleteClick onCompleteClick = {});
    void openMapWindow(AccentOnReward accent = AccentOnReward::no);
    void openTaskWindowAfterDialog();
    void openPromoTaskWindow();
    // False if there is none that the player hasn't had.
    bool tryStartDialog();
    void askGoalRequest(int index) const;
    // The player has closed that window, so it doesn't come again.
    bool isStartPromoActivated = false;
    bool isFinalPromoActivated = false;

private:
    friend class TaskManager;

    bool hasBegun() const { return isActiveTask() || isTaskCompleted(); }
    // Of those that wait, only one that has counted events has anything to keep.
    bool hasRecord() const;
    bool hasEventGoal() const { return std::ranges::any_of(currentTaskGoals(), &TaskGoal::hasEventType); }
    // Its campaign hasn't begun, or has run out.
    bool isOutsideItsCampaign() const;
    static std::vector<int> getInitialTaskCounters(const Goals& goals);

    // For the manager
    void load(const XmlElement& task);
    void load(const TaskBaseModel& model);
    void onAbTestLoad();
    void setTaskCompleted(int64_t time);

    void readGoals();
    void onRecordChanged();
    void updateTick();
    void onTick();

    std::optional<int> liveCount(const TaskGoal& goal) const;
    bool shouldSkipTaskGoal(const TaskGoal& goal) const;

    bool canUnlockGoal(int index) const;
    void unlockBarnGoal(const TaskGoal& goal);
    void payForGoal(GameAction& action, int index, const ItemMeta* currency, int64_t price);
    std::string unlockLabel(int index) const;

    void start(GameAction& action, std::string_view eventName);
    std::vector<std::string> earnedGoalGroups() const;  // of the reward
    void grantRewards(GameAction& action) const;
    void announceCompletion();
    void track(std::string_view eventName) const;
    void showMapWindow(AccentOnReward accent) const;

    const TaskMeta& taskData_;
    Goals goals_, requirements_;
    // Counting leaves its result in the counters: that is how a place once visited stays visited.
    mutable TaskBaseModel model_;
    // The goals whose skipping is being looked into. Definitions may go round in circles.
    mutable std::vector<int> goalsUnderTest_;
    EntityTick taskTimer_;
};

}  // namespace wrenholt

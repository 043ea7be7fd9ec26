// Keeps all tasks of the player. After every command it offers the command's events to the goals that count
// such, and starts and completes what does so by itself:
//
//     action.events.push_back({.eventName = "order_complete", .itemName = customer});   // in a command
//     TaskManager::instance().generateFakeEventAction("open_window", "UnionWindow");    // outside of one
//
// Each of these steps is a command of its own, and only by these the server hears of them. An id or a name
// that nobody knows is a task that is neither running nor completed. A definition that can't be played is
// left out with a line in the log, and what the server has recorded of it is kept.
#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "core/data/xml_element.h"
#include "core/startup/singleton.h"
#include "tessel/base/handle.h"
#include "tessel/data/ordered_map.h"

namespace wrenholt {

class GameAction;
class SpeedrunTask;
class TaskBase;
class TaskEventBase;
struct ItemMeta;
struct TaskBaseModel;
struct TaskEvent;
struct TaskMeta;

// One of the main rewards of a chain of tasks.
struct TaskEventRewardInfo {
    const ItemMeta* itemMeta;
    int quantity;
};

enum class TaskListItemType { Task, TaskEvent, Speedrun };

// A row of the list of tasks.
struct TasksListItemData {
    TaskListItemType itemType = TaskListItemType::Task;
    tessel::Handle<TaskBase> task = {};
    tessel::Handle<TaskEventBase> taskEvent = {};
    tessel::Handle<SpeedrunTask> speedrun = {};
};

class TaskManager : public Singleton<TaskManager>, public tessel::Trackable {
public:
    using Ids = std::vector<int>;
    using IdsByName = tessel::OrderedMap<std::string, Ids>;
    enum class WithAdsGold { no, yes };

    TaskManager();
    ~TaskManager();

    // For answers, and for commands that have been applied.
    void loadState(GameAction& action);
    void saveState(XmlElement& tasks) const;
    void onAbTestsManagerStateLoad();

    // ---- Commands (task_commands.cpp) ----
    void startTasks(const Ids& ids) const;
    void finishTasks(const Ids& ids, WithAdsGold withAdsGold = WithAdsGold::no) const;
    void generateFakeEventAction(std::string_view eventName, std::string_view itemName) const;
    // On the server: the client's commands may count them. Some tasks don't, unless they happen in their
    // place.
    void rememberEvents(const std::vector<TaskEvent>& events, std::optional<int> location = {}) const;
    // And at a login: what no command has counted, as the client was killed.
    void countMissedEvents() const;
    // An item of the type "pay_quest" starts the task that it names.
    void applyTaskReward(const ItemMeta& item, GameAction& action) const;

    // ---- For those who own tasks ----
    // One that the server makes up: what its definition says otherwise than the pattern. Null if it can't be
    // played.
    TaskBase* addDynamicTask(int taskId, const tessel::Json& definition);
    // As if an answer had them: the tasks that are listed run.
    void loadRecords(const XmlElement& tasks);
    void removeTasks(const Ids& ids);
    // Their campaign or speedrun is over. Those that weren't completed are so now, but have failed.
    void removeTasksFromActive(const Ids& ids, int64_t endedAt);
    // It comes round again: they wait as if they had never begun.
    void forgetTasks(const Ids& ids);

    // ---- Questions (task_queries.cpp) ----
    TaskBase* getTaskById(int taskId) const;
    TaskBase* getTaskByName(std::string_view name) const;
    bool hasTaskWithId(int taskId) const { return allTasks_.contains(taskId); }
    bool hasTaskWithName(std::string_view name) const { return getTaskByName(name) != nullptr; }
    const tessel::OrderedMap<int, std::unique_ptr<TaskBase>>& allTasks() const { return allTasks_; }
    // Those of this location that run, or wait for nothing but what may come with any command.
    const tessel::OrderedMap<int, TaskBase*>& activeTasks() const { return activeTasks_; }
    int minTaskOrder() const;  // of those that have begun

    bool isTaskActive(int taskId) const;
    bool isTaskCompleted(int taskId) const;
    bool isTaskCompletedSuccessfully(int taskId) const;
    // The task itself, or one that it waits for: whichever runs already. Null if it is done, or none does.
    const TaskBase* firstStepTo(int taskId) const;
    // Of a list of ids.
    bool hasAnyActiveQuests(const tessel::Json& taskIds) const;

    const IdsByName& achievementTaskIdsByName() const { return achievementTaskIdsByName_; }
    Ids getEventTaskIdsByName(std::string_view campaign) const;
    Ids getSpeedrunTaskIdsByName(std::string_view speedrun) const;

    // Chains
    Ids getTaskIdsByGroupName(std::string_view group) const;  // the lowest first
    bool hasTaskGroupItems(std::string_view group) const;     // one of them runs
    std::vector<TaskEventRewardInfo> getTaskGroupRewardsData(const Ids& group) const;
    // The last task of a running chain that brings the item.
    TaskBase* firstTaskWithReward(std::string_view itemName) const;

    // The running tasks that the player is shown, in their order; none of achievements or campaigns.
    std::vector<TaskBase*> heroActiveTasks() const;
    int64_t getTasksCountRequiredAttention() const;
    std::vector<TasksListItemData> getTasksListWindowData() const;
    // What a video adds to the reward of a task. May be null.
    const ItemMeta* additionalQuestRewardItemMeta() const;

    // ---- Windows ----
    static void openTaskWindow(int taskId);
    static void openTasksListWindow();

private:
    struct DynamicDefinition;

    void recreateTaskClasses();
    TaskBase* addTask(const TaskMeta& meta);
    void leaveOutCircles();
    bool readRecords(GameAction& action);
    void loadServerData(const XmlElement& tasks);
    void reInitTaskInfoByXml(const XmlElement& element);
    void reInitTasksInfoModels(const std::vector<TaskBaseModel>& models);

    void countGoals() const;
    void initListeningGoals();
    // It runs, or waits for nothing but what may come with any command.
    bool isAwake(const TaskBase& task) const;
    bool isTaskRefreshRequired(const TaskBase& task) const;
    void listenGameEvents(const std::vector<TaskEvent>& events) const;
    void updateActiveTasks(const GameAction& action, bool hasUpdatedTask);
    void openWindowsOf(TaskBase& task, bool canComplete);

    std::map<int, std::unique_ptr<DynamicDefinition>> dynamicDefinitions_;  // outlive their tasks
    tessel::OrderedMap<int, std::unique_ptr<TaskBase>> allTasks_;
    std::map<std::string, int, std::less<>> idsByTaskName_;
    IdsByName achievementTaskIdsByName_, eventsTaskIdsByName_, speedrunTaskIdsByName_;
    std::map<int, std::vector<XmlAttribute>> recordsWithoutTask_;

    tessel::OrderedMap<int, TaskBase*> activeTasks_;
    std::vector<std::pair<const TaskBase*, int>> listeningGoals_;  // with the goal's index
    std::pair<int, int> listensAt_;                                // the level and the location

    std::set<int> shownAsReady_;  // whose windows have opened by themselves
    bool tasksCreated_ = false;
    bool isInitialized_ = false;  // from then on, goals that are reached are news to the player
};

}  // namespace wrenholt

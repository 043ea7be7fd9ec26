#include "quests/tasks/task_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/data/string_helper.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "objects/model/object_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/users/user_manager.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/locations/cluster_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_ids.h"
#include "quests/tasks/task_kinds.h"
#include "tessel/data/numbers.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

struct TaskManager::DynamicDefinition {
    Json given;
    TaskMeta meta;
};

namespace {

std::pair<int, int> levelAndLocation() {
    return {UserManager::instance().player()->level, LocationManager::instance().currentLocation().id};
}

// What stands on the estate may also be named by a tag or by an id, and an event by any word.
bool namesUnknownItem(const TaskGoal& goal) {
    if (goal.itemMeta) return false;
    if (!goal.hasFieldType()) return goal.hasBarnType() || goal.hasUserType();
    return !tessel::readNumber<int>(goal.className) && !ObjectManager::getFirstMetaByTaskTag(goal.className);
}

// Why nobody could ever play it. Empty if all is well.
std::string faultOf(const TaskBase& task) {
    for (const TaskBase::Goals* goals : {&task.requirements(), &task.goalsTaskData()})
        for (const TaskGoal& goal : *goals)
            if (namesUnknownItem(goal)) return fmt::format("there is no item \"{}\"", goal.className);
    for (const TaskGoal* parent : task.parentTaskGoalsRequired())
        if (!GameContext::dynamicConfig->hasTaskWithId(parent->count) &&
            !TaskManager::instance().hasTaskWithId(parent->count))
            return fmt::format("there is no task {}", parent->count);
    return {};
}

// What the player has seen of a task that is still new to him.
struct NewTaskMark {
    int taskId;
    bool shouldBeAnimated, isStartPromoActivated;
};

// Until a trip is answered, the field is still the one that he leaves.
bool isOnOwnEstate(const GameAction& action) {
    const bool isUnderWay = action.name() == Command::CHANGE_USER_FIELD && !action.gameDataXml;
    const GameUser* owner = UserManager::instance().sceneOwner();
    return owner && owner->isPlayer() && !isUnderWay;
}

std::vector<NewTaskMark> newTaskMarks(const TaskManager& tasks) {
    std::vector<NewTaskMark> marks;
    for (const auto& [id, task] : tasks.allTasks())
        if (task->isNewTask())
            marks.push_back({id, task->isNewAndShouldBeAnimated(), task->isStartPromoActivated});
    return marks;
}

void restoreMarks(const std::vector<NewTaskMark>& marks, const TaskManager& tasks) {
    for (const NewTaskMark& mark : marks) {
        TaskBase* task = tasks.getTaskById(mark.taskId);
        if (!task || !task->isActiveTask()) continue;
        task->setIsNewTask(true);
        task->setIsNewAndShouldBeAnimated(mark.shouldBeAnimated);
        task->isStartPromoActivated = mark.isStartPromoActivated;
    }
}

// While its parents are looked into, a task counts as one that can't: so it is, if they lead back to it.
bool canEverStart(const TaskBase& task, std::map<int, bool>& known) {
    const auto [answer, isNew] = known.try_emplace(task.taskId(), false);
    if (!isNew) return answer->second;
    return answer->second = std::ranges::all_of(task.parentTaskGoalsRequired(), [&](const TaskGoal* goal) {
               const TaskBase* parent = TaskManager::instance().getTaskById(goal->count);
               return !parent || goal->action != "completed" || canEverStart(*parent, known);
           });
}

// Servers write the keys with underscores.
TaskMeta dynamicTaskMeta(int taskId, const Json& given) {
    const DynamicConfig& config = *GameContext::dynamicConfig;
    Json data = config.hasTaskWithId(TaskMeta::DYNAMIC_TASK_PATTERN)
                    ? config.getTaskById(TaskMeta::DYNAMIC_TASK_PATTERN).toJSON()
                    : Json::object({{"superClass", "dynamic_task_base"}});
    for (const auto& [key, value] : given.members())
        data.set(StringHelper::toCamelCase(key), value);
    data.set("id", taskId);
    TaskMeta meta(data);
    if (GameContext::text) GameContext::text->translateTask(meta);
    return meta;
}

}  // namespace

TaskManager::TaskManager() {
    ABTestManager::instance().onAbTestsManagerStateLoad.add(this, &TaskManager::onAbTestsManagerStateLoad);
}

TaskManager::~TaskManager() = default;

// Each step needs the one before it: which goals listen depends on the records, what they count on which of
// them listen, and what starts or ends on the counts.
void TaskManager::loadState(GameAction& action) {
    // Until the first answer of a game, nothing that is known of the player holds.
    if (action.urlVars.hasItem("first_request") && !action.gameDataXml) return;
    if (!GameContext::dynamicConfig || !UserManager::instance().player()) return;

    const bool hasNewRecords = readRecords(action);
    if (hasNewRecords || listensAt_ != levelAndLocation()) initListeningGoals();
    if (hasNewRecords) GameContext::eventManager->onTasksUpdated.raise();
    const bool isHome = isOnOwnEstate(action);
    if (isHome) countGoals();

    // The server gives no commands: it gets those that the client gives here.
    if (!GameActionProcessor::actionsQueue().enable) {
        // A visitor's client looks at his tasks as if he were at home.
        const bool isVisit = action.urlVars.hasItem("view_friend_id");
        rememberEvents(action.events, isVisit ? std::nullopt : std::optional(listensAt_.second));
        return TaskEventManager::instance().processTasksEvents();
    }
    listenGameEvents(action.events);
    if (isHome) updateActiveTasks(action, hasNewRecords);
}

// From an answer, or else from the command itself. Whether there were any.
bool TaskManager::readRecords(GameAction& action) {
    const XmlElement tasks = action.xml.findElement("tasks");
    const std::vector<TaskBaseModel> models = std::exchange(action.tasksModels, {});
    const bool startsAnew = !tasksCreated_ || tasks.get("need_full_refresh") == "true";
    // What he has seen in this run outlives the tasks that are made anew. A new game asks the server.
    const bool keepsMarks = startsAnew && !action.urlVars.hasItem("first_request");
    const auto marks = keepsMarks ? newTaskMarks(*this) : std::vector<NewTaskMark>();
    if (startsAnew) recreateTaskClasses();
    if (tasks)
        loadServerData(tasks);
    else
        reInitTasksInfoModels(models);
    restoreMarks(marks, *this);
    return tasks || !models.empty();
}

// Some goals stay reached once they were, so client and server look at them at the same moments.
void TaskManager::countGoals() const {
    for (const auto& [id, task] : allTasks_)
        if (!task->isTaskCompleted() && task->hasRecord()) task->completnessTask();
}

// Most tasks that wait have no record, so whoever reads this starts from the definitions.
void TaskManager::saveState(XmlElement& tasks) const {
    tasks.clear();
    tasks.setAttribute("need_full_refresh", "true");
    for (const auto& [id, task] : allTasks_) {
        if (!task->hasRecord()) continue;
        XmlElement element = tasks.addChild("task");
        task->taskModel().toXmlTask(element);
        if (const auto dynamic = dynamicDefinitions_.find(id); dynamic != dynamicDefinitions_.end())
            element.setAttribute("dynamicTaskMeta", dynamic->second->given.write());
    }
    for (const auto& [id, attributes] : recordsWithoutTask_) {
        XmlElement element = tasks.addChild("task");
        for (const auto& [name, value] : attributes)
            element.setAttribute(name, value);
    }
}

// ---- Making and removing tasks ----

void TaskManager::recreateTaskClasses() {
    Log::i("Recreating tasks started...");
    activeTasks_.clear();
    listeningGoals_.clear();
    listensAt_ = {-1, -1};
    allTasks_.clear();
    dynamicDefinitions_.clear();
    idsByTaskName_.clear();
    recordsWithoutTask_.clear();
    for (IdsByName* lists : {&achievementTaskIdsByName_, &eventsTaskIdsByName_, &speedrunTaskIdsByName_})
        lists->clear();
    tasksCreated_ = true;
    isInitialized_ = false;

    const int64_t createdAt = UserManager::instance().player()->createdAt.value_or(0);
    for (const auto& [id, meta] : GameContext::dynamicConfig->allTasksById) {
        if (!meta->isAvailableForUsersCreatedAt(createdAt) || !addTask(*meta)) continue;
        if (!meta->achievement.empty()) achievementTaskIdsByName_[meta->achievement].push_back(id);
        if (!meta->activeOnEvent.empty()) eventsTaskIdsByName_[meta->activeOnEvent].push_back(id);
        if (!meta->activeOnSpeedrun.empty()) speedrunTaskIdsByName_[meta->activeOnSpeedrun].push_back(id);
    }
    leaveOutCircles();
    ClusterManager::instance().setNeedRecreateClusterData();
    Log::i("Recreating tasks finished...");
}

TaskBase* TaskManager::addTask(const TaskMeta& meta) {
    std::unique_ptr<TaskBase> task = createTaskObject(meta);
    const std::string fault =
        task ? faultOf(*task) : fmt::format("there is no class \"{}\"", meta.superClass);
    if (!fault.empty()) {
        Log::w(fmt::format("Task {} is left out: {}", meta.id, fault));
        return nullptr;
    }
    idsByTaskName_[meta.qname] = meta.id;
    recordsWithoutTask_.erase(meta.id);
    return (allTasks_[meta.id] = std::move(task)).get();
}

TaskBase* TaskManager::addDynamicTask(int taskId, const Json& definition) {
    if (!definition.isObject()) return nullptr;
    auto dynamic = std::make_unique<DynamicDefinition>(definition, dynamicTaskMeta(taskId, definition));
    TaskBase* task = addTask(dynamic->meta);
    if (!task) return nullptr;
    dynamicDefinitions_[taskId] = std::move(dynamic);
    initListeningGoals();  // it may have replaced one
    if (!task->parentTaskGoalsRequired().empty()) leaveOutCircles();
    return getTaskById(taskId);
}

// With them go those that wait for one of them.
void TaskManager::leaveOutCircles() {
    std::map<int, bool> known;
    Ids stuck;
    for (const auto& [id, task] : allTasks_) {
        if (canEverStart(*task, known)) continue;
        Log::w(fmt::format("Task {} is left out: its parents go round in a circle", id));
        stuck.push_back(id);
    }
    if (!stuck.empty()) removeTasks(stuck);
}

void TaskManager::removeTasks(const Ids& ids) {
    for (const int id : ids) {
        recordsWithoutTask_.erase(id);
        if (!allTasks_.remove(id)) continue;
        dynamicDefinitions_.erase(id);
        std::erase_if(idsByTaskName_, [&](const auto& named) { return named.second == id; });
        for (IdsByName* lists : {&achievementTaskIdsByName_, &eventsTaskIdsByName_, &speedrunTaskIdsByName_})
            for (auto& [name, list] : *lists)
                std::erase(list, id);
        ClusterManager::instance().removeCluster(id);
    }
    initListeningGoals();
}

void TaskManager::forgetTasks(const Ids& ids) {
    for (const int id : ids) {
        TaskBase* task = getTaskById(id);
        if (!task) continue;
        task->model_ = {.taskId = id};
        task->onRecordChanged();
    }
    initListeningGoals();
}

void TaskManager::onAbTestsManagerStateLoad() {
    if (!tasksCreated_) return;
    for (const auto& [id, task] : allTasks_)
        task->onAbTestLoad();
    initListeningGoals();
}

// ---- Records ----

void TaskManager::loadRecords(const XmlElement& tasks) {
    loadServerData(tasks);
    initListeningGoals();
}

void TaskManager::loadServerData(const XmlElement& tasks) {
    if (tasks.hasAttribute("tasks_ids_to_remove")) removeTasks(readTaskIds(tasks.get("tasks_ids_to_remove")));
    Log::i("reInitTasksInfoByXml started...");
    for (const XmlElement& element : tasks.getChildsByName("task"))
        reInitTaskInfoByXml(element);
    Log::i("reInitTasksInfoByXml end...");
}

void TaskManager::reInitTaskInfoByXml(const XmlElement& element) {
    const int id = element.get("id", 0);
    TaskBase* task = element.hasAttribute("dynamicTaskMeta")
                         ? addDynamicTask(id, element.get<Json>("dynamicTaskMeta"))
                         : getTaskById(id);
    if (!task) {
        if (!hasTaskWithId(id)) recordsWithoutTask_[id] = element.attributes();
        return Log::w(fmt::format("Mismatch task ID: {0}", id));
    }
    task->load(element);
}

void TaskManager::reInitTasksInfoModels(const std::vector<TaskBaseModel>& models) {
    for (const TaskBaseModel& model : models) {
        TaskBase* task = getTaskById(model.taskId);
        if (!task) {
            Log::w(fmt::format("Mismatch task ID: {0}", model.taskId));
            continue;
        }
        const bool completes = model.isCompleted() && !task->isTaskCompleted();
        task->load(model);
        // Only now does the next location see that its task is done.
        if (completes && WindowsManager::exists())
            LocationManager::instance().tryShowCompleteWindow(model.taskId);
    }
}

// ---- Which of them listen ----

void TaskManager::initListeningGoals() {
    activeTasks_.clear();
    listeningGoals_.clear();
    listensAt_ = levelAndLocation();
    for (const auto& [id, task] : allTasks_) {
        if (!isAwake(*task)) continue;
        if (!task->isAvailableForCurrentLocation() || !task->isAvailableForCurrentNetwork()) continue;
        activeTasks_.set(id, task.get());
        for (const TaskGoal& goal : task->currentTaskGoals()) {
            const bool isHere =
                !goal.hasLocationRestriction() || goal.requiredLocationId == listensAt_.second;
            if (goal.hasEventType() && isHere && !task->isUnlockedCounter(goal.index))
                listeningGoals_.emplace_back(task.get(), goal.index);
        }
    }
}

bool TaskManager::isAwake(const TaskBase& task) const {
    return !task.isTaskCompleted() && (task.isActiveTask() || isTaskRefreshRequired(task));
}

// Most tasks wait for another one, and needn't be looked at until a record changes. But what is skipped for
// another goal's sake may be so with any command.
bool TaskManager::isTaskRefreshRequired(const TaskBase& task) const {
    const auto isWaitedFor = [&](const TaskGoal& goal) {
        if (goal.hasMechanicLevelType()) return TaskBase::goalRequiredMechanicLevel(goal) > listensAt_.first;
        const auto says = [&](std::string_view word) { return goal.action.find(word) != goal.action.npos; };
        return goal.hasTaskType() && says("completed") && !says("not_completed") &&
               !isTaskCompleted(goal.count);
    };
    return std::ranges::none_of(task.currentTaskGoals(), [&](const TaskGoal& goal) {
        return isWaitedFor(goal) && goal.skipIfReady < 1 && !task.isShouldBeSkipped(goal.index);
    });
}

}  // namespace wrenholt

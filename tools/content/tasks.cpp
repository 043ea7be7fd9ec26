#include "tasks.h"

#include <fmt/format.h>
#include <set>

namespace wrenholt {
namespace {

// Other events may be about a mere word.
const std::set<std::string> eventsOfItems = {"create", "pick", "do_picks", "factory_start_create",
                                             "factory_collect_product"};

class TaskCheck {
public:
    TaskCheck(const std::string& name, const Json& config)
        : name_(name),
          items_(config["items_by_name"]),
          tags_(config["optimized_task_tags"]),
          tasks_(config["tasks_by_id"]) {}

    std::vector<std::string> run() {
        const Json& task = tasks_[name_];
        for (const char* key : {"require", "goal"})
            for (const Json& goal : task.value(key, Json::array()))
                checkNames(key, goal);
        for (const char* key : {"startDialog", "completeDialog", "needCompletedDialog"})
            if (const int id = task.value(key, 0); id > 0 && !hasItemWithId(id))
                unknown(std::to_string(id), key);

        gatherEarlierTasks(task);
        if (earlier_.contains(name_)) faults_.push_back(fmt::format("\"{}\" waits for itself", name_));
        checkLevels(task);
        return faults_;
    }

private:
    void unknown(const std::string& what, const std::string& key) {
        faults_.push_back(fmt::format("\"{}\" names {} in \"{}\", which no file defines", name_, what, key));
    }

    bool hasItemWithId(int id) const {
        return std::ranges::any_of(items_, [&](const Json& item) { return item.value("id", Json()) == id; });
    }

    void checkNames(const std::string& key, const Json& goal) {
        const std::string type = goal.value("type", ""), subject = goal.value("className", "");
        const std::string task = std::to_string(goal.value("count", 0));
        const bool needsItem = type == "barn" || type == "user";
        const bool needsTag = type == "field" || (type == "event" && !subject.empty() && subject != "event" &&
                                                  eventsOfItems.contains(goal.value("action", "")));
        if (type == "task" && !tasks_.contains(task)) unknown("the task " + task, key);
        if ((needsItem && !items_.contains(subject)) || (needsTag && !tags_.contains(subject)))
            unknown('"' + subject + '"', key);
    }

    void gatherEarlierTasks(const Json& task) {
        for (const char* key : {"require", "goal"})
            for (const Json& goal : task.value(key, Json::array())) {
                if (goal.value("type", "") != "task" || goal.value("action", "") != "completed") continue;
                const std::string parent = std::to_string(goal.value("count", 0));
                if (tasks_.contains(parent) && earlier_.insert(parent).second)
                    gatherEarlierTasks(tasks_[parent]);
            }
    }

    static int levelIn(const Json& task, const char* key) {
        int level = 0;
        for (const Json& goal : task.value(key, Json::array()))
            if (goal.value("className", "") == "level") level = std::max(level, goal.value("count", 0));
        return level;
    }

    void checkLevels(const Json& task) {
        int level = levelIn(task, "require");
        for (const std::string& other : earlier_)
            level = std::max({level, levelIn(tasks_[other], "require"), levelIn(tasks_[other], "goal")});
        if (level == 0) return;
        for (const Json& goal : task.value("goal", Json::array())) {
            const std::string subject = goal.value("className", "");
            const int opens = items_.contains(subject) ? items_[subject].value("requiredLevel", 0) : 0;
            if (opens > level)
                faults_.push_back(fmt::format("\"{}\" starts at level {}, but asks for \"{}\" of level {}",
                                              name_, level, subject, opens));
        }
    }

    const std::string name_;
    const Json &items_, &tags_, &tasks_;
    std::set<std::string> earlier_;  // all that are completed before it
    std::vector<std::string> faults_;
};

}  // namespace

std::vector<std::string> faultsOfTask(const std::string& name, const Json& config) {
    return TaskCheck(name, config).run();
}

}  // namespace wrenholt

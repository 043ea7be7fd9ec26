/*
 * Finds out what a player can come by and holds each task against that. itemsWithinReach starts
 * from what is given, sold, named or placed and follows drops, recipes and buildings until nothing
 * new turns up. Its result is meant for faultsOfTask, where a TaskCheck collects the faults of one
 * task: first the names, then the tasks before it, then the levels, which need those earlier
 * tasks, and last whether each goal can be reached.
 */
#include "tasks.h"

#include <fmt/format.h>
#include <regex>
#include <sstream>

namespace wrenholt {
namespace {

// Other events may be about a mere word.
const std::set<std::string> eventsOfItems = {"create", "pick", "do_picks", "factory_start_create",
                                             "factory_collect_product"};

// As quests/tasks/task_goal.h lists them.
const std::set<std::string> typesOfGoals = {"event",  "barn", "user",     "field",
                                            "unlock", "task", "location", "mechanic_level"};

// What a player can do, by the names under which goals count it. A new one belongs here once he has a button
// for it.
constexpr std::string_view events =
    " activate_buff activate_building add_food_to_bowl apply_gift ask_request boat_load boat_unload "
    "buy_lootbox_for_keys change_user_field complete_bubbles_game complete_build "
    "complete_combination_game complete_common_hidden_task complete_daily_task complete_hidden_task "
    "complete_mini_game_level create do_picks exchange_collection exchange_create expedition_finish "
    "expedition_start expedition_task_complete factory_collect_product factory_helper_collect "
    "factory_helper_start factory_start_create get_time_session_reward gift_from_barn "
    "gift_from_barn_weight give_union_gift has_union loyalty_level_up move open_tab open_window "
    "order_complete pick play_mini_game read_news receive_item_from_shed remove sell send_free_gift "
    "send_neighbourhood_request ship_order_complete shooting_range_shoot visit_friend "
    "watch_bonus_video whpg_help_invoke ";

// What a drop gives. Costs are negative.
void gatherGains(const Json& value, std::set<std::string>& gains) {
    // An amount without "min_quantity" counts as 1, and 0 is no gain. So {"energy":
    // {"min_quantity": 20}} and {"clay": {}} are gathered, {"gold": {"min_quantity": -1}} is not.
    if (value.is_object() && value.contains("items") && value["items"].is_array())
        for (const Json& entry : value["items"])
            for (const auto& [name, amount] : entry.items())
                if (!amount.is_object() || amount.value("min_quantity", 1.0) > 0) gains.insert(name);
    // Drops lie at different depths, under states, actions and lists, so the whole tree is
    // searched for "items".
    if (value.is_structured())
        for (const Json& part : value)
            gatherGains(part, gains);
}

// Settings name items in lists too, and by their ids.
void gatherWords(const Json& value, std::set<std::string>& words) {
    static const std::regex word("[a-z0-9_]+");
    for (const auto& [key, part] : value.items()) {
        // The keys of a list are mere indexes and would pass for ids.
        if (value.is_object()) words.insert(key);
        if (part.is_structured()) {
            gatherWords(part, words);
            continue;
        }
        // Dumping turns numbers into text as well, so the id 25 is found as "25", and "25,clay"
        // gives both "25" and "clay".
        const std::string text = part.dump();
        for (std::sregex_iterator at(text.begin(), text.end(), word), end; at != end; ++at)
            words.insert(at->str());
    }
}

// The buildings that make it.
std::vector<std::string> makersOf(const Json& item) {
    // The maker's name is what follows the prefix: "craft_kitchen" gives "kitchen". A maker can
    // come up twice if several states name it.
    constexpr std::string_view recipe = "craft_";
    std::vector<std::string> makers;
    for (const Json& state : item.value("objectStates", Json::array())) {
        // The drop needs a name of its own, as items() merely refers to it; called on the
        // temporary, the loop would read an object that is gone.
        const Json drops = state.value("drop", Json::object());
        for (const auto& [action, drop] : drops.items())
            if (action.starts_with(recipe)) makers.push_back(action.substr(recipe.size()));
    }
    return makers;
}

bool hasDrop(const Json& item, const std::string& action) {
    return std::ranges::any_of(item.value("objectStates", Json::array()), [&](const Json& state) {
        return state.value("drop", Json::object()).contains(action);
    });
}

// One check of one task, to be run once, since the faults and the earlier tasks pile up in its
// members. It keeps references into the configuration and to the set of reachable items, so both
// must outlive it.
class TaskCheck {
public:
    // The configuration is const, so a missing key isn't created: all three parts must be there,
    // and run() expects the task itself among them.
    TaskCheck(const std::string& name, const Json& config, const std::set<std::string>& withinReach)
        : name_(name),
          withinReach_(withinReach),
          items_(config["items_by_name"]),
          tags_(config["optimized_task_tags"]),
          tasks_(config["tasks_by_id"]) {}

    std::vector<std::string> run() {
        const Json& task = tasks_[name_];
        for (const char* key : {"require", "goal"})
            for (const Json& goal : task.value(key, Json::array())) {
                checkType(key, goal);
                checkNames(key, goal);
            }
        // A dialog is an item, named by its id. 0 or no entry means that there is none.
        for (const char* key : {"startDialog", "completeDialog", "needCompletedDialog"})
            if (const int id = task.value(key, 0); id > 0 && !hasItemWithId(id))
                unknown(std::to_string(id), key);

        // Has to come before checkLevels, which reads the levels of these tasks. The task finds
        // itself among them only if the chain leads back to it.
        gatherEarlierTasks(task);
        if (earlier_.contains(name_)) faults_.push_back(fmt::format("\"{}\" waits for itself", name_));
        checkLevels(task);
        for (const Json& goal : task.value("goal", Json::array()))
            checkWay(goal);
        return faults_;
    }

private:
    void unknown(const std::string& what, const std::string& key) {
        faults_.push_back(fmt::format("\"{}\" names {} in \"{}\", which no file defines", name_, what, key));
    }

    bool hasItemWithId(int id) const {
        // An item without an id yields null here, which equals no number.
        return std::ranges::any_of(items_, [&](const Json& item) { return item.value("id", Json()) == id; });
    }

    void checkType(const std::string& key, const Json& goal) {
        const std::string type = goal.value("type", "");
        if (!typesOfGoals.contains(type))
            faults_.push_back(
                fmt::format("\"{}\" has the type \"{}\" in \"{}\", which nothing counts", name_, type, key));
        if (type == "task" && goal.contains("left_required"))
            faults_.push_back(
                fmt::format("\"{}\" has \"left_required\" for a \"task\", where it is no level", name_));
    }

    // A goal's "className" is an item for "barn" and "user", but a tag for "field" and for the
    // events about items; with "task" the name is the id in "count". An event with no subject, or
    // with the subject "event", names nothing and passes.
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
                // Each task is entered once, which ends the walk in a circle. If 10 requires 11
                // and 11 has 10 as its goal, the walk from 10 adds 11, then 10, and stops at 11,
                // which is there already. Unknown tasks are skipped, as checkNames tells of them.
                if (tasks_.contains(parent) && earlier_.insert(parent).second)
                    gatherEarlierTasks(tasks_[parent]);
            }
    }

    // A tag may be a class of the game, and a counter rises by rules of its own.
    void checkWay(const Json& goal) {
        const std::string type = goal.value("type", ""), subject = goal.value("className", "");
        const std::string action = goal.value("action", "");
        // The spaces make it match whole words alone: "do" isn't found in "do_picks". The list
        // must therefore begin and end with a space and have single ones between, so that an empty
        // action isn't found either.
        if (type == "event" && events.find(" " + action + " ") == events.npos)
            faults_.push_back(fmt::format("\"{}\" counts \"{}\", which no player can do", name_, action));
        const bool isAboutItem = type == "barn" || type == "field" || eventsOfItems.contains(action) ||
                                 action == "add_food_to_bowl";
        // The names that are no items, such as shared tags, can't be followed to a source and are
        // let through.
        if (!isAboutItem || !items_.contains(subject)) return;
        const Json& item = items_[subject];
        if (item.value("itemType", "") == "reward") return;
        // Being within reach isn't enough for two actions: to collect a product some building must
        // make it, and to feed something it must have a drop for that.
        const bool canBeDone = action == "factory_collect_product" ? !makersOf(item).empty()
                               : action == "add_food_to_bowl"      ? hasDrop(item, action)
                                                                   : true;
        if (!canBeDone || !withinReach_.contains(subject))
            faults_.push_back(
                fmt::format("\"{}\" asks for \"{}\", but nothing leads a player to that", name_, subject));
    }

    // The highest "count" among the goals about "level", or 0 if there are none.
    static int levelIn(const Json& task, const char* key) {
        int level = 0;
        for (const Json& goal : task.value(key, Json::array()))
            if (goal.value("className", "") == "level") level = std::max(level, goal.value("count", 0));
        return level;
    }

    // A building names the level from which it can be built on.
    int opensAt(const std::string& name) const {
        // The first item that turns into this one decides, even if this one has a level too. With
        // "birch,oak" in the "produceBuild" of a seedling, the oak opens at the seedling's level.
        for (const Json& item : items_)
            if (std::ranges::count(productsOf(item), name) > 0) return item.value("requiredLevel", 0);
        return items_[name].value("requiredLevel", 0);
    }

    void checkLevels(const Json& task) {
        int level = levelIn(task, "require");
        // An earlier task is done by then, so its goals count along with its requirements; of this
        // task itself only the requirements do. If task 10 has the goal level 8 and 11 requires
        // 10, then 11 starts at 8, and a plum of level 9 is a fault.
        for (const std::string& other : earlier_)
            level = std::max({level, levelIn(tasks_[other], "require"), levelIn(tasks_[other], "goal")});
        if (level == 0) return;
        for (const Json& goal : task.value("goal", Json::array())) {
            const std::string subject = goal.value("className", "");
            const int opens = items_.contains(subject) ? opensAt(subject) : 0;
            if (opens > level)
                faults_.push_back(fmt::format("\"{}\" starts at level {}, but asks for \"{}\" of level {}",
                                              name_, level, subject, opens));
        }
    }

    const std::string name_;
    const std::set<std::string>& withinReach_;
    const Json &items_, &tags_, &tasks_;
    std::set<std::string> earlier_;  // all that are completed before it
    std::vector<std::string> faults_;
};

}  // namespace

std::vector<std::string> productsOf(const Json& item) {
    const std::string text = item.value("produceBuild", "");
    // Cuts off the chances: "birch,oak:0-70,71-95" leaves "birch,oak". Without a colon the whole
    // text is names, and an empty one gives no products. Blanks beside a comma would stay in the
    // name.
    std::istringstream names(text.substr(0, text.find(':')));
    std::vector<std::string> products;
    for (std::string name; std::getline(names, name, ',');)
        products.push_back(name);
    return products;
}

// The set also holds ids and stray words from the settings, so a name in it need not be an item.
// Callers should ask it for names that they know to be items.
std::set<std::string> itemsWithinReach(const Json& config, const std::vector<const Source*>& fields) {
    const Json& items = config["items_by_name"];
    std::set<std::string> found;
    // What an item drops counts only once the item itself is found, or a tree that nobody can get
    // would still bring its plums within reach.
    for (const auto& [part, value] : config.items())
        if (part != "items_by_name") gatherGains(value, found);
    gatherWords(config.value("game_settings", Json::object()), found);
    // Matches the start of an element, as in "<plum/>" or "<plum x=", but not "</plum>". Capital
    // letters aren't matched.
    static const std::regex element("<([a-z0-9_]+)[ />]");
    for (const Source* field : fields)
        for (std::sregex_iterator at(field->bytes.begin(), field->bytes.end(), element), end; at != end; ++at)
            found.insert((*at)[1]);
    for (const auto& [name, item] : items.items())
        if (item.value("shoppable", false) || item.value("buildingPlace", false)) found.insert(name);
    // Each may lead on: it drops something, makes it, or becomes it.
    for (size_t before = 0; before != found.size();) {
        // The set only grows, so an unchanged size means that a whole pass found nothing new.
        // Several passes may be needed, as an item can stand before the one that leads to it.
        before = found.size();
        for (const auto& [name, item] : items.items()) {
            // Settings may have named it by its id alone; then its name is added below, which is
            // what the tasks ask for.
            const bool isThere =
                found.contains(name) || found.contains(std::to_string(item.value("id", 0))) ||
                std::ranges::any_of(makersOf(item),
                                    [&](const std::string& maker) { return found.contains(maker); });
            if (!isThere) continue;
            found.insert(name);
            gatherGains(item, found);
            for (const std::string& product : productsOf(item))
                found.insert(product);
        }
    }
    return found;
}

std::vector<std::string> faultsOfTask(const std::string& name, const Json& config,
                                      const std::set<std::string>& withinReach) {
    return TaskCheck(name, config, withinReach).run();
}

}  // namespace wrenholt

/*
 * Writes the player's present progress as a state file, and tells what a player lacks to match
 * such a file. writeMilestone builds an answer tree out of the live player, tasks and world, and
 * keeps of the field what differs from newPlayersState, so that the file can be laid over a new
 * player's state. missingFrom reads it again and compares totals, not single objects. Both use the
 * task manager and GameContext::world, so the game has to be loaded before they are called.
 */
#include "app/milestone.h"

#include <fstream>

#include "app/prepared_state.h"
#include "core/data/xml_element.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "guidance/tutorial/tutor_manager.h"
#include "objects/model/object_base.h"
#include "platform/users/game_user.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {
namespace {

std::vector<int> completedTasks() {
    std::vector<int> tasks;
    for (const auto& [id, task] : TaskManager::instance().allTasks())
        if (TaskManager::instance().isTaskCompleted(id)) tasks.push_back(id);
    std::ranges::sort(tasks);
    return tasks;
}

int64_t someOf(int64_t coins) {
    // Six tenths, rounded down to whole hundreds: 1234 coins give 7404, 740, 7 and at last 700.
    // Below 167 coins nothing is left.
    return coins * 6 / 10 / 100 * 100;
}

// What grows or is being made begins anew.
void writeObject(XmlElement element, const ObjectBase& object) {
    element.setAttribute("id", object.objectDBID());
    object.saveObjectInfo(element);
    for (const char* passing : {"z", "scale", "next_tick_time", "craft_line", "life_time_value"})
        element.removeAttribute(passing);
    if (element.get("rotation", 0) == 0) element.removeAttribute("rotation");
}

void writeField(XmlElement field) {
    std::map<int, std::string> before;
    for (const XmlElement& object : newPlayersState().getChildByName("field").childrens())
        before[object.get("id", 0)] = object.name();
    const auto& now = GameContext::world->objects.objects;
    // What lies under fog isn't among the world's objects, yet it hasn't been cleared, so it gets
    // no remove line.
    for (const auto& [id, name] : before)
        if (!now.contains(id) && !GameContext::world->objects.objectsFogItems.contains(id)) {
            XmlElement gone = field.addChild(name);
            gone.setAttribute("id", id);
            gone.setAttribute("remove", "true");
        }
    // An id that a new player has under another name counts as changed; layOver then drops his
    // object and adds this one. One with the same id and name isn't written, nor are ids of 0 or
    // less.
    for (const auto& [id, object] : now)
        if (const auto known = before.find(id); known == before.end() || known->second != object->itemName())
            if (id > 0) writeObject(field.addChild(object->itemName()), *object);
}

// Lines with remove stand for what is gone, so they ask for no object: two beds and one removed
// bed count as 2.
std::map<std::string, int> countsOf(const std::vector<XmlElement>& objects) {
    std::map<std::string, int> counts;
    for (const XmlElement& object : objects)
        if (!object.hasAttribute("remove")) counts[object.name()]++;
    return counts;
}

// Like those that are written by hand: a line for each element.
std::string lineFor(const XmlElement& element, const std::string& indent = "") {
    std::string text = indent + "<" + element.name();
    for (const auto& [name, value] : element.attributes()) {
        // JSON such as the value of tutor_data holds double quotes, so it goes between single
        // ones.
        const char quote = value.find('"') == value.npos ? '"' : '\'';
        text += fmt::format(" {}={}{}{}", name, quote, value, quote);
    }
    if (element.childrens().empty()) return text + " />\n";
    text += ">\n";
    for (const XmlElement& child : element.childrens())
        text += lineFor(child, indent + "    ");
    return text + indent + "</" + element.name() + ">\n";
}

}  // namespace

void writeMilestone(const std::filesystem::path& file) {
    XmlElement state("answer");
    XmlElement data = state.addChild("game_data");
    data.setAttribute("level", player().level);
    data.setAttribute("exp", player().exp());
    data.setAttribute("game_coins", someOf(player().game_coins));
    state.addChild("tutor_data").setAttribute("value", R"({"btf": "tutor_step18_final_message"})");
    XmlElement tasks = state.addChild("tasks");
    for (const int id : completedTasks()) {
        XmlElement task = tasks.addChild("task");
        task.setAttribute("id", id);
        task.setAttribute("completed_at", 1);
    }
    writeField(state.addChild("field"));
    std::ofstream(file) << lineFor(state);
}

std::vector<std::string> missingFrom(const std::filesystem::path& file) {
    const XmlElement state = readState(file), data = state.getChildByName("game_data");
    std::vector<std::string> missing;
    // Adds a line such as "level: 9 of 12" if something falls short. An attribute that the file
    // lacks reads as 0 and so asks for nothing.
    const auto need = [&](const std::string& what, int64_t has, int64_t needs) {
        if (has < needs) missing.push_back(fmt::format("{}: {} of {}", what, has, needs));
    };
    need("level", player().level, data.get("level", 0));
    need("coins", player().game_coins, data.get("game_coins", 0));
    for (const XmlElement& task : state.getChildByName("tasks").childrens())
        need("task " + task.get("id"), TaskManager::instance().isTaskCompleted(task.get("id", 0)), 1);
    for (const auto& [name, count] : countsOf(state.getChildByName("field").childrens()))
        need(name, std::ssize(GameContext::world->objects.getObjectsByItemName(name)), count);
    return missing;
}

}  // namespace wrenholt

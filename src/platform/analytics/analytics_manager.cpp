/*
 * Sees to it that the first look at a task's window is reported once. Showing a window queues a
 * command, and processing it adds the name to the set and sends the report. saveState and
 * loadState carry the set as an object whose keys are the names, so the 1 beside each means
 * nothing when read back.
 */
#include "platform/analytics/analytics_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "platform/analytics/analytics.h"

namespace wrenholt {

using tessel::Json;

void AnalyticsManager::loadState(const GameAction& action) {
    const Json names = action.xml.findElement("analytics_data").get<Json>("value")[INFO_TRACKED_WINDOWS_ATTR];
    // Without the list the known names stay. An empty list clears them.
    if (!names.exists()) return;
    trackedWindows_.clear();
    for (const auto& [name, unused] : names.members())
        trackedWindows_.insert(name);
}

void AnalyticsManager::saveState(XmlElement& analyticsData) const {
    Json names = Json::object();
    for (const std::string& name : trackedWindows_)
        names.set(name, 1);
    analyticsData.setAttribute("value", Json::object({{std::string(INFO_TRACKED_WINDOWS_ATTR), names}}));
}

void AnalyticsManager::trackUniqueTaskOpenWindow(const std::string& taskName) const {
    if (trackedWindows_.contains(taskName)) return;
    GameActionProcessor::actionsQueue().enqueueAction(Command::TRACK_UNIQUE_TASK_WINDOW_OPEN,
                                                      {{"task_name", taskName}});
}

void AnalyticsManager::processLocalTrackUniqueOpenWindow(GameAction& action) {
    const std::string& name = action.urlVars["task_name"];
    // The set is asked again, as two commands for one task may be queued before the first is
    // processed; the second insert fails and is skipped. The task is looked up first, so an
    // unknown name never gets into the set.
    if (!GameContext::dynamicConfig->getTaskByName(name) || !trackedWindows_.insert(name).second)
        return action.skip();
    Analytics::trackUniqueTaskWindowOpen(name, "unique_open");
}

void addAnalyticsCommands(GameActions& commands) {
    commands.add(Command::TRACK_UNIQUE_TASK_WINDOW_OPEN, &AnalyticsManager::processLocalTrackUniqueOpenWindow,
                 {.takes = {Variable::text("task_name")}});
}

}  // namespace wrenholt

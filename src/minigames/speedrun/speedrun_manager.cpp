/*
 * Runs the speedrun commands on the speedrun or step they name, and carries the speedruns' state
 * in and out of XML. loadState() builds the speedruns from the config before it applies any
 * record, and the map owns them from then on. The other methods find them there by name and hand
 * out plain pointers, null for an unknown name. Whether a start or a completion is allowed is
 * decided by the speedrun itself, from its own state.
 */
#include "minigames/speedrun/speedrun_manager.h"

#include "core/commands/command.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_base.h"

namespace wrenholt {

using tessel::Json;

namespace {

SpeedrunTask* speedrunOf(const GameAction& action) {
    return SpeedrunManager::instance().getByName(action.urlVars["speedrun"]);
}

// Makes a command handler out of a method of SpeedrunTask. The speedrun is looked up when the
// command runs, so none has to exist when the commands are added. An unknown name skips the
// command.
auto forSpeedrun(void (SpeedrunTask::*processLocal)(GameAction&)) {
    return [processLocal](GameAction& action) {
        SpeedrunTask* speedrun = speedrunOf(action);
        speedrun ? (speedrun->*processLocal)(action) : action.skip();
    };
}

// Needs the step as well as the speedrun, so it can't go through forSpeedrun(). Without a "task"
// it looks for task 0, and a step that isn't found skips the command.
void receiveSpeedrunReward(GameAction& action) {
    const SpeedrunTask* speedrun = speedrunOf(action);
    SpeedrunReward* step = speedrun ? speedrun->getRewardForTask(action.urlVars.get("task", 0)) : nullptr;
    step ? step->processLocalReceiveReward(action) : action.skip();
}

}  // namespace

void addSpeedrunCommands(GameActions& commands) {
    commands.add(
        Command::SPEEDRUN_TICK,
        {.takes = {Variable::text("speedrun")}, .needServerSyncRequest = true, .timeoutProgress = 1500},
        forSpeedrun(&SpeedrunTask::processLocalTick));
    commands.add(Command::SPEEDRUN_CLOSE, {.takes = {Variable::text("speedrun")}},
                 forSpeedrun(&SpeedrunTask::processLocalClose));
    // The player takes one step after the other, without waiting for the rewards to land.
    commands.add(Command::RECEIVE_SPEEDRUN_REWARD,
                 {.takes = {Variable::text("speedrun"), Variable::id("task")}, .canBeFrozen = false},
                 receiveSpeedrunReward);
}

void SpeedrunManager::initConfigAndSpeedruns() {
    // Speedruns that exist are kept, since they hold state and others hold pointers to them. As
    // long as the map is empty, the next call reads the config again.
    if (!speedruns_.empty()) return;
    for (const Json& entry : speedrunsInfo()) {
        const std::string name = entry["name"].asText();
        // Without tasks an entry would break SpeedrunTask, which takes the last of its task ids
        // unchecked. Of two entries with one name the first stays.
        if (entry["task_ids"].empty() || hasWithName(name))
            Log::w(fmt::format("The speedrun \"{}\" is left out: it has no tasks, or another's name", name));
        else
            speedruns_[name] = std::make_unique<SpeedrunTask>(entry);
    }
}

void SpeedrunManager::loadState(const GameAction& action) {
    const XmlElement element = action.xml.findElement("speedrun_data");
    if (!element) return;
    // Must come before the records, which find their speedrun by name and are passed over if there
    // is none.
    initConfigAndSpeedruns();
    const Json records = element.get<Json>("value")[INFO_EVENTS_ATTR];
    // The reset has to precede loadData(), which leaves alone what a record lacks and would
    // otherwise keep the old marks.
    if (action.urlVars.hasItem("first_request"))  // it may be another player
        for (const auto& [name, speedrun] : speedruns_)
            speedrun->reset();
    for (const auto& [name, record] : records.members())
        if (SpeedrunTask* speedrun = getByName(name)) speedrun->loadData(record);
}

// With those that haven't begun, as one of them may come again while the client stays open.
void SpeedrunManager::saveState(XmlElement& element) const {
    Json state = Json::object();
    for (const auto& [name, speedrun] : speedruns_)
        state.child(INFO_EVENTS_ATTR).set(name, speedrun->saveData());
    element.setAttribute("value", state);
}

Json SpeedrunManager::speedrunsInfo() {
    return GameContext::dynamicConfig->SpeedrunSettings()["events"];
}

bool SpeedrunManager::isVideoEnable() {
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(
        GameContext::dynamicConfig->SpeedrunSettings(), "video_enable");
}

SpeedrunTask* SpeedrunManager::getByName(std::string_view name) const {
    const auto* speedrun = speedruns_.find(name);
    return speedrun ? speedrun->get() : nullptr;
}

bool SpeedrunManager::isActive(std::string_view name) const {
    const SpeedrunTask* speedrun = getByName(name);
    return speedrun && speedrun->isActiveState();
}

std::vector<SpeedrunTask*> SpeedrunManager::activeSpeedruns() const {
    const int here = LocationManager::instance().currentLocation().id;
    std::vector<SpeedrunTask*> active;
    for (const auto& [name, speedrun] : speedruns_)
        if (speedrun->isActiveState() && speedrun->isVisibleOnLocation(here))
            active.push_back(speedrun.get());
    return active;
}

void SpeedrunManager::start(std::string_view name, std::string_view cause) const {
    if (name.empty()) return;
    // A known speedrun that can't start now ignores the call without a word in the log.
    if (SpeedrunTask* speedrun = getByName(name)) return speedrun->start();
    Log::w(fmt::format("unknow speedrun to start in {}", cause));
}

void SpeedrunManager::checkTaskOnComplete(const TaskBase* task) const {
    // isActive() is false for an unknown name, so the lookup below can't give null.
    if (!task || !isActive(task->taskData().activeOnSpeedrun)) return;
    SpeedrunTask& speedrun = *getByName(task->taskData().activeOnSpeedrun);
    // Before the window opens, so that after the last task it finds the speedrun completed
    // already.
    speedrun.tryComplete();
    speedrun.openWindow();
}

}  // namespace wrenholt

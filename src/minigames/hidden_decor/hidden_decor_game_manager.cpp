/*
 * Carries the hunt's state between the server's JSON and the fields of the manager, and answers
 * what other screens ask about it. loadState() unpacks one attribute for read(), then refreshes
 * the offers so that the icon comes or goes with the tasks; saveState() writes under the same keys
 * that read() looks for. The answers further down are worked out from those fields and the config
 * at each call, so they follow the latest load.
 */
#include "minigames/hidden_decor/hidden_decor_game_manager.h"

#include <fmt/ranges.h>

#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/data/string_helper.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "objects/model/item_meta.h"
#include "objects/model/object_base.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/users/user_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using tessel::Json;

// ---- Its state ----

void HiddenDecorGameManager::loadState(const GameAction& action) {
    const XmlElement element = action.xml.findElement("hidden_data");
    if (!element.hasAttribute("value")) return;
    read(element.get<Json>("value"));
    if (!UIContext::exists()) return;
    // Only after read(), since the signpost offers its icon only if canHunt() finds tasks.
    UIContext::instance().addDataSourceInPanels(signpost_);
    UIContext::instance().refreshOffersPanels();
}

// An answer may be partial. Tasks, common task, cost, decor count and ids, and things in sight
// keep their old values when their key is absent. The neighbours who had a gift and both deadlines
// are taken from the answer without that check.
void HiddenDecorGameManager::read(const Json& data) {
    if (const Json tasks = data[INFO_TASKS_DATA_ATTR]; tasks.exists()) {
        allTasks.clear();
        // The order matters: taskOf() uses a task's id as its index in allTasks.
        for (size_t place = 0; place < tasks.size(); place++)
            if (tasks[place].exists()) allTasks.push_back(HiddenDecorTask::read(tasks[place]));
        // An empty list clears the tasks but leaves the last count, which totalDeedsCount() still
        // reports.
        if (!allTasks.empty()) hiddenTasksCount = static_cast<int>(allTasks.size());
    }
    if (data.has(INFO_COMMON_TASK_ATTR)) commonTask = HiddenDecorTask::read(data[INFO_COMMON_TASK_ATTR]);
    costResetTasks = data[INFO_COST_RESET_TASKS_ATTR].orElse(costResetTasks).asInt();
    neighborsIDs = StringHelper::splitList(data[INFO_NEIGHBORS_IDS_ATTR].asText());
    if (const Json gifts = data[INFO_GIFTS_FOR_NEIGHBORS_ATTR]; gifts.exists()) {
        giftsForNeighbors.clear();
        for (const std::string& id : StringHelper::splitList(gifts.asText()))
            giftsForNeighbors.push_back(Json(id).asInt());
    }
    uniqueDecorCount = data[INFO_UNIQUE_DECOR_COUNT_ATTR].orElse(uniqueDecorCount).asLong();
    if (const Json ids = data[INFO_UNIQUE_DECOR_IDS_ATTR]; ids.exists()) {
        uniqueDecorIds_.clear();
        for (const Json& id : ids)
            uniqueDecorIds_.push_back(id.asInt());
    }
    if (const Json things = data[INFO_IN_SIGHT_ATTR]; things.exists()) {
        inSight.clear();
        for (const Json& thing : things)
            inSight.insert(thing.asText());
    }
    day.await(data[INFO_UPDATE_DAY_TIME_ATTR].asLong());
    week.await(data[INFO_UPDATE_WEEK_TIME_ATTR].asLong());
}

void HiddenDecorGameManager::saveState(XmlElement& element) const {
    Json data = Json::object();
    Json& tasks = data.child(INFO_TASKS_DATA_ATTR);
    // The size before each insertion is the key, so three tasks go under "0", "1" and "2", the
    // places read() walks through.
    for (const HiddenDecorTask& task : allTasks)
        tasks.set(std::to_string(tasks.size()), task.write());
    if (commonTask) data.set(INFO_COMMON_TASK_ATTR, commonTask->write());
    data.set(INFO_COST_RESET_TASKS_ATTR, costResetTasks);
    data.set(INFO_NEIGHBORS_IDS_ATTR, fmt::format("{}", fmt::join(neighborsIDs, ",")));
    data.set(INFO_GIFTS_FOR_NEIGHBORS_ATTR, fmt::format("{}", fmt::join(giftsForNeighbors, ",")));
    data.set(INFO_UNIQUE_DECOR_COUNT_ATTR, uniqueDecorCount);
    data.set(INFO_UNIQUE_DECOR_IDS_ATTR, Json::array(uniqueDecorIds_));
    data.set(INFO_IN_SIGHT_ATTR, Json::array(inSight));
    // A deadline that isn't set is left out rather than written as a time.
    if (!day.isUndefined()) data.set(INFO_UPDATE_DAY_TIME_ATTR, day.serverTime());
    if (!week.isUndefined()) data.set(INFO_UPDATE_WEEK_TIME_ATTR, week.serverTime());
    element.setAttribute("value", data);
}

// ---- Who may play ----

Json HiddenDecorGameManager::config() {
    // Level and award tables are both read through here, so the AB test can alter either.
    return ABTestManager::instance().abtestHiddenDecorWrap(
        GameContext::dynamicConfig->HiddenDecorGameSettings());
}

const ItemMeta* HiddenDecorGameManager::gameMeta() {
    return itemNamed("hidden_decor_game");
}

bool HiddenDecorGameManager::isEnoughLevelToPlay() {
    // The order guards the calls: player() is asked for a level only once there is one.
    return gameMeta() && UserManager::instance().player() && player().level >= requiredLevelToPlay();
}

std::string HiddenDecorGameManager::getLockedMessage() {
    return tessel::formatText(localized("hiddenTabLockNew"), requiredLevelToPlay());
}

// ---- What others ask ----

const HiddenDecorTask* HiddenDecorGameManager::connectedTaskWithObject(const ObjectBase& obj) const {
    // Compares addresses of item metas, not ids. The state doesn't matter, so a completed task is
    // found too.
    const auto task = std::ranges::find(allTasks, &obj.meta(), &HiddenDecorTask::decor);
    return task == allTasks.end() ? nullptr : &*task;
}

std::optional<ObjectBaseClickTooltipDescriptor> HiddenDecorGameManager::getDecorClickTooltipDescriptor(
    const ObjectBase& decor) const {
    const HiddenDecorTask* task = connectedTaskWithObject(decor);
    if (!task) return {};
    return ObjectBaseClickTooltipDescriptor{
        .items = {},
        .firstIndicatorDescriptor = ObjectBaseClickTooltipIndicatorDescriptor{
            .currentValue = task->currentCountProgress,
            .totalValue = task->maxCountProgress,
            .type = ObjectBaseClickTooltipIndicatorType::Count,
            .titleText = decor.meta().description,
            .iconUrl = ResourcePaths::getItemBundleSpecificUrl("tabs/icon_hidden_game.png")}};
}

// Counts only tasks whose reward was taken; a full one that still waits belongs to
// countWaitingTasks().
int HiddenDecorGameManager::countCompleteTasks() const {
    return static_cast<int>(std::ranges::count_if(allTasks, &HiddenDecorTask::isCompleted));
}

int HiddenDecorGameManager::countWaitingTasks() const {
    return static_cast<int>(std::ranges::count_if(allTasks, &HiddenDecorTask::canComplete));
}

// ---- Its icon among the offers ----

std::vector<SpecialOfferItem> HiddenDecorGameManager::Signpost::itemsData() const {
    // canHunt() also requires the game's item, which the fields below dereference.
    if (!instance().canHunt()) return {};
    return {{.windowOpener = this,
             .offerItemParams = {},
             .name = name(),
             .imagePath = ResourcePaths::getUrlById(gameMeta()->id),
             .descriptionTitle = gameMeta()->description}};
}

void HiddenDecorGameManager::Signpost::openWindow(const SpecialOfferItem&) const {
    WindowProvider::showWindow(Windows::HiddenDecorWindow);
}

}  // namespace wrenholt

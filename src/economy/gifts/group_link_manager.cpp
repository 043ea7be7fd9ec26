/*
 * Holds one pending present as JSON and carries it from the loaded player state to the granted
 * rewards. Loading schedules a reward window, closing that window queues a command tied to this
 * object, and processing the command turns the JSON into the action's rewards and then empties it.
 * Window and command read the same JSON, so it must stay filled until the command has been
 * processed. Saving writes it out as it stands.
 */
#include "economy/gifts/group_link_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "core/time/game_ready_manager.h"
#include "economy/rewards/windows/reward_window.h"
#include "economy/shop/transaction_manager.h"
#include "quests/tasks/task_manager.h"
#include "tessel/base/log.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

using tessel::Json;

void GroupLinkManager::loadState(const GameAction& action) {
    const Json data = action.xml.findElement("group_bonus_data").get<Json>("value");
    // A value that is no object leaves the held data untouched, so groupBonusData_ is an object at
    // all times, if only an empty one.
    if (!data.isObject()) return;
    groupBonusData_ = data;
    if (UIContext::exists() && data.has(GROUP_GIFT_ITEMS_ATTR))
        GameReadyManager::instance().tryProcessTask("show_group_reward", 0, [this] { showRewardWindow(); });
}

void GroupLinkManager::saveState(XmlElement& element) const {
    element.setAttribute("value", groupBonusData_);
}

std::vector<RewardItem> GroupLinkManager::present() const {
    std::vector<RewardItem> rewards;
    for (const Json& entry : groupBonusData_[GROUP_GIFT_ITEMS_ATTR]) {
        if (const ItemMeta* item = itemNamed(entry["name"].asText()))
            rewards.push_back({.meta = item,
                               .requiredQuantity = static_cast<double>(entry["count"].asInt()),
                               .transactionType = TransactionManager::GROUP_GIFT_LINK});
        else
            tessel::logWarning("The group's present names no item: {}", entry.write());
    }
    return rewards;
}

void GroupLinkManager::showRewardWindow() {
    if (!groupBonusData_.has(GROUP_GIFT_ITEMS_ATTR)) return;
    wrenholt::showRewardWindow(
        {.type = VisitFriendBonusWindowType::GROUP_GIFT_REWARD_TYPE,
         .rewards = itemCounts(present()),
         .closeHandler = [this](ParametersCollection flights) { giveGroupPresent(std::move(flights)); }});
}

void GroupLinkManager::giveGroupPresent(ParametersCollection clientParams) {
    GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::GROUP_GIVE_PRESENT, this, {},
                                                                std::move(clientParams));
}

void GroupLinkManager::processLocalGiveGroupPresent(GameAction& action) {
    // A repeated command finds the items gone and is skipped, so the same present is not granted
    // twice.
    if (!groupBonusData_.has(GROUP_GIFT_ITEMS_ATTR)) return action.skip();
    action.rewards = present();
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
    // Emptied only after present() has read it; a save from here on writes an empty object.
    groupBonusData_ = Json::object();
}

// True only while the queue holds no command of that name for this object.
bool GroupLinkManager::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

void GroupLinkManager::amazonButtonClick() {
    TaskManager::instance().generateFakeEventAction("button_click", "amazon_button");
}

}  // namespace wrenholt

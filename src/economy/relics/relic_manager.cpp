/*
 * Hands out the one-time bonus of a restored relic and remembers it by alias. takeReward() only
 * queues a command; processLocalTakeReward() checks the relic again, pays and sets the mark, which
 * saveState() writes and loadState() reads back. hasInstantReward() finds the alias through the
 * settings, so one taken reward closes it for each relic with the same alias.
 */
#include "economy/relics/relic_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "economy/relics/relic_item.h"
#include "economy/rewards/reward_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {

using tessel::Json;

void RelicManager::loadState(const GameAction& action) {
    const Json taken = action.xml.findElement("relic_manager_data").get<Json>("value")[INFO_REWARDS_ATTR];
    // A state without this entry leaves the marks in memory as they are; one that has it replaces
    // them all.
    if (!taken.exists()) return;
    rewards_.clear();
    for (const auto& [alias, flag] : taken.members())
        rewards_[alias] = flag.asBool();
}

void RelicManager::saveState(XmlElement& relicManagerData) const {
    Json taken = Json::object({});
    for (const auto& [alias, flag] : rewards_)
        taken.set(alias, flag);
    // With the jug's reward taken, the attribute holds {"ra": {"jug": true}}, the shape that
    // loadState() expects.
    relicManagerData.setAttribute("value", Json::object({{INFO_REWARDS_ATTR, taken}}));
}

Json RelicManager::bonusOf(std::string_view relicName) {
    return GameContext::dynamicConfig->RelicBonusesConfig()[relicName];
}

bool RelicManager::hasInstantReward(std::string_view relicName) const {
    const Json bonus = bonusOf(relicName);
    return bonus.exists() && rewards_.contains(bonus["alias"].asText());
}

void RelicManager::takeReward(const std::string& relicName) const {
    if (hasInstantReward(relicName)) return;
    GameActionProcessor::actionsQueue().enqueueAction(Command::RELIC_TAKE_INSTANT_REWARD,
                                                      {{"item_name", relicName}});
}

void RelicManager::processLocalTakeReward(GameAction& action) {
    const std::string relicName = action.urlVars["item_name"];
    // Two commands can be queued before the first one runs, as the mark is set only here. The
    // second then finds the alias taken and is skipped without paying.
    if (!RelicItem(relicName).canTakeReward()) return action.skip();
    const Json bonus = bonusOf(relicName);
    RewardManager::instance().collectAllRequirements(bonus, "instant_reward", action);
    rewards_[bonus["alias"].asText()] = true;
}

bool RelicManager::isRelicTutorCompleted() const {
    return TutorManager::instance().isCompleted(TutorManager::RELIC_TUTOR_TYPE) ||
           TaskManager::instance().isTaskCompleted(RELIC_TUTOR_TASK_ID);
}

bool RelicManager::objectActionStatus(const ActionsQueue&, std::string_view actionName) const {
    // Counts in the processor's own queue, not in the one passed in, and is true while no command
    // of that name is queued with this object.
    return GameActionProcessor::actionsQueue().getQuantityCmdCountWithObject(this, actionName) == 0;
}

void addRelicCommands(GameActions& commands) {
    commands.add(Command::RELIC_TAKE_INSTANT_REWARD, &RelicManager::processLocalTakeReward,
                 {.takes = {Variable::text("item_name")}});
}

}  // namespace wrenholt

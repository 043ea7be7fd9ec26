/*
 * Turns the drops of an action into gains and costs and checks them against what the player has. A
 * preview returns the errors in its answer; a command draws the drops straight into action.rewards
 * and has the errors thrown. There the check runs twice: errorsOf judges each item alone, then
 * checkCosts adds up the whole pieces in the order of the list. processActionRewards sets the
 * multiplier before this and adds the task event after it, so a lack leaves no event behind.
 * Nothing is granted here: that is left to RewardItem::applyReward.
 */
#include "economy/rewards/reward_manager.h"

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/startup/game_context.h"
#include "core/startup/seasons_manager.h"
#include "economy/rewards/creation_limits.h"
#include "economy/rewards/drop_reader.h"
#include "objects/model/item_meta.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/login/api_manager.h"
#include "tessel/base/errors.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Of the keys "ACTION_since_N", the one with the greatest N that is reached. Empty if there is none.
std::string getActionByGroupQuantity(const Json& root, const std::string& action, int quantityInstanceCount) {
    const std::string prefix = action + "_since_";
    std::string best;
    int bestCount = 1;
    for (const auto& [key, drops] : root.members()) {
        if (!key.starts_with(prefix)) continue;
        const int count = tessel::readNumber<int>(std::string_view(key).substr(prefix.size())).value_or(0);
        // With "_since_3" and "_since_10" and a quantity of 7, the 3 is taken and the 10 is out of
        // reach. An ending that is no number reads as 0 and falls below the initial 1.
        if (count < bestCount || count > quantityInstanceCount) continue;
        best = key;
        bestCount = count;
    }
    return best;
}

// Looks at each cost by itself: with 10 coins, two costs of 6 both pass here, and only checkCosts
// finds that 12 are needed.
std::vector<ResourceError> errorsOf(const std::vector<RewardItem>& rewards, std::string_view dropAction,
                                    const ItemMeta* producedItem) {
    std::vector<ResourceError> errors;
    // Limits count only when an object is created. They are put in first, so they stand before the
    // shortages.
    if (producedItem && dropAction == Command::CREATE) errors = creationLimitErrors(*producedItem);
    for (const RewardItem& item : rewards)
        if (!item.isEnoughForApply())
            errors.emplace_back(ResourceError::INSUFFICIENT_RESOURCE, *item.meta,
                                -wholePieces(item.requiredQuantity), item.currentQuantity(),
                                item.unlockerName);
    return errors;
}

// What an unlock would mend is told alone, so that the player is offered the unlock.
void throwErrors(const ResourceRequirements& requirements) {
    // Throws a copy, so the error outlives the list that it was found in.
    if (const ResourceError* error = requirements.firstUnlockerError()) throw *error;
    if (!requirements.errors.empty()) throw ResourceMultipleError(requirements.errors);
}

}  // namespace

std::vector<RewardItem> RewardManager::getDropsBonusesRewards(const Json& root, std::string_view dropAction,
                                                              const DropOptions& options) const {
    std::vector<RewardItem> rewards;
    rewards.reserve(4);  // a shop asks for every item that it lists, and rewards are large to move
    DropReader(options, DropReader::Purpose::preview, rewards).read(root, dropAction);
    return rewards;
}

std::vector<RewardItem> RewardManager::drawRewards(const Json& root, std::string_view dropAction,
                                                   const DropOptions& options) const {
    std::vector<RewardItem> rewards;
    DropReader(options, DropReader::Purpose::draw, rewards).read(root, dropAction);
    return rewards;
}

ResourceRequirements RewardManager::collectAllRequirements(const Json& root, std::string_view dropAction,
                                                           const DropOptions& options) const {
    std::vector<RewardItem> rewards = getDropsBonusesRewards(root, dropAction, options);
    // Has to be done before the next line moves the rewards away.
    std::vector<ResourceError> errors = errorsOf(rewards, dropAction, options.producedItem);
    return {std::move(rewards), std::move(errors)};
}

ResourceRequirements RewardManager::collectAllRequirements(const Json& root, std::string_view dropAction,
                                                           GameAction& action,
                                                           const DropOptions& options) const {
    // The drops are added behind what the command already has, and the checks below cover the
    // earlier entries too.
    DropReader(options, DropReader::Purpose::draw, action.rewards).read(root, dropAction);
    ResourceRequirements requirements{action.rewards,
                                      errorsOf(action.rewards, dropAction, options.producedItem)};
    throwErrors(requirements);
    // Needed after errorsOf, which knows neither the sums nor the multipliers of the action.
    checkCosts(action);
    return requirements;
}

ResourceRequirements RewardManager::processActionRewards(const Json& root, std::string_view dropAction,
                                                         GameAction& action, DropOptions options) const {
    // Replaces whatever multiplier the caller had set in the options.
    options.multiplier = action.urlVars.get<int64_t>("quantity", 1);
    // Times -2, a cost of -20 would become a gain of 40.
    if (options.multiplier < 0) throw tessel::ArgumentError("A quantity below 0 would pay out the costs");
    ResourceRequirements requirements = collectAllRequirements(root, dropAction, action, options);
    // Reached only if nothing was lacking, since the call above throws otherwise.
    if (const ItemMeta* item = options.producedItem)
        action.events.push_back({action.name(), item->itemName, options.state, options.multiplier});
    return requirements;
}

ResourceRequirements RewardManager::processActionRewards(const ItemMeta* producedItem, const Json& root,
                                                         std::string_view dropAction, GameAction& action,
                                                         int state) const {
    return processActionRewards(root, dropAction, action, {.producedItem = producedItem, .state = state});
}

void RewardManager::processActionRewardsWithDefaultRoot(const ItemMeta& producedItem,
                                                        std::string_view dropAction,
                                                        GameAction& action) const {
    const Json states = ABTestManager::instance().abtestObjectStatesWrap(producedItem);
    processActionRewards(&producedItem, states[0]["drop"], dropAction, action);
}

// Goes through the rewards as they will be applied, so a gain pays for the costs that follow it.
void RewardManager::checkCosts(const GameAction& action) const {
    // The running change of each item, kept by address: entries are summed only if they point to
    // the same ItemMeta.
    std::map<const ItemMeta*, int64_t> changes;
    ResourceRequirements missing;
    for (const RewardItem& item : action.rewards) {
        const int64_t quantity = item.wholeQuantity(action);
        // Conditions are not used up, so they must not be summed: level 3 and level 5 don't ask
        // for level 8. Nor are they checked here; errorsOf does that.
        if (quantity < 0 && isCondition(*item.meta)) continue;
        const int64_t change = changes[item.meta] += quantity;
        // With 10 coins, +5 and then -12 come to -7 and leave 3, which passes. In the other order
        // the -12 is tested first, leaves -2 and is reported as 12 needed.
        if (quantity < 0 && item.currentQuantity() + change < 0)
            missing.errors.emplace_back(ResourceError::INSUFFICIENT_RESOURCE, *item.meta, -change,
                                        item.currentQuantity(), item.unlockerName);
    }
    throwErrors(missing);
}

std::string RewardManager::getPreprocessedAction(const Json& root, std::string_view dropAction,
                                                 int quantityInstanceCount) const {
    const std::string action(dropAction);
    const auto isVariant = [&](const Json::Member& member) {
        return member.first.size() > action.size() && member.first.starts_with(action);
    };
    // Without a longer key that starts with the action there is nothing to choose, so season and
    // platform are not asked for.
    if (action.empty() || std::ranges::none_of(root.members(), isVariant)) return action;

    const std::string platform(tessel::enumText(GameContext::apiManager->paymentPlatform()));
    // From the most special to the plain one: season with platform, season, platform, action. The
    // platform's text is appended as it is and has to bring its own underscores.
    std::vector<std::string> candidates{action + platform, action};
    if (const std::string season = SeasonsManager::instance().giveCurrentSeason(); !season.empty())
        candidates.insert(candidates.begin(), {action + "_" + season + platform, action + "_" + season});
    for (const std::string& candidate : candidates) {
        // The counted keys of a candidate go before its plain key, but a candidate higher in the
        // list beats both: a plain season key wins over "create_since_5".
        if (quantityInstanceCount > 1)
            if (std::string key = getActionByGroupQuantity(root, candidate, quantityInstanceCount);
                !key.empty())
                return key;
        if (root.has(candidate)) return candidate;
    }
    // Reached only if `root` lacks the plain action too, so the caller gets a key that isn't
    // there.
    return action;
}

}  // namespace wrenholt

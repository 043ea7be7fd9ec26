/*
 * Finds the collections to show, tells whether one can be exchanged, and carries the exchange out
 * as a queued command. Costs and gains are both read from the item's first state, after the A/B
 * test has had its say. exchangeCollection() checks and enqueues;
 * processLocalExchangeCollection(), registered for the same command, checks again and gathers
 * costs and gains into the action.
 */
#include "economy/collections/collection_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/model/item_meta.h"
#include "platform/analytics/ab_test_manager.h"
#include "platform/login/social_networks_helper.h"
#include "platform/users/game_user.h"
#include "tessel/data/format.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

using tessel::Json;

namespace {

// An unknown id gives an empty Json instead of failing, so callers may pass any number.
Json dropOfCollection(int collectionId) {
    const ItemMeta* collection = itemWithId(collectionId);
    return collection ? ABTestManager::instance().abtestObjectStatesWrap(*collection)[0]["drop"] : Json();
}

std::vector<RewardItem> listedCosts(int collectionId) {
    std::vector<RewardItem> costs =
        RewardManager::instance().getDropsBonusesRewards(dropOfCollection(collectionId), "complete");
    // Costs are the negative quantities: an entry of -2 stays, one of 0 or 3 goes, and so does an
    // item that its show condition hides. What the card lists and what canComplete() asks for both
    // come from here, so they agree.
    std::erase_if(costs, [](const RewardItem& cost) {
        return cost.requiredQuantity >= 0 || !GameShopUtils::getShowIfResult(*cost.meta);
    });
    return costs;
}

}  // namespace

// The parameter names are the ones that exchangeCollection() writes and the handler reads; the
// three places have to keep in step.
void addCollectionCommands(GameActions& commands) {
    commands.add(Command::EXCHANGE_COLLECTION, &CollectionManager::processLocalExchangeCollection,
                 {.takes = {Variable::id(CollectionManager::COLLECTION_ID_PARAM_NAME),
                            Variable::count(CollectionManager::QUANTITY_PARAM_NAME)}});
}

Json CollectionManager::abtestCollectionsConfig() const {
    return ABTestManager::instance().abtestCollectionsWrap(GameContext::dynamicConfig->CollectionsSettings());
}

bool CollectionManager::isEnoughLevel() const {
    // The required level itself is enough: with 12 required, level 12 opens the window and level
    // 11 gets the message.
    return player().level >= requiredLevel();
}

std::vector<int> CollectionManager::collections() const {
    std::vector<int> listed;
    // The null test stands first because the two after it look into the item. Ids that fail are
    // left out, and the rest keep the order of the config.
    for (const Json& id : GameContext::dynamicConfig->collectionItems)
        if (const ItemMeta* item = itemWithId(id.asInt());
            item && !SocialNetworksHelper::isDisabledOnNetworks(item->disabledOnNetworks()) &&
            GameShopUtils::getShowIfResult(*item))
            listed.push_back(item->id);
    return listed;
}

std::vector<int> CollectionManager::collectionItems(int collectionId) const {
    std::vector<int> ids;
    for (const RewardItem& cost : listedCosts(collectionId))
        ids.push_back(cost.meta->id);
    return ids;
}

std::vector<RewardItem> CollectionManager::collectionRewards(int collectionId) const {
    return RewardManager::instance()
        .collectAllRequirements(dropOfCollection(collectionId), "complete_rewards")
        .getPositiveRewardsArray();
}

bool CollectionManager::canComplete(int collectionId) const {
    const ItemMeta* collection = itemWithId(collectionId);
    // An empty list would satisfy all_of, which is why it is turned down separately.
    const std::vector<RewardItem> costs = listedCosts(collectionId);
    // One that asks for nothing would pay without end.
    return collection && collection->isCollection() && !costs.empty() &&
           std::ranges::all_of(costs, &RewardItem::isEnoughForApply);
}

void CollectionManager::showCollectionWindow() const {
    if (isEnoughLevel()) return WindowProvider::showWindow(Windows::CollectionsWindow);
    WindowProvider::showVuzuvuDialogWindow(
        tessel::formatText(localized("not_enough_level"), requiredLevel()));
}

void CollectionManager::exchangeCollection(int collectionId, ParametersCollection clientParams,
                                           int quantity) const {
    if (!canComplete(collectionId))
        return MessageBoxUtil::showMessage(localized("you_have_no_full_collection"), localized("btnOk"));
    // The id and the quantity go as command variables, while clientParams travels beside them and
    // carries what the flight of the rewards needs.
    GameActionProcessor::actionsQueue().enqueueAction(
        Command::EXCHANGE_COLLECTION,
        {{COLLECTION_ID_PARAM_NAME, collectionId}, {QUANTITY_PARAM_NAME, quantity}}, std::move(clientParams));
}

void CollectionManager::processLocalExchangeCollection(GameAction& action) {
    const int collectionId = action.urlVars.get(COLLECTION_ID_PARAM_NAME, 0);
    const int quantity = action.urlVars.get(QUANTITY_PARAM_NAME, 0);
    // A variable that is missing reads as 0, and a quantity of 0 or less is skipped. The stock is
    // checked again because it may have changed while the action waited in the queue. Past this
    // line the collection is known to exist, so it can be used without a test.
    if (quantity <= 0 || !canComplete(collectionId)) return action.skip();
    const ItemMeta* collection = itemWithId(collectionId);
    // The first drop brings the costs and the second the gains. Both get the same multiplier, so
    // they grow together with the quantity.
    for (const char* dropAction : {"complete", "complete_rewards"})
        RewardManager::instance().collectAllRequirements(
            dropOfCollection(collectionId), dropAction, action,
            {.producedItem = collection, .multiplier = quantity});
    // This has to follow the gathering above, which fills action.rewards. The keys are item ids
    // written as text, as the card makes them; a reward without an entry keeps the flight it has.
    const auto flights = action.clientParams.get<ParametersCollection>("completeVisualParams");
    for (RewardItem& reward : action.rewards)
        if (const std::string id = std::to_string(reward.meta->id); flights.contains(id))
            reward.dropParams = flights.get<DropParams>(id);
    action.events.push_back({action.name(), collection->itemName, 0, quantity});
}

}  // namespace wrenholt

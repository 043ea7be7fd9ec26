// What the player does with a factory. A command names a slot by its position, so each looks once more
// whether the line is still as it was.

#include "core/commands/game_action_processor.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/buffs/buff_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/factories/factory_base.h"
#include "platform/analytics/analytics.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// Takes the drop from the product's first state; the caller then names the part it wants, the
// craft one or the collect one.
tessel::Json productDrop(const ItemMeta& product) {
    return product.objectStates[0]["drop"];
}

// Only its picture flies.
void addFlight(GameAction& action, const ItemMeta& product, const DropParams& way) {
    action.rewards.push_back({.meta = &product, .dropParams = way});
}

// How the rewards of a command fly: in their order, or by their items.
struct Ways {
    // One for each reward in turn, and the last one for the product itself.
    std::vector<DropParams> inOrder = {};
    // By item id, for the refunds when a slot is taken out of the line.
    FactoryBase::DropParamsTable byItem = {};
};

std::optional<DropParams> wayOf(const GameAction& action, std::string_view name) {
    return action.clientParams.get<std::optional<DropParams>>(name);
}

}  // namespace

// ---- What the player asks for ----

void FactoryBase::send(std::string_view command, URLVariables variables, ParametersCollection clientParams) {
    // Added here for every command, so callers pass only the variables of their own.
    variables.set("itemID", objectDBID());
    GameActionProcessor::actionsQueue().enqueueActionWithObject(command, this, std::move(variables),
                                                                std::move(clientParams));
}

bool FactoryBase::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    // False as long as the queue still holds a command of this name for this factory.
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

void FactoryBase::startCreateProduct(const ItemMeta& craftItem, std::vector<DropParams> dropParams) {
    if (!canAddToCraft() || isItemLimitReached(craftItem)) {
        // Two conditions lead here, so the first is asked again to choose the text. When the line
        // is full and the item limit is reached as well, the full line is what the player hears
        // of.
        const char* reason = canAddToCraft() ? "factoryLimitItemsFull" : "factorySlotItemsFull";
        if (UIContext::exists()) UIContext::instance().showNotification(localized(reason));
    } else {
        sendIfPaid(Command::CREATE_PRODUCT, craftItem, std::move(dropParams));
    }
}

void FactoryBase::sendIfPaid(std::string_view command, const ItemMeta& craftItem,
                             std::vector<DropParams> dropParams) {
    // Looks at the same craft part of the drop that processLocalCreateProduct pays from later.
    if (GameShopUtils::isEnoughToBuy(craftItem, get_craft_name(), ShowMessage::yes))
        send(command, {{"craftId", craftItem.id}, {"quantity", 1}},
             {{"dropParams", Ways{.inOrder = std::move(dropParams)}}});
}

void FactoryBase::collectProduct(const FactorySlotItem& queueItem, std::optional<DropParams> visualParams) {
    // The index is that of this moment. processLocalCollectProduct finds the slot by it again and
    // repeats this check, because the line can change before the command runs.
    if (queueItem.isFinished())
        send(Command::COLLECT_PRODUCT, {{"collectIndex", indexOf(queueItem)}},
             {{"visualParams", std::move(visualParams)}});
}

// Both kinds of ways are sent together. When the command runs, dropParams wins, and the table is
// used only without it.
void FactoryBase::removeFromQueue(const FactorySlotItem& queueItem, std::optional<DropParams> dropParams,
                                  DropParamsTable dropParamsTable) {
    if (queueItem.canBeRemoved())
        send(Command::REMOVE_FROM_QUEUE, {{"removeIndex", indexOf(queueItem)}},
             {{"dropParams", std::move(dropParams)},
              {"dropParamsTable", Ways{.byItem = std::move(dropParamsTable)}}});
}

// True means that the command has been sent, not that the slot is finished already.
bool FactoryBase::speedUpByPremium(const FactorySlotItem& queueItem) {
    if (!queueItem.isCrafting()) return false;
    // This price is only for the check. The command works it out again from the seconds that are
    // left when it runs.
    const int64_t price = wholePieces(getSpeedUpCost(queueItem.finishStatusTime()));
    if (!GameShopUtils::isEnoughPremiumCurrency(price, ShowMessage::yes)) return false;
    send(Command::SPEED_UP_BY_PREMIUM_CURRENCY, {{"itemIndex", indexOf(queueItem)}});
    return true;
}

void FactoryBase::improve() {
    // Nothing about the improvement is sent along: the command reads the factory's state when it
    // runs.
    if (canImprove() && GameShopUtils::isEnoughPremiumCurrency(getImproveCost(), ShowMessage::yes))
        send(Command::UPGRADE_BUILD);
}

ResourceRequirements FactoryBase::videoSlotRequirements() const {
    return RewardManager::instance().collectAllRequirements(defaultDropRoot(), Command::IMPROVE_BY_VIDEO);
}

void FactoryBase::addCraftSlotByVideo() {
    const ResourceRequirements price = videoSlotRequirements();
    // The first reward is the ticket whose lifetime decides how long the slot stays, so without
    // any reward there is nothing to ask for.
    if (price.rewards.empty()) return;
    // The time is sent too, so that the slot's life counts from the request and not from the
    // moment when the command runs.
    send(Command::IMPROVE_BY_VIDEO, {{"uniq_item_id", price.rewards.front().meta->id},
                                     {"time", TimeManager::instance().currentServerTimeInSeconds()}});
}

void FactoryBase::removeTimeLimitedSlot(int64_t timeForRemove) {
    // Named by its expiry and not by an index, which would shift when another timed slot goes.
    send(Command::REMOVE_TIME_LIMITED_SLOT, {{"timeForRemove", timeForRemove}});
}

// ---- What commands do ----

FactorySlotItem* FactoryBase::slotOf(GameAction& action, std::string_view indexName) {
    // Goes first, so that the index and the slot's state are read from a line that is up to date.
    catchUp();
    // A missing index becomes -1. With three slots in the line, 0 to 2 find one, and anything else
    // gives null, which the callers answer by skipping the action.
    const int index = action.urlVars.get(indexName, -1);
    return index >= 0 && index < std::ssize(items_) ? items_[index].get() : nullptr;
}

void FactoryBase::processLocalCreateProduct(GameAction& action) {
    catchUp();
    const ItemMeta& product = ItemMeta::orNone(itemWithId(action.urlVars.get("craftId", 0)));
    // Asks again what startCreateProduct has asked, since commands queued earlier may have filled
    // the line or reached the limit meanwhile. Nothing has been paid or changed yet, so skipping
    // here leaves no trace.
    if (!canAddToCraft() || !recipeOf(product).exists() || isItemLimitReached(product)) return action.skip();
    // Has to come before the ways are handed out, because they are written into the rewards that
    // this puts into the action.
    RewardManager::instance().processActionRewards(&meta(), productDrop(product), get_craft_name(), action);

    // The check for an empty list also protects the lines below: size() - 1 would wrap around to a
    // huge number, and back() needs an element.
    if (const auto ways = action.clientParams.get<Ways>("dropParams").inOrder; !ways.empty()) {
        // The last way is kept for the product. Three ways serve at most two rewards, and with a
        // single reward the second way is left over.
        for (size_t index = 0; index < std::min(action.rewards.size(), ways.size() - 1); index++)
            action.rewards[index].dropParams = ways[index];
        // After the loop, since this adds to the same rewards: with one reward and three ways, the
        // loop would otherwise give the product the second way instead of the last.
        addFlight(action, product, ways.back());
    }
    action.events.push_back({"factory_start_create", product.itemName});
    // No finish time and no finished flag, so the slot begins as one that waits in the queue.
    addSlot(tessel::Json::object(
        {{FactorySlotItem::CRAFT_ITEM_ID_INFO, product.id}, {FactorySlotItem::CRAFT_ITEM_QUANTITY_INFO, 1}}));
    // Only now, when the new slot is in the line and the refresh can see it.
    refreshCraftDataQueue();
    BuffManager::instance().tryStartCraftTrigger(objectDBID());
}

void FactoryBase::processLocalCollectProduct(GameAction& action) {
    const FactorySlotItem* slot = slotOf(action, "collectIndex");
    // Covers a bad index as well as a slot that isn't ready, before any reward is given.
    if (!slot || !slot->isFinished()) return action.skip();
    RewardManager::instance().processActionRewards(
        productDrop(*slot->itemMeta), get_collect_name(), action,
        {.producedItem = &meta(), .dropParams = wayOf(action, "visualParams")});
    // Counts what the player gets, not the crafts: a slot of one craft that yields three counts as
    // 3 in both events.
    const int units = slot->quantity();
    action.events.push_back({"factory_collect_product", slot->collectedItem().itemName, 0, units});
    action.events.push_back({"factory_collect", itemName(), 0, units});
    // The last use of the slot. The pointer doesn't own it, so nothing may read it after the line
    // has let it go.
    removeSlot(*slot);
    if (GameContext::sound) GameContext::sound->playSoundOnObject(*this, Sounds::objectHarvest);
}

void FactoryBase::processLocalRemoveFromQueue(GameAction& action) {
    const FactorySlotItem* slot = slotOf(action, "removeIndex");
    if (!slot || !slot->canBeRemoved()) return action.skip();
    // The craft part is processed again, but reverted, so what was paid at the start comes back.
    RewardManager::instance().processActionRewards(productDrop(*slot->itemMeta), get_craft_name(), action,
                                                   {.producedItem = &meta(), .revert = true});
    const std::optional<DropParams> productsWay = wayOf(action, "dropParams");
    const auto ways = action.clientParams.get<Ways>("dropParamsTable").byItem;
    // Each refund looks for a way by its own item id, and one that isn't in the table keeps the
    // way it has.
    for (RewardItem& refund : action.rewards) {
        refund.withCreateEventAfterApply = false;  // tasks don't count it as newly won
        if (!productsWay && ways.contains(refund.meta->id)) refund.dropParams = ways.at(refund.meta->id);
    }
    // Added after the loop, so that the product's picture isn't treated as one of the refunds.
    if (productsWay) addFlight(action, *slot->itemMeta, *productsWay);
    removeSlot(*slot);
}

void FactoryBase::processLocalSpeedUpByPremium(GameAction& action) {
    FactorySlotItem* slot = slotOf(action, "itemIndex");
    // A crafting slot has a finish time, so the seconds read next can't be the -1 that stands for
    // none.
    if (!slot || !slot->isCrafting()) return action.skip();
    const int64_t secondsLeft = slot->finishStatusTime();
    if (!GameShopUtils::isEnoughPremiumCurrency(wholePieces(getSpeedUpCost(secondsLeft))))
        return action.skip();
    // Begun minutes count as whole ones: 1 and 60 seconds give 1, 61 give 2. It is set before the
    // rewards are processed, as they are given this action.
    action.urlVars.set("quantity", (secondsLeft + 59) / 60);
    RewardManager::instance().processActionRewards(&meta(), defaultDropRootByState(), action.name(), action);
    slot->finish();
}

void FactoryBase::processLocalFactoryImprove(GameAction& action) {
    if (!canImprove()) return action.skip();
    // Both drops are processed before the counter below goes up, so they see the state from before
    // the improvement.
    for (const std::string& drop : {currentImproveCommand(), std::string("improve_slot")})
        RewardManager::instance().processActionRewards(&meta(), defaultDropRootByState(), drop, action,
                                                       state());
    extraIntData_++;
    renewTimeLimitedPlaces();
    playSound(Sounds::speedUpWithPremium);
    Analytics::trackItemChangeOnField(itemName(), fmt::format("improve_{}", improveState()));
}

// The video has been seen by now, so it doesn't matter whether there is another one.
void FactoryBase::processLocalFactoryImproveByVideo(GameAction& action) {
    const ItemMeta* ticket = itemWithId(action.urlVars.get("uniq_item_id", 0));
    // The ticket has to be among the requirements of the video drop. An unknown id gives null and
    // is stopped by the first half, before it is dereferenced.
    const bool isTicket = ticket && videoSlotRequirements().getResourceByMeta(*ticket);
    if (!isTicket || !hasRoomForTimeLimitedSlot()) return action.skip();
    RewardManager::instance().processActionRewards(&meta(), defaultDropRootByState(), action.name(), action,
                                                   state());
    const int64_t now = TimeManager::instance().gameTime();
    // The ticket's life is in minutes and the clock in seconds. Sent at 1000 and run at 1010 with
    // 30 minutes, the slot ends at 1000 + 1800 = 2800. A start later than now, or none at all,
    // counts as now.
    timeLimitedCraftSlots_.push_back(std::min(action.urlVars.get("time", now), now) +
                                     60LL * ticket->timeLife());
    renewTimeLimitedPlaces();
}

void FactoryBase::processLocalFactoryRemoveTimeLimitedSlot(GameAction& action) {
    // If two slots end in the same second, this finds the first, so one command takes away one
    // slot.
    const auto expiry =
        std::ranges::find(timeLimitedCraftSlots_, action.urlVars.get<int64_t>("timeForRemove", -1));
    if (expiry != timeLimitedCraftSlots_.end() && *expiry <= TimeManager::instance().gameTime())
        timeLimitedCraftSlots_.erase(expiry);
    else
        action.skip();
    renewTimeLimitedPlaces();  // also for one that has asked a moment too soon
    // Also after a skip, because the places have been renewed in either case.
    if (WindowsManager::exists()) WindowsManager::instance().refreshOpened();
}

}  // namespace wrenholt

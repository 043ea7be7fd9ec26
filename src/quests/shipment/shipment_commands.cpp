// What the player does with a trader's order. Each command checks all before it changes anything.

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "economy/shop/transaction_manager.h"
#include "objects/model/object_commands.h"
#include "objects/model/object_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/users/game_user.h"
#include "quests/shipment/exchange_post_base.h"
#include "quests/shipment/ship_object_base.h"
#include "quests/shipment/shipment_manager.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// A price goes into the action's rewards as a line with a negative quantity: 3 of an item are
// pushed as -3.
void charge(GameAction& action, const ItemMeta* item, int64_t quantity,
            int transactionType = RewardItem::NO_TRANSACTION) {
    // Null when the lookup by id or name found no item; then no line is pushed.
    if (!item) return;
    action.rewards.push_back({.meta = item,
                              .requiredQuantity = -static_cast<double>(quantity),
                              .transactionType = transactionType});
}

// Adds the points and, if they lift the faction to a higher level, reports it. The item check
// comes first because an unknown faction has level -1, which canGiveLoyaltyReward would let
// through once the traders' house stands.
void earnLoyalty(const ShipmentOrderItem& order, int points, GameAction& action) {
    ShipmentLoyaltyManager& loyalty = ShipmentLoyaltyManager::instance();
    const std::string faction = order.factionName();
    if (!itemNamed(faction) || !loyalty.canGiveLoyaltyReward(faction)) return;
    // Read before the points are added, since levels aren't stored but follow from the points. A
    // jump over two levels at once still gives a single event, with the level reached.
    const int before = loyalty.levelOf(faction);
    loyalty.giveLoyaltyPoints(order.loyaltyPointsMeta().itemName, points);
    if (loyalty.levelOf(faction) <= before) return;
    action.events.push_back({"loyalty_level_up", "shipment"});
    Analytics::trackShipmentLoyaltyLevel(faction, loyalty.levelOf(faction));
}

}  // namespace

// ---- What the player asks for ----

bool ShipmentManager::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    // True while no command of this name is queued for the manager, whichever order it is meant
    // for.
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

// Queues the order's number, not the order, which may be destroyed before the command runs.
// orderOf looks it up again then.
void ShipmentManager::send(std::string_view command, const ShipmentOrderItem& order,
                           ParametersCollection clientParams) {
    GameActionProcessor::actionsQueue().enqueueActionWithObject(command, this, {{"orderID", order.orderID()}},
                                                                std::move(clientParams));
}

// Shared by the request and the command. The command leaves showMessage at its default, so the
// window with the missing goods opens just for a caller that asks for it.
bool ShipmentManager::canCompleteOrder(const ShipmentOrderItem& order, ShowMessage showMessage) {
    const std::vector<ResourceError> missing = order.missingGoods();
    if (!missing.empty() && showMessage == ShowMessage::yes)
        EnoughResourceInfoHelper::showResWindow(missing, EnoughResourceInfoHelperType::TYPE_RES);
    return missing.empty();
}

// A balance that equals the cost is enough.
bool ShipmentManager::canDeclineByCoins(const ShipmentOrderItem& order) {
    return player().shipmentTopPoints >= order.coinsDeclineCost();
}

bool ShipmentManager::canDeclineByLoyalty(const ShipmentOrderItem& order) {
    return loyaltyManager().canSpare(order.factionName(), order.loyaltyDeclineCost());
}

// A video's prolongation looks at nothing but the stored item. Otherwise a free one goes before
// diamonds, and while one is left the diamonds aren't checked, so no message about them appears.
// processLocalProlongateOrder charges in the same order; change both together.
bool ShipmentManager::canPayForTime(const ShipmentOrderItem& order, std::string_view source,
                                    ShowMessage showMessage) const {
    if (source == SPEED_UP_FOR_VIDEO_BUTTON) return hasProlongationForVideo();
    return freeProlongAvailable() ||
           GameShopUtils::isEnoughPremiumCurrency(order.prolongationCost(), showMessage);
}

void ShipmentManager::completeOrder(const ShipmentOrderItem& order, ParametersCollection clientParams) {
    if (canCompleteOrder(order)) send(Command::SHIPMENT_COMPLETE_ORDER, order, std::move(clientParams));
}

void ShipmentManager::declineOrderByCoins(const ShipmentOrderItem& order) {
    if (canDeclineByCoins(order)) send(Command::SHIPMENT_DECLINE_ORDER_BY_COINS, order);
}

void ShipmentManager::declineOrderByLoyalty(const ShipmentOrderItem& order) {
    if (canDeclineByLoyalty(order)) send(Command::SHIPMENT_DECLINE_ORDER_BY_LOYALTY, order);
}

// Both checks are made again when the command runs, as the last hour or the means to pay may be
// gone by then.
void ShipmentManager::prolongateOrder(const ShipmentOrderItem& order, std::string_view source) {
    if (!canPayForTime(order, source, ShowMessage::yes) || !order.isInLastHour()) return;
    // Queued here and not through send, because the command also needs "source" to know what to
    // charge.
    GameActionProcessor::actionsQueue().enqueueActionWithObject(
        Command::SHIPMENT_PROLONGATE_ORDER, this, {{"orderID", order.orderID()}, {"source", source}});
}

// ---- What commands do ----

ShipmentOrderItem* ShipmentManager::orderOf(const GameAction& action) const {
    // Null when the order was closed while its command waited; the commands below skip then. The
    // pointer belongs to orders_ and is dead after closeOrder.
    return getOrder(action.urlVars.get("orderID", -1));
}

// Its windows close by themselves when they find it gone.
void ShipmentManager::closeOrder(const ShipmentOrderItem& order) {
    // Copied because the erase below destroys the order behind this reference, and the name of the
    // pay set still needs the number.
    const int pierID = order.orderID();
    // An order that ran out frees its pier from its deadline on, not from the moment someone
    // noticed. With a deadline at 10000, noticed at 13000, and a pause of 30 minutes, a trader may
    // come from 11800 on, not from 14800.
    emptySince_[pierID] = order.hasRunOut() ? order.deadline() : TimeManager::instance().gameTime();
    std::erase_if(orders_, [&](const auto& listed) { return listed.get() == &order; });
    PaymentsSetManager::instance().removeSet(fmt::format("shipment_pay_set_pier{}", pierID));
    // The pier just freed may now be the one that gets the next ship soonest.
    awaitNextShip();
}

// Takes the goods, gives the pay or lets the pirates have the boat, then closes the order. The
// goods are checked again here, as they may have been spent since the command was queued.
void ShipmentManager::processLocalCompleteOrder(GameAction& action) {
    const ShipmentOrderItem* order = orderOf(action);
    if (!order || order->leaveStatusTime() < 0 || !canCompleteOrder(*order)) return action.skip();
    // The goods are charged before the outcome is chosen, so they are gone whether the pirates
    // come or not.
    for (const ShipmentOrderPartItem& part : order->orderItems) {
        charge(action, itemWithId(part.itemMeta->id), part.requiredQuantity);
        Analytics::trackEvent(part.itemMeta->itemName, "shipment_give_product", part.requiredQuantity);
    }
    // With pirates deliver isn't called, so the pay, the loyalty points and the boat's departure
    // in it don't happen.
    doPiratesCome(*order) ? capture(*order, action) : deliver(*order, action);
    action.events.push_back({"ship_order_complete", order->meta->itemName});
    // Comes last, because it destroys the order that the lines above read.
    closeOrder(*order);
}

// Part by part: a level that one of them brings counts for the next.
void ShipmentManager::deliver(const ShipmentOrderItem& order, GameAction& action) {
    for (const ShipmentOrderPartItem& part : order.orderItems) {
        // Bonuses are reckoned before this part's points are added. If a level starts at 100 and
        // the player has 95, a first part worth 10 points is paid by the old level and the second
        // by the new one.
        ShipmentRewardData::grant(withBonuses(part.pay(), order.factionName()), action);
        earnLoyalty(order, part.loyaltyPoints(), action);
    }
    // These are granted as they stand, without the loyalty, VIP and union bonuses of the parts'
    // pay.
    ShipmentRewardData::grant(order.additionalRewards, action, TransactionManager::SHIPMENT);
    if (order.canGetUrgencyReward()) {
        RewardManager::instance().collectAllRequirements(order.Config(), "urgency_reward", action);
        if (GameContext::world3D)
            WindowProvider::showVuzuvuDialogWindow(localized("shipmentUrgencyRewardDesc"));
    }
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
    // Like the windows, the sound is guarded, so the command can run where there is no sound or 3D
    // world.
    if (GameContext::sound) GameContext::sound->playSound(Sounds::shipmentOrderComplete);
    boatsController_.sailAwayBoat(order.orderID());
}

void ShipmentManager::processLocalDeclineOrderByCoins(GameAction& action) {
    const ShipmentOrderItem* order = orderOf(action);
    if (!order || !isTradersTutorCompleted()) return action.skip();
    // The request has made this check already, but the balance may have dropped while the command
    // waited; here the player is told.
    if (!canDeclineByCoins(*order)) {
        if (GameContext::world3D)
            WindowProvider::showVuzuvuDialogWindow(localized("notEnoughTradeCoinsMessage"));
        return action.skip();
    }
    charge(action, itemNamed(ResourceNames::SHIPMENT_TOP_POINTS), order->coinsDeclineCost());
    // The boat is sent off first, as closeOrder destroys the order that gives its pier.
    boatsController_.sailAwayBoat(order->orderID());
    closeOrder(*order);
}

void ShipmentManager::processLocalDeclineOrderByLoyalty(GameAction& action) {
    const ShipmentOrderItem* order = orderOf(action);
    if (!order || !isTradersTutorCompleted() || !canDeclineByLoyalty(*order)) return action.skip();
    // A cost of 20 is given as -20 points, straight to the loyalty manager and not through the
    // action's rewards. canSpare has made sure that the level holds.
    loyaltyManager().giveLoyaltyPoints(order->loyaltyPointsMeta().itemName, -order->loyaltyDeclineCost());
    boatsController_.sailAwayBoat(order->orderID());
    closeOrder(*order);
}

// Pays in one of three ways and then moves the deadline. No message is shown here, since
// prolongateOrder showed it when the player asked.
void ShipmentManager::processLocalProlongateOrder(GameAction& action) {
    ShipmentOrderItem* order = orderOf(action);
    const std::string source = action.urlVars["source"];
    if (!order || !order->isInLastHour() || !canPayForTime(*order, source, ShowMessage::no))
        return action.skip();
    if (source == SPEED_UP_FOR_VIDEO_BUTTON) {
        charge(action, itemWithId(prolongationForVideoItemId()), prolongationForVideoCost());
    } else if (freeProlongAvailable()) {
        // Free prolongations are counted in one number for all order types, which beginDayIfOver
        // sets back to 0.
        freeProlongatesToday_++;
    } else {
        charge(action, itemNamed(ResourceNames::PREMIUM_CURRENCY), order->prolongationCost(),
               TransactionManager::SHIPMENT);
        // Counts prolongations paid with diamonds, by order type; the free ones and those for a
        // video leave it alone.
        prolongationHistory_[order->orderBaseType]++;
    }
    // The 64-bit factor makes the whole product 64 bits wide. In 32 bits it would overflow from
    // 2147484 on.
    order->addTime(order->prolongationTime() * int64_t{1000});
}

// The pier may have got another order while the command waited.
void ShipmentManager::processLocalOrderTick(GameAction& action) {
    const ShipmentOrderItem* order = orderOf(action);
    // If a prolongation ran before this tick, the order has time left again and stays.
    if (!order || !order->hasRunOut()) return action.skip();
    boatsController_.sailAwayBoat(order->orderID());
    closeOrder(*order);
}

// Harmless when it comes early or twice, as beginDayIfOver does nothing before the day's end.
void ShipmentManager::processLocalDayTick(GameAction&) {
    beginDayIfOver();
}

// ---- The feature's classes and commands ----

void addShipmentObjects(ObjectManager& kinds) {
    kinds.add<ExchangePostBase>("ExchangePostBase");
    kinds.add<ShipObjectBase>("ShipObjectBase");
}

// Ties each command's name to its handler. The names under "takes" must match those that the
// handlers read from urlVars and that the requests put in.
void addShipmentCommands(GameActions& commands) {
    using Manager = ShipmentManager;
    commands.add(Command::SHIPMENT_COMPLETE_ORDER, &Manager::processLocalCompleteOrder,
                 {.takes = {Variable::id("orderID")}});
    commands.add(Command::SHIPMENT_DECLINE_ORDER_BY_COINS, &Manager::processLocalDeclineOrderByCoins,
                 {.takes = {Variable::id("orderID")}});
    commands.add(Command::SHIPMENT_DECLINE_ORDER_BY_LOYALTY, &Manager::processLocalDeclineOrderByLoyalty,
                 {.takes = {Variable::id("orderID")}});
    commands.add(Command::SHIPMENT_PROLONGATE_ORDER, &Manager::processLocalProlongateOrder,
                 {.takes = {Variable::id("orderID"), Variable::text("source")}});
    commands.add(Command::SHIPMENT_ORDER_TICK, &Manager::processLocalOrderTick,
                 {.takes = {Variable::id("orderID")}, .clearOnStop = false});
    commands.add(Command::SHIPMENT_DAY_TICK, &Manager::processLocalDayTick, {.clearOnStop = false});
    commands.add(Command::SHIPMENT_GET_PIRATE_CHEST_REWARD, &Manager::processLocalGetPirateChestReward);
    // Runs on an ExchangePostBase object, unlike the commands above, which run on the manager.
    commands.add(Command::EXCHANGE_PRODUCT, {.takes = {Variable::id("productID")}},
                 forObject(&ExchangePostBase::processLocalExchangeProduct));
}

}  // namespace wrenholt

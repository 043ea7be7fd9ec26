// The server's part in a purchase. It takes an order, and notes in "payments_set_data" what it is for and
// under which id; a newer one takes its place. The store's receipt for that very id turns the order into a
// purchase, which waits in the storage until it is used. Both happen in one request's transaction, so a
// receipt counts once, and an order that is never paid leaves no trace.
//
// The receipt of the desktop's store is the id itself. Those of the phones' stores come by store_pages.h and
// name only a price, so the last order at each price is kept for them. What was paid at a web portal,
// portal_pages.h knows.
#include "server/economy/payments_share.h"

#include <fmt/ranges.h>

#include "core/commands/game_action.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/offers/offer_show_manager.h"
#include "economy/payments/payer_manager.h"
#include "economy/payments/payment_set.h"
#include "economy/payments/payments_rewards_storage_manager.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/payments/purchase_steps.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/transaction_manager.h"
#include "platform/analytics/ab_test_manager.h"
#include "server/economy/offers_calendar.h"
#include "server/limits.h"
#include "server/pages/portal_pages.h"
#include "server/state_writers.h"
#include "server/turn.h"

namespace wrenholt {

using namespace tessel;

namespace {

using Payments = PaymentsSetManager;

// Beside what the client reads: the purchase as the storage will have it, and how many orders there were.
constexpr std::string_view orderKey = "order", orderCountKey = "orders";
constexpr int mostUnitsInOrder = 100;

// The set of the order stays listed, as the client finds it there.
Json renewedPayments(Json state) {
    Json sets = runningSets(state[Payments::INFO_PAYMENT_ITEMS_DATA_ATTR]);
    if (const Json order = state[orderKey]; order.exists() && !sets.has(order["name"].asText()))
        sets.set(order["name"].asText(), order["set"]);
    state.set(Payments::INFO_PAYMENT_ITEMS_DATA_ATTR, sets);
    return state;
}

Json withoutOrder(Json state) {
    for (const std::string_view key :
         {orderKey, Payments::INFO_PAYMENT_NAME_ATTR, Payments::INFO_PAYMENT_QUANTITY_ATTR,
          Payments::INFO_DEVELOPER_PAYLOAD_ID_ATTR})
        state.remove(key);
    return renewedPayments(std::move(state));
}

// ---- Orders ----

// What an item's "create" gives, as its card and its window show it, or what a piggy bank holds. Missing if
// it isn't on sale.
Json setOfItem(const ItemMeta& item) {
    const ShopItem* entry = GameShopManager::instance().getShopItemByName(item.itemName);
    const int64_t end = entry ? entry->state().offerEndTime() : 0;
    if (item.isTimeOffer() && end + lastChanceSeconds <= TimeManager::instance().gameTime()) return {};

    std::vector<int64_t> items;
    for (const RewardItem& gain : GameShopUtils::getBuyRequirements(item).getPositiveRewardsArray())
        items.insert(items.end(), {gain.meta->id, wholePieces(gain.requiredQuantity)});
    if (item.isEnergyBank()) {
        const std::optional<int> saved = savedEnergy(item);
        if (!saved) return {};
        items = {itemNamed(ResourceNames::ENERGY)->id, *saved};
    }
    Json set = Json::object();
    set.set(PaymentSet::INFO_PAYMENT_SET_ITEMS_ATTR, fmt::format("{}", fmt::join(items, ",")));
    set.set(PaymentSet::INFO_PAYMENT_SET_COST_ATTR, ABTestManager::instance().paymentCost(item));
    set.set(PaymentSet::INFO_PAYMENT_SET_ITEM_ATTR, item.itemName);
    set.set(PaymentSet::INFO_PAYMENT_SET_INVISIBLE_ATTR, 1);
    return set;
}

bool mayBeOrdered(const std::string& name, Json data, int quantity) {
    if (quantity < 1 || quantity > mostUnitsInOrder) return false;
    if (PaymentsRewardsStorageManager::instance().isInProcessOfBuy(name)) return false;
    PaymentSet set(name);
    data.remove(PaymentSet::INFO_PAYMENT_SET_TIME_ATTR);
    set.loadItemInfo(data);
    // A visitor's client takes him to be at home, but the goods would go to the barn of where he really is.
    if ((set.inActionList() || set.meta().inActionList()) && !set.isAvailableForCurrentLocation())
        return false;
    set.countPurchase(quantity - 1);
    return set.isForSale() && set.isEnoughByPseudoCount() && set.hasPayerStartOptionMatches();
}

// A refusal is no error: the answer just names nothing to pay.
void takeOrder(GameAction& action) {
    Payments& payments = Payments::instance();
    payments.setState(withoutOrder(payments.state()));
    Json state = payments.state();

    const bool isItem = action.name() == Command::PAYMENTS_ADD_SET_BY_ITEM_AND_INVOKE;
    const std::string name = action.urlVars[isItem ? "item_name" : "set_name"];
    const int quantity = isItem ? 1 : action.urlVars.get("pay_quantity", 1);
    const Json set =
        isItem ? setOfItem(*itemNamed(name)) : state[Payments::INFO_PAYMENT_ITEMS_DATA_ATTR][name];
    if (!mayBeOrdered(name, set, quantity)) return;

    Json order = Json::object({{"name", name}, {"set", set}, {"quantity", quantity}});
    if (payments.canDiscountPaySet(name)) order.set("sale_multiplier", payments.discountMultiplierByAction());
    const int64_t count = state[orderCountKey].asLong() + 1;
    state.set(orderKey, order);
    state.set(orderCountKey, count);
    state.set(Payments::INFO_PAYMENT_NAME_ATTR, name);
    state.set(Payments::INFO_PAYMENT_QUANTITY_ATTR, quantity);
    state.set(Payments::INFO_DEVELOPER_PAYLOAD_ID_ATTR,
              fmt::format("{}-{}", Turn::current().farmID(), count));
    payments.setState(renewedPayments(state));
    Turn::current().players.run(
        "REPLACE INTO store_orders VALUES (?, ?, ?, ?)",
        {Turn::current().farmID(), set[PaymentSet::INFO_PAYMENT_SET_COST_ATTR].asText(),
         state[Payments::INFO_DEVELOPER_PAYLOAD_ID_ATTR], order.write()});
}

// The history has a line for what was paid, too, and not only for what came of it.
void grantOrder(GameAction& action, const std::string& id, const Json& order) {
    PaymentSet set(order["name"].asText());
    Json data = order["set"];
    data.remove(PaymentSet::INFO_PAYMENT_SET_TIME_ATTR);
    set.loadItemInfo(data);
    action.rewards.push_back({.meta = itemNamed(ResourceNames::PREMIUM_CURRENCY),
                              .requiredQuantity = 0,
                              .transactionType = TransactionManager::CREATE_PAYMENT_TRANSACTION,
                              .money = set.getCostValue(order["quantity"].asInt())});
    emptyEnergyBank(ItemMeta::orNone(itemNamed(order["name"].asText())));
    PaymentsRewardsStorageManager::instance().addPurchase(id, order);
}

void useReceipts(GameAction& action) {
    Payments& payments = Payments::instance();
    Turn& turn = Turn::current();
    for (const Json& paid : turn.players.run(
             "SELECT * FROM receipts JOIN store_orders USING (farm_id) WHERE farm_id = ? AND NOT is_used",
             {turn.farmID()})) {
        const std::string id = paid["id"].asText();
        if (payments.CostSet()[paid["cost"].asText()][paid["store"].asText() + "SERVICE"] != paid["product"])
            continue;
        if (turn.players
                .run("DELETE FROM store_orders WHERE farm_id = ? AND id = ? RETURNING id",
                     {turn.farmID(), id})
                .empty())
            continue;  // another receipt has paid for it
        turn.players.run("UPDATE receipts SET is_used = 1 WHERE token = ?", {paid["token"]});
        turn.players.keepLast("receipts", turn.farmID(), limits::paymentsKept);
        grantOrder(action, id, Json::parse(paid["purchase"].asText()));
        Json state = payments.state();
        state.set(Payments::INFO_PAYMENT_LAST_PURCHASE_ID, paid["token"]);
        const bool isNewest = state[Payments::INFO_DEVELOPER_PAYLOAD_ID_ATTR].asText() == id;
        payments.setState(isNewest ? withoutOrder(state) : state);
    }
}

void confirmOrder(GameAction& action) {
    Payments& payments = Payments::instance();
    Json state = payments.state();
    const std::string id = state[Payments::INFO_DEVELOPER_PAYLOAD_ID_ATTR].asText();
    const bool hasReceipt =
        action.urlVars["test_payment"] == "true" && action.urlVars["signed_request"] == id;
    PortalPages::checkPending(action);
    if (id.empty() || !(hasReceipt || PortalPages::isPaid(id))) return;
    grantOrder(action, id, state[orderKey]);
    state.set(Payments::INFO_PAYMENT_LAST_PURCHASE_ID, id);
    payments.setState(withoutOrder(state));
}

// ---- The state ----

void writeSets(XmlElement& element) {
    element.setAttribute("value", renewedPayments(Payments::instance().state()).write());
}

void writeShop(XmlElement& element) {
    startShopOffers();
    GameShopManager::instance().saveState(element);
}

// No element at all while no bank holds anything.
XmlElement piggyBanksAmong(const XmlElement& shop) {
    const Json all = shop.get<Json>("value")["it"];
    Json banks = Json::object();
    for (const auto& [id, state] : all.members())
        if (state.has("se")) banks.set(id, state);
    if (banks.empty()) return {};
    XmlElement excerpt(shop.name());
    excerpt.setAttribute("value", Json::object({{"it", banks}}));
    return excerpt;
}

// The first answer of a day asks for the statistics.
void writePayer(XmlElement& element) {
    const int64_t day = TimeManager::instance().gameTime() / 86400;
    element.setAttribute("value", PayerManager::instance().payerData().write().write());
    element.setAttribute("sent_stats", element.get<int64_t>("day") == day ? "false" : "true");
    element.setAttribute("day", day);
}

}  // namespace

void startOfferByCheat(GameAction& action) {
    const ItemMeta* item = itemNamed(action.urlVars["item_offer"]);
    if (!item) item = itemWithId(action.urlVars.get("item_offer", -1));
    ShopItem* offer = item ? GameShopManager::instance().getShopItemByName(item->itemName) : nullptr;
    if (!offer || !offer->isOffer()) return action.skip();
    offer->state().startOffer(TimeManager::instance().gameTime() + 86400);
}

// While one is on offer it saves as much energy as the player spends, until it is full.
void fillPiggyBanks(const GameAction& action) {
    double spent = 0;
    for (const RewardItem& reward : action.rewards)
        if (reward.meta->itemName == ResourceNames::ENERGY) spent -= std::min(reward.requiredQuantity, 0.0);
    if (spent <= 0) return;
    for (ShopItem* offer : GameShopManager::instance().shopItemsOffer()) {
        const ItemMeta& bank = offer->meta();
        float& stored = offer->state().storedEnergyAmount;
        if (bank.isEnergyBank() && offer->isActiveOfferStatus())
            stored = std::min<float>(stored + spent, bank.bankMaxValue());
    }
}

// Offers that have begun meanwhile come with each new day and after a journey, and with a level, new orders
// or a purchase. What a piggy bank holds is also told at each save, and before it is paid for.
void addPaymentsShare(StateWriters& writers) {
    const std::vector orders = {Command::PAYMENTS_BUY_INVOKE, Command::PAYMENTS_ADD_SET_BY_ITEM_AND_INVOKE};
    const std::vector news = {Command::LEVEL_UP, Command::REFRESH_GAME_BALANCE, Command::COMPLETE_DIALOG};
    writers.push_back({"shop_manager_data", writeShop, news});
    writers.push_back({"shop_manager_data",
                       writeShop,
                       {Command::ORDER_BOARD_TICK, Command::PAYMENTS_ADD_SET_BY_ITEM_AND_INVOKE}});
    writers.push_back({"shop_manager_data", writeShop, {Command::SAVE_GAME}, nullptr, piggyBanksAmong});
    writers.push_back({"payments_set_data", writeSets, news});
    // What was paid at a portal counts at the next start, and before a new order takes its place.
    writers.push_back({"payments_rewards_storage",
                       savedBy<PaymentsRewardsStorageManager>,
                       {Command::GET_USER_DATA, orders[0], orders[1]},
                       confirmOrder});
    writers.push_back({"payments_set_data", writeSets, orders, takeOrder});
    writers.push_back({"payments_rewards_storage",
                       savedBy<PaymentsRewardsStorageManager>,
                       {Command::REFRESH_GAME_BALANCE},
                       confirmOrder});
    writers.push_back({"payments_rewards_storage",
                       savedBy<PaymentsRewardsStorageManager>,
                       {Command::REFRESH_GAME_BALANCE, Command::GET_USER_DATA},
                       useReceipts});
    writers.push_back({"payer_data", writePayer, {Command::REFRESH_GAME_BALANCE}});
}

}  // namespace wrenholt

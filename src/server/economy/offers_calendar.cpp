/*
 * Works out from the configuration, the clock and the player's progress which offers run. Both
 * public functions ask offerTurnsAt() whose turn it is: runningSets() builds the payment sets
 * afresh, adds a crate for a trader's order and copies over the purchases counted so far, while
 * startShopOffers() starts time offers in the shop's own state.
 */
#include "server/economy/offers_calendar.h"

#include <fmt/ranges.h>

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "economy/offers/offer_show_manager.h"
#include "economy/payments/payment_set.h"
#include "economy/shop/game_shop_manager.h"
#include "platform/users/game_user.h"
#include "quests/shipment/shipment_manager.h"
#include "quests/tasks/task_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

bool isOpenToPlayer(const Json& offers) {
    for (const Json& task : offers["after_tasks"])
        if (!TaskManager::instance().isTaskCompleted(task.asInt())) return false;
    return player().level >= offers["level"].asInt();
}

// Of each round that is open to the player, whose turn it is at this second.
std::vector<std::pair<Json, Period>> offerTurnsAt(int64_t second) {
    std::vector<std::pair<Json, Period>> turns;
    for (const Json& round : GameContext::dynamicConfig->PaymentsSettings()["offer_rounds"]) {
        // Judged by the player as he is now, even when the second asked about is in the past.
        if (!isOpenToPlayer(round)) continue;
        const Period period = Period::runningAt(second, round["days"].asInt());
        turns.emplace_back(round["turns"][period.turnAmong(round["turns"].size())], period);
    }
    return turns;
}

// Turns a configured set into what a PaymentSet reads. Items become a flat list of id and
// quantity: 40 of an item with id 7 is "7,40". An unknown name gets the id -1, so that the pairs
// after it stay aligned.
Json setUntil(int64_t end, Json offer) {
    std::vector<int64_t> items;
    for (const auto& [name, quantity] : offer["items"].members()) {
        const ItemMeta* item = itemNamed(name);
        items.insert(items.end(), {item ? item->id : -1, quantity.asLong()});
    }
    offer.remove("set");
    offer.remove("items");
    offer.set(PaymentSet::INFO_PAYMENT_SET_ITEMS_ATTR, fmt::format("{}", fmt::join(items, ",")));
    offer.set(PaymentSet::INFO_PAYMENT_SET_TIME_ATTR, end);
    return offer;
}

// ---- For a trader's order ----

// Of the traders whom the player can't serve yet, the one who sails first. Null if there is none.
const ShipmentOrderItem* mostUrgentOrder() {
    const ShipmentOrderItem* urgent = nullptr;
    // Orders without a deadline, run out or already servable are passed over. Of two with the same
    // deadline the first listed stays.
    for (const auto& order : ShipmentManager::instance().orders())
        if (order->deadline() > 0 && !order->hasRunOut() && !order->missingGoods().empty() &&
            (!urgent || order->deadline() < urgent->deadline()))
            urgent = order.get();
    return urgent;
}

Json crateFor(const ShipmentOrderItem& order, Json crate) {
    for (const ShipmentOrderPartItem& part : order.orderItems)
        crate.child("items").set(part.itemMeta->itemName, part.requiredQuantity);
    const Json piers = ShipmentManager::config()["piers_ids"];
    const std::string pier = ItemMeta::orNone(itemWithId(piers[order.orderID()].asInt())).itemName;
    crate.set(PaymentSet::INFO_PAYMENT_SET_SPECIAL_TOOLTIP_TYPE_ATTR, Json::array({pier}));
    // The crate is on offer just as long as the order can be served.
    return setUntil(order.deadline(), std::move(crate));
}

void addCrate(Json& sets) {
    const Json offer = GameContext::dynamicConfig->PaymentsSettings()["ship_offer"];
    if (!offer.exists() || !isOpenToPlayer(offer) || !ShipmentManager::isAtOwnPiers()) return;
    if (const ShipmentOrderItem* order = mostUrgentOrder())
        sets.set(fmt::format("shipment_pay_set_pier{}", order->orderID()), crateFor(*order, offer["set"]));
}

}  // namespace

Json runningSets(const Json& formerSets) {
    constexpr auto bought = PaymentSet::INFO_BOUGHT_QUANTITY_ATTR;
    constexpr auto end = PaymentSet::INFO_PAYMENT_SET_TIME_ATTR;
    const int64_t now = TimeManager::instance().gameTime();
    Json sets = Json::object();
    // The earlier moment keeps a set listed for a while after its end: were lastChanceSeconds 600,
    // a turn that ended 200 seconds ago would still be found. The present comes second, so a set
    // found at both moments gets its current end. Turns without a set are left out.
    for (const int64_t second : {now - lastChanceSeconds, now})
        for (const auto& [turn, period] : offerTurnsAt(second))
            if (const std::string name = turn["set"].asText(); !name.empty())
                sets.set(name, setUntil(period.end, turn));
    addCrate(sets);
    // The end has to match as well as the name. A set bought twice in a turn ending at 5000 starts
    // without a count when it returns with an end of 9000.
    for (const auto& [name, former] : formerSets.members())
        if (sets.has(name) && former[end].asLong() == sets[name][end].asLong() && former.has(bought))
            sets.child(name).set(bought, former[bought]);
    return sets;
}

// Nothing is offered for money that he couldn't put up.
static bool hasRoomFor(const ShopItem& offer) {
    const ResourceRequirements trade = GameShopUtils::getResourceRequirements(offer.meta(), Command::CREATE);
    // One gain at its limit is enough to hold back the whole offer.
    return std::ranges::none_of(trade.getPositiveRewardsArray(), [](const RewardItem& gain) {
        return GameShopUtils::objectLimitIsReached(*gain.meta);
    });
}

void startShopOffers() {
    for (const auto& [turn, period] : offerTurnsAt(TimeManager::instance().gameTime())) {
        ShopItem* offer = GameShopManager::instance().getShopItemByName(turn["item"].asText());
        // Lets this run any number of times in a period. In one from 1000 to 2000, an offer that
        // ended at 1000 starts; after that its end is 2000, later than the start, and it is left
        // alone.
        if (offer && hasRoomFor(*offer) && offer->state().offerEndTime() <= period.start)
            offer->state().startOffer(period.end);
    }
}

}  // namespace wrenholt

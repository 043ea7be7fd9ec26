#include "server/economy/offers_calendar.h"

#include <fmt/ranges.h>

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/payments/payment_set.h"
#include "economy/shop/game_shop_manager.h"
#include "platform/users/game_user.h"
#include "quests/tasks/task_manager.h"
#include "server/periods.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Of each round that is open to the player, whose turn it is at this second.
std::vector<std::pair<Json, Period>> offerTurnsAt(int64_t second) {
    std::vector<std::pair<Json, Period>> turns;
    for (const Json& round : GameContext::dynamicConfig->PaymentsSettings()["offer_rounds"]) {
        const int task = round["after_task"].asInt();
        if (player().level < round["level"].asInt()) continue;
        if (task > 0 && !TaskManager::instance().isTaskCompleted(task)) continue;
        const Period period = Period::runningAt(second, round["days"].asInt());
        turns.emplace_back(round["turns"][period.turnAmong(round["turns"].size())], period);
    }
    return turns;
}

Json setOfTurn(Json turn, const Period& period) {
    std::vector<int64_t> items;
    for (const auto& [name, quantity] : turn["items"].members()) {
        const ItemMeta* item = itemNamed(name);
        items.insert(items.end(), {item ? item->id : -1, quantity.asLong()});
    }
    turn.remove("set");
    turn.remove("items");
    turn.set(PaymentSet::INFO_PAYMENT_SET_ITEMS_ATTR, fmt::format("{}", fmt::join(items, ",")));
    turn.set(PaymentSet::INFO_PAYMENT_SET_TIME_ATTR, period.end);
    return turn;
}

}  // namespace

Json runningSets(const Json& formerSets) {
    constexpr auto bought = PaymentSet::INFO_BOUGHT_QUANTITY_ATTR;
    const int64_t now = TimeManager::instance().gameTime();
    Json sets = Json::object();
    for (const int64_t second : {now - lastChanceSeconds, now})
        for (const auto& [turn, period] : offerTurnsAt(second)) {
            const std::string name = turn["set"].asText();
            if (name.empty()) continue;
            Json set = setOfTurn(turn, period);
            const Json former = formerSets[name];
            if (former[PaymentSet::INFO_PAYMENT_SET_TIME_ATTR].asLong() == period.end && former.has(bought))
                set.set(bought, former[bought]);
            sets.set(name, set);
        }
    return sets;
}

void startShopOffers() {
    for (const auto& [turn, period] : offerTurnsAt(TimeManager::instance().gameTime())) {
        ShopItem* offer = GameShopManager::instance().getShopItemByName(turn["item"].asText());
        if (offer && offer->state().offerEndTime() <= period.start) offer->state().startOffer(period.end);
    }
}

}  // namespace wrenholt

/*
 * Turns the configuration into one list of trades and looks in it for what would spoil the game in
 * the long run: rounds that gain from nothing, goods that can't be had when they are asked for,
 * wild goods without a use, and offers that sell less than the same money buys. The checks share
 * that list and the config, and add to one list of faults. Diamonds are the measure, and priceOf
 * turns other goods into them. checkRounds strikes trades out as it goes, so it works on a copy
 * and the checks after it still see the whole list.
 */
#include "economy.h"

#include <algorithm>
#include <climits>
#include <fmt/format.h>
#include <fmt/ranges.h>
#include <set>

#include "extras.h"
#include "games.h"
#include "rounds.h"
#include "trades.h"
#include "year.h"

namespace wrenholt {
namespace {

// Goods know diamonds as "gold"; the other name is for this code and its messages.
const char* diamonds = "gold";
const char* energy = "energy";

// ---- Rounds ----

double countOf(const Trade& trade, const std::string& good) {
    const auto found = trade.goods.find(good);
    return found == trade.goods.end() ? 0 : found->second;
}

// For how many diamonds one can be bought, where that is cheapest. Without an offer it has no price.
double priceOf(const std::string& good, const std::vector<Trade>& trades) {
    // 0 stands for no offer yet, so the first sale is taken whatever it costs. A sale of 50 for 10
    // diamonds gives 0.2, and one of 120 for 18 then lowers it to 0.15.
    double price = 0;
    for (const Trade& trade : trades) {
        const double paid = -countOf(trade, diamonds), bought = countOf(trade, good);
        const bool isSale = trade.action == "create" && paid > 0 && bought > 0;
        if (isSale && (price == 0 || paid / bought < price)) price = paid / bought;
    }
    return price;
}

// All rounds, each told once: what wins in one of them takes no part in the next.
void checkRounds(std::vector<Trade> trades, std::vector<EconomyFault>& faults) {
    // Priced before the trades that aren't endless go, so their offers count too. If nobody sells
    // energy its price is 0, and the floor keeps a gain of energy worth something.
    const Goods prizes{{diamonds, 1}, {energy, std::max(priceOf(energy, trades), 0.001)}};
    std::erase_if(trades, [](const Trade& trade) { return !trade.isEndless; });
    const auto prizeOf = [&](const auto& part) {
        double worth = 0;
        for (const auto& [good, price] : prizes)
            worth += part.second * price * countOf(*part.first, good);
        return worth;
    };
    while (const std::optional<Round> round = findRound(trades, prizes)) {
        // The winner is the trade that brings the most diamonds and energy, weighed by their
        // prices. All times are divided by its own, so the round is told as if the winner ran
        // once: if it has 0.5, a trade with 1.5 is told as 3.
        const auto winner = std::ranges::max_element(round->trades, {}, prizeOf);
        std::vector<std::string> steps;
        for (const auto& [trade, times] : round->trades)
            steps.push_back(fmt::format("{:.4g} x {}", times / winner->second, trade->name()));
        const auto gain = [&](const char* good) {
            return std::max(round->gains.at(good), 0.0) / winner->second;
        };
        faults.push_back(
            {winner->first->item,
             fmt::format("a round that begins with nothing ends with {:.2g} diamonds and {:.2g} energy: {}",
                         gain(diamonds), gain(energy), fmt::join(steps, ", "))});
        // Copied first, as the erasing moves the trades about. All trades of this name go, so that
        // the next search can't find the same round again.
        const std::string banned = winner->first->name();
        std::erase_if(trades, [&](const Trade& trade) { return trade.name() == banned; });
    }
}

// ---- Supplies ----

// What the adverts bring.
const std::set<std::string> broughtByOthers = {"craft_slot_video", "shop_video"};

// All else that a drop may ask for is a condition, as a level is.
bool isHandedOver(const std::string& good, const Json& items) {
    const Json item = items.value(good, Json::object());
    return item.value("pseudoItem", false) && item.value("itemType", "") == "inventory";
}

// From which level on each good can be had without diamonds, again and again.
std::map<std::string, int> levelsOfSupply(const std::vector<Trade>& trades) {
    constexpr int never = INT_MAX;
    // Diamonds begin at never and are skipped as a product below, so a trade that takes them
    // supplies nothing.
    std::map<std::string, int> levels{{energy, 1}, {"coins", 1}, {diamonds, never}};
    for (const std::string& good : broughtByOthers)
        levels[good] = 1;
    const auto levelOf = [&](const std::string& good) {
        return levels.try_emplace(good, never).first->second;
    };
    // Repeats until no level changes. A trade runs from the highest level among its own and those
    // of what it takes: at level 3, taking something that is there from level 5 on, it brings its
    // goods from 5 on. Levels can only fall, so the loop ends. Trades that merely feed one another
    // stay at never, as none of them can begin.
    for (bool isNew = true; isNew;) {
        isNew = false;
        for (const Trade& trade : trades) {
            int level = trade.level;
            for (const auto& [good, amount] : trade.goods)
                if (amount < 0) level = std::max(level, levelOf(good));
            for (const auto& [good, amount] : trade.goods) {
                if (amount <= 0 || good == diamonds || levelOf(good) <= level) continue;
                levels[good] = level;
                isNew = true;
            }
        }
    }
    // levelOf has entered each good it was asked about. Those still at never go, because
    // checkSupplies knows a missing supply by the missing entry.
    std::erase_if(levels, [](const auto& supply) { return supply.second == never; });
    return levels;
}

// One good that one action of an item takes, with the amount turned positive.
struct Demand {
    std::string item, action, good;
    double amount;
    int level;  // 0 if any will do
};

std::vector<Demand> demandsOf(const Json& items) {
    std::vector<Demand> demands;
    for (const auto& [name, item] : items.items())
        for (const Json& state : item.value("objectStates", Json::array())) {
            const Json actions = state.value("drop", Json::object());
            for (const auto& [action, drops] : actions.items()) {
                Goods goods;
                addDrops(goods, drops);
                // A drop asks for a level by taking it like a good, so -8 means level 8. With a
                // requiredLevel of 5 the demand stands at 8, and with neither at 0.
                const int level = std::max(item.value("requiredLevel", 0), static_cast<int>(-goods["level"]));
                for (const auto& [good, amount] : goods)
                    if (amount < 0 && good != name && isHandedOver(good, items))
                        demands.push_back({name, action, good, -amount, level});
            }
        }
    return demands;
}

// How much of it tasks and finds bring, each of them once.
double onceInAll(const std::string& good, const Json& config) {
    Goods all;
    for (const Json& item : config["items_by_name"])
        for (const Json& state : item.value("objectStates", Json::array()))
            for (const Json& drops : state.value("drop", Json::object())) {
                Goods goods;
                addDrops(goods, drops);
                // Gains and costs are set off within one action only. A net cost counts as 0, or
                // it would eat up what other finds bring.
                all[good] += std::max(goods[good], 0.0);
            }
    for (const Json& task : config["tasks_by_id"])
        addDrops(all, task.value("reward", Json::object()).value("complete", Json::array()));
    return all[good];
}

// A good without a lasting supply is judged by sums: if 5 come in all, demands of 3 and 4 aren't
// covered, and both items get a fault. With a lasting supply the amount doesn't matter, only
// whether the supply begins no later than the demand.
void checkSupplies(const Json& config, const std::vector<Trade>& trades, std::vector<EconomyFault>& faults) {
    const std::map<std::string, int> levels = levelsOfSupply(trades);
    const std::vector<Demand> demands = demandsOf(config["items_by_name"]);
    Goods asked;
    for (const Demand& demand : demands)
        asked[demand.good] += demand.amount;
    for (const auto& [item, action, good, amount, level] : demands) {
        const auto supply = levels.find(good);
        if (supply == levels.end()) {
            if (const double all = onceInAll(good, config); all < asked[good])
                faults.push_back(
                    {item,
                     fmt::format("\"{}\" takes {} \"{}\", of which there are {} in all and {} are asked for",
                                 action, amount, good, all, asked[good])});
        } else if (level > 0 && supply->second > level) {
            faults.push_back(
                {item, fmt::format(
                           "\"{}\" takes \"{}\" at level {}, but that can be had again only from level {} on",
                           action, good, level, supply->second)});
        }
    }
}

// Nobody orders what grows wild far away.
void checkUses(const Json& items, const std::vector<Trade>& trades, std::vector<EconomyFault>& faults) {
    for (const auto& [name, item] : items.items()) {
        // Selling doesn't count as a use.
        const auto takesIt = [&](const Trade& trade) {
            return trade.action != "sell" && countOf(trade, name) < 0;
        };
        if (item.value("isWildProduct", false) && std::ranges::none_of(trades, takesIt))
            faults.push_back({name, "it comes again and again, but nothing takes it more than once"});
    }
}

// ---- Real money ----

// In diamonds; nothing if it contains what diamonds and coins don't buy.
std::optional<double> worthOf(const Goods& goods, const Json& items, const std::vector<Trade>& trades) {
    double worth = 0;
    for (const auto& [good, amount] : goods) {
        double price = good == diamonds ? 1 : priceOf(good, trades);
        // Without an offer, a good is worth what its own "create" takes. Costs are negative, hence
        // the signs: 2 diamonds and 100 coins at 0.01 make 3.
        if (price == 0) {
            Goods costs;
            const Json item = items.value(good, Json::object());
            for (const Json& state : item.value("objectStates", Json::array()))
                addDrops(costs, state.value("drop", Json::object()).value("create", Json::array()));
            price = -costs[diamonds] - costs["coins"] * priceOf("coins", trades);
        }
        // One good without a price leaves the whole sum unknown, and checkMoney then passes over
        // the offer.
        if (price <= 0) return {};
        worth += amount * price;
    }
    return worth;
}

// Gathers all offers before it compares any, since diamondsFor must be complete by then.
void checkMoney(const Json& config, const std::vector<Trade>& trades, std::vector<EconomyFault>& faults) {
    const Json& items = config["items_by_name"];
    struct Offer {
        std::string item, cost;
        Goods goods;
    };
    std::vector<Offer> offers;
    std::map<std::string, double> diamondsFor;  // what each sum of money buys
    for (const auto& [name, item] : items.items()) {
        if (!item.value("paymentItem", false)) continue;
        Goods goods;
        for (const Json& state : item.value("objectStates", Json::array()))
            addDrops(goods, state.value("drop", Json::object()).value("create", Json::array()));
        const std::string cost = item.value("paymentCost", "");
        // Only a pack of nothing but diamonds sets the measure for its cost. A later one of the
        // same cost replaces it.
        if (goods.size() == 1 && goods.contains(diamonds)) diamondsFor[cost] = goods[diamonds];
        offers.push_back({name, cost, goods});
    }
    const Json payments =
        config.value("game_settings", Json::object()).value("payments_settings", Json::object());
    for (const Json& round : payments.value("offer_rounds", Json::array()))
        for (const Json& turn : round.value("turns", Json::array()))
            if (turn.contains("items"))
                offers.push_back({turn["set"], turn["sc"], turn["items"].get<Goods>()});
    const double sale = promotionOf(config, "action_discount_");
    for (const auto& [item, cost, goods] : offers) {
        const bool isOnSale = items.value(item, Json::object()).value("canDiscount", false);
        // What can't be discounted is held against the packs at sale strength: if the money buys
        // 100 diamonds and the sale factor is 1.5, it must be worth 150, and other offers 100.
        // Where no pack has this cost, the measure is 0.
        const double otherwise = diamondsFor[cost] * (isOnSale ? 1 : sale);
        const std::optional<double> worth = worthOf(goods, items, trades);
        if (worth && *worth < otherwise)
            faults.push_back(
                {item, fmt::format("what it sells is worth {:.0f} diamonds, and the same money buys {:.0f}",
                                   *worth, otherwise)});
    }
}

}  // namespace

// Games and extras must join the trades before the checks, or what they take and bring would be
// missing from rounds and supplies. The faults of the year belong to no single item and stand
// under "level".
std::vector<EconomyFault> faultsOfEconomy(const Json& config) {
    std::vector<EconomyFault> faults;
    std::vector<Trade> trades = tradesOf(config);
    addGames(trades, config);
    addExtras(trades, config);
    checkRounds(trades, faults);
    checkSupplies(config, trades, faults);
    checkUses(config["items_by_name"], trades, faults);
    checkMoney(config, trades, faults);
    for (const std::string& text : faultsOfYear(config))
        faults.push_back({"level", text});
    return faults;
}

}  // namespace wrenholt

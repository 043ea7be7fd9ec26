/*
 * Adds trades that take nothing and bring the average of what orders and ships give by chance, so
 * that the economy's checks can reckon with it.
 */
#include "extras.h"

namespace wrenholt {
namespace {

// Of a list out of which one is drawn.
void addOneOf(Goods& goods, const Json& list, double chance) {
    // Each entry is equally likely: at a chance of 0.2, 100 coins in a list of 4 count as 5. An
    // empty list adds nothing.
    for (const Json& extra : list)
        for (const auto& [good, amount] : extra.items())
            goods[good] += chance * amount.get<double>() / static_cast<double>(list.size());
}

}  // namespace

void addExtras(std::vector<Trade>& trades, const Json& config) {
    const Json settings = config.value("game_settings", Json::object());
    const Json orders =
        settings.value("order_board_config", Json::object()).value("new_orders", Json::object());
    for (const char* kind : {"extras", "timed_extras"})
        if (orders.contains(kind)) {
            Trade& order = trades.emplace_back(
                Trade{.item = "trade_post", .action = kind, .level = orders[kind].value("level", 1)});
            addOneOf(order.goods, orders[kind]["one_of"], orders[kind]["percent"].get<double>() / 100);
        }

    const Json ships = settings.value("shipment_manager_config", Json::object());
    for (const Json& type : ships.value("base_order_types", Json::array())) {
        Trade& ship = trades.emplace_back(Trade{.item = "shipment_pier2", .action = "ship"});
        addOneOf(ship.goods, type["extras"], 1);
        // The reward counts with the middle of its two bounds: 10 percent of 2 to 4 makes 0.3.
        ship.goods["pirate_locket"] +=
            type["theft_chance"].get<double>() / 100 *
            (type["theft_reward"][0].get<double>() + type["theft_reward"][1].get<double>()) / 2;
    }
}

}  // namespace wrenholt

// The server sends the traders. A pier that has been empty for a while gets one, who asks for goods that the
// player can make, and for more of them the higher his level is. "shipment_manager_config" has the numbers
// under "new_orders".
//
// Orders come only with commands that wait for their answer. If that gets lost, the next one tells.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "quests/shipment/shipment_manager.h"
#include "server/quests/order_goods.h"
#include "server/state_writers.h"
#include "tessel/data/random.h"

namespace wrenholt {

using namespace tessel;

namespace {

// The first is for everybody. A level of loyalty may bring another by its mastery "order_type".
Json drawBaseType(const std::string& factionName) {
    const Json types = ShipmentManager::config()["base_order_types"];
    const ShipmentLoyaltyManager& loyalty = ShipmentLoyaltyManager::instance();
    Json open = Json::array({types[0]});
    for (int level = 0; level <= loyalty.levelOf(factionName); level++)
        for (const Json& type : types)
            if (type["id"] == loyalty.loyaltyLevelsConfig()[level]["mastery"]["order_type"]["type"])
                open.add(type);
    return anyOf(open);
}

Json drawShipOrder(int pierID, const Goods& goods, const Json& rules) {
    ShipmentOrderItem order;
    order.meta = &ItemMeta::orNone(itemNamed(anyOf(rules["traders"]).asText()));
    const Json type = drawBaseType(order.factionName());
    const float worth = static_cast<float>(forPlayersLevel(rules["worth"])) * type["worth_factor"].asFloat();
    Json parts = Json::array();
    for (const auto& [item, count] :
         drawGoods(goods, type["kinds"].asInt(), worth, rules["most_pieces"].asInt()))
        parts.add(Json::object({{"oid", item->id}, {"oiq", count}}));
    return Json::object({{"id", pierID},
                         {"tp", type["id"]},
                         {"mi", order.meta->id},
                         {"is", parts},
                         {"ara", anyOf(type["extras"])},
                         {"t", TimeManager::instance().gameTime() + type["time"].asLong() * 60}});
}

void sendShips(GameAction& action) {
    ShipmentManager& shipment = ShipmentManager::instance();
    shipment.forgetArrivals();
    shipment.beginDayIfOver();
    // A running client ends them by itself, and may never hear the answer to this command.
    if (action.name() == Command::GET_USER_DATA) shipment.closeOrdersThatRanOut();

    const Json rules = shipment.config()["new_orders"];
    if (!rules.exists() || !shipment.isAtOwnPiers()) return;
    std::map<int, int64_t> piers = shipment.piersThatWaitForShips();
    std::erase_if(piers, [](const auto& pier) { return pier.second > TimeManager::instance().gameTime(); });
    Goods goods = piers.empty() ? Goods() : goodsHeCanMake();
    std::erase_if(goods, [](const ItemMeta* item) { return item->shipmentCustomerPoints() < 1; });
    if (goods.empty()) return;
    for (const auto& [pierID, since] : piers)
        shipment.bringOrder(drawShipOrder(pierID, goods, rules));
}

}  // namespace

void addShipmentShare(StateWriters& writers) {
    writers.push_back({"shipment_manager_data",
                       savedBy<ShipmentManager>,
                       {Command::GET_USER_DATA, Command::SAVE_GAME, Command::CHANGE_USER_FIELD},
                       sendShips});
}

}  // namespace wrenholt

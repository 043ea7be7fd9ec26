/*
 * Builds the pier, then sees to the first order or, while there is none, to two chests and the
 * exchange post. hasGotAll fetches lacking goods and tells whether a step can be taken now, and
 * buildOn uses it to complete what stands under a name. seeToShips and seeToExchange go by those
 * two answers, so a step that lacks goods is taken up again by a later call. noteShips writes the
 * trade coins and the factions' points.
 */
#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "guidance/cheats/cheat_manager.h"
#include "mix.h"
#include "platform/users/game_user.h"
#include "quests/shipment/exchange_post_base.h"
#include "quests/shipment/shipment_manager.h"

namespace wrenholt {
namespace {

// False if something was lacking, which he has next time.
bool hasGotAll(const std::vector<ResourceError>& lacks) {
    // All shortages are met in one go, yet the answer stays false, as the list was made before the
    // cheats. std::abs drops the sign, so -3 and 3 both ask for 3.
    for (const ResourceError& lack : lacks)
        CheatManager::instance().performCustomCommand(
            "addItem", {lack.meta->itemName, std::to_string(std::abs(lack.requiredErrorQuantity))});
    return lacks.empty();
}

// False if none stands.
bool buildOn(std::string_view name) {
    auto* site = dynamic_cast<BuildingBase*>(GameContext::world->objects.getFirstByItemName(name));
    // A site being removed counts as none, so no second completion is queued for it.
    if (!site || site->inProcessRemoving) return false;
    if (hasGotAll(RewardManager::instance()
                      .collectAllRequirements(site->buildRewardRoot(), "produce_build")
                      .errors))
        GameActionProcessor::actionsQueue().enqueueAction(
            Command::COMPLETE_BUILD, {{"itemID", site->objectDBID()}, {"typeID", site->typeId()}});
    // True even when goods were lacking and nothing was queued: it tells that a site stands, not
    // that it was completed.
    return true;
}

void seeToExchange(std::mt19937& random) {
    // The stages are asked for from the last one back: the finished post, then its site, and when
    // buildOn finds neither, a new site is bought.
    if (auto* post = dynamic_cast<ExchangePostBase*>(ShipmentManager::exchangeFactory())) {
        const std::vector<ExchangeItem> offers = post->factoryCraftItemsData();
        // The post must have at least one offer, as the draw is taken modulo their number.
        const ExchangeItem& offer = offers[random() % offers.size()];
        if (hasGotAll(offer.ingredients.errors)) post->onBuyComplete(offer.itemMeta->id, {}, {});
    } else if (!buildOn("exchange_post_building1")) {
        buy(*itemNamed("exchange_post_building1"));
    }
}

void seeToShips(std::mt19937& random) {
    ShipmentManager& shipment = ShipmentManager::instance();
    // While the pier's place stands, buildOn returns true and the call ends here, so orders wait
    // until the place is gone.
    if (player().level < 6 || buildOn("shipment_pier_place")) return;
    const ShipmentOrderItem* order = shipment.getOrder(0);
    if (!order) {
        // The && stops at the first chest that stands, so a call works on one of them at most, and
        // the exchange gets its turn when there is neither.
        if (!buildOn("pirate_ground_chest") && !buildOn("pirate_water_chest")) seeToExchange(random);
    } else if (order->isInLastHour() && player().premium >= order->prolongationCost()) {
        // In its last hour an order whose price is too high falls through, and may still be
        // declined or completed below.
        shipment.prolongateOrder(*order, ShipmentManager::SPEED_UP_BUTTON);
    } else if (random() % 5 == 0) {
        random() % 2 ? shipment.declineOrderByCoins(*order) : shipment.declineOrderByLoyalty(*order);
    } else if (hasGotAll(order->missingGoods())) {
        // Goods fetched by hasGotAll in one call are delivered in a later one, unless the order is
        // declined before.
        shipment.completeOrder(*order);
    }
}

// Without the orders, as a ship may come during the restart.
void noteShips(std::map<std::string, int64_t>& has) {
    has["trade coins"] = player().shipmentTopPoints;
    for (const FactionItem& faction : ShipmentManager::factionsData())
        has[faction.name()] = faction.currentPoints();
}

const Mix shipsInMix(seeToShips, noteShips);

}  // namespace
}  // namespace wrenholt

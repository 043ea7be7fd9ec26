/*
 * Finds out which goods the player can make and draws the lines of an order from them.
 * goodsHeCanMake() starts with what can be sown and adds what the producers in the loaded world
 * make of it, until nothing new turns up. It drops goods worth less than one coin, and drawGoods()
 * relies on that, since it divides by worthOf().
 */
#include "server/quests/order_goods.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/shop/game_shop_utils.h"
#include "objects/factories/factory_base.h"
#include "objects/farm/garden_bed_base.h"
#include "platform/users/game_user.h"
#include "tessel/data/random.h"

namespace wrenholt {

using namespace tessel;

int64_t worthOf(const ItemMeta& goods) {
    const auto sale = GameShopUtils::getResourceRequirements(goods, "sell");
    const RewardItem* coins = sale.getResourceByMeta(ItemMeta::orNone(itemNamed(ResourceNames::GAME_COINS)));
    return coins ? wholePieces(coins->requiredQuantity) : 0;
}

namespace {

bool canSow(const ItemMeta& goods) {
    return std::ranges::any_of(GameContext::dynamicConfig->allItemsByName, [&](const auto& entry) {
        const ItemMeta& seed = *entry.second;
        // A water seed counts only if its bed stands in the world; other seeds need none.
        const bool hasBed =
            seed.isSeed() || (seed.isWaterSeed() &&
                              GameContext::world->objects.getFirstByItemName(GardenBedBase::bedOf(seed)));
        return seed.shopProduct == goods.itemName && hasBed && seed.requiredLevel() <= player().level;
    });
}

// A factory needs its ingredients, an animal its feed.
bool canMakeAt(const ObjectBase& producer, const ItemMeta& goods, const Goods& atHand) {
    // Only products have to be found first. Other ingredients, or no feed at all, never stand in
    // the way.
    const auto isAtHand = [&](const ItemMeta* item) {
        return !item || !item->isProduct() || std::ranges::count(atHand, item) > 0;
    };
    const auto* factory = dynamic_cast<const FactoryBase*>(&producer);
    if (!factory) return isAtHand(itemNamed(producer.meta().feedProduct()));
    const ResourceRequirements recipe = factory->getIngredientByCraftItem(goods);
    return !recipe.firstUnlockerError() && !recipe.getLevelError() &&
           std::ranges::all_of(recipe.getNegativeRewardsArray(), isAtHand, &RewardItem::meta);
}

}  // namespace

// Goes round until nothing more can be made of what was found so far.
Goods goodsHeCanMake() {
    std::map<int, WorldObjects::Objects> open;
    Goods found;
    for (const auto& [id, goods] : GameContext::dynamicConfig->allItemsById) {
        if (!goods->isProduct() || goods->requiredLevel() > player().level) continue;
        if (canSow(*goods))
            found.push_back(goods);
        else
            open[id] = GameContext::world->objects.getProducers(id, WorldObjects::Land::opened);
    }
    const auto add = [&](const auto& entry) {
        const ItemMeta& goods = *itemWithId(entry.first);
        const bool can = std::ranges::any_of(
            entry.second, [&](const ObjectBase* producer) { return canMakeAt(*producer, goods, found); });
        if (can) found.push_back(&goods);
        return can;
    };
    // Say bread has id 10 and needs flour, id 20. The first pass rejects bread and finds flour,
    // the second finds bread, the third erases nothing and ends the loop.
    while (std::erase_if(open, add) > 0) {
    }
    // Only now, because worthless goods may still be ingredients of others.
    std::erase_if(found, [](const ItemMeta* goods) { return worthOf(*goods) < 1; });
    return found;
}

std::vector<std::pair<const ItemMeta*, int64_t>> drawGoods(Goods goods, int kinds, float worth,
                                                           int mostPieces) {
    kinds = std::min<int>(kinds, goods.size());
    // With a worth of 300, 3 kinds and a random share of 0.5, each kind gets 100 coins. Goods at
    // 30 coins then come to 3 pieces, and goods at 250 are raised from 0 to 1.
    const float worthOfEach = worth * (0.7f + 0.6f * randomShare()) / kinds;
    std::vector<std::pair<const ItemMeta*, int64_t>> lines;
    while (std::ssize(lines) < kinds) {
        const auto drawn = goods.begin() + randomInt(0, static_cast<int>(goods.size()));
        lines.emplace_back(*drawn, std::clamp<int64_t>(std::llround(worthOfEach / worthOf(**drawn)), 1,
                                                       std::max(mostPieces, 1)));
        // Erased from the function's own copy, so no entry is drawn twice.
        goods.erase(drawn);
    }
    return lines;
}

// With 10 values, level 3 reads index 2 and level 12 reads index 9. The list needs at least one
// value.
int forPlayersLevel(const Json& values) {
    return values[std::min<int>(player().level, values.size()) - 1].asInt();
}

Json anyOf(const Json& list) {
    return list[randomInt(0, static_cast<int>(list.size()))];
}

}  // namespace wrenholt

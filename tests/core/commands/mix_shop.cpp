/*
 * Buys random things from two departments of the shop and notes the counts of those entries that
 * have a limit.
 */
#include "economy/shop/game_shop_manager.h"
#include "mix.h"

namespace wrenholt {
namespace {

// What is bought without being placed: energy, coins, a hamper.
void goShopping(std::mt19937& random) {
    const GameShopManager::Listing entries = GameShopManager::instance().getShopItemsByDepartments(
        random() % 2 ? GameShopDepartments::OTHER : GameShopDepartments::PREMIUM);
    // An empty list has to be ruled out before the remainder below divides by its size. Otherwise
    // one move in four goes on to buy.
    if (entries.empty() || random() % 4 != 0) return;
    const ItemMeta& item = entries[random() % entries.size()]->meta();
    if (!item.paymentItem() && GameShopUtils::isEnoughToBuy(item)) GameShopUtils::buyPseudoItem(item);
}

void notePurchases(std::map<std::string, int64_t>& has) {
    for (const auto& [id, entry] : GameShopManager::instance().shopItems())
        if (entry->pseudoLimited() > 0) has["bought " + entry->name()] = entry->currentPseudoCount();
}

const Mix shopInMix(goShopping, notePurchases);

}  // namespace
}  // namespace wrenholt

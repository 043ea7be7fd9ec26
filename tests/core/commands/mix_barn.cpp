/*
 * Opens a timber crate if the barn has one, and otherwise buys one now and then if the player can
 * pay.
 */
#include "core/startup/shortcuts.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/storage/storage_manager.h"
#include "mix.h"

namespace wrenholt {

namespace {

void openCrates(std::mt19937& random) {
    const ItemMeta& crate = *itemNamed("timber_crate");
    if (StorageManager::instance().hasItemInStorage(crate.id))
        StorageManager::instance().openResourceBox(crate);
    else if (random() % 8 == 0 && GameShopUtils::isEnoughToBuy(crate))
        GameShopUtils::buyPseudoItem(crate);
}

// Notes nothing of its own, because the barn's contents are compared for every mix.
const Mix barnInMix(openCrates, [](std::map<std::string, int64_t>&) {});

}  // namespace

}  // namespace wrenholt

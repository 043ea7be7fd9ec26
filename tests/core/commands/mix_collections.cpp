/*
 * Works towards the first listed collection: asks for those of its items that the storage lacks,
 * then exchanges it once the manager allows. The second function given to the Mix is empty, so
 * nothing of this is noted.
 */
#include "core/startup/shortcuts.h"
#include "economy/collections/collection_manager.h"
#include "economy/storage/storage_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "mix.h"
#include "objects/model/item_meta.h"

namespace wrenholt {
namespace {

void seeToCollections(std::mt19937&) {
    const CollectionManager& collections = CollectionManager::instance();
    const int first = collections.collections().front();
    // An item is topped up only when its quantity is 0, so stock left over from an earlier
    // exchange is used up first.
    for (const int id : collections.collectionItems(first))
        if (StorageManager::instance().getItemQuantity(id) == 0)
            CheatManager::instance().performCustomCommand("addItem", {itemWithId(id)->itemName, "9"});
    if (collections.canComplete(first)) collections.exchangeCollection(first);
}

const Mix collectionsInMix(seeToCollections, [](std::map<std::string, int64_t>&) {});

}  // namespace
}  // namespace wrenholt

// The barn keeps the player's goods: all that is counted and never stands on the estate. It has no limit.
// Commands change it through their rewards.
#pragma once

#include "core/startup/singleton.h"
#include "economy/storage/item_store.h"

namespace wrenholt {

class StorageManager : public Singleton<StorageManager>, public ItemStore {
public:
    void loadState(const GameAction& action);
    void saveState(XmlElement& storageData) const { writeItems(storageData); }

    bool hasItemInStorage(int itemID) const { return getItemQuantity(itemID) > 0; }
    bool isEnoughItem(int itemID, int64_t reqQuantity) const {
        return getItemQuantity(itemID) >= reqQuantity;
    }
    // Below 0 it takes away.
    void addItemToStorage(const ItemMeta& item, int64_t quantity);

    // Whether all locations share one barn, so that nothing needs to travel.
    bool commonStorageEnabled() const;
    void sendItemHomeFree(const ItemMeta& item);
    void processLocalSendItemHomeFree(GameAction& action) { processLocalSendHomeFree(action); }

    // A box gives what "open" in its drop says, and is used up only if that says so.
    bool canOpenOnLocations(const ItemMeta& item) const;
    void openResourceBox(const ItemMeta& item);
    void processLocalOpenResourceBox(GameAction& action);

    void openStorageWindow(const ItemMeta* searchItemMeta = nullptr) const;
};

}  // namespace wrenholt

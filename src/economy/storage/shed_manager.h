// The shed keeps what the player has taken off his estate, or won for it. Placing that costs nothing.
#pragma once

#include "core/startup/singleton.h"
#include "economy/storage/item_store.h"

namespace wrenholt {

class ShedManager : public Singleton<ShedManager>, public ItemStore {
public:
    void loadState(const GameAction& action);
    void saveState(XmlElement& shedData) const;

    int64_t countObjectInShed(int itemID) const { return getItemQuantity(itemID); }
    bool hasObjectInShed(const ItemMeta& item) const;
    // Below 0 it takes away.
    void addItemToShed(const ItemMeta& item, int64_t quantity);
    // Takes one out. False if there is none.
    bool receiveItemFromShed(const ItemMeta& item);

    void sendShedItemsHomeFree(const ItemMeta& item);
    void processLocalSendShedItemsHomeFree(GameAction& action);
};

}  // namespace wrenholt

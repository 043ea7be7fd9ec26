// The shed keeps what the player has taken off his estate.
// TODO(economy/storage): everything; it is empty and stays so
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

struct ItemMeta;

class ShedManager : public Singleton<ShedManager> {
public:
    bool hasObjectInShed(const ItemMeta& item) const { return false; }
    void addItemToShed(const ItemMeta& item, int quantity) {}
    // Takes one out.
    void receiveItemFromShed(const ItemMeta& item) {}
};

}  // namespace wrenholt

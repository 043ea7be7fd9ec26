// The sea trade: boats at the piers, and the pirates who capture them.
// TODO(quests/shipment): everything but what others ask
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

struct ItemMeta;

class ShipmentManager : public Singleton<ShipmentManager> {
public:
    // Whether a reward is prepared for the chest's "shipmentOrderType".
    bool hasPirateChestReward(const ItemMeta& chestMeta) const { return false; }
};

}  // namespace wrenholt

// Offers that the player can have for a number of videos instead of money.
// TODO(platform/adverts): everything but what others ask
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

struct ItemMeta;

class RVMonetizationManager : public Singleton<RVMonetizationManager> {
public:
    bool rvCostAvailable(const ItemMeta& offer) const { return false; }
};

}  // namespace wrenholt

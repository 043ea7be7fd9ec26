// The expedition that the player prepares, or that is on its way.
// TODO(quests/expeditions): everything but what others ask
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class TravellerExpeditionBase {
public:
    bool isActive() const { return false; }
};

class ExpeditionManager : public Singleton<ExpeditionManager> {
public:
    // Null if there is none.
    const TravellerExpeditionBase* currentExpedition() const { return nullptr; }
};

}  // namespace wrenholt

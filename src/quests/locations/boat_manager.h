// The boat that takes the player and his goods to other locations.
// TODO(quests/locations): everything but what others ask
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class BoatManager : public Singleton<BoatManager> {
public:
    bool canUseBoat() const { return false; }
};

}  // namespace wrenholt

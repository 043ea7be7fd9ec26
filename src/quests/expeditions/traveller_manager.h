// The seasons in which the traveller is on the estate.
// TODO(quests/expeditions): everything but what others ask
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class TravellerManager : public Singleton<TravellerManager> {
public:
    bool isSeasonActive() const { return false; }
};

}  // namespace wrenholt

// A gift for each day on which the player comes.
// TODO(economy/timed_rewards): everything but what the top panel asks
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class EveryDailyGiftManager : public Singleton<EveryDailyGiftManager> {
public:
    bool canShowIcon() const { return false; }
};

}  // namespace wrenholt

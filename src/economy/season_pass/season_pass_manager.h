// Seasons in which the player collects points for a row of rewards.
// TODO(economy/season_pass): everything but what the top panel asks
#pragma once

#include <string>

#include "core/startup/singleton.h"
#include "core/time/entity_tick.h"

namespace wrenholt {

struct SeasonModel {
    static constexpr int STATE_ACTIVE = 10;

    int currentState = 0;
    EntityTick tickEntity;  // when the state ends
    // What is said while the next season is awaited; "{0}" is the time.
    std::string descWaitKey() const { return {}; }
};

class SeasonPassManager : public Singleton<SeasonPassManager> {
public:
    bool seasonPassEnabled() const { return false; }
    // May be null.
    SeasonModel* seasonCurrentModel() const { return nullptr; }
};

}  // namespace wrenholt

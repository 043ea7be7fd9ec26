// Leads the player from one level to the next.
// TODO(economy/rewards): everything but what others ask
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class GameAction;

class LevelUpManager : public Singleton<LevelUpManager> {
public:
    // Whether a new level is being celebrated.
    bool inProcess() const { return false; }

    void processLocalUserLevelUp(GameAction& action) {}
};

}  // namespace wrenholt

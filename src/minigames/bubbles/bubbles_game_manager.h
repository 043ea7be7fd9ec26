// The game in which bubbles are shot.
// TODO(minigames/bubbles): everything but what others ask
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class BubblesGameManager : public Singleton<BubblesGameManager> {
public:
    int requiredLevel() const { return 0; }
    bool isEnoughLevelToPlay() const { return false; }
    int maxLives() const { return 0; }
};

}  // namespace wrenholt

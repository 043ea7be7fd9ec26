// The game in which pieces are combined.
// TODO(minigames/combinations): everything but what others ask
#pragma once

#include "core/startup/singleton.h"
#include "minigames/board/mini_game.h"

namespace wrenholt {

class CombinationsGameManager : public Singleton<CombinationsGameManager>, public IMiniGameManager {
public:
    int requiredLevel() const override { return 0; }
    void openCurrentStateWindow(const ParametersCollection&) override {}
    int maxLives() const { return 0; }
    // False while the special game is played or its reward waits: the player is asked to finish it.
    bool checkGameSpecialInactive() const { return true; }
};

}  // namespace wrenholt

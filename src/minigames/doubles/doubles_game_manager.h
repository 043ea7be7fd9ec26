// The game in which pairs are connected.
// TODO(minigames/doubles): everything but what others ask
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class DoublesGameManager : public Singleton<DoublesGameManager> {
public:
    int requiredLevel() const { return 0; }
    int maxLives() const { return 0; }
};

}  // namespace wrenholt

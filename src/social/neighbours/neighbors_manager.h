// The other players whose estates the player may visit.
// TODO(social/neighbours): everything but what others ask
#pragma once

#include <vector>

#include "core/startup/singleton.h"

namespace wrenholt {

class GameUser;

class NeighborsManager : public Singleton<NeighborsManager> {
public:
    // Those who are people, and not figures of the game.
    std::vector<GameUser*> realNeighbours() const { return {}; }
};

}  // namespace wrenholt

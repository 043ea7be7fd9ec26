// Random numbers that the game server draws too, and gets the same ones: for whatever it has to reckon with,
// as drops and the pieces of mini-games. What only this player sees takes those of tessel/data/random.h.
//
// Each draw belongs to the player and to a count of all draws. Every command tells the server at which count
// it began, and a command that fails gives its draws back.
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class GameAction;

class RandomManager : public Singleton<RandomManager> {
public:
    void loadState(const GameAction& action);
    void applyRollOnActionFallback(const GameAction& action);

    // Both ends included. There must be a player already.
    int getRandom(int min, int max);

    int roll = 0;  // how many draws there were
};

}  // namespace wrenholt

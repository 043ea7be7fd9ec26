// Lets every manager read its part of a server's answer, always in the same order. It stands in
// game_manager.cpp, a line for each manager.
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class GameAction;

class GameManager : public Singleton<GameManager> {
public:
    // Makes them all, so that they hear of everything from the login on.
    void initManagers();

    // Reads the answer to this command. What a manager throws ends it, and leaves the answer half applied:
    // then the game has to be loaded anew.
    void loadState(GameAction& action);
};

}  // namespace wrenholt

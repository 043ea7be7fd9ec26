// Lets every manager read its part of a server's answer, each after those that it relies on.
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class GameAction;

class GameManager : public Singleton<GameManager> {
public:
    void loadState(GameAction& action);
};

}  // namespace wrenholt

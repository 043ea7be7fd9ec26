// The game as a whole: it starts, and starts anew when client and server no longer agree.
// TODO(core/startup): the chain of loading, pausing, the restart of the application
#pragma once

#include <string>

#include "core/startup/singleton.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class Game : public Singleton<Game>, public tessel::Trackable {
public:
    enum class Reload { ifPossible, always };

    // Lets the player's commands run, and fetches the player's state.
    void startGame();
    // Tears the running game down, tells the player why, and starts it again.
    void reloadGame(const std::string& message = {}, Reload reload = Reload::always);
};

}  // namespace wrenholt

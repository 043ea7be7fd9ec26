// Holds back what would disturb the player: dialogs and reward windows wait until no tutorial and no level-up
// is running.
//
//     GameReadyManager::instance().tryProcessTask("start_dialog", 0, [this] { showDialog(); });
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/startup/singleton.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class GameReadyManager : public Singleton<GameReadyManager>, public tessel::Trackable {
public:
    GameReadyManager();

    bool isGameReady() const;
    // Runs it now or, the lowest order first, once the game is ready. There is one of a name: the last.
    void tryProcessTask(std::string_view name, int sortOrder, std::function<void()> onGameReady);

private:
    struct Task {
        std::string name;
        int sortOrder;
        std::function<void()> onGameReady;
    };

    void processTasks();

    std::vector<Task> tasks_;
};

}  // namespace wrenholt

// Counts down to an update of the game's servers, which the chat or the settings announce. Then the game goes
// back to the splash and waits there: until the chat tells that the servers are back, or until they answer
// again when it asks them now and then. Meanwhile no answer is no fault that the player should read of. A
// tutorial is left in peace.
#pragma once

#include <cstdint>

#include "core/startup/singleton.h"
#include "core/time/game_frame_timer.h"

namespace wrenholt {

class GameUpdateController : public Singleton<GameUpdateController>, public tessel::Trackable {
public:
    static constexpr int TIME_FOR_SPLASH = 10;

    GameUpdateController();

    // The chat's announcement also covers the screen for the last seconds.
    void onEnableUpdateMessage(int timeSeconds);
    void onEnableUpdateMessageFromDoc(int64_t timeSeconds);
    void onDisableUpdateMessage();

    bool updateIsComing() const { return updateTimer_.isRunning(); }
    // The splash says so.
    bool isWaitingForServers() const { return retryTimer_.isRunning(); }
    static void showThatItWaits();
    int updateSecTime() const { return static_cast<int>(updateTimer_.secondsToFinish()); }

private:
    void start(double seconds);
    void splashScreenChecker();
    void onTick();
    void startRetryTimer(float delay);
    void askAgain();

    GameFrameTimer updateTimer_{0, 1};
    bool splashScreenActive_ = false;  // still to come
    GameFrameTimer retryTimer_{0, 1};
    float retryDelay_ = 0;
};

}  // namespace wrenholt

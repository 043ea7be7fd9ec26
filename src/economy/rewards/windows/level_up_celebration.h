// What the player sees of a new level or VIP level: the estate stands still, the camera comes to the cheering
// avatar, and a window opens. It leads to the level's command even if that window never comes.
#pragma once

#include "core/time/game_frame_timer.h"
#include "display/camera/tessel_3d_camera_manager.h"
#include "ui/windows/input_lock.h"

namespace wrenholt {

class ParametersCollection;

class LevelUpCelebration : public tessel::Trackable {
public:
    struct Occasion {
        std::string_view window;
        std::string_view command;
        void (*accept)(ParametersCollection dropParams);  // gives that
        int zoomIndex;
    };
    explicit LevelUpCelebration(const Occasion& occasion) : occasion_(occasion) {}

    // One at a time, and only on the player's own estate, once that is seen. A sweep of the sickle, a trip
    // and a welcome at its end aren't cut short.
    static bool canStart();
    // For whoever ends what it waits for: celebrates what has been earned meanwhile.
    static void startDue();
    void start();
    // Gives the player back what start() has taken from him.
    void end();
    // The same when the level is his: the camera goes back to where he was at work.
    void complete();

    // Stars around the avatar.
    static void playEffect();
    // Gives the command "level_up". The parameters tell from where the rewards fly.
    static void acceptLevel(ParametersCollection dropParams);

private:
    void setFrozen(bool frozen);
    void openLevelUpWindow();
    void watchWindow();

    const Occasion occasion_;
    bool isFrozen_ = false;
    std::optional<InputLock> lock_;  // until the window is there
    std::optional<Tessel3DCameraManager::View> leftView_;
    GameFrameTimer watch_{1};
};

}  // namespace wrenholt

// What the player sees of a new level: the estate stands still, the camera comes to the cheering avatar, and
// the LevelUpWindow opens. It leads to the command "level_up" even if that window never comes.
#pragma once

#include "core/time/game_frame_timer.h"
#include "display/camera/tessel_3d_camera_manager.h"

namespace wrenholt {

class ParametersCollection;

class LevelUpCelebration : public tessel::Trackable {
public:
    void start();
    // Gives the player back what start() has taken from him.
    void end();
    // To where he was at work.
    void returnCamera() const;

    // Stars around the avatar.
    static void playEffect();
    // Gives the command. The parameters tell from where the rewards fly.
    static void acceptLevel(ParametersCollection dropParams);

private:
    void setFrozen(bool frozen);
    void openLevelUpWindow();
    void watchWindow();

    bool isFrozen_ = false;
    std::optional<Tessel3DCameraManager::View> leftView_;
    GameFrameTimer watch_{1};
};

}  // namespace wrenholt

// What the player sees and touches, as far as it concerns everybody: the splash, the wheel of the mouse, the
// size of the screen, and who of the world and the interface gets the pointer.
#pragma once

#include "core/startup/singleton.h"
#include "tessel/base/handle.h"

namespace wrenholt {

struct WindowEventArgs;
class UIWindow;
class World3D;

class Scene : public Singleton<Scene>, public tessel::Trackable {
public:
    Scene();
    ~Scene() override;

    // Makes the world and the panels around it. It happens once, when the game starts for the first time.
    void init();
    bool isInitialized() const { return isInitialized_; }

    // Calls back once the player sees it.
    void showSplash(std::function<void()> onShow = {});
    void hideSplash();

    // Hides and locks the panels as far as the open windows ask for it, and gives them back otherwise. It
    // happens by itself when a window has come or gone.
    void updateInterface();

    // Where the platform lets the player choose.
    void toggleFullScreen();
    // Whether a window needs the room of the panels. In the first tutorial none does.
    static bool hidesPanels();

private:
    void watchWindows();
    void onFrameUpdate();
    void onMouseWheelFromIFrame(int turn);
    void watchInterface();
    void onResize();

    bool isInitialized_ = false;
    std::unique_ptr<World3D> world_;
    bool isOverInterface_ = false;
    int64_t lastSceneWheelEventTime_ = 0;
};

}  // namespace wrenholt

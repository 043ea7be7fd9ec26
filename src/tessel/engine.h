// The running engine: everything that there is one of, and the steps of a frame. It drives one program:
//
//     Engine engine({.screen = {.title = "Wrenholt"}, .folders = {.program = "wrenholt"}});
//     Loader loader;
//     engine.run(loader);
//
// An engine can be started and ended any number of times in one process, one at a time. Tests and runs
// without a person call frame() themselves.
#pragma once

#include "tessel/assets/bundle_cache.h"
#include "tessel/assets/resources.h"
#include "tessel/assets/shared_textures.h"
#include "tessel/audio/speaker.h"
#include "tessel/base/clock.h"
#include "tessel/base/event.h"
#include "tessel/base/jobs.h"
#include "tessel/font/fonts.h"
#include "tessel/gfx/smaller_picture.h"
#include "tessel/net/web_request.h"
#include "tessel/platform/device.h"
#include "tessel/platform/folders.h"
#include "tessel/platform/input.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/collider.h"
#include "tessel/scene/renderer.h"
#include "tessel/scene/scene.h"
#include "tessel/storage/preferences.h"
#include "tessel/storage/secrets.h"
#include "tessel/ui/canvas.h"
#include "tessel/ui/pointer.h"

namespace tessel {

// What the engine drives. It is called on the main thread only.
class Program {
public:
    virtual ~Program() = default;

    virtual void start() {}                 // once, before the first frame
    virtual void frame(float frameTime) {}  // once a frame, after the pointer and before everything moves
    virtual void drawLines() {}             // once a frame, over the world and under the UI
    virtual void pause(bool paused) {}
    virtual void focus(bool focused) {}
    // The program is to end. It is asked after every frame until it agrees.
    virtual bool mayQuit() { return true; }
    virtual void quit() {}  // once
};

struct EngineSettings {
    ScreenSettings screen;
    FolderSettings folders;
    std::string packageId = "tessel";
    Color background = {0, 0, 0, 1};
    bool draws = true;  // false: only the frames for which somebody waits at frameDrawn
    // Folders of the packaged content.
    std::string fonts = "font";
    std::string shaders = "shaders";
    Vec2 reference = Vec2(1920, 1080);  // UI units that the window shows at least
};

class Engine : public Service<Engine> {
public:
    static constexpr double frameLength = 1.0 / 60;  // there are never more frames a second
    double offscreenFrame = frameLength;             // of the next one, as a busy machine has longer ones

    explicit Engine(const EngineSettings& settings);
    ~Engine();

    // Starts the program and goes on until somebody quits. In a window frames keep to real time. Offscreen
    // each lasts offscreenFrame and they run as fast as they can, but while something is being fetched or
    // worked on they wait for it in real time.
    void run(Program& program);

    // The parts of run(), for whoever does something between the frames.
    void frame(Program& program);
    void waitForNextFrame();
    // Until then, but answers are taken as they come: a start asks for one thing after the other, and would
    // else wait some frames for each.
    void restUntil(std::chrono::steady_clock::time_point end);
    // Between two frames without a display: stays until every server has answered and every file is read. So
    // these take no time in the game, however slow the machine is. False if one never comes.
    [[nodiscard]] bool awaitAnswers();
    void end(Program& program);

    // The program may have something to say first. Whoever asks twice means it.
    void quit() { insists_ = std::exchange(quitting_, true); }
    bool quitting() const { return quitting_; }
    // Quits, and lets whoever runs the engine start the whole program anew.
    void restart();
    bool restarting() const { return restarting_; }

    // For whoever plays without hands: input fed here counts in the frame that begins.
    Event<> frameBegins;
    // The picture of the frame is finished and can still be read.
    Event<> frameDrawn;

private:
    void takeAnswers();
    bool agreesToQuit(Program& program);
    void watchWindow(Program& program);
    void move(Program& program);
    void draw(Program& program);
    void drawWorld(Program& program);
    void startDrawingAnew();

    // In the order in which they need each other.
    Speaker speaker_;
    Folders folders_;
    Clock clock_;
    SharedTextures sharedTextures_;
    Jobs jobs_;
    Preferences preferences_;
    Secrets secrets_;
    Input input_;
    Screen screen_;
    Device device_;
    Web web_;
    Shaders shaders_;
    Fonts fonts_;
    Resources resources_;
    BundleCache bundleCache_;
    Colliders colliders_;
    World world_;
    Pointer pointer_;
    Scene scene_;
    Painter painter_;
    SmallerPicture smallerPicture_;

    std::chrono::steady_clock::time_point nextFrame_;
    Color background_;
    bool draws_;
    double drawsAgainAt_ = 0;
    bool paused_ = false;
    bool focused_ = true;
    bool quitting_ = false;
    bool insists_ = false;
    bool restarting_ = false;
};

}  // namespace tessel

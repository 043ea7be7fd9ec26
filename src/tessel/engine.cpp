/*
 * Sets up the parts of the engine and runs a program frame by frame until it may quit. A frame
 * takes in events, then answers from the web and from jobs, then moves the scene, draws it and
 * frees what was destroyed; while paused, it stops after the events and keeps only the web going.
 * Calls into the program go through guarded, so an exception there is logged and the loop goes on.
 */
#include "tessel/engine.h"

#include <thread>

#include "tessel/assets/pictures.h"
#include "tessel/platform/events.h"
#include "tessel/scene/camera.h"
#include "tessel/storage/files.h"

namespace tessel {
namespace {

// An exception of the program ends the step it was thrown in, never the frame.
template <class Call>
void guarded(const char* what, Call call) {
    try {
        call();
    } catch (...) {
        logException(what);
    }
}

void addShaders(const std::filesystem::path& folder) {
    std::error_code missing;
    // With an error code, a folder that can't be opened counts as empty instead of throwing.
    for (const auto& file : std::filesystem::directory_iterator(folder, missing))
        if (const auto text = readFile(file.path())) Shaders::instance().add(*text);
}

ScreenSettings screenFrom(const EngineSettings& settings) {
    ScreenSettings screen = settings.screen;
    screen.drawsLater = !settings.draws && screen.drawsItsBest;
    return screen;
}

}  // namespace

// Members are made in the order of their declaration, not of this list: folders_ must be declared
// before those that take a path from it.
Engine::Engine(const EngineSettings& settings)
    : speaker_(settings.screen.offscreen ? Speaker::Output::none : Speaker::Output::device),
      folders_(settings.folders),
      preferences_(folders_.data() / "preferences"),
      secrets_(folders_.data() / "key"),
      screen_(screenFrom(settings)),
      device_(settings.packageId),
      fonts_((folders_.content() / settings.fonts).string()),
      resources_(folders_.content()),
      bundleCache_(folders_.cache() / "bundles") {
    background_ = settings.background;
    draws_ = settings.draws;
    setDecoding(draws_ ? Decoding::atOnce : Decoding::whenDrawn);
    // There time goes by frames, also for what begins before the first one.
    if (screen_.offscreen()) clock_.startFrame(0);
    addShaders(folders_.content() / settings.shaders);
    Object::make("Main Camera").add<Camera>();
    Object::make("Canvas").add<Canvas>(screen_.size(), settings.reference);
    screen_.resized.add([this] {
        // Looked up at each change, since there may be no main canvas by then.
        if (Canvas::main()) Canvas::main()->setScreen(screen_.size());
    });
}

Engine::~Engine() {
    setDecoding(Decoding::atOnce);
}

void Engine::run(Program& program) {
    nextFrame_ = std::chrono::steady_clock::now();
    guarded("The start failed", [&] { program.start(); });
    // The program is asked only once quitting_ is set, and not at all if insists_ is set too.
    while (!quitting_ || !(insists_ || agreesToQuit(program))) {
        frame(program);
        waitForNextFrame();
    }
    end(program);
}

bool Engine::agreesToQuit(Program& program) {
    // Stays true if mayQuit throws, so a failing program can still be left.
    bool agrees = true;
    guarded("The question whether to quit failed", [&] { agrees = program.mayQuit(); });
    return agrees;
}

void Engine::restart() {
    restarting_ = true;
    quit();
}

void Engine::frame(Program& program) {
    if (screen_.offscreen())
        clock_.startFrame(offscreenFrame);
    else
        clock_.startFrame();

    // This frame still runs to its end; run looks at the wish to quit before the next one.
    if (pumpEvents()) quit();
    frameBegins.tell("A handler of the new frame failed");
    watchWindow(program);
    // Jobs' posted work waits until the pause is over, as takeAnswers isn't reached.
    if (paused_) {
        web_.keepGoing();
        return input_.startFrame();
    }

    takeAnswers();
    guarded("A handler of the pointer failed", [this] { pointer_.update(clock_.frameTime()); });
    speaker_.update();
    move(program);
    draw(program);
    // Only now, when neither moving nor drawing goes through the scene any more.
    scene_.freeDestroyed();
    input_.startFrame();
}

// Tells the program, and keeps what it knows safe, when the window goes out of sight.
void Engine::watchWindow(Program& program) {
    const bool focused = screen_.focused() || screen_.offscreen();
    // std::exchange stores the new state and returns the old one, so the program hears of changes
    // only.
    if (focused != std::exchange(focused_, focused))
        guarded("The change of focus failed", [&] { program.focus(focused); });

    const bool paused = screen_.hidden() && !device_.runsInBackground();
    if (paused == std::exchange(paused_, paused)) return;
    guarded("The change of pause failed", [&] { program.pause(paused); });
    scene_.pause(paused);
    // A hidden program may be ended by the system without reaching end(), so this can be the last
    // chance to save.
    if (paused) preferences_.save();
}

void Engine::move(Program& program) {
    const float frameTime = clock_.frameTime();
    guarded("The program's frame failed", [&] { program.frame(frameTime); });
    scene_.update(frameTime);
    jobs_.stepRoutines(frameTime);
    scene_.moveClips(frameTime);
    scene_.moveParticles(frameTime);
    // Comes last, so that it sees where the program, routines, clips and particles have left
    // things in this frame.
    scene_.lateUpdate(frameTime);
}

void Engine::draw(Program& program) {
    // A listener to frameDrawn gets pictures even if draws_ is off.
    const bool isWanted = draws_ || !frameDrawn.empty();
    if (!isWanted || screen_.hidden() || clock_.seconds() < drawsAgainAt_) return;
    try {
        screen_.startDrawing();
        drawWorld(program);
        if (Canvas::main()) Canvas::main()->draw(painter_);
    } catch (...) {
        logException("The picture failed");
        // Leaves before frameDrawn and show, so a half-finished picture is neither told of nor
        // shown.
        return startDrawingAnew();
    }
    frameDrawn.tell("A handler of the finished picture failed");
    screen_.show();
}

// The graphics card has no room left, or has lost all that it had. It gets the pictures and meshes again as
// they are drawn; until then the game goes on.
void Engine::startDrawingAnew() {
    constexpr double pause = 0.5;
    shaders_.forgetContext();
    screen_.forgetContext();
    // After a failure at 10 seconds, draw returns early until 10.5, while move goes on in each
    // frame.
    drawsAgainAt_ = clock_.seconds() + pause;
}

void Engine::drawWorld(Program& program) {
    const Vec2 size = screen_.savesPixels() ? SmallerPicture::sizeFor(screen_.size()) : screen_.size();
    const bool isSmaller = size != screen_.size();
    if (isSmaller) smallerPicture_.begin(size);
    startPicture(size, background_);
    if (const Camera* camera = Camera::main()) world_.draw(camera->view());
    // Guarded here and not just in draw, so that a failure still reaches smallerPicture_.end.
    guarded("Drawing lines failed", [&] { program.drawLines(); });
    if (isSmaller) smallerPicture_.end(screen_.size());
}

void Engine::waitForNextFrame() {
    const auto now = std::chrono::steady_clock::now();
    // Offscreen, frames follow each other without a rest, but not while answers are due: time goes
    // by frames there, and a short wait would seem to last very many of them.
    const bool hurries = screen_.offscreen() && !web_.busy() && !jobs_.busy();
    if (hurries) nextFrame_ = now;  // what it has gained isn't waited for later
    restUntil(nextFrame_);
    const auto length = std::chrono::duration_cast<std::chrono::steady_clock::duration>(
        std::chrono::duration<double>(frameLength));
    // With frames of 16 ms, one due at 100 and done at 105 puts the next at 116, so small delays
    // are caught up. Done at 130, the next is due at 130, and the rest of the delay is dropped.
    nextFrame_ = std::max(nextFrame_ + length, now);
}

void Engine::restUntil(std::chrono::steady_clock::time_point end) {
    constexpr std::chrono::milliseconds look(1);
    // Answers are taken about every millisecond instead of once a frame. The last stretch is slept
    // through, and an end in the past returns at once.
    while (!paused_ && (web_.busy() || jobs_.busy()) && std::chrono::steady_clock::now() + look < end) {
        std::this_thread::sleep_for(look);
        takeAnswers();
    }
    std::this_thread::sleep_until(end);
}

void Engine::takeAnswers() {
    jobs_.runPosted();
    web_.update();
}

bool Engine::awaitAnswers() {
    using namespace std::chrono;
    constexpr minutes longest(5);  // only what hangs takes so long
    const auto began = steady_clock::now();
    // Asked anew each time, because an answer may set off further requests or jobs.
    while (web_.busy() || jobs_.busy()) {
        // The sleep is a quarter of the time waited so far: 10 ms after 40 ms, and never more than
        // 30 ms.
        const auto waited = steady_clock::now() - began;
        if (waited > longest) return false;
        // The longer it takes, the less often it is asked for.
        std::this_thread::sleep_for(std::clamp<nanoseconds>(waited / 4, 200us, 30ms));
        takeAnswers();
    }
    return true;
}

void Engine::end(Program& program) {
    // Comes before web_.finish and preferences_.save, so what the program still sends or sets here
    // is included.
    guarded("The end failed", [&] { program.quit(); });
    screen_.hide();  // the last moves may take a while to leave
    web_.finish();
    preferences_.save();
}

}  // namespace tessel

/*
 * Drives the game frame by frame and lets it be ended, killed and started again within one
 * session. The client is made anew at each start, while the clock's time is carried over, and
 * after an orderly end the server too. Every wait goes through frame(), which also carries out a
 * restart that the game asks for and throws once the game quits. So any wait may replace the
 * client or end in an exception.
 */
#include "app/steps/session.h"

#include "app/client.h"
#include "core/commands/game_action_processor.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "server/as_it_stands.h"
#include "tessel/assets/png_file.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

// In real time. Only what hangs takes so long.
constexpr std::chrono::seconds longestAnswer(300);

void setClock(int64_t time) {
    // The clock jumps by a difference in seconds: to go from 2000 to 7000 milliseconds it jumps by
    // 5. A time in the past gives a negative jump.
    Clock::instance().jump(static_cast<double>(time - Clock::instance().utc()) / 1000);
}

bool hasNoCommands() {
    const auto any = [](const GameAction&) { return true; };
    return GameActionProcessor::actionsQueue().countCommandsInQueueByFilter(any) == 0;
}

}  // namespace

PlaySession::PlaySession(Options options, int64_t time)
    : lateFrames(options.server.empty() ? 300 : 6000), options_(std::move(options)) {
    // Where a frame may take seconds, nobody can tap twice in a hurry.
    if (options_.shakenClock > 0 && !options_.hasty) shaken_.emplace(options_.shakenClock);
    start(time);
}

PlaySession::~PlaySession() {
    end();
}

void PlaySession::start(int64_t time) {
    // Hands over the server kept by end(), if there is one. The clock is set before the program
    // starts, so that it begins at the wanted time.
    client_ = std::make_unique<Client>(options_, std::move(server_));
    setClock(time);
    if (shaken_) {
        shaken_->startProgram();
        shaken_->tellServer();
    }
    client_->program->start();
}

void PlaySession::end() {
    if (!client_) return;
    // The game itself would give up on a slow server sooner.
    if (Game::exists() && Game::instance().isRunning())
        GameActionProcessor::instance().sendBeforeQuit(static_cast<double>(longestAnswer.count()));
    client_->engine.end(*client_->program);
    // The server is taken out before the client is destroyed, or it would go with it and the next
    // start would lack its state.
    server_ = std::move(client_->ownServer);
    client_.reset();
    if (server_) server_->rest();
}

// Unlike end(), this sends no commands and doesn't take the server out of the client, so only what
// was stored elsewhere is there at the next start.
void PlaySession::kill() {
    const int64_t time = Clock::instance().utc();
    client_.reset();
    start(time);
    waitForEstate();
}

void PlaySession::restart(const std::function<void()>& onKeptState, const std::function<void()>& onState) {
    const int64_t time = Clock::instance().utc();
    if (shaken_ && onKeptState) shaken_->rest();
    end();
    // With onKeptState the game starts twice: first to show the state as it was kept, then again
    // in the usual way. Both starts use the time noted at the beginning, so the first costs no
    // game time.
    if (onKeptState) {
        start(time);
        const Trackable asking;
        askAsItStands(asking);
        waitForState(onKeptState);
        end();
    }
    start(time);
    if (!options_.gallery.empty()) return;
    // Where the clock is shaken it is later by now, and he has had what time brings.
    waitForState(shaken_ ? std::function<void()>() : onState);
    waitForEstate();
    if (shaken_) shaken_->shake();
}

void PlaySession::restartAtTimes() {
    if (shaken_ && shaken_->happensOnceIn(8)) restart();
}

// The callback runs within the event, just as the state has been read and before the game goes on.
// The clock is held meanwhile, so that loading doesn't let anything grow.
void PlaySession::waitForState(const std::function<void()>& onState) {
    bool isRead = false;
    const Trackable waiting;
    GameContext::eventManager->onGetUserDataLoadUpdate.addOnce(&waiting, [&] {
        isRead = true;
        if (onState) onState();
    });
    holdClock([&] { until([&] { return isRead; }, "the game doesn't start again"); });
}

void PlaySession::holdClock(const std::function<void()>& meanwhile) {
    const Trackable holding;
    // The time is noted once, when the handler is added, and set again at the beginning of each
    // frame for as long as "holding" lives.
    Engine::instance().frameBegins.add(&holding, [time = Clock::instance().utc()] { setClock(time); });
    meanwhile();
}

void PlaySession::frame() {
    // A restart takes the place of the frame. It leads back into this method through its own
    // waits, by then with a new client.
    if (client_->engine.restarting()) return restart();
    if (client_->engine.quitting()) throw GameEnded();
    client_->engine.frame(*client_->program);
    if (!options_.offscreen) return client_->engine.waitForNextFrame();
    if (!client_->engine.awaitAnswers()) throw StepFailed("an answer never comes");
}

// Not while he taps: who holds a button for seconds gets its hint.
void PlaySession::waitAFrame() {
    // The length applies to a single frame. The client is looked up again afterwards, as the frame
    // may have replaced it.
    if (shaken_) client_->engine.offscreenFrame = shaken_->frameLength();
    frame();
    if (client_) client_->engine.offscreenFrame = Engine::frameLength;
}

// However long a frame is, it shows no more than one step of what moves.
static double shownTime() {
    // A frame of 2 seconds counts as 0.1 and one of 0.03 as 0.03. So wait(1) takes at least ten
    // frames, however slow they are.
    return std::min(Clock::instance().frameTime(), 0.1f);
}

void PlaySession::wait(double seconds) {
    for (double time = 0; time < seconds; time += shownTime())
        waitAFrame();
}

// The test comes before the first frame, so what is already true costs none. Once patience is used
// up, each further frame sleeps 10 milliseconds to give a server real time: 300 late frames are at
// least 3 seconds, 6000 at least a minute. Then the complaint is thrown.
void PlaySession::until(const std::function<bool()>& test, std::string_view complaint) {
    int late = 0;
    for (double time = 0; !test(); time += shownTime()) {
        if (time > patience) {
            if (++late > lateFrames) throw StepFailed(std::string(complaint));
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        waitAFrame();
    }
}

bool PlaySession::hasEstate() {
    return Game::exists() && Game::instance().isRunning() &&
           !WindowsManager::instance().hasOpenedWindow(Windows::LoaderWindow);
}

void PlaySession::waitForEstate() {
    until(hasEstate, "the estate doesn't come");
}

void PlaySession::waitForCommands() {
    // Up to 300 waits of one second come before until() and its own patience, and they end as soon
    // as the queue is empty.
    waitForEstate();
    // The avatar may have a long way and much to do.
    for (int second = 0; second < 300 && !hasNoCommands(); second++)
        wait(1);
    until(hasNoCommands, "commands are left in the queue");
}

void PlaySession::flush() {
    // The save goes in behind what is already queued, and the wait lasts until it has left the
    // queue too.
    GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
    waitForCommands();
}

void PlaySession::resize(int width, int height) {
    if (width == options_.width && height == options_.height) return;
    // The size is kept in the options as well, so a client made by a later restart gets it. The
    // short wait runs at least one frame at the new size.
    Screen::instance().resize(options_.width = width, options_.height = height);
    wait(0.1);
}

// The picture is written from within the event, while the drawn frame is there, and the wait ends
// only after the file is written.
void PlaySession::takePicture(const std::filesystem::path& file) {
    bool isTaken = false;
    const Trackable waiting;
    Engine::instance().frameDrawn.addOnce(&waiting, [&] {
        writePng(file, Screen::instance().picture());
        isTaken = true;
    });
    until([&] { return isTaken; }, "nothing is drawn");
}

}  // namespace wrenholt

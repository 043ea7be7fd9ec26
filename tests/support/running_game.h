// The whole game without a window, and its servers. It can be started many times on the same device:
//
//     RunningGame game;
//     game.start();                                  // until the player's estate is there
//     EXPECT_EQ(UserManager::instance().player()->level, 1);
//     game.run(2.5);                                 // so many seconds
//     game.end();
//
// Time goes by frames alone: servers and files answer between two of them, and a new start goes on at the
// moment of the last end. So a test takes the same course on a busy machine as on an idle one.
//
// A test may bring a server of its own: RunningGame game("127.0.0.1:4711").
#pragma once

#include <filesystem>
#include <gtest/gtest.h>
#include <thread>

#include "core/commands/game_action_processor.h"
#include "core/config/static_config.h"
#include "core/data/log_keeper.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/wrenholt_loader.h"
#include "server/client_time.h"
#include "support/client_program.h"
#include "support/patience.h"
#include "support/served_folder.h"
#include "tessel/data/dates.h"
#include "tessel/engine.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

class RunningGame {
public:
    explicit RunningGame(std::string host = {}) : host_(std::move(host)) {}
    ~RunningGame() {
        if (loader_) end();
        ServedFolder::leave(std::move(device_));
    }

    void start() {
        startLoading();
        waitForEstate();
    }
    void waitForEstate() {
        bool isThere = false;
        tessel::Trackable here;
        GameContext::eventManager->onGetUserDataLoadUpdate.add(&here, [&] { isThere = true; });
        runUntil([&] { return isThere; });
    }
    // The server hears of all that waits, as the tasks that start with a new game, so no answer comes
    // unasked.
    void save() {
        GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
        settle();
    }
    // Until all commands that wait for an answer have it.
    void settle() {
        runUntil([] { return !GameActionProcessor::instance().actionInSync(); });
    }
    static bool wasRefused() {
        const std::string log = GameContext::logKeeper->getStoredLog();
        return log.find("The server refuses") != log.npos || log.find("takes no such") != log.npos;
    }
    void startLoading() {
        engine_.emplace(
            tessel::EngineSettings{.screen = {"test", screenSize.x, screenSize.y, true},
                                   .folders = {.program = "wrenholt", .data = device_->path() / device},
                                   .draws = false,
                                   .fonts = "tilvane/font",
                                   .shaders = "tilvane/shaders"});
        StaticConfig::makeWith(settings);
        if (startTime) setClock(*startTime);
        if (host_.empty())
            host_ = device_->serve(clientProgram(), serverOptions).host();
        else
            tellTime(here_, "http://" + host_ + "/");  // each engine has a web of its own
        StaticConfig::instance().LOADER_PARAMS.useOwnServer(host_);
        loader_.emplace().start();
    }
    void end() {
        loader_->quit();
        kill();
    }
    // The player comes back so many seconds after he has left.
    void restartAfter(int64_t seconds) {
        end();
        *startTime += seconds * 1000;
        start();
    }
    // The server hears nothing more.
    void kill() {
        startTime = tessel::Clock::instance().utc();
        loader_.reset();
        engine_.reset();
    }

    void run(double seconds) {
        for (double time = 0; time < seconds; time += tessel::Engine::frameLength)
            frame();
    }
    template <class Test>
    void runUntil(Test test, const std::source_location& where = std::source_location::current()) {
        tessel::waitUntil(
            test, [this] { frame(); }, where);
    }
    static void setClock(int64_t time) {
        tessel::Clock& clock = tessel::Clock::instance();
        clock.jump(static_cast<double>(time - clock.utc()) / 1000);
    }

    std::filesystem::path data() const { return device_->path(); }
    const std::string& host() const { return host_; }
    WrenholtLoader& loader() { return *loader_; }
    Point screenSize{64, 36};  // of the next start
    std::string device;        // of the next start. Each has its own player, on the same server
    tessel::Json settings;     // of the next start, laid over the build's
    ServerOptions serverOptions{.undisturbed = true};  // of the first start
    bool answersQuestions = true;                      // with yes; else only mere messages are confirmed
    bool confirmsMessages = true;                      // else he reads them for ever
    bool awaitsAnswers = true;                         // else the game goes on while they are under way
    // Of the next start. The first is on a summer's day, whatever season it is here; none is now.
    std::optional<int64_t> startTime = tessel::readDate("2027-06-09 10:00Z")->time();

private:
    // The player confirms every message at once.
    void frame() {
        if (awaitsAnswers)
            awaitAnswers(*engine_);
        else if (tessel::Web::instance().busy() || tessel::Jobs::instance().busy())
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        engine_->frame(*loader_);
        UIWindow* box = WindowsManager::instance().getOpenedWindowInstance(Windows::MessageWindow);
        if (!confirmsMessages || !box || box->isClosing()) return;
        const Ref<IJXObject> button = box->loadedView()->getChild("OkayButton");
        if (answersQuestions || button->active()) button->onMouseClick.raise(*button, 0, 0);
    }

    std::string host_;
    std::unique_ptr<ServedFolder> device_ = ServedFolder::takeOver();
    tessel::Trackable here_;
    std::optional<tessel::Engine> engine_;
    std::optional<WrenholtLoader> loader_;
};

}  // namespace wrenholt

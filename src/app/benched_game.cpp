/*
 * Starts the complete game against a server of its own and drives it frame by frame for the
 * benchmarks. BenchSettings quiets the log and names a temporary folder that its destructor
 * deletes, so it has to outlive the games started from it. The constructor of BenchedGame already
 * runs frames until the player's data and the models are there; from then on the caller sets the
 * pace.
 */
#include "app/benched_game.h"

#include <thread>
#include <unistd.h>

#include "core/config/static_config.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "display/world/world_3d.h"
#include "objects/model/object_base.h"
#include "tessel/assets/pictures.h"
#include "tessel/base/errors.h"
#include "tessel/base/log.h"

namespace wrenholt {

BenchSettings::BenchSettings(tessel::EngineSettings usual) : EngineSettings(std::move(usual)) {
    tessel::setLogHandler([](const tessel::LogLine& line) {
        if (line.kind != tessel::LogKind::log) tessel::writeToTerminal(line);
    });
    folders.data = std::filesystem::temp_directory_path() / fmt::format("wrenholt-bench-{}", getpid());
    screen.offscreen = true;
    screen.drawsItsBest = false;  // as in a window
    draws = false;
}

BenchSettings::~BenchSettings() {
    // With an error code remove_all reports failure instead of throwing, which would end the
    // program in a destructor.
    std::error_code ignored;
    std::filesystem::remove_all(folders.data, ignored);
}

BenchedGame::BenchedGame(const tessel::EngineSettings& settings, void (*beforeLoading)())
    : engine_(settings), server_(settings.folders.data) {
    tessel::setDecoding(tessel::Decoding::atOnce);  // on other threads, as for somebody who plays
    StaticConfig::instance().LOADER_PARAMS.useOwnServer(server_.host());
    if (beforeLoading) beforeLoading();
    GameContext::eventManager->onGetUserDataLoadUpdate.add(this, [this] { isThere_ = true; });
    loader_.start();
    runUntil([this] { return isThere_; });
    // This has to come second: all_of is true of an empty collection, so it would prove nothing
    // before the data is there.
    runUntil([] {
        return std::ranges::all_of(GameContext::world->objects.objects,
                                   [](const auto& entry) { return entry.second->model != nullptr; });
    });
}

void BenchedGame::frame() {
    engine_.frame(loader_);
    const bool waits = tessel::Web::instance().busy() || tessel::Jobs::instance().busy();
    // Sleeping takes no processor time, so measureFrames doesn't see this pause.
    if (waits) std::this_thread::sleep_for(std::chrono::milliseconds(15));
}

void BenchedGame::runUntil(const std::function<bool()>& isDone) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::minutes(2);
    while (!isDone()) {
        if (std::chrono::steady_clock::now() > end) throw tessel::ApplicationError("The game doesn't load");
        frame();
    }
}

}  // namespace wrenholt

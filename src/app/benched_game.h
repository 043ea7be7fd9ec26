// The whole game with a server of its own, for benchmarks. It draws nothing until it is told to.
#pragma once

#include <filesystem>
#include <functional>

#include "core/startup/wrenholt_loader.h"
#include "server/server_process.h"
#include "tessel/engine.h"

namespace wrenholt {

// How a benchmark runs: without a window and a log, in a folder that is gone with it.
struct BenchSettings : tessel::EngineSettings {
    explicit BenchSettings(tessel::EngineSettings usual);
    BenchSettings(const BenchSettings&) = delete;
    ~BenchSettings();
};

class BenchedGame : public tessel::Trackable {
public:
    // Returns when the estate is there with all its models.
    explicit BenchedGame(const tessel::EngineSettings& settings, void (*beforeLoading)() = nullptr);
    ~BenchedGame() override { loader_.quit(); }

    // Servers and other threads get the time that they would have between two frames.
    void frame();
    void runUntil(const std::function<bool()>& isDone);
    void startDrawing() {
        engine_.frameDrawn.add([] {});
    }

private:
    tessel::Engine engine_;
    ServerProcess server_;
    WrenholtLoader loader_;
    bool isThere_ = false;
};

}  // namespace wrenholt

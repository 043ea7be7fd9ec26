// One start of the client: the engine, the estate server if it brings its own, and the game or the gallery.
// When it is destroyed nothing of them is left, so another one can begin.
#pragma once

#include <memory>

#include "server/server_process.h"
#include "tessel/engine.h"

namespace wrenholt {

struct Options;

tessel::EngineSettings settingsFrom(const Options& options);
ServerOptions serverFrom(const Options& options);
// Reads what the build says of servers. One that names none brings its own.
bool bringsServer(const Options& options);

struct Client : tessel::Trackable {
    // It may take over the server of the last one.
    explicit Client(const Options& options, std::unique_ptr<ServerProcess> lastServer = nullptr);

    std::unique_ptr<ServerProcess> ownServer;  // starts first, and gets ready while the engine does
    tessel::Engine engine;
    std::unique_ptr<tessel::Program> program;
};

}  // namespace wrenholt

#include <cstdio>
#include <unistd.h>

#include "app/bench.h"
#include "app/estate_bench.h"
#include "app/gallery/gallery.h"
#include "app/options.h"
#include "app/steps.h"
#include "core/config/static_config.h"
#include "core/startup/wrenholt_loader.h"
#include "server/client_time.h"
#include "server/server_process.h"
#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/engine.h"

namespace wrenholt {
namespace {

tessel::FolderSettings foldersFrom(const Options& options) {
    return {.program = "wrenholt", .data = options.data};
}

ServerOptions serverFrom(const Options& options) {
    return {.developer = options.developer};
}

// The game's own log keeps every line all the same, for a letter to support.
void printOnlyWhatWentWrong() {
    tessel::setLogHandler([](const tessel::LogLine& line) {
        if (line.kind != tessel::LogKind::log) tessel::writeToTerminal(line);
    });
}

tessel::EngineSettings settingsFrom(const Options& options) {
    return {
        .screen = {"Wrenholt", options.width, options.height, options.offscreen},
        .folders = foldersFrom(options),
        .packageId = "com.wrenholt.client",
        .background = tessel::colorFrom(0x8FD3E0),
        .draws = !options.offscreen || options.steps.empty(),
        .fonts = "tilvane/font",
        .shaders = "tilvane/shaders",
    };
}

// Ends the program after so many frames.
class Countdown : public tessel::Trackable {
public:
    explicit Countdown(int frames) : left_(frames) {
        tessel::Engine::instance().frameBegins.add(this, &Countdown::frame);
    }

private:
    void frame() {
        if (left_-- == 0) tessel::Engine::instance().quit();
    }

    int left_;
};

std::unique_ptr<tessel::Program> programFrom(const Options& options) {
    if (!options.gallery.empty()) return std::make_unique<Gallery>(options.gallery);
    return std::make_unique<WrenholtLoader>();
}

int run(const Options& options, char** arguments) {
    bool restarts = false;
    {
        tessel::Engine engine(settingsFrom(options));
        const tessel::Trackable client;
        // A build that names no servers brings its own.
        std::optional<ServerProcess> ownServer;
        LoaderParams& servers = StaticConfig::instance().LOADER_PARAMS;
        if (!options.server.empty()) {
            servers.useOwnServer(options.server);
            tellTime(client, "http://" + options.server + "/");
        }
        if (!servers.hasServers() && (options.gallery.empty() || Gallery::needsServer(options.gallery)))
            servers.useOwnServer(
                ownServer.emplace(options.data, ServerProcess::thisProgram, serverFrom(options)).host());
        std::optional<Steps> steps;
        if (!options.steps.empty()) steps.emplace(options.steps);
        std::optional<Countdown> countdown;
        if (options.frames > 0) countdown.emplace(options.frames);
        const auto program = programFrom(options);
        engine.run(*program);
        if (steps && steps->failed()) return 1;
        restarts = engine.restarting();
    }
    if (restarts) execv("/proc/self/exe", arguments);
    return restarts;  // only if the program could not be started anew
}

}  // namespace
}  // namespace wrenholt

int main(int count, char** arguments) {
    using namespace wrenholt;
    try {
        const Options options = readOptions({arguments + 1, arguments + count});
        if (options.help) return std::fputs(optionsHelp().c_str(), stdout), 0;
        if (options.serve || !options.developer) printOnlyWhatWentWrong();
        if (options.serve) {
            const tessel::Folders folders(foldersFrom(options));
            serve(folders.content().parent_path() / "served", folders.data(), serverFrom(options));
            return 0;
        }
        if (options.bench > 0) return runBench(options.bench);
        if (options.benchEstate > 0) return runEstateBench(options.benchEstate, settingsFrom(options));
        return run(options, arguments);
    } catch (const tessel::ApplicationError& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

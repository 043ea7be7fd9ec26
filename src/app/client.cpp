#include "app/client.h"

#include "app/gallery/gallery.h"
#include "app/options.h"
#include "core/config/static_config.h"
#include "core/startup/wrenholt_loader.h"

namespace wrenholt {

tessel::EngineSettings settingsFrom(const Options& options) {
    return {
        .screen = {"Wrenholt", options.width, options.height, options.offscreen},
        .folders = {.program = "wrenholt", .data = options.data},
        .packageId = "com.wrenholt.client",
        .background = tessel::colorFrom(0x8FD3E0),
        .draws = !options.offscreen || options.steps.empty(),
        .fonts = "tilvane/font",
        .shaders = "tilvane/shaders",
    };
}

Client::Client(const Options& options) : engine(settingsFrom(options)) {
    // A build that names no servers brings its own.
    LoaderParams& servers = StaticConfig::instance().LOADER_PARAMS;
    if (!servers.hasServers() && (options.gallery.empty() || Gallery::needsServer(options.gallery)))
        servers.useOwnServer(ownServer.emplace(options.data).host());
    if (options.gallery.empty())
        program = std::make_unique<WrenholtLoader>();
    else
        program = std::make_unique<Gallery>(options.gallery);
}

}  // namespace wrenholt

/*
 * Turns the options into settings for the engine and the server, and starts the client with them.
 * The members of Client are built in their declared order: the server is set going first, the
 * engine comes up meanwhile, and the constructor's body then waits for the server before it makes
 * the game or the gallery. bringsServer does more than answer its question, since it also fills
 * StaticConfig, which the constructor uses afterwards.
 */
#include "app/client.h"

#include "app/gallery/gallery.h"
#include "app/options.h"
#include "core/config/static_config.h"
#include "core/startup/wrenholt_loader.h"
#include "display/views/fps_display.h"
#include "server/client_time.h"
#include "tessel/assets/pictures.h"
#include "tessel/base/errors.h"
#include "tessel/scene/camera.h"
#include "tessel/storage/files.h"

namespace wrenholt {
namespace {

tessel::Json settingsIn(const std::filesystem::path& file) {
    const tessel::Json settings = tessel::Json::parse(tessel::readFile(file).value_or(""));
    if (!settings.isObject()) throw tessel::ArgumentError("There are no settings in " + file.string());
    return settings;
}

std::unique_ptr<ServerProcess> startServer(const Options& options, std::unique_ptr<ServerProcess> last) {
    // Asked first in any case, because it loads the settings. If no server is needed, a last one
    // handed in is destroyed on return.
    if (!bringsServer(options)) return nullptr;
    if (last) {
        // The last server starts again without seeing these options, so its folder and its
        // ServerOptions stay those it was made with.
        last->startAgain();
        return last;
    }
    return std::make_unique<ServerProcess>(options.data, ServerProcess::thisProgram, serverFrom(options),
                                           ServerProcess::Start::underWay);
}

}  // namespace

bool bringsServer(const Options& options) {
    // Not used by name, but it has to be a variable to live until the function returns.
    const tessel::Folders folders(settingsFrom(options).folders);  // the build's settings lie there
    // Settings from a file come before the reference is taken, and a server named in the options
    // is then applied on top of them.
    if (!options.settings.empty()) StaticConfig::makeWith(settingsIn(options.settings));
    LoaderParams& servers = StaticConfig::instance().LOADER_PARAMS;
    if (!options.server.empty()) servers.visitServer(options.server);
    const bool needsServer = options.gallery.empty() || Gallery::needsServer(options.gallery);
    return needsServer && !servers.hasServers();
}

tessel::EngineSettings settingsFrom(const Options& options) {
    // Drawing is off just for offscreen runs that have steps to play.
    return {
        .screen = {.title = "Wrenholt",
                   .width = options.width,
                   .height = options.height,
                   .offscreen = options.offscreen,
                   .drawsItsBest = options.offscreen && !options.benchStart},
        .folders = {.program = "wrenholt", .data = options.data},
        .packageId = "com.wrenholt.client",
        .background = tessel::colorFrom(0x8FD3E0),
        .draws = !options.offscreen || options.steps.empty(),
        .fonts = "tilvane/font",
        .shaders = "tilvane/shaders",
    };
}

ServerOptions serverFrom(const Options& options) {
    // A single one of these signs is enough to rule a person out; the server then gets its own
    // clock only if the options ask for it.
    const bool personPlays =
        !options.attached && !options.offscreen && options.steps.empty() && !options.developer;
    return {.developer = options.developer,
            .undisturbed = options.undisturbed.value_or(options.isPlay),
            .ownClock = options.ownClock || personPlays,
            .isClientsOwn = options.attached,
            .port = options.port,
            .newPlayer = options.newPlayer};
}

Client::Client(const Options& options, std::unique_ptr<ServerProcess> lastServer)
    : ownServer(startServer(options, std::move(lastServer))), engine(settingsFrom(options)) {
    // On other threads, as for somebody who plays.
    if (options.benchWindows) tessel::setDecoding(tessel::Decoding::atOnce);
    if (ownServer) {
        // The constructor of the server didn't wait, so this has to come before its host is asked
        // for, and both before the loader is made.
        ownServer->awaitStart();
        StaticConfig::instance().LOADER_PARAMS.useOwnServer(ownServer->host());
    } else if (!options.server.empty()) {
        tellTime(*this, "http://" + options.server + "/");
    }
    if (options.gallery.empty())
        program = std::make_unique<WrenholtLoader>();
    else
        program = std::make_unique<Gallery>(options.gallery);
    if (options.developer && !options.offscreen) tessel::Camera::main()->object().add<FPSDisplay>();
}

}  // namespace wrenholt

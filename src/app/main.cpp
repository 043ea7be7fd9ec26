/*
 * Turns the command line into one kind of run: help, a server, a measurement, a play of steps or
 * the game itself. main tries them in that order, and the first that the options name gives the
 * exit code. The game itself goes through run, which keeps a prepared state, the client and
 * perhaps a countdown alive while the engine runs, and starts the program anew if the engine asks
 * for it. A LockedFolder or ApplicationError ends in main as a line on stderr and exit code 1.
 */
#include <cstdio>
#include <unistd.h>

#include "app/bench.h"
#include "app/chat_bench.h"
#include "app/client.h"
#include "app/estate_bench.h"
#include "app/friends_server.h"
#include "app/lists_bench.h"
#include "app/old_estate.h"
#include "app/options.h"
#include "app/prepared_state.h"
#include "app/start_bench.h"
#include "app/steps/play.h"
#include "core/localization/localization_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "server/server_process.h"
#include "server/short_log.h"
#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/engine.h"

namespace wrenholt {
namespace {

// The game's own log keeps every line all the same, for a letter to support.
void printOnlyWhatWentWrong() {
    tessel::setLogHandler([](const tessel::LogLine& line) {
        if (line.kind != tessel::LogKind::log) tessel::writeToTerminal(line);
    });
}

// Ends the program after so many frames.
class Countdown : public tessel::Trackable {
public:
    explicit Countdown(int frames) : left_(frames) {
        tessel::Engine::instance().frameBegins.add(this, &Countdown::frame);
    }

private:
    void frame() {
        // With 3 frames the calls see 3, 2, 1 and then 0, so the fourth call quits, after three
        // whole frames. The count then goes below 0, so quit() isn't called twice.
        if (left_-- == 0) tessel::Engine::instance().quit();
    }

    int left_;
};

int run(Options options, char** arguments) {
    bool restarts = false;
    {
        // Comes first, since it may put a data folder and a new player's file into the options,
        // and mayPlay and the client have to see those.
        const PreparedState state(options);
        if (!mayPlay(options)) return 1;
        Client client(options);
        std::optional<Countdown> countdown;
        if (options.frames > 0) countdown.emplace(options.frames);
        client.engine.run(*client.program);
        restarts = client.engine.restarting();
    }
    // execv replaces the process without running destructors, so the block above must have closed
    // the client and removed the prepared folder by now.
    if (restarts) execv("/proc/self/exe", arguments);
    return restarts;  // only if the program could not be started anew
}

}  // namespace
}  // namespace wrenholt

int main(int count, char** arguments) {
    using namespace wrenholt;
    Options options;
    try {
        options = readOptions({arguments + 1, arguments + count});
        if (options.help) return std::fputs(optionsHelp().c_str(), stdout), 0;
        if (options.serve)
            keepLogShort();
        else if (!options.developer)
            printOnlyWhatWentWrong();
        const bool isForLooking = !options.gallery.empty() || !options.states.empty() ||
                                  options.benchLists > 0 || options.benchEstate > 0 || options.benchChat > 0;
        if (isForLooking) TutorManager::switchTutorials(TutorManager::Tutorials::off);
        if (options.serve) {
            // Has to live until the server returns, as its folder holds the state for new players.
            const PreparedState state(options);
            if (!options.attached && !mayServe(options)) return 1;
            const tessel::Folders folders(settingsFrom(options).folders);
            const std::filesystem::path files = folders.content().parent_path() / "served";
            if (options.attached)
                serve(files, folders.data(), serverFrom(options));
            else
                serveFriends(files, folders.data(), options);
            return 0;
        }
        if (options.benchStart) return runStartBench(options);
        if (options.bench > 0) return runBench(options.bench);
        if (options.benchLists > 0) return runListsBench(options.benchLists, settingsFrom(options));
        if (options.benchChat > 0) return runChatBench(options.benchChat, settingsFrom(options));
        if (options.benchEstate > 0) return runEstateBench(options.benchEstate, settingsFrom(options));
        if (!options.steps.empty()) return playSteps(options) ? 0 : 1;
        return run(options, arguments);
    } catch (const tessel::LockedFolder& error) {
        // Whoever starts the game by a click sees no terminal.
        std::fprintf(stderr, "%s\n", error.what());
        // Without a window nobody is there to read a box; the line on stderr has to do.
        if (options.offscreen) return 1;
        tessel::showMessageBox("Wrenholt", LocalizationManager::getLockedFolderString(
                                               error.folder.string(), tessel::Device::language()));
        return 1;
    } catch (const tessel::ApplicationError& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

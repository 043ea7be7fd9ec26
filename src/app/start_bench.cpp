/*
 * Times two starts in a row over one data folder, so the second finds whatever the first left
 * there. Each run builds a Client, drives its frames until there is an estate, and prints the
 * seconds waited beside those the thread worked.
 */
#include "app/start_bench.h"

#include <unistd.h>

#include "app/client.h"
#include "app/frame_meter.h"
#include "app/options.h"
#include "app/steps/session.h"

namespace wrenholt {
namespace {

// Frames keep to real time, as in a window.
void measureStart(const char* who, const Options& options, double before) {
    const OwnTime time;
    const double worked = time.milliseconds();
    const auto start = std::chrono::steady_clock::now();
    Client client(options);
    client.program->start();
    while (!PlaySession::hasEstate()) {
        // Taken before the frame, so that the frame's own work counts towards its 16 milliseconds.
        const auto next = std::chrono::steady_clock::now() + std::chrono::milliseconds(16);
        client.engine.frame(*client.program);
        client.engine.restUntil(next);
    }
    const std::chrono::duration<double> waited = std::chrono::steady_clock::now() - start;
    // What the thread had used before the clocks started belongs to both columns: 2.5 seconds
    // waited and 40 milliseconds before print as 2.54.
    fmt::print("{:<22}{:8.2f}{:18.2f}\n", who, waited.count() + before / 1000,
               (time.milliseconds() - worked + before) / 1000);
    client.engine.end(*client.program);
}

}  // namespace

int runStartBench(Options options) {
    const double before = threadMilliseconds();   // for the libraries
    options.offscreen = options.ownClock = true;  // the clock is that of somebody who plays
    options.data = std::filesystem::temp_directory_path() / fmt::format("wrenholt-bench-{}", getpid());
    fmt::print("seconds to the estate                 the game's thread\n");
    measureStart("a new player", options, before);
    measureStart("on a later day", options, before);
    std::error_code ignored;
    std::filesystem::remove_all(options.data, ignored);
    return 0;
}

}  // namespace wrenholt

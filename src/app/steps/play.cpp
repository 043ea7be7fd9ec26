/*
 * Runs scripts one after the other, each with its own prepared state and session. A failed step
 * ends its script but not the run, since follow() turns the exception into a message and a false
 * result. Scripts that are plays are framed by a first and a last line of their own, and their
 * warnings count towards the result.
 */
#include "app/steps/play.h"

#include <cstdio>
#include <cstdlib>

#include "app/old_estate.h"
#include "app/prepared_state.h"
#include "app/steps/agreement.h"
#include "app/steps/check.h"
#include "app/steps/script.h"
#include "app/steps/session.h"
#include "guidance/tutorial/tutor_manager.h"
#include "tessel/base/clock.h"
#include "tessel/base/errors.h"
#include "tessel/data/dates.h"
#include "tessel/data/random.h"

namespace wrenholt {

using namespace tessel;

namespace {

bool hasRow(const Script& script, const std::string& window) {
    return std::ranges::count(script.lines, window, &Script::Line::window) > 0;
}

// Both added lines have no window, so follow() runs them even when a single window is chosen. A
// date from the script itself is kept. All this has to happen before the state and the session are
// made from the options.
void addFrameOfPlay(Script& script, const std::string& name) {
    const Step finish = [](PlaySession& session) {
        checkLookUps(session);
        compareWithServer(session);
    };
    script.lines.insert(script.lines.begin(), {name, "its start", &PlaySession::waitForEstate});
    script.lines.push_back({name, "its end", finish});
    if (!script.date) script.date = readDate("2027-06-09 10:00Z")->time();
    script.options.offscreen = true;
    setenv("TZ", "UTC", 1);
    seedRandom(1);
}

bool follow(PlaySession& session, const Script::Line& line) {
    const std::string& only = session.options().window;
    // Only rows of other windows are passed over, and they count as done; lines without a window
    // may prepare what the row needs.
    if (!only.empty() && !line.window.empty() && line.window != only) return true;
    session.warnings.setWhere(line.where);
    try {
        line.step(session);
        return true;
    } catch (const StepFailed& failure) {
        const bool hasEnded = dynamic_cast<const GameEnded*>(&failure);
        if (hasEnded && !session.options().isPlay) return true;
        std::fprintf(stderr, "%s: This can't be done: %s: %s\nThese can be tapped:\n%s", line.where.c_str(),
                     line.text.c_str(), failure.what(), whatCanBeTapped().c_str());
        // A picture needs another drawn frame, and after the game has ended frame() would only
        // throw again.
        if (const auto& folder = session.options().pictures; !folder.empty() && !hasEnded)
            session.takePicture(folder / "failed.png");
        return false;
    }
}

bool playScript(Script script, const std::string& name) {
    const bool isPlay = script.options.isPlay;
    if (isPlay) addFrameOfPlay(script, name);
    using Tutorials = TutorManager::Tutorials;
    TutorManager::switchTutorials(script.options.tutorials ? Tutorials::on : Tutorials::off);
    // Made before the session and so destroyed after it, when the game has ended.
    const PreparedState state(script.options);
    if (!mayPlay(script.options)) return false;
    PlaySession session(script.options, script.date.value_or(systemUtc()));
    // Stops at the first line that fails, so the closing checks of a play run only if everything
    // before them went well.
    const bool isDone = std::ranges::all_of(script.lines, [&](auto& line) { return follow(session, line); });
    if (!isPlay) return isDone;
    const bool passes = isDone && session.warnings.faults() == 0;
    std::printf("%s %s\n", name.c_str(), passes ? "passes" : "FAILS");
    return passes;
}

}  // namespace

bool playSteps(const Options& options) {
    if (!options.pictures.empty()) std::filesystem::create_directories(options.pictures);
    int played = 0, passed = 0;
    for (const std::filesystem::path& file : playsIn(options.steps)) {
        Script script(file, options);
        // Files without a row for the chosen window aren't counted, neither as played nor as
        // failed. If that leaves none, it is an error rather than a success.
        if (!options.window.empty() && !hasRow(script, options.window)) continue;
        played++;
        passed += playScript(std::move(script), file.filename());
    }
    if (played == 0)
        throw ArgumentError("There is nothing of that kind to play in " + options.steps.string());
    return passed == played;
}

}  // namespace wrenholt

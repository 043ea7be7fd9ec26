#include "app/steps/window_bench.h"

#include "app/frame_meter.h"
#include "app/steps/session.h"
#include "app/steps/window_row.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/window_event_args.h"
#include "tessel/engine.h"

namespace wrenholt {
namespace {

// From the frame on in which somebody begins to show the window. Steps that lead there don't count.
double dearestFrame(PlaySession& session, const std::string& name, const Step& open) {
    const OwnTime time;
    const tessel::Trackable watching;
    double begun = time.milliseconds(), dearest = 0;
    bool isOpening = false;
    tessel::Engine::instance().frameDrawn.add(&watching, [&] {
        const double now = time.milliseconds();
        if (isOpening) dearest = std::max(dearest, now - begun);
        begun = now;
    });
    GameContext::eventManager->OnWindowOpeningStarted.add(
        &watching, [&](const WindowEventArgs& window) { isOpening |= window.windowName == name; });
    session.wait(0.1);  // the first picture of all brings the whole estate to the card
    open(session);
    waitForWindow(session, name);
    session.wait(0.5);
    return dearest;
}

}  // namespace

void measureWindow(PlaySession& session, const std::string& name, const Step& open) {
    std::array<double, 2> times;
    for (double& time : times) {
        time = dearestFrame(session, name, open);
        closeWindows(session);
    }
    fmt::print("{:<40}{:8.2f}{:8.2f}\n", name, times[0], times[1]);
    std::fflush(stdout);
}

}  // namespace wrenholt

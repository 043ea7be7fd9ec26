/*
 * Opens a window with the step it is given, waits until it is open and at rest, checks it and
 * closes it. tryWindow() runs the whole course: two openings at each of two widths, then one for
 * each dress of the seasons, left by the cross if there is one. Every opening ends in
 * closeWindows(), so the next one starts with none open. The session's size and the season
 * settings are changed on the way and put back once their part is through.
 */
#include "app/steps/window_row.h"

#include "app/steps/check.h"
#include "app/steps/hand.h"
#include "app/steps/place.h"
#include "app/steps/seen.h"
#include "app/steps/session.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "server/calendar.h"
#include "tessel/data/dates.h"
#include "tessel/data/unicode.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Where the texts and the buttons are. Rays that turn and sparks that fly never rest.
std::vector<Box> looksNow() {
    std::vector<Box> looks;
    for (const Object* object : shownInterface())
        if (isButton(*object) || !writtenOn(*object).empty()) looks.push_back(pixelsOf(*object));
    return looks;
}

// Empty for a window without one. Whoever names a cross says what it does.
std::string crossOf(const std::string& name) {
    // The window must be open, since the pointer is used unchecked; leaveByCross() waits for that
    // first. Upper and lower case don't matter, and the first button that fits is taken.
    const UIWindow& window = *WindowsManager::instance().getOpenedWindowInstance(name);
    for (const Object* object : shownBelow(window.loadedView()->object()))
        if (isButton(*object) && lowerCase(object->name()).find("close") != std::string::npos)
            return object->name();
    return {};
}

// It may ask something first.
void leaveByCross(PlaySession& session, const std::string& name, const Step& open) {
    open(session);
    waitForWindow(session, name);
    if (const std::string cross = crossOf(name); !cross.empty()) {
        Hand hand(session);
        // Looked for inside this window, as another one may have a button of the same name.
        hand.tap(hand.reach(Place(name + "/" + cross)));
        // A question on top makes another window the active one, and that counts as leaving too.
        // closeWindows() then clears away whatever is still open.
        const auto goes = [&] {
            const UIWindow* window = WindowsManager::instance().getOpenedWindowInstance(name);
            return !window || window->isClosing() || window != WindowsManager::instance().activeWindow();
        };
        session.until(goes, name + " doesn't close");
    }
    closeWindows(session);
}

// What a season hangs up in it must not be in the way.
void leaveInAllSeasons(PlaySession& session, const std::string& name, const Step& open) {
    DynamicConfig& config = *GameContext::dynamicConfig;
    const auto dressFor = [&](const Json& seasons) {
        config.gameSettingsData.set("seasons_settings", seasons);
        // An instance kept from an earlier opening could still wear the dress of the season
        // before.
        WindowsManager::instance().forgetClosed();
    };
    // Taken before the first change: each day's seasons are worked out from the usual ones, not
    // from those of the day before, and they are put back at the end.
    const Json usual = config.seasonsSettings();
    for (const char* day : {"2027-01-20Z", "2027-02-14Z", "2027-04-10Z", "2027-10-31Z"}) {
        dressFor(seasonsAt(readDate(day)->time(), usual));
        leaveByCross(session, name, open);
    }
    // With the usual seasons back in place, the window is opened a fifth time.
    dressFor(usual);
    leaveByCross(session, name, open);
}

}  // namespace

// A button may pulse for ever.
void waitForRest(PlaySession& session) {
    const WindowsManager& windows = WindowsManager::instance();
    std::vector<Box> before;
    // Rest means two looks in a row with the same boxes. The first is compared with an empty list,
    // so a window with texts or buttons takes at least 1.2 seconds. After 8 looks, or 4.8 seconds,
    // it goes on without an error.
    for (int look = 0; look < 8 && !windows.openedOrOpeningWindowNames().empty(); look++) {
        session.wait(0.6);
        // exchange() stores the new boxes and hands back the old ones, so each look is compared
        // with the one just before it.
        if (const std::vector<Box> now = looksNow(); now == std::exchange(before, now)) return;
    }
}

void waitForWindow(PlaySession& session, const std::string& name) {
    const auto isOpen = [&] {
        const UIWindow* window = WindowsManager::instance().getOpenedWindowInstance(name);
        // An instance that is already on its way out doesn't count as open.
        return window && !window->isClosing();
    };
    session.until(isOpen, name + " doesn't open");
}

// One that goes may bring another.
void closeWindows(PlaySession& session) {
    // The condition itself closes, so a window that has come up since the last look is closed at
    // the next.
    const auto areClosed = [] {
        WindowsManager::instance().closeAll();
        return WindowsManager::instance().openedOrOpeningWindowNames().empty();
    };
    session.until(areClosed, "a window doesn't close");
    session.wait(0.1);
}

void tryWindow(PlaySession& session, const std::string& name, const Step& open, const std::string& picture) {
    // Keeps the size from before the first resize(), to return to it below.
    const Options before = session.options();
    for (const int width : {1920, 2340}) {
        session.resize(width, 1080);
        for (int time = 1; time <= 2; time++) {
            open(session);
            waitForWindow(session, name);
            waitForRest(session);
            // waitForRest() also returns when no window is left, so this must come before the
            // check, which would otherwise look at a screen without the window.
            if (!WindowsManager::instance().hasOpenedWindow(name))
                throw StepFailed(name + " has closed by itself");
            checkScreen(session);
            if (time == 2 && !before.pictures.empty())
                session.takePicture(before.pictures / fmt::format("{}-{}.png", picture, width));
            closeWindows(session);
        }
    }
    session.resize(before.width, before.height);
    leaveInAllSeasons(session, name, open);
}

}  // namespace wrenholt

/*
 * Holds the verbs that look at the game and don't act on it: waiting, comparing and printing
 * texts, listing, checking and taking pictures. Each reader takes its arguments from the Words
 * while the script is read, and returns a Step that does its work later with the PlaySession.
 * Places are therefore asked what they show only when the step runs. eyeVerbs() hands out the
 * table that joins each verb to its help and its reader.
 */
#include <cstdio>

#include "app/steps/check.h"
#include "app/steps/estate_sight.h"
#include "app/steps/place.h"
#include "app/steps/seen.h"
#include "app/steps/session.h"
#include "app/steps/verbs.h"
#include "app/steps/window_row.h"
#include "app/steps/words.h"
#include "core/resources/resource_manager.h"
#include "core/startup/game_context.h"
#include "objects/model/object_base.h"
#include "tessel/platform/screen.h"
#include "tessel/ui/element.h"

namespace wrenholt {

using namespace tessel;

namespace {

void say(const std::string& line) {
    std::puts(line.c_str());
    // Flushed at once, so that the line also appears in time when the output goes to a file or a
    // pipe.
    std::fflush(stdout);
}

// Gives for example "oak:ripe#17 @334,304": name, state, id and tile.
std::string describe(const ObjectBase& object) {
    return fmt::format("{}:{}#{} @{},{}", object.itemName(), object.state(), object.objectDBID(), object.x(),
                       object.y());
}

// Its texts, or else its size or where it is.
std::string describe(const Place& place) {
    // A place may have an object of the estate and yet nothing shown; then that object's name and
    // tile are told.
    Object* shown = place.shown();
    if (!shown) return place.object() ? describe(*place.object()) : "isn't there";
    if (const std::string texts = textsOn(*shown); !texts.empty()) return texts;
    if (const Element* element = Element::find(*shown))
        return fmt::format("{:g} x {:g}", element->width(), element->height());
    const Vec3 point = shown->transform().worldPosition();
    return fmt::format("at {:g}, {:g}, {:g}", point.x, point.y, point.z);
}

// "20" is not a part of "120".
bool containsWhole(std::string_view texts, std::string_view text) {
    // Only digits join, so "Farm" is still found in "Farmer". In "120 / 20" the "20" at index 1 is
    // refused because of the 1 before it, and the search goes on to the one at 6. The text must
    // not be empty, which readExpect() sees to.
    const auto joins = [](char one, char other) {
        return one >= '0' && one <= '9' && other >= '0' && other <= '9';
    };
    for (size_t at = texts.find(text); at != texts.npos; at = texts.find(text, at + 1)) {
        const size_t end = at + text.size();
        if ((at == 0 || !joins(texts[at - 1], texts[at])) &&
            (end == texts.size() || !joins(texts[end - 1], texts[end])))
            return true;
    }
    return false;
}

Step readWait(Words& words) {
    const std::string_view next = words.peek();
    // A digit or a point in front means seconds, so a place whose name begins with one can't be
    // waited for here.
    if (!next.empty() && (next[0] == '.' || (next[0] >= '0' && next[0] <= '9')))
        return [seconds = words.seconds()](PlaySession& session) { session.wait(seconds); };
    const std::string name = words.word();
    const bool goes = name.starts_with('!');
    return [goes, place = Place(name.substr(goes ? 1 : 0))](PlaySession& session) {
        // One comparison serves both cases: for "!shop" goes is true, and the wait ends when
        // isThere() turns false.
        session.until([&] { return place.isThere() != goes; }, goes ? "it is still there" : "it isn't there");
    };
}

Step readExpect(Words& words) {
    const Place place = Place::read(words);
    const std::string text = words.rest();
    if (text.empty()) words.refuse();
    return [place, text](PlaySession& session) {
        try {
            // The reason is left empty because the handler below replaces the failure with one
            // that tells what the place shows instead.
            session.until([&] { return place.shown() && containsWhole(textsOn(*place.shown()), text); }, "");
        } catch (const StepFailed&) {
            throw StepFailed(fmt::format("{}: {}", place.text(), describe(place)));
        }
    };
}

Step readPrint(Words& words) {
    return [place = Place::read(words)](PlaySession&) {
        say(fmt::format("{}: {}", place.text(), describe(place)));
    };
}

// Whoever comes may bring more, and then takes a moment to appear.
void waitForPictures(PlaySession& session) {
    constexpr double moment = 0.5;
    double quiet = 0;
    // Half a second without loading must pass in one piece: after 0.4 quiet seconds, a new load
    // sets the count back to 0. When patience runs out it simply returns, so the picture is taken
    // all the same.
    for (double time = 0; quiet < moment && time < PlaySession::patience; time += 0.1) {
        session.wait(0.1);
        quiet = GameContext::resourceManager->isLoading() ? 0 : quiet + 0.1;
    }
}

Step readShot(Words& words) {
    return [file = words.rest()](PlaySession& session) {
        // The windows come to rest first, since what they show may start loads that the second
        // wait must see.
        waitForRest(session);
        waitForPictures(session);
        session.takePicture(file);
    };
}

}  // namespace

std::string whatCanBeTapped() {
    std::string list;
    for (Object* button : tappableButtons()) {
        // Relies on tappableButtons() giving only buttons that have such a pixel. Its y is turned
        // round for the list, which counts from the top: 1000 on a screen 1080 high is printed as
        // 80.
        const Vec2 pixel = *tapPixelOf(*button);
        list += fmt::format("  {} at {:.0f} {:.0f}  {}\n", pathOf(*button), pixel.x,
                            Screen::instance().size().y - pixel.y, textsOn(*button));
    }
    // Twenty at most, the nearest first, which keeps the list short on a full estate.
    for (const ObjectBase* object : tappableObjects(20))
        list += fmt::format("  {}\n", describe(*object));
    return list;
}

std::span<const Verb> eyeVerbs() {
    // Static, because the returned span only points at the table and would otherwise outlive it.
    static constexpr Verb verbs[] = {
        {"wait SECONDS|PLACE|!PLACE", "so long, until it is there, or until it is gone", readWait},
        {"expect PLACE TEXT", "the text is shown there, or a longer one with it", readExpect},
        {"print PLACE", "its texts", readPrint},
        {"list", "prints what can be tapped",
         [](Words&) -> Step {
             return [](PlaySession&) { say("These can be tapped:\n" + whatCanBeTapped()); };
         }},
        {"check", "warns of bad texts, failed pictures and buttons outside the screen",
         [](Words&) -> Step { return checkScreen; }},
        {"shot FILE.png", "a picture of the screen, once all is there and its windows are at rest", readShot},
    };
    return verbs;
}

}  // namespace wrenholt

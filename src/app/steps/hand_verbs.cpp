/*
 * Reads the steps that a player would do by hand, from single taps to whole errands such as
 * claiming a task, and turns them into Steps. Places and numbers are parsed when a step is read,
 * but a place is turned into a pixel only when the step runs, so it may appear in the meantime.
 * Simple steps go through byHand(); longer ones take the session themselves and make a Hand where
 * they need one. handVerbs() is the table by which the readers are found.
 */
#include "app/steps/hand.h"
#include "app/steps/place.h"
#include "app/steps/seen.h"
#include "app/steps/session.h"
#include "app/steps/story_player.h"
#include "app/steps/verbs.h"
#include "app/steps/wander.h"
#include "app/steps/words.h"
#include "guidance/tutorial/tutor_manager.h"
#include "ui/windows/windows.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

template <class Move>
Step byHand(Move move) {
    // Every run makes a new Hand. That loses nothing, as a Hand holds only the session; so a
    // button pressed by one step can be let go by another.
    return [move](PlaySession& session) {
        Hand hand(session);
        move(hand);
    };
}

Step readTap(Words& words) {
    return byHand([place = Place::read(words)](Hand& hand) { hand.tap(hand.reach(place)); });
}

Step readHold(Words& words) {
    // Read in a statement of its own, so that the place is off the words before the seconds are
    // asked for.
    const Place place = Place::read(words);
    return byHand([place, seconds = words.seconds()](Hand& hand) { hand.tap(hand.reach(place), seconds); });
}

Step readPoint(Words& words) {
    // find() and not reach(), so a place that is covered can still be pointed at.
    return byHand([place = Place::read(words)](Hand& hand) { hand.point(hand.find(place)); });
}

// Later places are looked for on the way, as the press may uncover them.
Step readDrag(Words& words) {
    const Place from = Place::read(words);
    // The braces below read X before Y, and Y is negated: "by 30 40" ends at the start plus (30,
    // -40) in pixels.
    if (words.take("by"))
        return byHand([from, way = Vec2{words.number(), -words.number()}](Hand& hand) {
            const Vec2 start = hand.reach(from);
            hand.drag(std::array{start, start + way});
        });
    std::vector<Place> way = {Place::read(words)};
    while (!words.empty())
        way.push_back(Place::read(words));
    // Hand::drag() would need all pixels before the press. Here each place is looked for only when
    // the pointer is on its way to it, with the button already down.
    return [from, way](PlaySession& session) {
        Hand hand(session);
        hand.point(hand.reach(from));
        hand.press();
        for (const Place& place : way)
            hand.glideTo(hand.find(place));
        // The same rest as in Hand::drag(), so that letting go flings nothing.
        session.wait(0.2);
        hand.release();
    };
}

Step readWheel(Words& words) {
    const float steps = words.number();
    const auto place = words.empty() ? std::nullopt : std::optional(Place::read(words));
    return byHand([steps, place](Hand& hand) {
        // Without a place, the wheel turns wherever the pointer was left.
        if (place) hand.point(hand.find(*place));
        hand.wheel(steps);
    });
}

Step readType(Words& words) {
    return byHand([text = words.rest()](Hand& hand) { hand.type({.text = text}); });
}

Step readFill(Words& words) {
    const Place field = Place::read(words);
    return byHand([field, text = words.rest()](Hand& hand) {
        hand.tap(hand.reach(field));
        // Control and A select the old text and backspace removes it; otherwise the new text would
        // be added to what the field holds.
        hand.type({.key = Key::a, .control = true});
        hand.type({.key = Key::backspace});
        hand.type({.text = text});
    });
}

Step readKey(Words& words) {
    static constexpr std::pair<std::string_view, Key> keys[] = {
        {"escape", Key::escape}, {"enter", Key::enter}, {"tab", Key::tab},     {"backspace", Key::backspace},
        {"delete", Key::remove}, {"left", Key::left},   {"right", Key::right}, {"up", Key::up},
        {"down", Key::down},     {"home", Key::home},   {"end", Key::end}};
    for (const auto& key : keys)
        if (words.take(key.first)) return byHand([key](Hand& hand) { hand.type({.key = key.second}); });
    // No name matched. There is no Step to return past this point, so refuse() must not come back.
    words.refuse();
}

// He closes what has popped up since his last step, as a new level or a talk.
void openQuestBook(PlaySession& session) {
    session.waitForEstate();
    session.waitForCommands();
    const Place book("QuestButton");
    // The button has to be tappable in 11 checks in a row. A window that covers it after 8 sets
    // the count back to 0, so one that pops up late is closed too.
    int calmFrames = 0;
    session.until(
        [&] {
            WindowsManager::instance().closeAll();
            calmFrames = book.tapPixel() ? calmFrames + 1 : 0;
            return calmFrames > 10;
        },
        "the task book can't be reached");
    Hand hand(session);
    hand.tap(hand.reach(book));
}

// Cards are used again, so the numbers in their names tell nothing of their order.
Place firstCard(PlaySession& session) {
    // Keyed by the left edge, so the map sorts the cards from left to right: of cards at 420 and
    // 130, the one at 130 is returned.
    std::map<float, std::string> cards;
    session.until(
        [&] {
            for (const Object* button : tappableButtons())
                if (button->name().starts_with("TasksListItemIcon"))
                    cards[pixelsOf(*button).min.x] = button->name();
            return !cards.empty();
        },
        "the task book is empty");
    return Place(cards.begin()->second);
}

void askForHelp(PlaySession& session) {
    openQuestBook(session);
    Hand hand(session);
    hand.tap(hand.reach(firstCard(session)));
    // A new task may begin with a talk.
    const Place button("FindButton");
    session.until(
        [&] {
            // Repeated at every check, as another talk may follow the one just closed.
            WindowsManager::instance().closeAllOfType(Windows::AvatarMessageWindow);
            return button.isThere();
        },
        "the task has no help");
    hand.tap(hand.reach(button));
}

void claimTask(PlaySession& session) {
    openQuestBook(session);
    Hand hand(session);
    hand.tap(hand.reach(Place("\"Done\"")));
    hand.tap(hand.reach(Place("\"Complete\"")));
    session.until([] { return !Place("TaskWindow").isThere(); }, "the task's window stays");
    session.wait(1.1);  // its card shrinks first
    // Waits for the commands here, so that the next step starts with them dealt with.
    session.waitForCommands();
}

// The camera doesn't help him: what he is to tap must be in sight.
Step readObey(Words& words) {
    return [taps = static_cast<int>(words.number())](PlaySession& session) {
        session.waitForEstate();
        std::optional<Vec2> pixel;
        // Looks for the arrow first and then for the button that continues a talk. It also passes
        // when the tutorial is over, and then the pixel may be empty.
        const auto knowsWhere = [&] {
            pixel = Place("arrow").tapPixel();
            if (!pixel) pixel = Place("AvatarMessageWindow/ContinueButton").tapPixel();
            return pixel || !TutorManager::instance().isInProgress();
        };
        for (int tap = 0; tap < taps; tap++) {
            // The pixel is looked up twice, before and after the second of reading, because the
            // arrow may have moved or a talk may have come up by then.
            for (const double look : {1.0, 0.0}) {  // in between, he reads
                session.until(knowsWhere, "the tutorial points at nothing that can be tapped");
                session.wait(look);
            }
            // Has to come before the pixel is used, which may be empty once the tutorial has
            // ended.
            if (!TutorManager::instance().isInProgress()) return;
            Hand(session).tap(*pixel);
            session.wait(0.3);
        }
    };
}

Step readStory(Words& words) {
    // The word counts only in front of the numbers; after it, everything left is read as a number.
    const Eager eager = words.take("eager") ? Eager::yes : Eager::no;
    std::vector<int> tasks;
    while (!words.empty())
        tasks.push_back(static_cast<int>(words.number()));
    return [tasks, eager](PlaySession& session) {
        session.waitForEstate();
        playStory(session, tasks, eager);
    };
}

// What he earns is a matter of the orders that come, so half or twice as much will do.
void expectAbout(std::string_view what, double expected, double earned) {
    // Both bounds still pass: with 100 expected, 50 and 200 are fine, 49 and 201 fail.
    if (earned < expected / 2 || earned > expected * 2)
        throw StepFailed(fmt::format("{} is {:.0f}, not about {:.0f}", what, earned, expected));
}

Step readEarn(Words& words) {
    std::vector<double> numbers;
    while (!words.empty())
        numbers.push_back(words.number());
    return [numbers](PlaySession& session) {
        session.waitForEstate();
        const Earnings earned = liveOnOrders(session, numbers.at(0));
        // Printed before anything is compared, so the figures can be seen even when the step
        // fails.
        fmt::print("{} experience, and goods for {:.0f} coins\n", earned.experience, earned.worth);
        // The order is minutes, experience, coins. With fewer than three numbers nothing is
        // compared, so experience alone isn't checked either.
        if (numbers.size() < 3) return;
        expectAbout("his experience", numbers[1], static_cast<double>(earned.experience));
        expectAbout("the worth of his goods", numbers[2], earned.worth);
    };
}

Step readWander(Words& words) {
    // Taken ahead of the capture below, so that the first number is the count of moves and the
    // second the seed.
    const auto moves = static_cast<int>(words.number());
    return [moves, seed = static_cast<unsigned>(words.number())](PlaySession& session) {
        wander(session, moves, seed);
    };
}

}  // namespace

std::span<const Verb> handVerbs() {
    // Static, so that the returned span outlives the call. std::mem_fn makes a method of Hand
    // something that byHand() can call with a hand.
    static constexpr Verb verbs[] = {
        {"tap PLACE", "once nothing covers it; the camera goes to an object", readTap},
        {"hold PLACE SECONDS", "a long tap", readHold},
        {"point PLACE", "moves the pointer there", readPoint},
        {"down", "presses where the pointer is", [](Words&) { return byHand(std::mem_fn(&Hand::press)); }},
        {"up", "lets go", [](Words&) { return byHand(std::mem_fn(&Hand::release)); }},
        {"drag PLACE PLACE...", "a list, the map, a tool over beds; also: drag PLACE by X Y", readDrag},
        {"wheel STEPS [PLACE]", "up is positive", readWheel},
        {"type TEXT", "into the field that was tapped", readType},
        {"fill PLACE TEXT", "taps a field, empties it and types", readFill},
        {"key NAME", "escape, enter, tab, backspace, delete, left, right, up, down, home, end", readKey},
        {"help", "taps the first \"Show me\" of the first task in the task book",
         [](Words&) -> Step { return askForHelp; }},
        {"claim", "completes a task that is ready, by the task book",
         [](Words&) -> Step { return claimTask; }},
        {"obey N", "taps N times where a tutorial points, or until it is over", readObey},
        {"story [eager] N...", "plays on until these tasks are done, and leaves all others alone", readStory},
        {"earn MINUTES [EXP COINS]", "lives on his orders so long; what that and his goods are worth, about",
         readEarn},
        {"wander N SEED", "N random taps, sweeps, waits and jumps of the clock", readWander},
    };
    return verbs;
}

}  // namespace wrenholt

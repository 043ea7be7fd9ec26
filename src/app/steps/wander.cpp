/*
 * Makes a number of random moves in the running game. For each move one draw picks the kind, and
 * the move then acts through the hand, the clock or the view, mostly after telling the session's
 * warnings what it is. All chance comes from one seeded generator, so a draw that is added,
 * dropped or reordered changes every later move of a seed. When the game ends on the way, it is
 * restarted and the moves go on.
 */
#include "app/steps/wander.h"

#include <random>

#include "app/steps/estate_sight.h"
#include "app/steps/hand.h"
#include "app/steps/seen.h"
#include "app/steps/session.h"
#include "objects/model/object_base.h"
#include "tessel/base/clock.h"
#include "tessel/platform/screen.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

class Wanderer {
public:
    Wanderer(PlaySession& session, unsigned seed) : session_(session), random_(seed) {}

    void move() {
        number_++;
        // Of 100 draws, 5 jump the clock, 7 wait, 3 turn the wheel, 4 press escape, 3 travel and
        // 78 touch. Without an active window the draws 15 to 18 fall through to travel(), which
        // then has 7.
        const int luck = below(100);
        if (luck < 5) {
            // Half of the jumps stay under five minutes, the others under eight hours.
            const int seconds = below(2) ? below(300) : below(8 * 3600);
            announce(fmt::format("clock +{}", seconds));
            Clock::instance().jump(seconds);
        } else if (luck < 12) {
            announce("wait");
            session_.wait(1 + below(3));
        } else if (luck < 15) {
            announce("wheel");
            hand_.point(anyPixel());
            hand_.wheel(below(2) ? 1 : -1);
        } else if (luck < 19 && WindowsManager::exists() && WindowsManager::instance().activeWindow()) {
            announce("key escape");
            hand_.type({.key = Key::escape});
        } else if (luck < 22) {
            travel();
        } else {
            touch(luck);
        }
        session_.wait(below(5) * 0.1);
    }

private:
    struct Target {
        std::string name;
        Vec2 pixel;
    };

    // Not by the library's distributions, which differ from one to another.
    int below(size_t end) { return static_cast<int>(random_() % end); }
    // Braces evaluate from left to right, so x is drawn before y. Parentheses would leave the
    // order open, and one seed could give different pixels.
    Vec2 anyPixel() { return Vec2{below(Screen::instance().width()), below(Screen::instance().height())}; }
    void announce(const std::string& what) {
        session_.warnings.setWhere(fmt::format("{}, move {} ({})", where_, number_, what));
    }

    // What has just come up is likelier than what is always there.
    Target anyTarget() {
        const std::vector<Object*> buttons = tappableButtons();
        std::vector<Object*> fresh = buttons;
        std::erase_if(fresh, [this](Object* button) { return std::ranges::count(known_, button) > 0; });
        // Remembered before the choice, so a button is fresh for one look only, whether it gets
        // touched or not.
        known_.assign(buttons.begin(), buttons.end());
        // With fresh buttons about, 3 looks in 4 take one of them. Of the other looks, 1 in 4 goes
        // to any button and the rest to objects, or to buttons again if there are no objects.
        const bool takesFresh = !fresh.empty() && below(4) > 0;
        const std::vector<ObjectBase*> objects =
            takesFresh || below(4) == 0 ? std::vector<ObjectBase*>() : tappableObjects(16);
        if (!objects.empty()) {
            const ObjectBase& object = *objects[below(objects.size())];
            return {fmt::format("{}#{}", object.itemName(), object.objectDBID()), *tapPixelOf(object)};
        }
        const std::vector<Object*>& choice = takesFresh ? fresh : buttons;
        // Has to catch an empty choice before the last draw, because below(0) would divide by
        // zero.
        if (choice.empty() || below(10) == 0) return {"anywhere", anyPixel()};
        const Object& button = *choice[below(choice.size())];
        return {pathOf(button), *tapPixelOf(button)};
    }

    // Only a luck of 22 or more gets here: 22 to 34 drag, 35 to 39 hold, and the other 60 tap.
    void touch(int luck) {
        const Target target = anyTarget();
        if (luck < 35) {
            announce("drag " + target.name);
            // The first look has made the present buttons known, so these two points are drawn
            // without a preference for fresh ones.
            hand_.drag(std::array{target.pixel, anyTarget().pixel, anyTarget().pixel});
        } else if (luck < 40) {
            announce("hold " + target.name);
            hand_.tap(target.pixel, 1.5);
        } else {
            announce("tap " + target.name);
            hand_.tap(target.pixel);
        }
    }

    // Each kind is as likely as any other, or he would only ever see trees.
    void travel() {
        std::map<std::string, ObjectBase*> kinds;
        // emplace() keeps the first object of a name and ignores later ones, so forty trees and
        // one well are two kinds with equal chances.
        for (ObjectBase* object : objectsByDistance())
            if (object->isInField()) kinds.emplace(object->itemName(), object);
        if (kinds.empty()) return;
        const auto& [name, object] = *std::next(kinds.begin(), below(kinds.size()));
        announce("look at " + name);
        lookAt(*object);
    }

    // Declared first, since hand_ and where_ are initialized from it, and members are initialized
    // in the order of their declaration.
    PlaySession& session_;
    Hand hand_{session_};
    std::mt19937 random_;
    // Kept from before the first announce(), which overwrites it in the session; otherwise each
    // move would be appended to the one before.
    const std::string where_ = session_.warnings.where();
    int number_ = 0;
    std::vector<Handle<Object>> known_;  // the buttons of the last look
};

}  // namespace

void wander(PlaySession& session, int moves, unsigned seed) {
    Wanderer wanderer(session, seed);
    for (int move = 0; move < moves; move++) {
        try {
            wanderer.move();
        } catch (const GameEnded&) {
            // The same wanderer goes on with its generator and count, and the move that ended the
            // game is not repeated. Other exceptions end the wandering.
            session.restart();
        }
    }
}

}  // namespace wrenholt

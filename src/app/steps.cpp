/*
 * Turns a script into a list of closures and plays them against the running engine. The
 * constructor reads the whole file first, so a bad line throws before anything is done. Then
 * frame() runs at each frameBegins and asks the current step until it returns true. A step keeps
 * its progress in its own captured variables, so its closure serves for one run. The engine quits
 * after the last step, or when one outlasts its patience, which also sets failed_.
 */
#include "app/steps.h"

#include <cstdio>
#include <sstream>

#include "app/seen.h"
#include "core/startup/game_context.h"
#include "economy/shop/game_shop_manager.h"
#include "tessel/assets/png_file.h"
#include "tessel/base/errors.h"
#include "tessel/data/numbers.h"
#include "tessel/engine.h"
#include "tessel/scene/camera.h"
#include "tessel/storage/files.h"

namespace wrenholt {

using namespace tessel;

namespace {

// It holds for waiting steps too: a "wait 30" would fail after 20 seconds.
constexpr double patience = 20;  // seconds for a step, by the game's clock

// The words of one line, taken one after the other.
class Words {
public:
    // The line is kept whole beside the stream, since refuse() quotes all of it.
    explicit Words(const std::string& line) : line_(line), stream_(line) {}

    std::string word() {
        std::string word;
        if (!(stream_ >> word)) refuse();
        return word;
    }
    float number() {
        const std::optional<float> number = readNumber<float>(word());
        if (!number) refuse();
        return *number;
    }
    // Skips blanks and takes all up to the end of the line, so a name or text may contain spaces.
    // It must therefore be the last thing that a verb reads.
    std::string rest() {
        std::string text;
        std::getline(stream_ >> std::ws, text);
        if (text.empty()) refuse();
        return text;
    }
    [[noreturn]] void refuse() const { throw ArgumentError("Not a step: " + line_); }

private:
    std::string line_;
    std::istringstream stream_;
};

std::function<bool()> once(std::function<void()> act) {
    return [act = std::move(act)] {
        act();
        return true;
    };
}

// What reads as a number is a time, so an object named "5" can't be waited for. A leading "!"
// turns the question round: "!shop" waits until nothing named "shop" is seen.
std::function<bool()> waitFor(const std::string& what) {
    if (std::optional<float> seconds = readNumber<float>(what))
        return [until = std::optional<double>(), seconds = *seconds]() mutable {
            const double now = Clock::instance().seconds();
            // The time runs from the first call, not from the reading, as all lines are read
            // before the first step begins.
            if (!until) until = now + seconds;
            return now >= *until;
        };
    if (what[0] == '!') return [name = what.substr(1)] { return !findSeen(name); };
    return [what] { return findSeen(what) != nullptr; };
}

// The middle of what is there under this name by then, or of the tile "@334,304".
std::optional<Vec2> placeOf(const std::string& name) {
    // Half a tile is added to reach the middle: "@334,304" gives the ground at 334.5, 304.5.
    if (int x, y; std::sscanf(name.c_str(), "@%d,%d", &x, &y) == 2)
        return Vec2(Camera::main()->worldToScreen({x + 0.5f, 0, y + 0.5f}));
    const Object* object = findSeen(name);
    return object ? middleOf(*object) : std::nullopt;
}

// Steps count from the upper left, as pictures do.
Vec2 fromTop(float x, float y) {
    // The engine counts y from below: on a screen 1080 high, 20 from the top becomes 1060.
    return {x, Screen::instance().height() - y};
}

void print(const std::string& name) {
    const Object* object = findSeen(name);
    std::printf("%s: %s\n", name.c_str(), object ? describe(*object).c_str() : "isn't there");
    std::fflush(stdout);
}

// As the shop's button would.
std::function<bool()> buy(const std::string& itemName) {
    // Without a 3D world or such an item the step stays open and asks again in the next frame. It
    // is done once buy() has been called, whatever came of it.
    return [itemName] {
        ShopItem* item =
            GameContext::world3D ? GameShopManager::instance().getShopItemByName(itemName) : nullptr;
        if (item) item->buy();
        return item != nullptr;
    };
}

std::function<bool()> takePicture(const std::string& file) {
    struct Shot : Trackable {
        bool taken = false;
    };
    // The first call only signs up for frameDrawn. The file is written when that fires, and a
    // later call finds taken set and ends the step.
    return [file, shot = std::shared_ptr<Shot>()]() mutable {
        if (!shot) {
            shot = std::make_shared<Shot>();
            Engine::instance().frameDrawn.addOnce(shot.get(), [file, shot = shot.get()] {
                writePng(file, Screen::instance().picture());
                shot->taken = true;
            });
        }
        return shot->taken;
    };
}

}  // namespace

// Skips blank lines and those with "#" in the very first column; after a space the "#" would be
// read as a verb and refused.
Steps::Steps(const std::filesystem::path& file) {
    const std::optional<std::string> content = readFile(file);
    if (!content) throw ArgumentError("Can't read the steps in " + file.string());
    std::istringstream lines(*content);
    for (std::string line; std::getline(lines, line);)
        if (line.find_first_not_of(" \t\r") != std::string::npos && line[0] != '#')
            lines_.push_back({line, read(line)});
    // Comes last, so that a line that throws leaves no handler signed up.
    Engine::instance().frameBegins.add(this, &Steps::frame);
}

// Takes all arguments at once, so a missing one is refused here and not in the middle of the play.
// The closures must hold copies, because words ends with this call.
Steps::Step Steps::read(const std::string& line) {
    Words words(line);
    const std::string verb = words.word();
    // A pixel, or the middle of something with a name.
    const auto place = [&words]() -> Place {
        const std::string first = words.rest();
        std::istringstream numbers(first);
        float x, y;
        // Two numbers become a pixel while the file is read; a name is looked up only when the
        // step runs, as its object may not exist yet.
        if (numbers >> x >> y) return [point = fromTop(x, y)] { return point; };
        return [first] { return placeOf(first); };
    };

    if (verb == "wait") return waitFor(words.rest());
    if (verb == "tap") return press(place(), {}, 0);
    if (verb == "hold") {
        // A single word, unlike the name for "tap", because the seconds follow it.
        const std::string name = words.word();
        return press([name] { return placeOf(name); }, {}, words.number());
    }
    if (verb == "point") return point(place());
    if (verb == "down") return once([] { Input::instance().feedButton(true); });
    if (verb == "up") return once([] { Input::instance().feedButton(false); });
    if (verb == "drag") {
        // Braces keep the order of reading.
        const Vec2 from{words.number(), words.number()}, to{words.number(), words.number()};
        return press([from] { return fromTop(from.x, from.y); }, [to] { return fromTop(to.x, to.y); }, 0.4);
    }
    if (verb == "wheel") return once([steps = words.number()] { Input::instance().feedWheel(steps); });
    if (verb == "type") return once([text = words.rest()] { Input::instance().feedTyped({.text = text}); });
    if (verb == "buy") return buy(words.rest());
    if (verb == "clock") return once([seconds = words.number()] { Clock::instance().jump(seconds); });
    if (verb == "print") return once([name = words.rest()] { print(name); });
    if (verb == "shot") return takePicture(words.rest());
    if (verb == "quit") return once([] { Engine::instance().quit(); });
    words.refuse();
}

// Without a pixel it returns false and so tries again in the next frame.
Steps::Step Steps::point(Place to) {
    return [=] {
        const std::optional<Vec2> pixel = to();
        if (pixel) Input::instance().feedPointer(*pixel);
        return pixel.has_value();
    };
}

// Presses at one place and lets go at the other, or at the same one.
Steps::Step Steps::press(Place from, Place to, double seconds) {
    // The first call that finds the place presses the button, and a later one lets go. Even with
    // no seconds to hold, the two fall into different frames.
    return [=, start = std::optional<Vec2>(), began = 0.0]() mutable {
        Input& input = Input::instance();
        const double now = Clock::instance().seconds();
        if (!start) {
            start = from();
            if (!start) return false;
            began = now;
            input.feedPointer(*start);
            input.feedButton(true);
            return false;
        }
        // With 0.4 seconds, 0.1 after the press gives 0.25, so a drag from x 100 to 300 is at 150.
        // Zero seconds count as finished, which also avoids the division.
        const float share = seconds > 0 ? std::min(1.0, (now - began) / seconds) : 1;
        // The result of to() isn't checked, so whoever passes one must make sure that it gives a
        // place every time.
        if (to) input.feedPointer(glm::mix(*start, *to(), share));
        if (share < 1) return false;
        input.feedButton(false);
        return true;
    };
}

// Completes at most one step a frame. After the last one the loop ends and the engine quits in the
// same frame, as it does at once for a file without steps.
void Steps::frame() {
    const double now = Clock::instance().seconds();
    while (current_ < lines_.size()) {
        if (!lines_[current_].step()) {
            // Asked only after the step has said no, so a step that succeeds late still counts as
            // done.
            if (now - started_ > patience) fail();
            return;
        }
        current_++;
        started_ = now;
        // What was done must have its frame before the next step looks at it.
        if (current_ < lines_.size()) return;
    }
    Engine::instance().quit();
}

void Steps::fail() {
    std::fprintf(stderr, "This step could not be done in %g seconds: %s\n", patience,
                 lines_[current_].text.c_str());
    failed_ = true;
    Engine::instance().quit();
}

}  // namespace wrenholt

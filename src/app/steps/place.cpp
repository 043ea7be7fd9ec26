/*
 * Turns a written place into interface objects, a model on the estate or a pixel, with a fresh
 * search on every call. The text is split at its slashes: the first part is matched against the
 * whole interface, and each further part below what the one before it found. An arrow is asked
 * first, and the pixel queries fall back from the interface to the estate. The only state besides
 * the text is the pinned arrow, which stands in when the latest arrow can't be used.
 */
#include "app/steps/place.h"

#include <cstdio>

#include "app/steps/estate_sight.h"
#include "app/steps/seen.h"
#include "app/steps/words.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "objects/model/object_base.h"
#include "tessel/data/numbers.h"
#include "tessel/data/unicode.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"
#include "tessel/scene/scene.h"
#include "tessel/ui/image.h"
#include "ui/windows/ui_window.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using namespace tessel;

namespace {

using Objects = std::vector<Object*>;

// Takes "#2" or ":2" off the end of a name.
std::optional<int> takeNumber(std::string_view& name, char sign) {
    // The name is cut only if a number follows the last sign, so a name that merely contains the
    // sign stays whole.
    const size_t place = name.rfind(sign);
    const auto number = place == name.npos ? std::nullopt : readNumber<int>(name.substr(place + 1));
    if (number) name = name.substr(0, place);
    return number;
}

// Slashes within quotes don't split: "a/b"/Title gives "a/b" and Title. The loop runs one past the
// end to push the last part, so even an empty path gives one part and front() has something to
// return. The parts are views into the path, which must outlive them.
std::vector<std::string_view> partsOf(std::string_view path) {
    std::vector<std::string_view> parts;
    size_t begin = 0;
    bool isQuoted = false;
    for (size_t i = 0; i <= path.size(); i++) {
        if (i < path.size() && path[i] == '"') isQuoted = !isQuoted;
        if (i < path.size() && (path[i] != '/' || isQuoted)) continue;
        parts.push_back(path.substr(begin, i - begin));
        begin = i + 1;
    }
    return parts;
}

bool isLabel(std::string_view part) {
    return part == "arrow" || part.starts_with('"') || part.find(".png") != part.npos;
}

// A window goes by its name in the catalogue too.
bool goesBy(const Object& object, std::string_view name) {
    // A sprite's name carries no ending, so ".png" is added before the two are compared.
    if (name.ends_with(".png")) {
        const Image* image = object.get<Image>();
        return image && image->sprite() && image->sprite()->name + ".png" == name;
    }
    if (object.name() == name) return true;
    if (!name.ends_with("Window") || !WindowsManager::exists()) return false;
    const UIWindow* window = WindowsManager::instance().getOpenedWindowInstance(name);
    return window && window->windowRoot() && &window->windowRoot()->object() == &object;
}

// The number counts from 1 among the matches in sight, in the order of the list: with three
// matches, #3 gives the last, while #0 and #4 give nothing. It has to come off first, since the
// rest of the part is what is compared.
Objects matching(const Objects& shown, std::string_view part) {
    const std::optional<int> number = takeNumber(part, '#');
    Objects found;
    const auto collect = [&](auto test) {
        for (Object* object : shown)
            if (test(*object) && isInSight(*object)) found.push_back(object);
    };
    if (part.starts_with('"')) {
        const std::string text = lowerCase(unquoted(part));
        collect([&](const Object& object) { return lowerCase(writtenOn(object)) == text; });
        // Texts that merely contain the words count only if none equals them, so "Buy" doesn't
        // also bring "Buy now" where a plain "Buy" is in sight.
        if (found.empty())
            collect(
                [&](const Object& object) { return lowerCase(writtenOn(object)).find(text) != text.npos; });
    } else {
        collect([&](const Object& object) { return goesBy(object, part); });
    }
    if (!number) return found;
    return *number >= 1 && *number <= std::ssize(found) ? Objects{found[*number - 1]} : Objects();
}

// From what the first part has found on.
Objects following(Objects found, const std::vector<std::string_view>& parts) {
    // Part 0 is already found, hence the start at 1. Each round empties the list and refills it
    // from the objects it held. Two of them may lead to the same object, which is then listed
    // twice.
    for (size_t i = 1; i < parts.size(); i++)
        for (Object* around : std::exchange(found, {})) {
            Objects inside = matching(shownBelow(*around), parts[i]);
            // A label seldom holds what is looked for, so the search widens to one parent after
            // the other until something matches. For "Bench"/BuyButton it climbs from the text to
            // the first object around it with such a button below. Other parts are searched only
            // below themselves.
            while (inside.empty() && isLabel(parts[i - 1]) && (around = around->parent()))
                inside = matching(shownBelow(*around), parts[i]);
            found.insert(found.end(), inside.begin(), inside.end());
        }
    return found;
}

Objects shownScene() {
    Objects shown;
    for (const Handle<Object>& root : Scene::instance().roots())
        std::ranges::copy(shownBelow(*root), std::back_inserter(shown));
    return shown;
}

// The name is a copy of the view, so the caller's keeps its endings. Before there is a world no
// name counts as an item.
const ItemMeta* itemOf(std::string_view name) {
    takeNumber(name, '#');
    takeNumber(name, ':');
    return GameContext::world3D ? GameContext::dynamicConfig->getItemMetaByName(name) : nullptr;
}

}  // namespace

Place Place::read(Words& words) {
    // Only a pixel takes two words. It is joined into one text again, which fixedPixel() parses
    // later.
    if (!readNumber<float>(words.peek())) return Place(words.word());
    const Vec2 pixel{words.number(), words.number()};  // braces keep the order of reading
    return Place(fmt::format("{} {}", pixel.x, pixel.y));
}

void Place::pin() {
    // If no usable new arrow has come, arrow() returns the one pinned before, so pinning twice
    // doesn't lose it.
    pinnedArrow_ = arrow();
}

std::optional<PointArrow::Target> Place::arrow() const {
    if (partsOf(text_).front() != "arrow") return {};
    const auto target = PointArrow::latestTarget();
    // With further parts, as in arrow/Title, only an arrow at an interface element will do, as
    // there must be something to search in. Otherwise the pinned one is taken, which may be none.
    return target && (target->element || text_ == "arrow") ? target : pinnedArrow_;
}

Objects Place::allShown() const {
    const std::vector<std::string_view> parts = partsOf(text_);
    // An arrow without an element shows nothing here; object() and fixedPixel() answer for it. If
    // there is no arrow at all, the search goes on for an object with that name.
    if (const auto target = arrow())
        return target->element ? following({&target->element->object()}, parts) : Objects();
    Objects found = following(matching(shownInterface(), parts.front()), parts);
    // The scene is searched only for a single plain name. Items are left to object(), which can
    // choose by distance, state and id.
    if (found.empty() && parts.size() == 1 && !isLabel(text_) && !itemOf(text_))
        return matching(shownScene(), text_);
    // Those of the window on top come first.
    if (const UIWindow* top = WindowsManager::exists() ? WindowsManager::instance().activeWindow() : nullptr)
        std::ranges::stable_partition(
            found, [top](Object* one) { return one->isBelow(top->windowRoot()->object()); });
    return found;
}

Object* Place::shown() const {
    const Objects found = allShown();
    return found.empty() ? nullptr : found.front();
}

ObjectBase* Place::object() const {
    if (const auto target = arrow()) return const_cast<ObjectBase*>(target->object.get());
    const ItemMeta* item = itemOf(text_);
    if (!item) return nullptr;
    std::string_view name = text_;
    // The two run in this order, each shortening the name: garden_bed:2#6 first gives id 6, then
    // state 2, and leaves garden_bed to compare.
    const std::optional<int> id = takeNumber(name, '#'), state = takeNumber(name, ':');
    const auto found = objectsByDistance([&](const ObjectBase& object) {
        return object.itemName() == name && (!id || id == object.objectDBID()) &&
               (!state || state == object.state());
    });
    return found.empty() ? nullptr : found.front();
}

std::optional<Vec2> Place::fixedPixel() const {
    if (const auto target = arrow()) return target->point;
    float x, y;
    // Half a tile is added to reach its middle: @340,289 becomes 340.5 and 289.5 on the ground.
    if (std::sscanf(text_.c_str(), "@%f,%f", &x, &y) == 2)
        return Vec2(Camera::main()->worldToScreen({x + 0.5f, 0, y + 0.5f}));
    // Written pixels count from the top, the screen's from the bottom: at a height of 1080, "960
    // 200" becomes 960, 880.
    if (std::sscanf(text_.c_str(), "%f %f", &x, &y) == 2) return Vec2(x, Screen::instance().size().y - y);
    return {};
}

std::optional<Vec2> Place::tapPixel() const {
    // A fixed pixel is returned without a look at what lies there. Otherwise all matches are tried
    // in turn, so a covered one doesn't hide a second that can be tapped.
    if (const auto pixel = fixedPixel()) return pixel;
    for (const Object* found : allShown())
        if (const auto pixel = tapPixelOf(*found)) return pixel;
    const ObjectBase* standing = object();
    return standing ? tapPixelOf(*standing) : std::nullopt;
}

std::optional<Vec2> Place::pixel() const {
    if (const auto pixel = tapPixel()) return pixel;
    // Once something is shown under the name, its middle is the answer even if that is nothing;
    // the estate is asked only when the interface has no match.
    if (const Object* found = shown()) return middleOf(*found);
    const ObjectBase* standing = object();
    return standing ? std::optional(Vec2(Camera::main()->worldToScreen(standing->center3d()))) : std::nullopt;
}

}  // namespace wrenholt

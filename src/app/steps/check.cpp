/*
 * Measures what the interface shows and logs what a player would find spoilt. checkScreen() goes
 * through the shown objects, tests buttons against the edges of the screen, and has faultOf()
 * judge each text by its layout, its box and its size in pixels. Masks, switched off groups and
 * bubbles excuse what reaches outside. All warnings pass through reportOnce(), which remembers
 * them in the session, so repeated checks don't repeat them.
 */
#include "app/steps/check.h"

#include "app/steps/seen.h"
#include "app/steps/session.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_manager.h"
#include "core/startup/game_context.h"
#include "tessel/platform/screen.h"
#include "tessel/ui/canvas.h"
#include "tessel/ui/text.h"

namespace wrenholt {

using namespace tessel;

namespace {

// In units of the interface, of which the screen is 1080 high.
constexpr float leastLegibleSize = 16;
// Slack for a text in its box: in a width of 100, a text of 101.5 passes and one of 103 is cut
// off.
constexpr float overhang = 2;

// Climbs from the object to the root and stops at the first element that passes. Parents without
// an element are stepped over.
template <class Test>
bool isOrLiesIn(const Object& object, Test test) {
    const Element* element = Element::find(object);
    return (element && test(*element)) || (object.parent() && isOrLiesIn(*object.parent(), test));
}

bool isMasked(const Object& object) {
    return isOrLiesIn(object, [](const Element& element) { return element.mask() != nullptr; });
}

// As the panels that slide away behind a window.
bool isSwitchedOff(const Object& object) {
    return isOrLiesIn(object,
                      [](const Element& element) { return element.group() && !element.group()->blocks(); });
}

// A bubble leaves the screen with its object.
bool hangsOverTheEstate(const Object& object) {
    return isOrLiesIn(object,
                      [](const Element& element) { return element.object().name() == "staticsTooltips"; });
}

bool mayLeaveScreen(const Object& object) {
    return isMasked(object) || isSwitchedOff(object) || hangsOverTheEstate(object);
}

// One edge beyond the margin is enough: with a width of 1920 and 4 allowed, a box that ends at
// 1925 leaves.
bool leavesScreen(const Box& pixels, const Vec2& allowed) {
    return glm::any(glm::lessThan(Vec2(pixels.min), -allowed)) ||
           glm::any(glm::greaterThan(Vec2(pixels.max), Screen::instance().size() + allowed));
}

// Lines are placed from the upper left corner, but the element's own points from its middle: at
// 200 x 40 that corner is (-100, 20).
Box pixelsOfLetters(const Text& text, const Element& element) {
    const Vec2 corner = element.size() * Vec2(-0.5f, 0.5f);
    Box pixels;
    for (const TextLine& line : text.layout().lines())
        for (const Vec2& point : {line.rect.position, line.rect.end()})
            pixels.add(element.toWorld(Vec3(corner + point, 0)));
    return pixels;
}

// When a line ends at the very index where the next begins, no space was dropped between them.
// "Harvest" split into 0 to 4 and 4 to 7 is broken; a line ending at 7 before one beginning at 8
// isn't.
bool breaksAWord(const TextLayout& layout) {
    const auto isInWord = [](const TextLine& line, const TextLine& next) {
        return !line.endsParagraph && line.end == next.begin;
    };
    return std::ranges::adjacent_find(layout.lines(), isInWord) != layout.lines().end();
}

// Looks at the first brace only, and wants a digit right behind it, as in "{0} coins".
bool hasPlaceholder(std::string_view text) {
    const size_t brace = text.find('{');
    return brace != text.npos && brace + 1 < text.size() && text[brace + 1] >= '0' && text[brace + 1] <= '9';
}

// Empty if it has none.
std::string faultOf(const Text& text) {
    // Gives the end of a sentence for the first fault found, so the order of the tests decides
    // which one is told. The object must have an Element, which checkScreen() makes sure of.
    const Object& object = text.object();
    const Element& element = *Element::find(object);
    const TextLayout& layout = text.layout();
    const Vec2 box = element.size(), needed = layout.size();
    // At a font size of 20, a height up to 38 counts as one line and isn't held against the box.
    const bool hasLines = needed.y > layout.fontSize() * 1.9f;  // many boxes are lower than their one line
    const bool isTooWide = box.x > 0 && needed.x > box.x + overhang;
    const bool isTooHigh = box.y > 0 && hasLines && needed.y > box.y + overhang;
    if (hasPlaceholder(text.text())) return "isn't filled in";
    if (text.view()) return {};  // it moves in its field while it is typed
    if (isTooWide || isTooHigh)
        return fmt::format("is cut off: it needs {:.0f} x {:.0f} and has {:.0f} x {:.0f}", needed.x, needed.y,
                           box.x, box.y);
    if (breaksAWord(layout)) return "is broken in a word";

    // Two points one font size apart show how large the letters come out after all scaling. 30
    // pixels at a scale factor of 2 are 15 units, which is too small.
    const float pixels = glm::distance(element.toWorld(Vec3(0)), element.toWorld({0, layout.fontSize(), 0}));
    const float size = pixels / Canvas::main()->scaleFactor();
    if (size > 0 && size < leastLegibleSize - 0.1f) return fmt::format("is too small to read: {:.0f}", size);
    if (!mayLeaveScreen(object) && leavesScreen(pixelsOfLetters(text, element), Vec2(4)))
        return "is cut off by the screen";
    return {};
}

// A tenth of it may be: pictures have empty margins. Shadows are larger than the screen.
bool isButtonOutside(const Object& object) {
    if (!isButton(object) || mayLeaveScreen(object)) return false;
    const Box pixels = pixelsOf(object);
    const Vec2 size(pixels.size());
    // The margin goes by the button's own size: one 200 pixels wide may reach out by 20.
    return glm::all(glm::lessThan(size, Screen::instance().size())) && leavesScreen(pixels, size / 10.0f);
}

void reportOnce(PlaySession& session, const std::string& fault) {
    if (session.reported.insert(fault).second) logWarning("{}", fault);
}

}  // namespace

void checkScreen(PlaySession& session) {
    for (const Object* object : shownInterface()) {
        if (!Element::find(*object)) continue;
        if (isButtonOutside(*object))
            reportOnce(session, fmt::format("The button {} is outside the screen", pathOf(*object)));
        const std::string written = writtenOn(*object);
        // Masked text is passed over only while it is out of sight; what shows in the mask is
        // judged like the rest.
        if (written.empty() || (isMasked(*object) && !isInSight(*object))) continue;
        if (const std::string fault = faultOf(*object->get<Text>()); !fault.empty())
            reportOnce(session, fmt::format("The text \"{}\" of {} {}", written, pathOf(*object), fault));
    }
    checkLookUps(session);
}

// Does nothing until there is a resource manager; the texts are taken to exist by then.
void checkLookUps(PlaySession& session) {
    if (!GameContext::resourceManager) return;
    for (const std::string& key : GameContext::text->missingKeys())
        reportOnce(session, "There is no text for " + key);
    for (const std::string& url : GameContext::resourceManager->failedUrls())
        reportOnce(session, "This failed to load: " + url);
}

}  // namespace wrenholt

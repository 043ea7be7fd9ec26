/*
 * Finds out what is shown, where it lies in pixels and whether a tap gets there. Being shown and
 * being in sight are separate: the lists leave out what is hidden, while clipping by screen and
 * masks is a second test that callers add. Taps are judged by asking the canvas what it hits at a
 * few pixels and climbing from there to the object that receives the pointer. Objects without an
 * element, such as models, are placed through the camera instead.
 */
#include "app/steps/seen.h"

#include "display/objects/ijx_object.h"
#include "tessel/font/markup.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"
#include "tessel/scene/renderer.h"
#include "tessel/ui/canvas.h"
#include "tessel/ui/pointer.h"
#include "tessel/ui/text.h"

namespace wrenholt {

using namespace tessel;

namespace {

void collectShown(Object& object, std::vector<Object*>& shown) {
    const Element* element = Element::find(object);
    // A hidden or fully faded object takes all below it along, so its children aren't visited.
    if (!object.activeInTree() || (element && element->group() && element->group()->alpha() <= 0)) return;
    shown.push_back(&object);
    for (size_t i = 0; i < object.childCount(); i++)
        collectShown(object.child(i), shown);
}

// What the screen and the masks around it leave of an element.
Box pixelsInSight(const Object& object) {
    Box box = pixelsOf(object);
    // Cutting with something that doesn't overlap leaves the minimum above the maximum: 100 to 200
    // cut by 250 to 300 gives 250 to 200, a size of -50. isInSight() relies on that sign.
    const auto cut = [&box](const Box& to) { box = {glm::max(box.min, to.min), glm::min(box.max, to.max)}; };
    cut(boxAround({Vec2(0), Screen::instance().size()}));
    for (const Object* above = object.parent(); above; above = above->parent())
        if (const Element* element = Element::find(*above); element && element->mask()) cut(pixelsOf(*above));
    return box;
}

// The object itself counts if it has a receiver. Null goes in and out, so a pixel that hits
// nothing needs no test of its own.
const Object* receiverOf(const Object* object) {
    while (object && !object->get<PointerReceiver>())
        object = object->parent();
    return object;
}

// The middle first. A shadow is only free near its edges.
template <class Test>
std::optional<Vec2> pixelWhere(const Object& object, Test reaches) {
    if (!isInSight(object)) return {};
    const Box box = pixelsInSight(object);
    // Tries up to sixteen pixels of the visible part, row by row, and takes the first that passes.
    // In a box from 100 to 300 the columns are 200, 150, 250 and 104.
    for (const float y : {0.5f, 0.25f, 0.75f, 0.02f})
        for (const float x : {0.5f, 0.25f, 0.75f, 0.02f}) {
            const Vec2 pixel = Vec2(box.min) + Vec2(box.size()) * Vec2(x, y);
            if (reaches(Canvas::main()->hit(pixel))) return pixel;
        }
    return {};
}

}  // namespace

std::vector<Object*> shownBelow(Object& object) {
    std::vector<Object*> shown;
    collectShown(object, shown);
    return shown;
}

std::vector<Object*> shownInterface() {
    return shownBelow(Canvas::main()->object());
}

// The object must have an element. All four corners are turned into world coordinates, so a
// rotated element gets the upright box around it.
Box pixelsOf(const Object& object) {
    const Element& element = *Element::find(object);
    Box box;
    for (const Vec2& corner : {Vec2(-1, -1), Vec2(-1, 1), Vec2(1, -1), Vec2(1, 1)})
        box.add(Vec3(Vec2(element.toWorld(Vec3(corner * element.size() / 2.0f, 0))), 0));
    return box;
}

bool isInSight(const Object& object) {
    // What has no element isn't clipped at all, so models in the scene pass. A size of zero passes
    // as well; only a negative one means that nothing is left.
    if (!Element::find(object)) return true;
    const Vec3 size = pixelsInSight(object).size();
    return size.x >= 0 && size.y >= 0;
}

std::optional<Vec2> middleOf(const Object& object) {
    if (Element::find(object))
        return isInSight(object) ? std::optional(Vec2(pixelsInSight(object).center())) : std::nullopt;
    // A model's box is that of all renderers below it. Without a renderer or a camera there is no
    // middle, and one that falls outside the screen is dropped.
    Box box;
    for (const Renderer* renderer : object.getAllBelow<Renderer>())
        box.add(renderer->worldBox());
    if (box.empty() || !Camera::main()) return {};
    const Vec2 middle(Camera::main()->worldToScreen(box.center()));
    return Rect{Vec2(0), Screen::instance().size()}.contains(middle) ? std::optional(middle) : std::nullopt;
}

// A receiver alone isn't enough for an IJXObject that isn't Selectable: it must also accept the
// mouse and have a handler for a click or a press.
bool isButton(const Object& object) {
    if (!object.get<PointerReceiver>()) return false;
    const IJXObject* view = object.get<IJXObject>();
    if (!view || object.get<Selectable>()) return true;
    return view->mouseEnabled() && !(view->onMouseClick.empty() && view->onMouseDown.empty());
}

std::optional<Vec2> tapPixelOf(const Object& object) {
    if (!Element::find(object)) return middleOf(object);
    const Object* receiver = receiverOf(&object);
    // A receiver first looks for a pixel that is its own. On a card with a button in the middle,
    // the looser test below would accept the middle, and the tap would go to the button instead of
    // the card.
    if (receiver && receiver == &object)
        if (const auto own =
                pixelWhere(object, [&](const Object* hit) { return receiverOf(hit) == receiver; }))
            return own;
    return pixelWhere(object, [&](const Object* hit) {
        return hit && (hit->isBelow(object) || (receiver && receiverOf(hit) == receiver));
    });
}

std::vector<Object*> tappableButtons() {
    std::vector<Object*> buttons = shownInterface();
    std::erase_if(buttons, [](const Object* object) {
        // Stricter than tapPixelOf(): the hit must lead to this very object, not to a button
        // inside it.
        return !isButton(*object) ||
               !pixelWhere(*object, [object](const Object* hit) { return receiverOf(hit) == object; });
    });
    return buttons;
}

std::string writtenOn(const Object& object) {
    const Element* element = Element::find(object);
    const auto* text = element ? dynamic_cast<const Text*>(element->graphic()) : nullptr;
    if (!text) return {};
    std::string line = text->style().markup ? "" : text->text();
    // With markup only the parts between the marks are joined, so <b>Who</b> reads as Who.
    if (text->style().markup)
        for (const MarkedPart& part : readMarkup(text->text()))
            line += text->text().substr(part.begin, part.end - part.begin);
    std::ranges::replace(line, '\n', ' ');
    return line;
}

std::string textsOn(Object& object) {
    std::string line;
    for (const Object* part : shownBelow(object))
        if (const std::string text = writtenOn(*part); !text.empty() && isInSight(*part))
            line += (line.empty() ? "" : " | ") + text;
    return line;
}

std::string pathOf(const Object& object) {
    std::string path = object.name();
    const Object* above = object.parent();
    // At most three names, and the root is left out: D in Root/A/B/C/D gives B/C/D, while A gives
    // just A.
    for (int names = 1; above && above->parent() && names < 3; above = above->parent(), names++)
        path = above->name() + "/" + path;
    return path;
}

}  // namespace wrenholt

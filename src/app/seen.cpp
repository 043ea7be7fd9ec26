/*
 * Finds objects by name as a player would see them, and tells where they are and what they say.
 * findSeen walks down from the scene's roots, depth first, and passes over what is inactive or
 * faded out; middleOf and describe then work on an object that was found.
 */
#include "app/seen.h"

#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"
#include "tessel/scene/renderer.h"
#include "tessel/scene/scene.h"
#include "tessel/ui/text.h"

namespace wrenholt {

using namespace tessel;

namespace {

// Faded out by itself or by anything around it.
bool faded(const Object& object) {
    const Group* group = object.get<Group>();
    return (group && group->alpha() <= 0) || (object.parent() && faded(*object.parent()));
}

Object* findSeenBelow(const Object& object, std::string_view name);

Object* findSeenIn(Object& object, std::string_view name) {
    // Cuts off the whole branch, so nothing below an inactive object is found.
    if (!object.activeInTree()) return nullptr;
    // A faded match doesn't end the search: a later object of the same name may still be seen.
    return object.name() == name && !faded(object) ? &object : findSeenBelow(object, name);
}

Object* findSeenBelow(const Object& object, std::string_view name) {
    for (size_t i = 0; i < object.childCount(); i++)
        if (Object* found = findSeenIn(object.child(i), name)) return found;
    return nullptr;
}

Box worldBoxOf(const Object& object) {
    Box box;
    for (const Renderer* renderer : object.getAllBelow<Renderer>())
        box.add(renderer->worldBox());
    return box;
}

}  // namespace

Object* findSeen(std::string_view name) {
    for (const Handle<Object>& root : Scene::instance().roots())
        if (Object* found = findSeenIn(*root, name)) return found;
    return nullptr;
}

std::optional<Vec2> middleOf(const Object& object) {
    std::optional<Vec2> middle;
    const Box box = worldBoxOf(object);
    // An element's world centre is taken as a place on the screen as it is; other objects need the
    // camera to get from the world to the screen.
    if (const Element* element = object.get<Element>())
        middle = Vec2(element->worldCenter());
    else if (!box.empty() && Camera::main())
        middle = Vec2(Camera::main()->worldToScreen(box.center()));
    const Rect window{Vec2(0), Screen::instance().size()};
    // Without a middle, or with one outside the window, there is no place to give.
    return middle && window.contains(*middle) ? middle : std::nullopt;
}

std::string describe(const Object& object) {
    std::string line;
    for (const Text* text : object.getAllBelow<Text>()) {
        if (text->text().empty() || !text->activeInTree() || faded(text->object())) continue;
        line += (line.empty() ? "" : " | ") + text->text();
    }
    // Keeps the description on one line, such as "Shop | Buy". Without visible text an element
    // gives its size, like "120 x 40", and other objects their position.
    std::ranges::replace(line, '\n', ' ');
    if (!line.empty()) return line;
    if (const Element* element = object.get<Element>())
        return fmt::format("{:g} x {:g}", element->width(), element->height());
    const Vec3 place = object.transform().worldPosition();
    return fmt::format("at {:g}, {:g}, {:g}", place.x, place.y, place.z);
}

}  // namespace wrenholt

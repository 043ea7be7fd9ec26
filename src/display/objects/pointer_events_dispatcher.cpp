/*
 * Passes on what the pointer and the wheel do to a scene object, as events of the display object
 * that sits on the same one and must be there. Nothing is raised while mouseEnabled() is off, and
 * the effects outside the object, on a press or a click, depend on it too. For presses, releases
 * and clicks the point is first brought into the object's own space.
 */
#include "display/objects/pointer_events_dispatcher.h"

#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "display/objects/ijx_object.h"
#include "ui/popups/popups_controller.h"

namespace wrenholt {
namespace {

using Touched = IJXObject::PointerEvent<IJXObject&, float, float>;
using Hovered = IJXObject::PointerEvent<IJXObject&>;

void raise(const tessel::Component& dispatcher, Hovered IJXObject::*event) {
    auto& view = *dispatcher.object().get<IJXObject>();
    if (view.mouseEnabled()) (view.*event).raise(view);
}

void raise(const tessel::Component& dispatcher, Touched IJXObject::*event, const Vec2& pointer) {
    auto& view = *dispatcher.object().get<IJXObject>();
    const Vec3 point = view.globalToLocal(Vec3(pointer, 0));
    if (view.mouseEnabled()) (view.*event).raise(view, point.x, point.y);
}

}  // namespace

void PointerEventsDispatcher::pointerEntered(const Vec2&) {
    raise(*this, &IJXObject::onMouseOver);
}
void PointerEventsDispatcher::pointerExited(const Vec2&) {
    raise(*this, &IJXObject::onMouseOut);
}

void PointerEventsDispatcher::pointerPressed(const Vec2& pointer) {
    const auto& view = *object().get<IJXObject>();
    // Read before the handlers run: one of them may unsubscribe or switch the pointer off, and the
    // press was heard all the same.
    const bool heard = view.mouseEnabled() && !view.onMouseDown.empty();
    raise(*this, &IJXObject::onMouseDown, pointer);
    if (heard) GameContext::eventManager->onUiSceneDown.raise();
}

void PointerEventsDispatcher::pointerReleased(const Vec2& pointer) {
    raise(*this, &IJXObject::onMouseUp, pointer);
}

void PointerEventsDispatcher::pointerClicked(const Vec2& pointer) {
    const auto& view = *object().get<IJXObject>();
    // Comes before the click handlers, so that a popup opened by one of them isn't hidden by the
    // same click.
    if (view.mouseEnabled()) PopupsController::hideActive(&view);
    raise(*this, &IJXObject::onMouseClick, pointer);
}

void ScrollEventDispatcher::wheelTurned(float steps, const Vec2&) {
    auto& view = *object().get<IJXObject>();
    if (view.mouseEnabled()) view.onScroll.raise(steps);
}

}  // namespace wrenholt

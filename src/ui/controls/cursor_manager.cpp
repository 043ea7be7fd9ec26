/*
 * Keeps a container at the pointer's place and shows the action picture inside it, so that
 * following the pointer and choosing the picture stay apart.
 */
#include "ui/controls/cursor_manager.h"

#include "core/startup/game_context.h"
#include "display/objects/tessel_ui_jx_object.h"
#include "tessel/platform/input.h"
#include "ui/controls/predefined_action_cursors.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

CursorManager::CursorManager() : actionCursorContainer_(IJXObject::make<TesselUIJXObject>("action_cursor")) {
    UIContext::instance().staticsGui->addChild(actionCursorContainer_);
    GameContext::framesListener->add(this, &CursorManager::onMouseMove);
    onMouseMove();
}

void CursorManager::setActionCursor(std::string_view type, const Vec2& offset) {
    if (type.empty()) return cursorImage_.clear();
    cursorImage_.show(PredefinedActionCursors::getFullUrl(type), actionCursorContainer_,
                      {CURSOR_WIDTH, CURSOR_HEIGHT});
    // The offset is set within the container, so it holds while that follows the pointer. show()
    // has to come first, as it makes the view.
    cursorImage_.view()->setPosition(Vec3(offset, 0));
}

void CursorManager::onMouseMove() {
    const Vec3 pointer(tessel::Input::instance().pointer(), 0);
    actionCursorContainer_->setPosition(actionCursorContainer_->parent()->globalToLocal(pointer));
}

}  // namespace wrenholt

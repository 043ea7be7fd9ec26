// The small picture that goes with the pointer while the player has a tool or a ball in his hand. It never
// comes between the pointer and what it points at.
//
//     CursorManager::instance().setActionCursor(PredefinedActionCursors::SICKLE);
#pragma once

#include <string_view>

#include "core/startup/singleton.h"
#include "ui/controls/image_item.h"

namespace wrenholt {

class CursorManager : public Singleton<CursorManager>, public tessel::Trackable {
public:
    static constexpr float CURSOR_WIDTH = 50, CURSOR_HEIGHT = 50;

    CursorManager();

    // In place of the one that there is; an empty name removes that. The offset counts to the right and up.
    void setActionCursor(std::string_view type, const Vec2& offset = Vec2(0));

private:
    void onMouseMove();

    Ref<IJXObject> actionCursorContainer_;
    ImageItem cursorImage_;
};

}  // namespace wrenholt

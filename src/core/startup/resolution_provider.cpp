/*
 * Gives the canvas the platform's scale for the present screen size and answers questions in
 * pixels or units by the factor the canvas then has. The constructor subscribes to resizes and
 * runs follow() once itself, so the factor is there from the start.
 */
#include "core/startup/resolution_provider.h"

#include "core/startup/game_context.h"
#include "display/objects/ijx_object.h"
#include "platform/login/api_manager.h"
#include "tessel/platform/screen.h"
#include "tessel/ui/canvas.h"

namespace wrenholt {

using tessel::Canvas;
using tessel::Screen;

ResolutionProvider::ResolutionProvider() {
    Screen::instance().resized.add(this, &ResolutionProvider::follow);
    follow();
}

void ResolutionProvider::follow() {
    const Screen& screen = Screen::instance();
    // The scale is set before the event goes out, so listeners already read the new factor.
    Canvas::main()->setReference(
        GameContext::apiManager->platform->getIUScale(screen.width(), screen.height()));
    onResize.raise();
}

float ResolutionProvider::scaleFactor() const {
    return Canvas::main()->scaleFactor();
}
int ResolutionProvider::screenScaleWidth() const {
    return static_cast<int>(Screen::instance().width() / scaleFactor());
}
int ResolutionProvider::screenScaleHeight() const {
    return static_cast<int>(Screen::instance().height() / scaleFactor());
}

float ResolutionProvider::screenDpi() const {
    const float dpi = Screen::instance().dpi();
    return dpi > 0 ? dpi : 1;
}

bool ResolutionProvider::isObjectOnScreen(const IJXObject& target, Seen how) const {
    const Vec2 center(target.localToGlobal(Vec3(0)));
    // The whole size is kept free on each side: an object 100 pixels wide with its centre at 90
    // fails, as 90 - 100 is below 0.
    const Vec2 room = how == Seen::whole ? Vec2(target.width(), target.height()) * scaleFactor() : Vec2(0);
    const Vec2 low = center - room, high = Screen::instance().size() - center - room;
    return low.x >= 0 && low.y >= 0 && high.x >= 0 && high.y >= 0;
}

}  // namespace wrenholt

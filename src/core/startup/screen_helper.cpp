/*
 * Answers questions of size and place for the present screen, reading its density, scale and size
 * anew at each call.
 */
#include "core/startup/screen_helper.h"

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "tessel/platform/screen.h"

namespace wrenholt {

float ScreenHelper::dpiFactor() {
    return GameContext::resolutionProvider->screenDpi() / MEDIUM_SCREEN_DPI_VALUE;
}

float ScreenHelper::getDpiValue(float value) {
    // At 240 dpi the factor is 1.5 and 10 becomes 15; at 80 dpi it is 0.5 and 10 stays 10.
    return std::max(value, dpiFactor() * value);
}

float ScreenHelper::getScaledValue(float value) {
    return GameContext::resolutionProvider->scaleFactor() * value;
}

bool ScreenHelper::isOnScreen(const tessel::Vec2& place) {
    const tessel::Vec2 size = tessel::Screen::instance().size();
    return place.x >= 0 && place.x <= size.x && place.y >= 0 && place.y <= size.y;
}

bool ScreenHelper::isInLeftScreenPart(float x) {
    return x <= std::ceil(tessel::Screen::instance().size().x / 2);
}

}  // namespace wrenholt

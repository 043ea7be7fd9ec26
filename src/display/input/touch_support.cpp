/*
 * Asks the device first, then the platform's wrapper; until the API manager and its platform
 * exist, the answer is no.
 */
#include "display/input/touch_support.h"

#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "tessel/platform/input.h"

namespace wrenholt {

bool isTouchSupported() {
    return tessel::Input::instance().touchSupported() && GameContext::apiManager &&
           GameContext::apiManager->platform && GameContext::apiManager->platform->isTouchSupported();
}

}  // namespace wrenholt

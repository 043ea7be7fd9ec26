// Lets the game that runs be played with fingers, or with the mouse again.
#pragma once

#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/tessel_local_platform_wrapper.h"
#include "tessel/platform/input.h"

namespace wrenholt {

inline void setTouchScreen(bool isThere) {
    tessel::Input::instance().setTouchSupported(isThere);
    dynamic_cast<TesselLocalPlatformWrapper&>(*GameContext::apiManager->platform).isPlayedByTouch = isThere;
}

}  // namespace wrenholt

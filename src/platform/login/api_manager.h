// The game's way to the platform that it runs on, and to the player's login.
// TODO(platform/login): the login, the payments and everything else that it does
#pragma once

#include "platform/wrappers/platform_api_wrapper.h"

namespace wrenholt {

class ApiManager {
public:
    PlatformApiWrapper* platform = nullptr;
};

}  // namespace wrenholt

// The portals, by the network that their pages name.
#pragma once

#include <memory>

#include "platform/login/social_platform.h"
#include "platform/wrappers/game_platform.h"

namespace wrenholt {

class PaymentsApiWrapper;
class SocialApiWrapper;

struct Portal {
    // Null for a network that has no portal.
    static const Portal* of(SocialPlatform network);

    SocialPlatform network;
    GamePlatform gamePlatform;
    std::shared_ptr<SocialApiWrapper> (*makeSocial)();
    std::unique_ptr<PaymentsApiWrapper> (*makePayments)();
};

}  // namespace wrenholt

// The adverts of a portal. Its page owns them: the game asks for one, and hears by callbacks how it went.
#pragma once

#include "platform/adverts/ad_providers.h"
#include "platform/wrappers/game_platform.h"

namespace wrenholt {

// Starts the page's adverts, with a pre-roll if the page likes. It has no banner and no surveys.
struct TesselWebglAdsApiWrapper : IAdsApiWrapper {
    TesselWebglAdsApiWrapper();

    static bool isEnabledForPlatform(GamePlatform platform);
};

}  // namespace wrenholt

// The networks of adverts on the phones. Each is started with the build's account there; without one it has
// no adverts.
#pragma once

#include "platform/adverts/ad_providers.h"
#include "platform/wrappers/game_platform.h"

namespace wrenholt {

// Videos and interstitials.
struct TesselIronSourceApiWrapper : NullAdsApiWrapper {
    explicit TesselIronSourceApiWrapper(GamePlatform platform);
    void onApplicationPause(bool paused) const;
};

// Videos.
struct TesselTapsellApiWrapper : NullAdsApiWrapper {
    explicit TesselTapsellApiWrapper(GamePlatform platform);
};

// Surveys.
struct TesselPollfishApiWrapper : NullAdsApiWrapper {
    explicit TesselPollfishApiWrapper(GamePlatform platform);
};

// Nothing: no platform hands it out.
struct TesselGoogleAdMobApiWrapper : NullAdsApiWrapper {
    explicit TesselGoogleAdMobApiWrapper(GamePlatform platform);
};

}  // namespace wrenholt

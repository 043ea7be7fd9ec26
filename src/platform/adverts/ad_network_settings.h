// The publisher's accounts with the networks of adverts, out of the build's ADVERTISE_SETTINGS. Where the
// build has none for a network on a platform, the answer is that network's UNKNOWN, with a line in the log.
#pragma once

#include <string>

#include "platform/wrappers/game_platform.h"
#include "tessel/data/json.h"

namespace wrenholt {

struct IronSourceSettings {
    static IronSourceSettings UNKNOWN() { return {"unknown_app_id", "unknown_id", "unknown_id"}; }
    bool operator==(const IronSourceSettings&) const = default;

    std::string appId, rewardVideoUnitId, bannerUnitId;
};
using GoogleAdMobSettings = IronSourceSettings;

struct PollfishSettings {
    static PollfishSettings UNKNOWN() { return {"unknown_app_id", true}; }
    bool operator==(const PollfishSettings&) const = default;

    std::string appKey;
    bool debug;
};

struct TapsellSettings {
    static TapsellSettings UNKNOWN() { return {"unknown_key", "unknown_id", "unknown_id"}; }
    bool operator==(const TapsellSettings&) const = default;

    std::string key, rewardVideoUnitId, bannerUnitId;
};

IronSourceSettings getIronSourceSettings(const tessel::Json& advertiseSettings, GamePlatform platform);
GoogleAdMobSettings getGoogleAdMobSettings(const tessel::Json& advertiseSettings, GamePlatform platform);
PollfishSettings getPollfishSettings(const tessel::Json& advertiseSettings, GamePlatform platform);
TapsellSettings getTapsellSettings(const tessel::Json& advertiseSettings, GamePlatform platform);

}  // namespace wrenholt

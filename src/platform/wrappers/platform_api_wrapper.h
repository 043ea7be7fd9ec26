// What differs between the builds of the game: the stores, networks and devices that they are made for.
// TODO(platform/wrappers): everything but what the start of the game asks for
#pragma once

#include <string>

#include "platform/wrappers/game_platform.h"
#include "tessel/math/vector.h"

namespace wrenholt {

class PlatformApiWrapper {
public:
    virtual ~PlatformApiWrapper() = default;

    virtual GamePlatform gamePlatform() const { return GamePlatform::_AN_; }

    // The same for ever. It is the secret of the player's login: never log or show it.
    virtual std::string deviceID() const;
    // The locale that fits the device's language: "de_DE".
    virtual std::string systemLanguage() const;

    // Whether copies of what servers sent may be kept on the device.
    virtual bool isEnabledStorage() const { return true; }
    virtual bool hasBundlesSupport() const { return true; }
    // The folder of this platform's bundles on the servers.
    virtual std::string getBundleAssetFolderKey() const { return "standalon"; }

    // How many units the interface shows at least on a screen of this size in pixels.
    virtual tessel::Vec2 getIUScale(int screenWidth, int screenHeight) const { return {1920, 1080}; }
};

}  // namespace wrenholt

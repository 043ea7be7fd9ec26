// What differs between the builds of the game: the stores, networks and devices that they are made for.
// TODO(platform/wrappers): everything but what the start of the game asks for
#pragma once

#include <string>

namespace wrenholt {

class PlatformApiWrapper {
public:
    virtual ~PlatformApiWrapper() = default;

    // The same for ever. It is the secret of the player's login: never log or show it.
    virtual std::string deviceID() const;
    // The locale that fits the device's language: "de_DE".
    virtual std::string systemLanguage() const;

    // Whether copies of what servers sent may be kept on the device.
    virtual bool isEnabledStorage() const { return true; }
    virtual bool hasBundlesSupport() const { return true; }
    // The folder of this platform's bundles on the servers.
    virtual std::string getBundleAssetFolderKey() const { return "standalon"; }
};

}  // namespace wrenholt

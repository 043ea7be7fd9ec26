// Whether this build is on a list of networks as settings write them: "_AN_,_IP_", the same as an array, or
// "all". What that means, being there or not, the setting's name says.
#pragma once

#include "tessel/data/json.h"

namespace wrenholt {

class SocialNetworksHelper {
public:
    static bool isAvailableOnNetworks(const tessel::Json& networks) { return isOn(networks); }
    static bool isDisabledOnNetworks(const tessel::Json& networks) { return isOn(networks); }

    // Whether the player is on a network, or finds one in the settings that he can connect.
    static bool canHaveFriends();

    // Some pictures differ from platform to platform: {"_AN_": "gifts/box.png"}. Empty without one for this.
    static std::string iconPathByNetwork(const tessel::Json& iconPathForNetwork);
    // So do settings, and with the season: "price_winter_season_AN_", "price_AN_" or, at last, "price".
    static std::string getKeyForPaymentPlatform(const tessel::Json& root, std::string_view key);

private:
    static bool isOn(const tessel::Json& networks);
};

}  // namespace wrenholt

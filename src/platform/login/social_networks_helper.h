// Whether this build is on a list of networks as settings write them: "_AN_,_IP_", the same as an array, or
// "all". What that means, being there or not, the setting's name says.
#pragma once

#include "tessel/data/json.h"

namespace wrenholt {

class SocialNetworksHelper {
public:
    static bool isAvailableOnNetworks(const tessel::Json& networks) { return isOn(networks); }
    static bool isDisabledOnNetworks(const tessel::Json& networks) { return isOn(networks); }

    // Some pictures differ from platform to platform: {"_AN_": "gifts/box.png"}. Empty without one for this.
    static std::string iconPathByNetwork(const tessel::Json& iconPathForNetwork);
    // TODO(economy/rewards): getKeyForPaymentPlatform, by RewardManager::getPreprocessedAction

private:
    static bool isOn(const tessel::Json& networks);
};

}  // namespace wrenholt

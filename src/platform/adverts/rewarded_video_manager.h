// Videos that the player watches for a reward.
// TODO(platform/adverts): everything but what others ask
#pragma once

#include "core/startup/singleton.h"
#include "tessel/data/json.h"

namespace wrenholt {

class RewardedVideoManager : public Singleton<RewardedVideoManager> {
public:
    // Something of this covers the game.
    bool isRewardVideoOpened() const { return false; }
    bool isInterstitialVideoOpened() const { return false; }
    bool isSurveyOpened() const { return false; }

    // Whether there is a video for what has these settings.
    bool adIsAvailableAndConfigAllows(const tessel::Json& videoSettings) const { return false; }

    // Paths of the pictures on buttons that offer a video, by season.
    tessel::Json buttonIcons;
};

}  // namespace wrenholt

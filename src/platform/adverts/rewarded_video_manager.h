// Videos that the player watches for a reward.
// TODO(platform/adverts): everything but what others ask
#pragma once

#include <functional>

#include "core/startup/singleton.h"
#include "tessel/data/json.h"

namespace wrenholt {

class RewardedVideoManager : public Singleton<RewardedVideoManager> {
public:
    // Something of this covers the game.
    bool isRewardVideoOpened() const { return false; }
    bool isInterstitialVideoOpened() const { return false; }
    bool isSurveyOpened() const { return false; }

    // Whether one can be shown now, and whether a feature's settings want it.
    bool canViewAd() const { return false; }
    bool adIsAvailable() const { return false; }
    bool isAnySurveyAvailable() const { return false; }
    bool adIsAvailableAndConfigAllows(const tessel::Json& settings, std::string_view key) const {
        return false;
    }
    bool isAnyAdvAvailableAndConfigAllows(bool configAllows) const { return false; }
    // The trigger tells which reward it brings.
    void viewAd(std::string_view trigger, std::function<void()> onSuccess, std::function<void()> onFailure) {
        onFailure();
    }

    // The item that each video for a goal of a task brings.
    std::string itemSkipGoalForVideo() const { return {}; }

    // Paths of the pictures on buttons that offer a video, by season.
    tessel::Json buttonIcons;
};

}  // namespace wrenholt

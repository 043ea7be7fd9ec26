// Where adverts come from. The game names no network outside of the wrappers that hand these out, and asks
// them only through the RewardedVideoManager and the AdUIWindow.
//
// Callbacks run on the main thread, at once or later, and any of them may be missing.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/data/geometry.h"

namespace wrenholt {

// What videos, interstitials and surveys have in common.
class IAdProvider {
public:
    using Action = std::function<void()>;
    using OnResponse = std::function<void(bool isReady)>;
    using OnFail = std::function<void(const std::string& reason)>;

    virtual ~IAdProvider() = default;

    // Whether this build has any for this player.
    virtual bool isSupported() const = 0;
    // Where there are none, the player has watched each at once.
    virtual bool hasFilms() const { return true; }
    // A network may answer twice, or never.
    virtual void queryIsReady(OnResponse onResponse) = 0;
    // It is a success if the view counts.
    virtual void show(Action onSuccess, OnFail onFail) = 0;
};

class IRewardVideoProvider : public IAdProvider {};
class ISurveysProvider : public IAdProvider {};

class IInterstitialVideoProvider : public IAdProvider {
public:
    virtual void showMidroll(Action onMidrollStarted, Action onMidrollClosed, Action onMidrollShowFailed) = 0;
};

enum class BannerPosition {
    TopCenter,
    BottomCenter,
    TopLeft,
    TopRight,
    BottomLeft,
    BottomRight,
    MiddleCenter
};

class IBannerProvider {
public:
    virtual ~IBannerProvider() = default;

    virtual bool isSupported() const = 0;
    virtual void show(const Size& bannerSize, BannerPosition bannerPosition) = 0;
    virtual void hide() = 0;
};

// The providers of one network. The game takes `surveys` from a platform's `survey` and the others from its
// `ads`; of those only the banner may be missing.
struct IAdsApiWrapper {
    virtual ~IAdsApiWrapper() = default;

    std::unique_ptr<IRewardVideoProvider> video;
    std::unique_ptr<IBannerProvider> banner;
    std::unique_ptr<IInterstitialVideoProvider> interstitial;
    std::unique_ptr<ISurveysProvider> surveys;
};

// Refuses everything at once.
struct NullAdsApiWrapper : IAdsApiWrapper {
    NullAdsApiWrapper();
};

// The desktop's, which has no films: a developer is asked in place of each.
struct LocalAdsApiWrapper : IAdsApiWrapper {
    LocalAdsApiWrapper();
};

}  // namespace wrenholt

#include "platform/adverts/ad_providers.h"

namespace wrenholt {
namespace {

template <class Interface>
class NullAdProvider : public Interface {
public:
    explicit NullAdProvider(std::string reason) : reason_(std::move(reason)) {}

    bool isSupported() const override { return false; }
    void queryIsReady(IAdProvider::OnResponse onResponse) override {
        if (onResponse) onResponse(false);
    }
    void show(IAdProvider::Action, IAdProvider::OnFail onFail) override {
        if (onFail) onFail(reason_);
    }

private:
    std::string reason_;
};

struct NullRewardVideoProvider : NullAdProvider<IRewardVideoProvider> {
    NullRewardVideoProvider() : NullAdProvider("Rewarded videos are not supported.") {}
};

struct NullSurveysProvider : NullAdProvider<ISurveysProvider> {
    NullSurveysProvider() : NullAdProvider("Surveys are not supported.") {}
};

struct NullInterstitialVideoProvider : NullAdProvider<IInterstitialVideoProvider> {
    NullInterstitialVideoProvider() : NullAdProvider("Does not support interstitial video") {}

    void showMidroll(Action, Action, Action onMidrollShowFailed) override {
        if (onMidrollShowFailed) onMidrollShowFailed();
    }
};

struct NullBannerAdProvider : IBannerProvider {
    bool isSupported() const override { return false; }
    void show(const Size&, BannerPosition) override {}
    void hide() override {}
};

template <class Interface>
struct LocalAdProvider : Interface {
    bool isSupported() const override { return true; }
    bool hasFilms() const override { return false; }
    void queryIsReady(IAdProvider::OnResponse onResponse) override {
        if (onResponse) onResponse(true);
    }
    void show(IAdProvider::Action onSuccess, IAdProvider::OnFail) override {
        if (onSuccess) onSuccess();
    }
};

struct LocalInterstitialVideoProvider : LocalAdProvider<IInterstitialVideoProvider> {
    void showMidroll(Action onMidrollStarted, Action onMidrollClosed, Action) override {
        if (onMidrollStarted) onMidrollStarted();
        if (onMidrollClosed) onMidrollClosed();
    }
};

}  // namespace

NullAdsApiWrapper::NullAdsApiWrapper() {
    video = std::make_unique<NullRewardVideoProvider>();
    banner = std::make_unique<NullBannerAdProvider>();
    interstitial = std::make_unique<NullInterstitialVideoProvider>();
    surveys = std::make_unique<NullSurveysProvider>();
}

LocalAdsApiWrapper::LocalAdsApiWrapper() {
    video = std::make_unique<LocalAdProvider<IRewardVideoProvider>>();
    banner = std::make_unique<NullBannerAdProvider>();
    interstitial = std::make_unique<LocalInterstitialVideoProvider>();
    surveys = std::make_unique<LocalAdProvider<ISurveysProvider>>();
}

}  // namespace wrenholt

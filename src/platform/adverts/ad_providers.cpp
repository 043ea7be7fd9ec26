#include "platform/adverts/ad_providers.h"

#include "core/startup/shortcuts.h"
#include "ui/windows/message_window_descriptor.h"
#include "ui/windows/window_provider.h"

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
class LocalAdProvider : public Interface {
public:
    LocalAdProvider(std::string question, std::string reason)
        : question_(std::move(question)), reason_(std::move(reason)) {}

    bool isSupported() const override { return true; }
    void queryIsReady(IAdProvider::OnResponse onResponse) override {
        if (onResponse) onResponse(true);
    }
    void show(IAdProvider::Action onSuccess, IAdProvider::OnFail onFail) override {
        ask(std::move(onSuccess), [onFail, reason = reason_] {
            if (onFail) onFail(reason);
        });
    }

protected:
    // Whoever closes the box in another way has broken the advert off.
    void ask(IAdProvider::Action onSure, IAdProvider::Action onNah) const {
        const MessageWindowDescriptor box{.type = MessageWindowType::ASK,
                                          .titleText = localized("uiNotification", '!'),
                                          .descriptionText = question_,
                                          .button1Text = "Sure!",
                                          .button1Action = onSure,
                                          .button2Text = "Nah...",
                                          .button2Action = onNah,
                                          .unansweredAction = onNah};
        WindowProvider::showWindow(Windows::MessageWindow, {{"wndDescriptor", box}});
    }

private:
    std::string question_, reason_;
};

struct LocalRewardVideoProvider : LocalAdProvider<IRewardVideoProvider> {
    LocalRewardVideoProvider()
        : LocalAdProvider("Our game great!\n(click \"Sure!\" to get reward).", "View failed.") {}
};

struct LocalSurveysProvider : LocalAdProvider<ISurveysProvider> {
    LocalSurveysProvider()
        : LocalAdProvider("Our game survey great!\n(click \"Sure!\" to get reward).", "View failed.") {}
};

struct LocalInterstitialVideoProvider : LocalAdProvider<IInterstitialVideoProvider> {
    LocalInterstitialVideoProvider()
        : LocalAdProvider("Our game great!\n(click \"Sure!\").", "Cancel local show interstital video") {}

    void showMidroll(Action onMidrollStarted, Action onMidrollClosed, Action onMidrollShowFailed) override {
        if (onMidrollStarted) onMidrollStarted();
        ask(std::move(onMidrollClosed), std::move(onMidrollShowFailed));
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
    video = std::make_unique<LocalRewardVideoProvider>();
    banner = std::make_unique<NullBannerAdProvider>();
    interstitial = std::make_unique<LocalInterstitialVideoProvider>();
    surveys = std::make_unique<LocalSurveysProvider>();
}

}  // namespace wrenholt

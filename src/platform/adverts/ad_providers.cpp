/*
 * Two sets of providers that need no advert network. The null ones say no to a query and fail a
 * show at once, while the local ones are ready whenever asked and let endLocalView decide how a
 * show ends. NullAdProvider and LocalAdProvider implement what the kinds of advert share, and the
 * structs derived from them add the texts and, for interstitials, showMidroll. The constructors of
 * the two wrappers at the end put the sets together.
 */
#include "platform/adverts/ad_providers.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "ui/windows/message_window_descriptor.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// A template over the interface, so that one body serves videos, interstitials and surveys and
// each result still fits its own pointer in IAdsApiWrapper.
template <class Interface>
class NullAdProvider : public Interface {
public:
    explicit NullAdProvider(std::string reason) : reason_(std::move(reason)) {}

    bool isSupported() const override { return false; }
    void queryIsReady(IAdProvider::OnResponse onResponse) override {
        if (onResponse) onResponse(false);
    }
    // The success action is left out on purpose: a show here can only fail, and does so before
    // this returns.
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

    // Only the failure is told, so the caller hears of an end without a start before it.
    void showMidroll(Action, Action, Action onMidrollShowFailed) override {
        if (onMidrollShowFailed) onMidrollShowFailed();
    }
};

// Banners have no callbacks and don't derive from IAdProvider, so they need a null object of their
// own. Both wrappers use it.
struct NullBannerAdProvider : IBannerProvider {
    bool isSupported() const override { return false; }
    void show(const Size&, BannerPosition) override {}
    void hide() override {}
};

// Stands in for the film. A developer says whether his view counts, as some must fail for him; all others
// have watched.
void endLocalView(const char* question, const IAdProvider::Action& onSuccess,
                  const IAdProvider::Action& onFail) {
    // The success runs inside the call to show(), with no window between, so the caller must be
    // ready for its end before it calls.
    if (!player().isDeveloper) {
        if (onSuccess) onSuccess();
        return;
    }
    // A window that goes unanswered counts as "Nah...", so that the show still ends and nobody is
    // left waiting for it.
    const MessageWindowDescriptor box = {.type = MessageWindowType::ASK,
                                         .titleText = GameContext::text->getMessageString(),
                                         .descriptionText = question,
                                         .button1Text = "Sure!",
                                         .button1Action = onSuccess,
                                         .button2Text = "Nah...",
                                         .button2Action = onFail,
                                         .unansweredAction = onFail};
    WindowProvider::showWindow(Windows::MessageWindow, {{"wndDescriptor", box}});
}

template <class Interface>
class LocalAdProvider : public Interface {
public:
    // Only the pointers are kept, so both texts must outlive the provider, as string literals do.
    LocalAdProvider(const char* question, const char* failure) : question_(question), failure_(failure) {}

    bool isSupported() const override { return true; }
    // With this the RewardedVideoManager takes "btnFree" for its button and "noFilmsPreviewText"
    // for its preview.
    bool hasFilms() const override { return false; }
    void queryIsReady(IAdProvider::OnResponse onResponse) override {
        if (onResponse) onResponse(true);
    }
    void show(IAdProvider::Action onSuccess, IAdProvider::OnFail onFail) override {
        // Turns an OnFail, which wants a reason, into the plain Action that the window takes. The
        // text is copied into the lambda rather than read through `this`, so an answer that comes
        // late doesn't depend on the provider.
        endLocalView(question_, onSuccess, [onFail, failure = failure_] {
            if (onFail) onFail(failure);
        });
    }

protected:
    const char* question_;

private:
    const char* failure_;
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

    // The start is told before the question is asked, and after it comes either the close or the
    // failure. This way doesn't pass through show(), and its failure carries no reason.
    void showMidroll(Action onMidrollStarted, Action onMidrollClosed, Action onMidrollShowFailed) override {
        if (onMidrollStarted) onMidrollStarted();
        endLocalView(question_, onMidrollClosed, onMidrollShowFailed);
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
    // There is no local banner, so the null one fills the place and reports itself as unsupported.
    banner = std::make_unique<NullBannerAdProvider>();
    interstitial = std::make_unique<LocalInterstitialVideoProvider>();
    surveys = std::make_unique<LocalSurveysProvider>();
}

}  // namespace wrenholt

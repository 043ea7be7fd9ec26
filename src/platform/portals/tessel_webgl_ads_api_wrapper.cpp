/*
 * Shows the page's adverts through its JXAds_ functions and learns from named callbacks how they
 * went. PageAdProvider does this for rewarded videos and interstitials: queryIsReady asks or
 * loads, show starts the one running Show, and the callbacks mark it until settle and endShow
 * report it. A time limit ends a show that the page never closes. Midrolls go past all that, with
 * three actions of their own that are each used up by their event.
 */
#include "platform/portals/tessel_webgl_ads_api_wrapper.h"

#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/time/frame_sheduler.h"
#include "core/time/timer_helper.h"
#include "platform/adverts/ad_channel.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/login/api_manager.h"
#include "platform/portals/page.h"
#include "platform/users/game_user.h"
#include "platform/users/user_manager.h"

namespace wrenholt {

using tessel::Json;

namespace {

// What the page and the messages call one kind of advert.
struct AdNames {
    // With "RewardedVideo", "onRewardedVideoAd" and "reward" the provider calls
    // "JXAds_loadRewardedVideo", listens to "onRewardedVideoAdClosed" and logs "reward video".
    std::string inFunctions, inCallbacks, inTexts;
};

template <class Interface>
class PageAdProvider : public Interface, public tessel::Trackable {
public:
    using Action = IAdProvider::Action;

    bool isReady = false;  // the page is believed to have one loaded
    bool isShowing = false;

    bool isSupported() const override {
        return TesselWebglAdsApiWrapper::isEnabledForPlatform(GameContext::apiManager->gamePlatform()) &&
               isEnabledForUser();
    }
    static bool isEnabledForUser() {
        const std::set<std::string>& farms = RewardedVideoManager::instance().enabledForPlayersAsDict;
        const GameUser* user = UserManager::instance().player();
        // An empty set or the entry "all" admits everybody. Otherwise the player's farm must be
        // listed, and while there is no player yet the answer is no.
        return farms.empty() || farms.contains("all") || (user && farms.contains(user->farmID()));
    }

    void queryIsReady(IAdProvider::OnResponse onResponse) override {
        if (isShowing) return answerTo(onResponse, false);
        log(fmt::format("queryIsReady, isReady={}", isReady));
        if (isReady) return answerTo(onResponse, true);
        // The page says yes by answering and no by failing; what the answer contains isn't looked
        // at.
        const auto take = [this, onResponse](const Json&) {
            isReady = true;
            log("is ready");
            answerTo(onResponse, true);
        };
        const auto load = [this, onResponse](const std::string&) {
            log("is not ready, loading");
            // A show may wait behind an earlier question, so that is answered too.
            waiting_.push_back(onResponse);
            // Nothing is answered here. The question stays in waiting_ until the page reports a
            // change of availability.
            Page::call("JXAds_load" + names_.inFunctions);
        };
        Page::call("JXAds_is" + names_.inFunctions + "Ready", {}, whileAlive(this, take),
                   whileAlive(this, load));
    }

    void show(Action onSuccess, IAdProvider::OnFail onFail) override {
        if (isShowing) return;
        log(fmt::format("show, isReady={}", isReady));
        queryIsReady([=, this](bool isThere) {
            // Asked again because loading takes time: two shows can wait for the same advert, and
            // one event tells both that it is there. The first starts, the second gets its onFail.
            if (!isThere || isShowing)
                return answerTo(onFail, "Unable to load " + names_.inTexts + " video.");
            // The advert is used up now, so the next question goes to the page again.
            isReady = false;
            isShowing = true;
            if (show_)
                Log::w("TesselWebgl: Previous " + names_.inTexts +
                       " video session has not been finished correctly.");
            // The show and its limit are set up before the page is called, so that a callback
            // raised at once finds them.
            show_ = Show{onSuccess, onFail};
            showLimit_.start();
            Page::call("JXAds_show" + names_.inFunctions);
        });
    }

protected:
    explicit PageAdProvider(AdNames names) : names_(std::move(names)) {
        showLimit_.onTick.add(this, [this] { giveUpShow(); });
        listen("on" + names_.inFunctions + "AvailabilityChanged",
               [this](const Json& value) { changeAvailability(value["available"].asBool()); });
        listen(names_.inCallbacks + "Rewarded", [this](const Json&) {
            if (show_) show_->isRewarded = true;
        });
        listen(names_.inCallbacks + "Closed", [this](const Json&) { settle(); });
        listen(names_.inCallbacks + "ShowFailed", [this](const Json& value) {
            log("show failed: " + value["error"].asText());
            settle();
        });
    }

    void listen(const std::string& name, Page::OnResult handler) {
        Page::bridge().addCallback(name, whileAlive(this, std::move(handler)));
    }
    void log(const std::string& line) const { Log::i("TesselWebgl: " + names_.inTexts + " video " + line); }

private:
    struct Show {
        Action onSuccess;
        IAdProvider::OnFail onFail;
        bool isRewarded = false;
        bool isSettling = false;
    };

    void changeAvailability(bool isAvailable) {
        isReady = isAvailable;
        log(fmt::format("availability changed: {}", isAvailable));
        // Answers a frame later with what this event said, even if isReady has changed since. The
        // list is emptied before the first answer, so a question asked from within an answer waits
        // for the next event.
        const auto answer = [this, isAvailable] {
            for (const IAdProvider::OnResponse& onResponse : std::exchange(waiting_, {}))
                answerTo(onResponse, isAvailable);
        };
        GameContext::frameSheduler->executeAfterFrames(whileAlive(this, answer), 1);
    }

    // The reward may come a moment after the close.
    void settle() {
        // Closed, ShowFailed and the time limit may all come for one show, and only the first
        // starts the countdown. A second endShow would find show_ empty and read from nothing. A
        // reward 0.2 seconds after the close still counts, as the show ends at 0.5.
        if (!show_ || std::exchange(show_->isSettling, true)) return;
        TimerHelper::setTimeout(whileAlive(this, [this] { endShow(); }), 0.5f);
    }
    // A page that never ends an advert doesn't give the sound back either.
    void giveUpShow() {
        // The limit lies a second below the game's own, which leaves room for the half second in
        // settle.
        log("was never closed");
        GameContext::sound->adsSoundChangeCall(false);
        settle();
    }
    void endShow() {
        showLimit_.reset();
        isShowing = false;
        // The state is cleared before the actions run, so that one of them can start the next show
        // right away.
        const Show show = *std::exchange(show_, {});
        // Only the reward decides: a rewarded show succeeds even if it ended by ShowFailed or by
        // the time limit.
        if (show.isRewarded) return answerTo(show.onSuccess);
        answerTo(show.onFail, "User has canceled viewing of " + names_.inTexts + " video.");
    }

    AdNames names_;
    std::vector<IAdProvider::OnResponse> waiting_;
    std::optional<Show> show_;
    // Just before the game stops waiting, so that a reward still counts.
    GameFrameTimer showLimit_{AdChannel::VIDEO_LIMIT_SECONDS - 1, 1};
};

struct TesselWebglRewardVideoProvider : PageAdProvider<IRewardVideoProvider> {
    TesselWebglRewardVideoProvider() : PageAdProvider({"RewardedVideo", "onRewardedVideoAd", "reward"}) {
        // Taken and dropped, as the outcome rests on Rewarded, Closed and ShowFailed, which the
        // base class hears.
        for (const char* name : {"onRewardedVideoAdOpened", "onRewardedVideoAdClicked",
                                 "onRewardedVideoAdStarted", "onRewardedVideoAdEnded"})
            listen(name, [](const Json&) {});
    }
};

// The base class's rule holds for interstitials too: without a Rewarded event, a mere close is
// reported as canceled.
class TesselWebglInterstitialVideoProvider : public PageAdProvider<IInterstitialVideoProvider> {
public:
    TesselWebglInterstitialVideoProvider()
        : PageAdProvider({"Interstitial", "onInterstitialVideoAd", "interstitial"}) {
        for (const char* name : {"onInterstitialAdOpened", "onInterstitialAdClicked",
                                 "onInterstitialAdStarted", "onInterstitialVideoAdEnded"})
            listen(name, [this, name](const Json&) { log(name); });
        listenOnce("onMidrollVideoAdStarted", onMidrollStarted_);
        listenOnce("onMidrollVideoAdClosed", onMidrollClosed_);
        listenOnce("onMidrollVideoAdShowFailed", onMidrollShowFailed_);
    }

    void showMidroll(Action onMidrollStarted, Action onMidrollClosed, Action onMidrollShowFailed) override {
        // A new midroll replaces actions left from the one before, such as the failure action of
        // one that went well.
        onMidrollStarted_ = std::move(onMidrollStarted);
        onMidrollClosed_ = std::move(onMidrollClosed);
        onMidrollShowFailed_ = std::move(onMidrollShowFailed);
        Page::call("JXAds_showMidroll");
    }

private:
    void listenOnce(const char* name, Action& kept) {
        listen(name, [this, name, &kept](const Json&) {
            log(name);
            // The listener stays for good but the action is taken out before it runs, so a
            // repeated event doesn't run it twice.
            answerTo(std::exchange(kept, {}));
        });
    }

    Action onMidrollStarted_, onMidrollClosed_, onMidrollShowFailed_;
};

}  // namespace

TesselWebglAdsApiWrapper::TesselWebglAdsApiWrapper() {
    // The page is set up first. The providers register their callbacks as they are built, so they
    // are listening by the time the preroll is called for.
    Page::call("JXAds_webgl_init");
    video = std::make_unique<TesselWebglRewardVideoProvider>();
    interstitial = std::make_unique<TesselWebglInterstitialVideoProvider>();
    Page::call("JXAds_showPreroll");
}

bool TesselWebglAdsApiWrapper::isEnabledForPlatform(GamePlatform platform) {
    using enum GamePlatform;
    // Both providers ask this in isSupported, together with the list of farms.
    return std::ranges::count(std::array{_VK_, _FD_, _OD_, _PL_, _GD_, _YG_}, platform) > 0;
}

}  // namespace wrenholt

/*
 * Joins the phones' advert networks to the providers that the game asks. A wrapper's constructor
 * reads the account through the getters of ad_network_settings and starts a provider's network
 * only if that account is known and has a key. Later the network's notices reach the provider's
 * onNotice, which decides when a show is over and calls end(), with a reason if the view doesn't
 * count.
 */
#include "platform/adverts/mobile/mobile_ads_api_wrappers.h"

#include "core/config/static_config.h"
#include "core/data/log.h"
#include "platform/adverts/ad_network_settings.h"
#include "platform/adverts/mobile/mobile_advert.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/analytics.h"

namespace wrenholt {

using tessel::Json;

namespace {

// What the two video networks share: which notices end a show, and how it is judged. They differ
// in when they judge.
struct RewardVideoProvider : MobileAdProvider<IRewardVideoProvider> {
    RewardVideoProvider(std::string name, std::string networkName)
        : MobileAdProvider(std::move(name), std::move(networkName), "Unable to load reward video.") {}

    static bool isEnd(Notice notice) { return notice == Notice::closed || notice == Notice::showFailed; }
    // An empty reason stands for success, so only a view that was completed counts. A failed show
    // is reported as canceled too.
    void judge() { end(isCompleted_ ? "" : "User has canceled viewing of reward video."); }
};

struct IronSourceRewardVideoProvider : RewardVideoProvider {
    IronSourceRewardVideoProvider() : RewardVideoProvider("IronSourceRewardVideoProvider", "video") {}

    void onNotice(Notice notice) override {
        // `completed` may come just after `closed`. Judged on the spot, a video watched to its end
        // could pass for a canceled one, so the judgement is left to settle().
        if (isEnd(notice)) settle([this] { judge(); });
    }
};

struct TapsellRewardVideoProvider : RewardVideoProvider {
    explicit TapsellRewardVideoProvider(std::string adUnitId)
        : RewardVideoProvider("TapsellRewardVideoProvider", "video") {
        // This network is asked for adverts by zone, and the zone is the rewarded video unit of
        // the account.
        zone_ = std::move(adUnitId);
    }

    void onNotice(Notice notice) override {
        // Judged at once, so for this network `completed` must have come before `closed`.
        if (isEnd(notice)) judge();
    }
};

struct IronSourceInterstitialVideoProvider : MobileAdProvider<IInterstitialVideoProvider> {
    IronSourceInterstitialVideoProvider()
        : MobileAdProvider("IronSourceInterstitialVideoProvider", "interstitial",
                           "Unable to load interstitial video.") {}

    // An interstitial has nothing to earn, so closing it is a success and there is no `completed`
    // to wait for.
    void onNotice(Notice notice) override {
        if (notice == Notice::closed) end();
        if (notice == Notice::showFailed) end("InterstitialOnAdShowFailedEvent");
    }
    // The manager knows who is spared them, and comes back to show().
    void showMidroll(Action onMidrollStarted, Action onMidrollClosed, Action onMidrollShowFailed) override {
        // Without a reward no view is registered, and the manager calls onMidrollClosed itself
        // when the show succeeds. The start goes last, as the manager's order is success, failure,
        // start.
        RewardedVideoManager::instance().viewInterstitialAd(
            RewardedVideoManager::MIDROLL_ADS_TRIGGER, RewardedVideoManager::WithReward::no, onMidrollClosed,
            onMidrollShowFailed, onMidrollStarted);
    }
};

struct PollfishSurveysProvider : MobileAdProvider<ISurveysProvider> {
    PollfishSurveysProvider()
        : MobileAdProvider("PollfishSurveysProvider", "survey", "Unable to load survey video.") {
        // 1800 - 1 = 1799 seconds, which keeps the provider's limit just below the channel's own.
        limitSeconds_ = AdChannel::SURVEY_LIMIT_SECONDS - 1;
    }

    static void track(std::string_view event) { Analytics::trackEvent(event, "ad_survey"); }

    // Surveys are rare, so nobody waits for one: he hears "no" now, and again when there is news.
    void query(OnResponse onResponse) override {
        // Worked out before the query, which may change what it reads. The callback is copied into
        // the query and not moved, because it is needed once more below. It may therefore run
        // twice, and the caller must bear that.
        const bool waits = !isShowing && !isReady && !network.isAvailable();
        MobileAdvert::query(onResponse);
        if (waits && onResponse) onResponse(false);
    }
    void onShow() override { track("show"); }
    // A panel that closes without a result counts as rejected.
    void onNotice(Notice notice) override {
        // News of loading is tracked and goes no further, since it says nothing about a show.
        if (notice == Notice::available) return track("receive");
        if (notice == Notice::unavailable) return track("not_available");
        // Eligibility is noted now, as the notice is gone by the time settle() runs this. A
        // completed survey wins over whatever else was heard; otherwise `showFailed` means that
        // the player isn't eligible, and the rest counts as rejected.
        settle([this, isEligible = notice != Notice::showFailed] {
            if (isCompleted_) return end();
            track(isEligible ? "rejected" : "not_eligible");
            end(isEligible ? "User has canceled viewing of survey."
                           : "User does not eligible viewing of survey.");
        });
    }
};

// The cast throws std::bad_cast for a provider that isn't a MobileAdvert, so pass only the ones
// made in this file.
MobileAdNetwork& networkOf(IAdProvider& provider) {
    return dynamic_cast<MobileAdvert&>(provider).network;
}

const Json& advertiseSettings() {
    return StaticConfig::instance().ADVERTISE_SETTINGS;
}

}  // namespace

TesselIronSourceApiWrapper::TesselIronSourceApiWrapper(GamePlatform platform) {
    const IronSourceSettings settings = getIronSourceSettings(advertiseSettings(), platform);
    // Both are made before the account is looked at, so they exist even without one. Their
    // networks are then never started and find no advert.
    video = std::make_unique<IronSourceRewardVideoProvider>();
    interstitial = std::make_unique<IronSourceInterstitialVideoProvider>();
    // UNKNOWN() means that there was no account for the platform, while an empty id means an
    // account without one. Neither may start the network.
    if (settings == IronSourceSettings::UNKNOWN() || settings.appId.empty()) {
        Log::i("Skip Iron Source Unknown integration");
        return;
    }
    networkOf(*video).start(settings.appId);
    networkOf(*interstitial).start(settings.appId);
    Log::i("TesselIronSourceApiWrapper->started");
}

void TesselIronSourceApiWrapper::onApplicationPause(bool paused) const {
    networkOf(*video).setPaused(paused);
}

TesselTapsellApiWrapper::TesselTapsellApiWrapper(GamePlatform platform) {
    const TapsellSettings settings = getTapsellSettings(advertiseSettings(), platform);
    video = std::make_unique<TapsellRewardVideoProvider>(settings.rewardVideoUnitId);
    // The same rule as above: without a key the provider stays, but its network isn't started.
    if (settings != TapsellSettings::UNKNOWN() && !settings.key.empty())
        networkOf(*video).start(settings.key);
}

TesselPollfishApiWrapper::TesselPollfishApiWrapper(GamePlatform platform) {
    const PollfishSettings settings = getPollfishSettings(advertiseSettings(), platform);
    // Unlike the videos, the provider is made only after this test. Without an account `surveys`
    // stays null, and whoever takes it must look.
    if (settings == PollfishSettings::UNKNOWN() || settings.appKey.empty()) {
        Log::i("Skip PollfishSettings Unknown integration");
        return;
    }
    surveys = std::make_unique<PollfishSurveysProvider>();
    // releaseMode is the opposite of the account's debug flag: debug true gives releaseMode false.
    networkOf(*surveys).start(Json::object({{"key", settings.appKey},
                                            {"offerwallMode", false},
                                            {"releaseMode", !settings.debug},
                                            {"rewardMode", true}}));
    Log::i("The survey network was started");
}

TesselGoogleAdMobApiWrapper::TesselGoogleAdMobApiWrapper(GamePlatform platform) {
    const GoogleAdMobSettings settings = getGoogleAdMobSettings(advertiseSettings(), platform);
    Log::i("Google AdMob configuration provided by server. " + settings.rewardVideoUnitId + " " +
           settings.bannerUnitId);
}

}  // namespace wrenholt

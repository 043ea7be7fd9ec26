// An advert's way from the player's click to the command that tells the server of it.
#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "tessel/base/clock.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

void trackAdvert(const AdChannel& channel, std::string_view what) {
    // Indexed by AdChannel::Kind, so the order must be that of the enum: video, interstitial,
    // survey. A new kind needs an entry here, or the index runs past the end.
    constexpr std::string_view types[] = {"ad_view", "ad_insview", "ad_survey"};
    Analytics::trackEvent(what, types[static_cast<int>(channel.kind())]);
}

// Its videos are so rare that interstitials stand in for them.
bool isPortalWithFewVideos() {
    const PlatformApiWrapper& platform = *GameContext::apiManager->platform;
    return platform.gamePlatform() == GamePlatform::_VK_ && platform.isMobileWebglDevice();
}

}  // namespace

// ---- Is one there? ----

// The server shows none, and so doesn't ask.
void RewardedVideoManager::armTicker() {
    if (WindowsManager::exists() && video_.isSupported() && !video_.isQuerying())
        ticker_.updateTick(minNextCheckTimeMs());
}

// The channel ignores a query while another goes on, and onComplete is then dropped with it.
// Whoever depends on onComplete must look at isQuerying() first, as view() does.
void RewardedVideoManager::query(AdChannel& channel, Action onComplete) {
    channel.query([this, &channel, onComplete] {
        // Only the video channel has a timed check, so an answer about an interstitial or a survey
        // neither moves the ticker nor raises onAdsStateChanged. The open windows are refreshed
        // for all three.
        if (&channel == &video_) {
            lastCheckAdsTimeMs_ = tessel::Clock::instance().utc();
            armTicker();
            GameContext::eventManager->onAdsStateChanged.raise();
        }
        WindowsManager::instance().refreshOpened();
        if (onComplete) onComplete();
    });
}

// No query is waiting here, so there is no onComplete to run and the ticker keeps its time. The
// windows only need to show the new state.
void RewardedVideoManager::hearLateAnswer() {
    GameContext::eventManager->onAdsStateChanged.raise();
    WindowsManager::instance().refreshOpened();
}

// Runs onComplete at once if the channel has an advert, else after the query has ended. That may
// be with a "no", so onComplete must test isReady() itself, as offer() does. The refresh right
// after the query lets open windows show that one is going on; the answer brings another.
void RewardedVideoManager::forcedUpdate(AdChannel& channel, Action onComplete) {
    if (!isAvailable(channel)) {
        query(channel, std::move(onComplete));
        WindowsManager::instance().refreshOpened();
    } else if (onComplete) {
        onComplete();
    }
}

// ---- The player wants one ----

const std::string& RewardedVideoManager::buttonText() const {
    return localized(video_.hasFilms() ? "btnVideoAd" : "btnFree");
}

const std::string& RewardedVideoManager::previewText() const {
    return localized(video_.hasFilms() ? "RewardedVideoRewardPreviewDesc" : "noFilmsPreviewText");
}

void RewardedVideoManager::viewAd(std::string_view trigger, Action onSuccess, Action onFail,
                                  int targetObjectDBID) {
    // The trigger is copied into a string because the request lives on in callbacks, long after
    // the caller's string_view may have gone. The {} is onStart, which a video asked for here
    // doesn't have.
    const Request request{std::string(trigger), WithReward::yes, onSuccess, onFail, {}, targetObjectDBID};
    if (skipForSubscriber(request)) return;
    // This is asked before any query, so a video that is merely not loaded yet gives way to an
    // interstitial too. The reward stays the same.
    if (isPortalWithFewVideos() && !video_.isReady())
        return viewInterstitialAd(trigger, WithReward::yes, onSuccess, onFail);
    Log::i("RewardedVideoManager->viewAd " + request.trigger);
    view(video_, request);
}

void RewardedVideoManager::viewInterstitialAd(std::string_view trigger, WithReward withReward,
                                              Action onSuccess, Action onFail, Action onStart,
                                              int targetObjectDBID) {
    const Request request{std::string(trigger), withReward, onSuccess, onFail, onStart, targetObjectDBID};
    if (skipForSubscriber(request)) return;
    Log::i("RewardedVideoManager->viewInterstitialAd " + request.trigger);
    view(interstitial_, request);
}

void RewardedVideoManager::viewSurvey(std::string_view trigger, WithReward withReward, Action onSuccess,
                                      Action onFail) {
    // Subscribers aren't spared surveys: unlike the two above, this one doesn't call
    // skipForSubscriber.
    Log::i(fmt::format("RewardedVideoManager->viewSurvey {}", trigger));
    view(survey_, {std::string(trigger), withReward, onSuccess, onFail});
}

// He gets what the view would have paid, as if he had watched. Where it pays nothing, its caller does.
bool RewardedVideoManager::skipForSubscriber(const Request& request) {
    if (!isHaveAdvertisingSubscriptionFor(request.trigger)) return false;
    // There are three ways out for a subscriber. A view that pays and would count is registered as
    // a success, under the video channel whatever was asked for. One that pays but wouldn't count
    // gets the window that there is no video. Anything else goes straight to onSuccess. True means
    // that the request is dealt with and the caller must stop.
    if (request.withReward == WithReward::yes &&
        rewardsController.pays(request.trigger, request.targetObjectDBID))
        wouldCount(request.trigger, request.targetObjectDBID) ? registerView(video_, request, true)
                                                              : rewardsController.showNoVideoWindow();
    else if (request.onSuccess)
        request.onSuccess();
    return true;
}

void RewardedVideoManager::view(AdChannel& channel, const Request& request) {
    // A second click while the channel is busy gets a notice and nothing more: neither onSuccess
    // nor onFail of that request will run.
    if (channel.isQuerying() || channel.isShowing())
        return UIContext::instance().showNotification(localized("uiVideoLoading"));
    forcedUpdate(channel, [this, &channel, request, asked = tessel::Clock::instance().utc()] {
        const int64_t waited = tessel::Clock::instance().utc() - asked;
        // Seconds that the player waited for a video, or -1 if there was no wait or no video came.
        // An answer after 2500 ms gives 2, one after 400 ms gives 0, and a video that was there
        // already gives -1.
        if (&channel == &video_)
            Analytics::rewardedStart(channel.isReady() && waited > 0 ? static_cast<int>(waited / 1000) : -1);
        offer(channel, request);
    });
}

// Nobody shall watch for a reward that wouldn't come.
void RewardedVideoManager::offer(AdChannel& channel, const Request& request) {
    const bool withReward = request.withReward == WithReward::yes;
    // The query may have ended without an advert, so readiness is tested again here. Whether a
    // view would count matters only where it earns a reward.
    if (!channel.isReady() || (withReward && !wouldCount(request.trigger, request.targetObjectDBID)))
        return rewardsController.showNoVideoWindow();
    // Interstitials and surveys are tracked when they are offered, but a video only in play(),
    // once the player has agreed to the preview. The midroll's cooldown starts anew at the same
    // points, so that one doesn't follow close on another advert.
    if (&channel != &video_) trackAdvert(channel, request.trigger + "_trigger");
    if (&channel == &interstitial_) createNewMidrollTick();
    if (!withReward) return play(channel, request);
    rewardsController.showPreviewRewardWindow(
        request.trigger, whileAlive(this, [this, &channel, request] { play(channel, request); }), {},
        request.targetObjectDBID);
}

void RewardedVideoManager::play(AdChannel& channel, const Request& request) {
    // The preview window may be confirmed after another show has begun on this channel. The later
    // request then ends here without a callback.
    if (channel.isShowing()) return;
    if (&channel == &video_) {
        trackAdvert(channel, request.trigger + "_trigger");
        createNewMidrollTick();
    }
    // It runs before the channel is asked, so a start is told even if the show then fails.
    if (request.onStart) request.onStart();
    channel.show([this, &channel, request](bool success) { finish(channel, request, success); });
}

void RewardedVideoManager::finish(AdChannel& channel, const Request& request, bool success) {
    trackAdvert(channel, success ? "success" : "fail");
    // With a reward the server hears of the view whether it succeeded or not, and onSuccess
    // travels with the command. Without one the server isn't told, and onSuccess runs here.
    if (request.withReward == WithReward::yes)
        registerView(channel, request, success);
    else if (success && request.onSuccess)
        request.onSuccess();
    if (!success && request.onFail) request.onFail();
    // Looks for the next advert right away, so that it may be there before the next click.
    forcedUpdate(channel, {});
}

void RewardedVideoManager::registerView(const AdChannel& channel, const Request& request,
                                        bool success) const {
    // The success goes out as 1 or 0. A survey's command carries no targetObjectDBID.
    URLVariables view = {{"trigger", request.trigger}, {"success", success ? 1 : 0}};
    if (&channel != &survey_) view.set("targetObjectDBID", request.targetObjectDBID);
    GameActionProcessor::actionsQueue().enqueueAction(Command::REGISTER_AD_VIEW, std::move(view),
                                                      {{"onRegistered", request.onSuccess}});
}

}  // namespace wrenholt

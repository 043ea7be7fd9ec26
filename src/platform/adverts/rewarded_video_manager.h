// The one way to show adverts: videos and surveys for a reward, interstitials, and the midrolls that come by
// the clock. A feature names a trigger, for which the server lists the reward:
//
//     RewardedVideoManager& videos = RewardedVideoManager::instance();
//     videoButton_->setActive(videos.isAnyAdvAvailable());                    // in onRefreshWindow()
//     videos.viewAd("level_up", whileAlive(this, [this] { goOn(); }));        // on its click
//
// onSuccess runs once the view has counted, onFail if the advert broke off or never ended. Neither runs if
// there is none or the player turns it down, so lock nothing while you wait.
#pragma once

#include <map>
#include <set>

#include "core/startup/singleton.h"
#include "core/time/entity_tick.h"
#include "platform/adverts/ad_channel.h"
#include "platform/adverts/rewarded_video_rewards_controller.h"

namespace wrenholt {

class ObjectBase;
class XmlElement;

class RewardedVideoManager : public Singleton<RewardedVideoManager>, public tessel::Trackable {
public:
    using Action = std::function<void()>;
    enum class WithReward { no, yes };

    static constexpr int ADS_CHECK_DELAY_SECONDS = 60;
    static constexpr std::string_view MIDROLL_ADS_TRIGGER = "midroll_subscription";
    // What an item's definition may ask for.
    static constexpr std::string_view REWARDED_VIDEO = "rewardedvideo";
    static constexpr std::string_view INTERSTITIAL = "interstitial";

    RewardedVideoManager();

    void loadState(const GameAction& action);
    void saveState(XmlElement& data) const;

    // ---- What may be offered ----
    bool isEnabledRewardedVideo() const;
    // This player gets adverts at all.
    bool adIsAvailable() const;
    // The wait since the last one is over. Triggers that go by their own occasions don't ask.
    bool isDelayOver() const;
    int viewDelaySeconds() const { return minViewDelaySeconds_; }
    // Then one is there, too.
    bool canViewAd() const;
    bool isAnyAdvAvailable() const { return isAvailable(video_); }
    bool isAnyInterstitialAdvAvailable() const { return isAvailable(interstitial_); }
    bool isAnySurveyAvailable() const { return isAvailable(survey_); }
    bool isAnyAdvAvailableAndConfigAllows(bool configAllows) const {
        return configAllows && isAnyAdvAvailable();
    }
    bool isAnyInterstitialAdvAvailableAndConfigAllows(bool configAllows) const {
        return configAllows && isAnyInterstitialAdvAvailable();
    }
    // True for a feature without settings.
    bool adIsAvailableAndConfigAllows(const tessel::Json& settings, std::string_view key) const;
    // The player has paid to be spared the adverts of this trigger.
    bool isHaveAdvertisingSubscriptionFor(std::string_view trigger) const;

    // What the button says, and the window that it opens: where there are no films, the reward costs nothing.
    const std::string& buttonText() const;
    const std::string& previewText() const;

    // ---- Showing ----
    void viewAd(std::string_view trigger, Action onSuccess = {}, Action onFail = {},
                int targetObjectDBID = -1);
    // Without a reward onSuccess runs when it closes.
    void viewInterstitialAd(std::string_view trigger, WithReward withReward, Action onSuccess = {},
                            Action onFail = {}, Action onStart = {}, int targetObjectDBID = -1);
    void viewSurvey(std::string_view trigger, WithReward withReward, Action onSuccess = {},
                    Action onFail = {});
    // They ask the provider unless one is there already.
    void advForcedUpdate(Action onComplete = {}) { forcedUpdate(video_, std::move(onComplete)); }
    void advInterstitialForcedUpdate(Action onComplete = {}) {
        forcedUpdate(interstitial_, std::move(onComplete));
    }
    void surveyForcedUpdate(Action onComplete = {}) { forcedUpdate(survey_, std::move(onComplete)); }
    // Something of this covers the game.
    bool isRewardVideoOpened() const { return video_.isShowing(); }
    // It is on its way, or he is watching it.
    bool isBusyWithVideo() const { return video_.isQuerying() || video_.isShowing(); }
    bool isInterstitialVideoOpened() const { return interstitial_.isShowing(); }
    bool isSurveyOpened() const { return survey_.isShowing(); }

    void processLocalRegisterAdView(GameAction& action);
    // Now a view for this would bring its reward.
    bool wouldCount(const std::string& trigger, int targetObjectDBID = -1) const;
    // For one that goes on after a view, such as an offer. Each of its steps takes another.
    bool hasWatchedFor(std::string_view trigger) const;
    // A chest that was opened by a video is empty.
    bool isPaidByVideo(const ObjectBase& object) const;
    void forgetVideoFor(const ObjectBase& object);
    // What goes on after views begins anew.
    void forgetVideosFor(std::string_view trigger);
    // For a command by which a feature pays for a view itself. False while the wait goes on.
    bool countView();

    // ---- Midrolls (midrolls.cpp) ----
    bool isMidrollEnabled() const;
    bool canShowMidrollAds() const;
    // After a warning, and without one.
    void viewMidrollAd();
    void requestViewMidroll();
    void resetMidrollTicker() { tickerMidroll_.reset(); }

    // ---- What the server has said ----
    int64_t lastViewTimeMs() const;
    // From then on a view counts again.
    int64_t minNextViewTimeMs() const { return lastViewTimeMs() + minViewDelaySeconds_ * int64_t{1000}; }
    int64_t minNextCheckTimeMs() const { return lastCheckAdsTimeMs_ + ADS_CHECK_DELAY_SECONDS * 1000; }
    // The item that skips a goal of a task, and how many of it the player has.
    const std::string& itemSkipGoalForVideo() const { return itemSkipGoalForVideo_; }
    int64_t currentVideoItems() const;

    RewardedVideoRewardsController rewardsController;
    // Paths of the pictures on buttons that offer a video, by season.
    tessel::Json buttonIcons;
    // The farms that get the videos of web portals: everybody's if it is empty or has "all".
    std::set<std::string> enabledForPlayersAsDict;
    int levelRewardedAdv = 0;
    int levelInterstitionalAdv = 0;

private:
    struct Request {
        std::string trigger;
        WithReward withReward = WithReward::yes;
        Action onSuccess = {}, onFail = {}, onStart = {};
        int targetObjectDBID = -1;
    };

    // The videos that were watched for rewards of one kind. What waits may come and go as often as the player
    // likes, so they are no more than the rewards that he has seen in a day.
    struct Watched {
        std::set<std::string> last;  // what was waiting at the latest of them
        std::set<std::string> seen;  // and at all of its day
        int64_t day = 0, videos = 0;

        bool mayFollow(const std::set<std::string>& waiting) const;
        void count(const std::set<std::string>& waiting);
        void read(const tessel::Json& told);
        tessel::Json write() const;
    };

    void loadConfig(const XmlElement& data);

    bool isAvailable(const AdChannel& channel) const;

    void armTicker();
    void query(AdChannel& channel, Action onComplete = {});
    void forcedUpdate(AdChannel& channel, Action onComplete);
    void hearLateAnswer();

    // An advert's way, step by step.
    bool skipForSubscriber(const Request& request);
    void view(AdChannel& channel, const Request& request);
    void offer(AdChannel& channel, const Request& request);
    void play(AdChannel& channel, const Request& request);
    void finish(AdChannel& channel, const Request& request, bool success);
    void registerView(const AdChannel& channel, const Request& request, bool success) const;

    tessel::Json midrollSettings() const;
    void startMidrolls();
    void createNewMidrollTick();
    void onMidrollTick();

    AdChannel video_{AdChannel::Kind::video};
    AdChannel interstitial_{AdChannel::Kind::interstitial};
    AdChannel survey_{AdChannel::Kind::survey};

    std::string itemSkipGoalForVideo_;
    int requiredLevel_ = 0;
    int minViewDelaySeconds_ = -1;
    std::set<std::string> alwaysEnabledTriggers_;
    std::map<std::string, Watched, std::less<>> watched_;  // by the keys of their occasions
    int64_t lastViewTime_ = -1;  // the server's second, by which both sides judge the delay
    int64_t lastCheckAdsTimeMs_ = -1;
    bool isMidrollFirstStarted_ = false;

    EntityTick ticker_{[this] {
                           for (AdChannel* channel : {&video_, &interstitial_, &survey_})
                               query(*channel);
                       },
                       "RewardedVideoManager"};
    EntityTick tickerMidroll_{[this] { onMidrollTick(); }, "MidrollAdvertising"};
};

}  // namespace wrenholt

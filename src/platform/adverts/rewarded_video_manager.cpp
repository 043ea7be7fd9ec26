// The state of adverts and the rules that the server plays too. How one is shown stands in advert_views.cpp.
#include "platform/adverts/rewarded_video_manager.h"

#include <sstream>

#include "core/commands/game_actions.h"
#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/shop_item.h"
#include "economy/storage/storage_manager.h"
#include "objects/model/object_base.h"
#include "platform/adverts/rv_monetization_manager.h"
#include "platform/adverts/video_occasions.h"
#include "platform/login/social_networks_helper.h"
#include "platform/users/game_user.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Keys inside the saved "value". saveState() writes them and loadState() reads them, so both must
// change together.
constexpr const char* INFO_LAST_AD_TIME_ATTR = "lat";
constexpr const char* INFO_SUCCESS_COUNTER = "sc";
constexpr const char* INFO_OCCASIONS_ATTR = "oc";

}  // namespace

RewardedVideoManager::RewardedVideoManager() {
    for (AdChannel* channel : {&video_, &interstitial_, &survey_})
        channel->onLateAnswer.add(this, &RewardedVideoManager::hearLateAnswer);
}

void RewardedVideoManager::loadState(const GameAction& action) {
    const XmlElement data = action.xml.findElement("rewarded_video_manager_data");
    if (!data) return;
    // The configuration is read even when the action brings no "value"; the player's state below
    // is then left as it is.
    loadConfig(data);
    if (const Json value = data.get<Json>("value"); value.exists()) {
        lastViewTime_ = value[INFO_LAST_AD_TIME_ATTR].orElse(-1).asLong();
        // A missing or null counter leaves the current one in place, unlike the time of the last
        // view, which falls back to -1.
        if (const Json counter = value[INFO_SUCCESS_COUNTER]; counter.exists() && !counter.isNull())
            rewardsController.successCounter = counter.asInt();
        // Watched::read() only adds to its sets, so old entries have to go first or the old and
        // the new occasions would mix.
        watched_.clear();
        for (const auto& [key, told] : value[INFO_OCCASIONS_ATTR].members())
            watched_[key].read(told);
        armTicker();
        // What never reached the server before a reload can't be taken after it.
        if (action.name() == Command::GET_USER_DATA) rewardsController.forgetRewards();
        // This adds to the rewards that wait and removes none, which is why forgetRewards() has to
        // come before it when the user data is loaded.
        rewardsController.loadState(value);
        GameContext::eventManager->onAdsStateChanged.raise();
    }
    startMidrolls();
}

void RewardedVideoManager::loadConfig(const XmlElement& data) {
    // Cleared once for both blocks below, since they fill the same list of rewards. A trigger
    // named in both gets the lines of "always_config", which is read second and overwrites the
    // entry.
    rewardsController.clearConfig();
    if (const Json config = data.get<Json>("config"); config.exists()) {
        minViewDelaySeconds_ = config["view_delay_sec"].asInt();
        requiredLevel_ = config["required_level"].asInt();
        rewardsController.loadConfig(config["view_rewards"]);
    }
    if (const Json always = data.get<Json>("always_config"); always.exists()) {
        alwaysEnabledTriggers_.clear();
        for (const Json& trigger : always["enabled_triggers"])
            alwaysEnabledTriggers_.insert(trigger.asText());
        rewardsController.loadConfig(always["view_rewards"]);
        rewardsController.loadConfigRandomRewards(always["view_random_rewards"]);
        rewardsController.loadConfigDefaultRewards(always["view_default_rewards"]);
    }
    buttonIcons = data.get<Json>("button_icons").orElse(buttonIcons);
    // The list is split only while the set is empty, so the first one that isn't empty stays for
    // the life of the manager. For example, "12,all" gives the two entries "12" and "all".
    if (enabledForPlayersAsDict.empty()) {
        std::istringstream farms(data.get("enabled_for_players"));
        for (std::string farm; std::getline(farms, farm, ',');)
            enabledForPlayersAsDict.insert(farm);
    }
    data.read("item_skip_goal_for_video", itemSkipGoalForVideo_);
    data.read("levels_interstitional_adv", levelInterstitionalAdv);
    data.read("levels_rewarded_adv", levelRewardedAdv);
}

void RewardedVideoManager::saveState(XmlElement& data) const {
    Json value = Json::object(
        {{INFO_LAST_AD_TIME_ATTR, lastViewTime_}, {INFO_SUCCESS_COUNTER, rewardsController.successCounter}});
    rewardsController.saveState(value);
    for (const auto& [key, watched] : watched_)
        value.child(INFO_OCCASIONS_ATTR).set(key, watched.write());
    data.setAttribute("value", value);
}

int64_t RewardedVideoManager::lastViewTimeMs() const {
    return TimeManager::instance().toClientTime(lastViewTime_);
}

int64_t RewardedVideoManager::currentVideoItems() const {
    // With no item configured, or a name that itemNamed() doesn't find, the count is 0.
    const ItemMeta* item = itemSkipGoalForVideo_.empty() ? nullptr : itemNamed(itemSkipGoalForVideo_);
    return item ? StorageManager::instance().getItemQuantity(item->id) : 0;
}

// ---- What may be offered ----

bool RewardedVideoManager::isEnabledRewardedVideo() const {
    return StaticConfig::instance().enabledRewardedVideo;
}

bool RewardedVideoManager::adIsAvailable() const {
    // isAvailable() asks this for interstitials and surveys too, so these conditions hold for
    // every channel. Whether an advert is there and whether the wait is over is left to the
    // callers.
    return video_.isSupported() && player().level >= requiredLevel_ && player().advEnabled &&
           isEnabledRewardedVideo();
}

bool RewardedVideoManager::canViewAd() const {
    // Goes by the common wait but not by levelRewardedAdv, whereas isAvailable() does the reverse.
    return video_.canShow() && adIsAvailable() && isDelayOver();
}

bool RewardedVideoManager::isAvailable(const AdChannel& channel) const {
    // This level comes on top of requiredLevel_, which adIsAvailable() checks. With a required
    // level of 5 and levelRewardedAdv at 8, a player of level 6 gets surveys but no videos. The
    // channel is told apart by its address, so pass the member itself and not a copy.
    const int level = &channel == &video_    ? levelRewardedAdv
                      : &channel == &survey_ ? 0
                                             : levelInterstitionalAdv;
    return channel.canShow() && adIsAvailable() && player().level >= level;
}

bool RewardedVideoManager::adIsAvailableAndConfigAllows(const Json& settings, std::string_view key) const {
    if (!settings.exists()) return true;
    return settings[SocialNetworksHelper::getKeyForPaymentPlatform(settings, key)].asBool() &&
           adIsAvailable();
}

bool RewardedVideoManager::isHaveAdvertisingSubscriptionFor(std::string_view trigger) const {
    for (const ShopItem* item : GameShopManager::instance().advertisingSubscriptionItems()) {
        // Sold out, until the day when it can be bought again or for ever.
        const ShopItemState& state = item->state();
        if (state.isEnoughByPseudoCount() || !state.isLimitedByTime()) continue;
        if (std::ranges::count(item->advertisingSubscriptionTriggers(), trigger) == 0) continue;
        Log::i(fmt::format("Found subscription for {} -- skip advertising", trigger));
        return true;
    }
    return false;
}

// ---- A view counts ----

bool RewardedVideoManager::isDelayOver() const {
    // The comparison is strict: after a view at 1000 with a delay of 60, second 1060 is still too
    // early and 1061 counts. Before any view or configuration both values are -1, so the wait is
    // over from the start.
    return TimeManager::instance().gameTime() > lastViewTime_ + minViewDelaySeconds_;
}

static int64_t today() {
    // Whole days of game time: second 86399 belongs to day 0 and 86400 to day 1.
    return TimeManager::instance().gameTime() / 86400;
}

bool RewardedVideoManager::Watched::mayFollow(const std::set<std::string>& waiting) const {
    // This test holds across days: the very set that was paid last can't be paid again until
    // something else has been watched for or the entry is forgotten.
    if (waiting.empty() || waiting == last) return false;
    std::set<std::string> all = waiting;
    all.insert(seen.begin(), seen.end());
    // On the same day there may be as many videos as distinct rewards seen. After a video for {A},
    // {B} may follow, as 1 is less than 2. After that {A} differs from the last set, but 2 < 2
    // fails, so it has to wait for the next day.
    return day != today() || videos < std::ssize(all);
}

void RewardedVideoManager::Watched::count(const std::set<std::string>& waiting) {
    // exchange() stores today and returns the old day, so the first view of a new day resets the
    // day's tally. The last set needs no reset, being overwritten below.
    if (std::exchange(day, today()) != today()) {
        seen.clear();
        videos = 0;
    }
    last = waiting;
    seen.insert(waiting.begin(), waiting.end());
    videos++;
}

// Expects a fresh object, as the sets are only added to. The keys are those that write() uses.
void RewardedVideoManager::Watched::read(const Json& told) {
    for (const Json& reward : told["last"])
        last.insert(reward.asText());
    for (const Json& reward : told["seen"])
        seen.insert(reward.asText());
    day = told["day"].asLong();
    videos = told["videos"].asLong();
}

Json RewardedVideoManager::Watched::write() const {
    return Json::object(
        {{"last", Json::array(last)}, {"seen", Json::array(seen)}, {"day", day}, {"videos", videos}});
}

// Developers try them whenever they like.
bool RewardedVideoManager::wouldCount(const std::string& trigger, int targetObjectDBID) const {
    // Two rules apply. A trigger that has an occasion and is always enabled goes by what was
    // watched for that occasion; the others share the common wait.
    const auto occasion = videoOccasion(trigger, targetObjectDBID);
    if (!occasion || !alwaysEnabledTriggers_.contains(trigger)) return isDelayOver();
    if (player().isDeveloper) return true;
    const auto watched = watched_.find(occasion->key);
    // An occasion never watched for is judged by an empty Watched, whose last set is empty and
    // whose day is 0, so its first view counts as soon as any reward waits.
    return (watched == watched_.end() ? Watched() : watched->second).mayFollow(occasion->rewards);
}

bool RewardedVideoManager::hasWatchedFor(std::string_view trigger) const {
    const auto occasion = videoOccasion(trigger, -1);
    const auto watched = watched_.find(trigger);
    // The rewards that wait now are compared with those of the latest view. Once the occasion
    // moves on to other rewards, the earlier view no longer serves. Developers and subscribers
    // pass without any view.
    return (occasion && watched != watched_.end() && watched->second.last == occasion->rewards) ||
           player().isDeveloper || isHaveAdvertisingSubscriptionFor(trigger);
}

bool RewardedVideoManager::isPaidByVideo(const ObjectBase& object) const {
    // The mere presence of an entry is the mark, so forgetVideoFor() has to erase it; emptying it
    // wouldn't do.
    return watched_.contains(keyOfVideoFor(object.objectDBID()));
}

void RewardedVideoManager::forgetVideoFor(const ObjectBase& object) {
    watched_.erase(keyOfVideoFor(object.objectDBID()));
}

void RewardedVideoManager::forgetVideosFor(std::string_view trigger) {
    watched_.erase(std::string(trigger));
}

bool RewardedVideoManager::countView() {
    // Checks the wait and starts the next one in a single step. With a delay of 0 or more, a
    // second call in the same second returns false and leaves the time unchanged.
    if (!isDelayOver()) return false;
    lastViewTime_ = TimeManager::instance().gameTime();
    return true;
}

void RewardedVideoManager::processLocalRegisterAdView(GameAction& action) {
    if (!action.urlVars.hasItem("trigger") || !action.urlVars.hasItem("success")) return action.skip();
    const std::string trigger = action.urlVars["trigger"];
    const int target = action.urlVars.get("targetObjectDBID", -1);
    armTicker();
    // Judged before anything below is changed, since counting the view would itself alter the
    // answer.
    if (!wouldCount(trigger, target)) {
        // The server won't hear of it, and so would refuse its reward.
        action.skip();
        rewardsController.showFailRewardWindow(trigger, target);
    } else if (action.urlVars["success"] != "1") {
        rewardsController.showFailRewardWindow(trigger, target);
    } else {
        const auto occasion = videoOccasion(trigger, target);
        // Views that go by their own occasion don't start the common wait, so they don't hold up
        // the other triggers.
        if (!occasion || !alwaysEnabledTriggers_.contains(trigger))
            lastViewTime_ = TimeManager::instance().gameTime();
        // An occasion is noted even if its trigger isn't always enabled and the view was judged by
        // the common wait; hasWatchedFor() and isPaidByVideo() read these entries.
        if (occasion) watched_[occasion->key].count(occasion->rewards);
        // The feature's callback runs before the reward is made, so whatever it changes is in
        // place when the reward's lines are put together.
        if (const auto onRegistered = action.clientParams.get<Action>("onRegistered")) onRegistered();
        // Raised before makeNewReward(), which compares the counter with the number that brings
        // the additional reward, so the view that reaches the number is the one that brings it.
        rewardsController.successCounter++;
        rewardsController.makeNewReward(trigger, target);
    }
    GameContext::eventManager->onAdsStateChanged.raise();
}

void addAdvertCommands(GameActions& commands) {
    // What was watched is never dropped.
    const CommandTraits kept = {.isAllowedOnFriendFarm = true, .clearOnStop = false, .canBeFrozen = false};
    commands.add(
        Command::REGISTER_AD_VIEW, &RewardedVideoManager::processLocalRegisterAdView,
        kept.with({Variable::text("trigger"), Variable::flag("success"), Variable::id("targetObjectDBID")}));
    // Goes through a lambda because the handler belongs to the controller inside the manager, not
    // to the manager itself.
    commands.add(Command::REWARDED_VIDEO_RECEIVE_REWARD, kept.with({Variable::id("reward_id")}),
                 [](GameAction& action) {
                     RewardedVideoManager::instance().rewardsController.processLocalReceiveReward(action);
                 });
    commands.add(Command::RV_MONETIZATION_AD_VIEW_SUCCESS, &RVMonetizationManager::processLocalAdViewSuccess,
                 kept.with({Variable::text("offer_name")}));
    // Buying an offer doesn't use the kept traits; apart from its variable it has the default
    // ones.
    commands.add(Command::RV_OFFER_BUY, &RVMonetizationManager::processLocalBuy,
                 {.takes = {Variable::text("offer_name")}});
}

}  // namespace wrenholt

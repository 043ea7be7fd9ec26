/*
 * Adds up the time played today in timeInGame_ and pays a chest for each checkpoint whose required
 * time it has reached. Time grows by pings: startPingTimer() fixes the length of the next one, its
 * end queues a command, and processLocalTimeRewardPing() adds that length and starts another.
 * countUntil() adds instead the part of a ping that has passed by a given second. Taking a chest
 * goes through the queue too, and is tested both before queueing and on processing. After a load,
 * a ping or a payment, onHUDUpdated() draws the icon anew.
 */
#include "economy/timed_rewards/time_reward_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/date.h"
#include "core/data/number_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "core/time/game_ticker.h"
#include "core/time/global_count_down_timer.h"
#include "core/time/time_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/transaction_manager.h"
#include "economy/storage/storage_manager.h"
#include "economy/timed_rewards/windows/time_reward_hud_icon_wrapper.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/login/social_networks_helper.h"
#include "platform/users/game_user.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

// ---- The state ----

void TimeRewardManager::loadState(const GameAction& action) {
    const Json data = action.xml.findElement("time_reward_manager_data").get<Json>("value");
    if (data.isObject() && isEnableTimeRewards()) loadData(data);
}

void TimeRewardManager::loadData(const Json& data) {
    timeInGame_ = data[INFO_TIME_IN_GAME_ATTR].orElse(timeInGame_).asLong();
    dealtTime_ = data[INFO_DEALT_TIME_ATTR].orElse(dealtTime_).asLong();
    if (const Json listed = data[INFO_CHECKPOINTS_ATTR]; listed.exists()) {
        checkpoints_.clear();
        // Names that the settings don't know are dropped, as they would have neither a duration
        // nor rewards. The server's order is kept, and activeCheckpoint() relies on it.
        for (const auto& [name, state] : listed.members())
            if (checkpointsConfig()[name].exists())
                checkpoints_.set(name, state[INFO_CHECKPOINT_STATE_ATTR].asInt());
    }
    endOfDayTick_.await(data[INFO_REWARDS_UPDATE_TIME_ATTR].asLong());
    // This sets pingStart_ to the present second, so it must come before the next line, which puts
    // the server's value in its place. The other way round, the server's value would be lost. It
    // also needs the times and checkpoints read above.
    startPingTimer();
    pingStart_ = data[INFO_PING_TIME_ATTR].orElse(pingStart_).asLong();
    onHUDUpdated(hudIconWrapper_.get());
}

void TimeRewardManager::saveState(XmlElement& element) const {
    if (checkpoints_.empty()) return;
    Json states = Json::object();
    for (const auto& [name, state] : checkpoints_)
        states.set(name, Json::object({{INFO_CHECKPOINT_STATE_ATTR, state}}));
    element.setAttribute("value",
                         Json::object({{INFO_TIME_IN_GAME_ATTR, timeInGame_},
                                       {INFO_DEALT_TIME_ATTR, dealtTime_},
                                       {INFO_PING_TIME_ATTR, pingStart_},
                                       {INFO_CHECKPOINTS_ATTR, states},
                                       {INFO_REWARDS_UPDATE_TIME_ATTR, endOfDayTick_.serverTime()}}));
}

// ---- The settings ----

Json TimeRewardManager::timeRewardConfig() {
    return GameContext::dynamicConfig->TimeRewardConfig();
}

int64_t TimeRewardManager::pingTimeConfig() {
    return NumberHelper::stageLengthToTime(timeRewardConfig()["ping_interval"].orElse("0").asText());
}

bool TimeRewardManager::isAvailableOnNetworks() {
    return !SocialNetworksHelper::isDisabledOnNetworks(timeRewardConfig()["disabled_on_networks"]);
}

bool TimeRewardManager::isVideoEnable() {
    return RewardedVideoManager::instance().adIsAvailableAndConfigAllows(timeRewardConfig(), "video_enable");
}

bool TimeRewardManager::isEnableTimeRewards() {
    return enabled() && player().level >= requiredLevel() && isAvailableOnNetworks();
}

std::string TimeRewardManager::getCheckpointDurationByName(Name name) {
    return checkpointsConfig()[name]["duration"].asText();
}

int64_t TimeRewardManager::getCheckpointDuration(Name name) {
    const std::string duration = getCheckpointDurationByName(name);
    // stageLengthToTime() gives milliseconds: "5m" is 300000, which makes 300 seconds here.
    return duration.empty() ? 0 : NumberHelper::stageLengthToTime(duration) / 1000;
}

// Of two with the same "sort_order", the one that is written first comes first.
int64_t TimeRewardManager::requiredTimeInGameForCheckpoint(Name name) {
    const Json all = checkpointsConfig();
    const int place = all[name]["sort_order"].asInt();
    int64_t sum = 0;
    bool isPassed = false;
    // Adds the durations of the checkpoints before this one and its own. With "5m" at place 1 and
    // "10m" at place 2, the first needs 300 seconds and the second 900. isPassed is set only after
    // the comparison, so that the checkpoint itself is counted while later ones with the same
    // place are not.
    for (const auto& [other, checkpoint] : all.members()) {
        const int otherPlace = checkpoint["sort_order"].asInt();
        if (otherPlace < place || (otherPlace == place && !isPassed)) sum += getCheckpointDuration(other);
        isPassed |= other == name;
    }
    return sum;
}

std::vector<RewardItem> TimeRewardManager::getGains(Name name, std::string_view dropAction) {
    return RewardManager::instance()
        .collectAllRequirements(getRewardByName(name), dropAction)
        .getPositiveRewardsArray();
}

// ---- Today ----

// The day's last checkpoint tells, as the server may list only some of those in the settings.
int64_t TimeRewardManager::allCheckpointsDuration() const {
    // Without checkpoints the result stays -1, which is also where timeInGame_ starts.
    // canGetAllCheckpoints() is then true, and no ping runs until the server has listed some.
    int64_t longest = -1;
    for (const auto& [name, state] : checkpoints_)
        longest = std::max(longest, requiredTimeInGameForCheckpoint(name));
    return longest;
}

bool TimeRewardManager::canGetReward(Name name) const {
    return checkpoints_.contains(name) && timeInGame_ >= requiredTimeInGameForCheckpoint(name);
}

bool TimeRewardManager::isAwardReceived(Name name) const {
    const int* state = checkpoints_.find(name);
    return state && *state == GET_REWARD;
}

bool TimeRewardManager::isAllCheckpointsReceived() const {
    // True for an empty list as well, which keeps the icon hidden until there are checkpoints.
    return std::ranges::all_of(checkpoints_, [](const auto& entry) { return entry.second == GET_REWARD; });
}

bool TimeRewardManager::hasUnreceivedReward() const {
    return std::ranges::any_of(checkpoints_, [this](const auto& entry) { return isWaiting(entry.first); });
}

// Empty when all are reached.
std::string TimeRewardManager::activeCheckpoint() const {
    // Takes the first unreached one in the order of the list, so that order has to follow the
    // required times.
    for (const auto& [name, state] : checkpoints_)
        if (!canGetReward(name)) return name;
    return {};
}

int64_t TimeRewardManager::timeToReceiveReward() const {
    if (canGetAllCheckpoints()) return 0;
    // What has passed of the running ping isn't in timeInGame_ yet. If 300 seconds are required,
    // 240 are counted and a ping of 30 has 10 left, then 20 have passed and 40 remain.
    const int64_t sincePing =
        pingTimeTick_.isUndefined() ? 0 : lastPingTime_ / 1000 - pingTimeTick_.evalSecondsToFinish();
    return requiredTimeInGameForCheckpoint(activeCheckpoint()) - timeInGame_ - sincePing;
}

bool TimeRewardManager::isWatchedAd() {
    const ItemMeta* token = itemNamed(DOUBLE_REWARD);
    return token && StorageManager::instance().hasItemInStorage(token->id);
}

// ---- Counting ----

void TimeRewardManager::countUntil(int64_t second) {
    // No more than the running ping is added, however late the given second is. With pingStart_ at
    // 1000 and a ping of 30 seconds, second 1012 adds 12 and second 1100 adds 30. A second before
    // pingStart_ adds nothing.
    if (!checkpoints_.empty() && !canGetAllCheckpoints())
        timeInGame_ += std::clamp<int64_t>(second - pingStart_, 0, lastPingTime_ / 1000);
    startPingTimer();
}

void TimeRewardManager::startPingTimer() {
    pingStart_ = TimeManager::instance().gameTime();
    // The old ping has to go before the new length is worked out, or timeToReceiveReward() would
    // subtract its seconds a second time.
    pingTimeTick_.reset();
    if (canGetAllCheckpoints()) return;
    // The ping is cut short so that it ends just when the next checkpoint is reached: with an
    // interval of 60 seconds and 40 to go, it lasts 40000 milliseconds. The lower bound of one
    // second also holds when "ping_interval" is missing and reads as "0".
    lastPingTime_ = std::max<int64_t>(1000, std::min(pingTimeConfig(), timeToReceiveReward() * 1000));
    pingTimeTick_.createTickFromNow(lastPingTime_);
}

void TimeRewardManager::timeRewardPing() {
    GameActionProcessor::actionsQueue().enqueueAction(Command::TIME_REWARD_PING);
}

void TimeRewardManager::processLocalTimeRewardPing(GameAction& action) {
    if (canGetAllCheckpoints()) return action.skip();
    // Has to be added before startPingTimer() puts the next ping's length into lastPingTime_.
    timeInGame_ += lastPingTime_ / 1000;
    startPingTimer();
    onHUDUpdated(hudIconWrapper_.get());
}

// ---- Taking ----

void TimeRewardManager::getReward(Name name) {
    if (!isEnableTimeRewards() || !isWaiting(name)) return;
    GameActionProcessor::actionsQueue().enqueueAction(
        Command::TIME_REWARD_GET_REWARD, {{"checkpoint_name", name}, {"action_name", dropAction()}});
}

void TimeRewardManager::processLocalGetReward(GameAction& action) {
    const std::string name = action.urlVars["checkpoint_name"];
    // Tested again, since the same chest may have been queued twice; the first command sets
    // GET_REWARD, and the second is skipped. The drop is chosen anew from the storage below, not
    // from the "action_name" sent along.
    if (!isEnableTimeRewards() || !isWaiting(name)) return action.skip();
    RewardManager::instance().collectAllRequirements(getRewardByName(name), dropAction(), action);
    checkpoints_.set(name, GET_REWARD);
    action.events.push_back({"get_time_session_reward", "time_session_reward", 0, 1});
    for (RewardItem& reward : action.rewards)
        if (reward.meta->itemName == ResourceNames::PREMIUM_CURRENCY)
            reward.transactionType = TransactionManager::REWARDED_VIDEO_REWARD;
    Analytics::trackTimeRewardGetReward(name);
    onHUDUpdated(hudIconWrapper_.get());
    // The day may have ended while this chest was still closed.
    if (isAllCheckpointsReceived()) endOfDayTick_.await(endOfDayTick_.serverTime());
}

void TimeRewardManager::onEndOfDayTick() {
    // While a chest is still closed the new day isn't asked for, and the windows stay open.
    // processLocalGetReward() awaits the same time again after the last chest.
    if (!isAllCheckpointsReceived() || !WindowsManager::exists()) return;
    WindowsManager::instance().closeAllOfType(Windows::TimeRewardWindow);
    WindowsManager::instance().closeAllOfType(Windows::TimeRewardWindowReceiveRewardWindow);
    enqueRefresh();
}

void TimeRewardManager::enqueRefresh() {
    GameActionProcessor::actionsQueue().enqueueAction(Command::TIME_REWARD_REFRESH);
}

// ---- The screen ----

void TimeRewardManager::openTimeRewardWindow() const {
    if (isEnableTimeRewards() && !checkpoints_.empty()) WindowProvider::showWindow(Windows::TimeRewardWindow);
}

void TimeRewardManager::onHUDUpdated(TimeRewardHudIconWrapper* iconWrapper) {
    if (!iconWrapper) return;
    hudIconWrapper_ = iconWrapper;
    // Taken off before anything else, so that repeated calls don't add up and a hidden or finished
    // icon no longer ticks.
    GlobalCountDownTimer::instance().removeMeFromTick(this);
    const bool isSeen = !isAllCheckpointsReceived() && isEnableTimeRewards();
    iconWrapper->setVisible(isSeen);
    if (!isSeen) return;
    iconWrapper->loadIcon(hudIcon(), Size(hudIconWidth(), hudIconHeight()));
    iconWrapper->RedBadgeTimeReward->setActive(hasUnreceivedReward());
    iconWrapper->TimeReward->setActive(!canGetAllCheckpoints());
    // With everything reached but not yet taken, the icon stays with its badge and needs no
    // countdown.
    if (canGetAllCheckpoints()) return;
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] {
        showTimeLeft();
        pingDuringVisit();
    });
    showTimeLeft();
}

void TimeRewardManager::showTimeLeft() {
    if (hudIconWrapper_)
        hudIconWrapper_->TimerText->setText(
            Date::getFormattedTimeTickString(std::max<int64_t>(timeToReceiveReward(), 0)));
}

// The ticker rests during a visit, but that is time played too.
void TimeRewardManager::pingDuringVisit() {
    if (GameTicker::instance().isActive || pingTimeTick_.isUndefined() || !pingTimeTick_.isEllapsed()) return;
    // Reset before queueing, so that the next tick finds no ping and doesn't queue this one twice.
    // processLocalTimeRewardPing() starts the timer again.
    pingTimeTick_.reset();
    timeRewardPing();
}

}  // namespace wrenholt

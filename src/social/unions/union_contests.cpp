// Contests between unions, and what their members win.

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/data/date.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/rewards/windows/reward_window.h"
#include "economy/shop/transaction_manager.h"
#include "objects/model/item_meta.h"
#include "social/unions/union_manager.h"
#include "tessel/data/format.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

Json UnionTops::ratesData() {
    return GameContext::dynamicConfig->UnionsContestRateSettings()["rates_data"];
}

// The first entry with the key wins. An unknown key gives an empty Json, so contests() can still
// ask it for "contests".
Json UnionTops::rate(const std::string& rateKey) {
    for (const Json& entry : ratesData())
        if (entry["rate_key"].asText() == rateKey) return entry;
    return {};
}

// What the server last told of running contests goes before the settings, which serve as long as
// it has told nothing for this key.
Json UnionTops::contests(const std::string& rateKey) {
    return UnionManager::instance().tops.runningContests[rateKey].orElse(rate(rateKey)["contests"]);
}

// Of the contests that have begun, the one that ends last is taken, even if it is already over, so
// results can still be shown between two contests. With now at 100 and contests of 10 to 50, 60 to
// 120 and 110 to 200, the second is chosen. Without a match it is -1.
int UnionTops::getCurrentContestIdByRateKey(const std::string& rateKey) {
    const int64_t now = TimeManager::instance().currentServerTimeInMilliseconds();
    int current = -1;
    int64_t latestEnd = std::numeric_limits<int64_t>::min();
    for (const Json& contest : contests(rateKey)) {
        const auto start = Date::parse(contest["time_start"].asText());
        const auto end = Date::parse(contest["time_end"].asText());
        // Entries with an unreadable date are passed over. One that starts exactly now doesn't
        // count yet, and of two with the same end the later in the list wins.
        if (!start || !end || *start >= now || *end < latestEnd) continue;
        latestEnd = *end;
        current = contest["contest_id"].asInt();
    }
    return current;
}

// The dates are in milliseconds and toClientTime is given whole seconds, so 5,999 becomes 5. A
// result of 0 means that no readable end was found.
int64_t UnionTops::contestEnd(const std::string& rateKey, int contestId) {
    for (const Json& contest : contests(rateKey))
        if (contest["contest_id"].asInt() == contestId)
            if (const auto end = Date::parse(contest["time_end"].asText()))
                return TimeManager::instance().toClientTime(*end / 1000);
    return 0;
}

// ---- Prizes ----

void UnionManager::loadContestsRewardsInfo(const Json& rewards) {
    for (const auto& [rewardKey, entry] : rewards.members())
        tryShowRewardWindow(rewardKey, entry);
}

// Each is offered once, until the game starts anew.
void UnionManager::tryShowRewardWindow(const std::string& rewardKey, const Json& entry) {
    const Json isReceived = entry["reward_receive"];
    // An entry that doesn't say whether it was received is left alone, like one that was.
    if (!isReceived.exists() || isReceived.asBool() || contestsRewards_.contains(rewardKey)) return;
    // This comes before the record is made. On someone else's scene nothing is noted, so a later
    // answer can still offer the prize.
    if (WindowsManager::exists() && !player().isSceneOwner()) return;
    // Making the record is what marks the prize as offered, and the claim later takes its items
    // from here. The server needs it too, so it is made before the return for a game without
    // windows.
    ContestReward& reward = contestsRewards_[rewardKey];
    for (const auto& [name, count] : entry["items"].members())
        reward.items.set(name, count.asInt());
    if (!WindowsManager::exists()) return;
    // The key is captured by value, because the window closes long after this call has returned.
    const auto claim = [this, rewardKey](ParametersCollection flights) {
        receiveCustomerReward(rewardKey, std::move(flights));
    };
    const RewardWindowDescriptor prize{.type = VisitFriendBonusWindowType::UNION_CONTEST_REWARD_TYPE,
                                       .rewards = reward.items,
                                       .customDescriptionText = tessel::formatText(
                                           localized("unionContestRewardText"), entry["place"].asText()),
                                       .closeHandler = whileAlive(this, claim)};
    WindowsManager::instance().showUnasked(
        {UnaskedWindow::Kind::gains, "prize of the union " + rewardKey, [prize] {
             showRewardWindow(prize);
             return true;
         }});
}

void UnionManager::receiveCustomerReward(const std::string& rewardKey, ParametersCollection flights) {
    // Elsewhere it can't be taken, so it is offered again at home.
    if (!player().isSceneOwner())
        contestsRewards_.remove(rewardKey);
    else
        GameActionProcessor::actionsQueue().enqueueActionWithObject(
            Command::RECEIVE_UNION_CONTEST_REWARD, this, {{"rewardKey", rewardKey}}, std::move(flights));
}

void UnionManager::processLocalReceiveContestReward(GameAction& action) {
    // A key that was never offered has no record and can't be claimed.
    ContestReward* reward = contestsRewards_.find(action.urlVars["rewardKey"]);
    if (!reward || reward->isCompleted || !player().isSceneOwner()) return action.skip();
    // The record is marked, not removed: a second claim is skipped, and tryShowRewardWindow still
    // finds the key and doesn't offer the prize again.
    reward->isCompleted = true;
    for (const RewardData& prize : rewardLines(reward->items))
        action.rewards.push_back({.meta = prize.itemMeta,
                                  .requiredQuantity = static_cast<double>(prize.quantity),
                                  .transactionType = TransactionManager::CONTEST});
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
}

}  // namespace wrenholt

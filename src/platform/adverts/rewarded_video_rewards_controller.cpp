/*
 * Turns the server's lists into rewards for counted views, keeps those that wait in rewards_ and
 * offers them one at a time in the cinema window. makeNewReward() fixes the lines under a new id;
 * accepting or closing the window queues a command, and processLocalReceiveReward() then takes the
 * reward out and passes its lines to the action. showedRewardID_ links the window to the waiting
 * rewards: it keeps a new reward from replacing the one on show. The lists have to be loaded
 * before a reward is made, since later changes to them don't touch rewards that already wait.
 */
#include "platform/adverts/rewarded_video_rewards_controller.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/time/timer_helper.h"
#include "display/world/world.h"
#include "economy/rewards/reward_manager.h"
#include "economy/rewards/windows/reward_window.h"
#include "economy/shop/transaction_manager.h"
#include "guidance/dialogs/windows/dialog_stage.h"
#include "objects/model/object_base.h"
#include "platform/analytics/analytics.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

namespace {

using AdRewardLines = RewardedVideoRewardsController::Lines;

constexpr const char* INFO_REWARDS_ATTR = "ra";
// Used at two depths: for the map of waiting rewards by id, and inside each of these for its
// items.
constexpr const char* INFO_REWARD_ITEMS_ATTR = "rita";
constexpr const char* INFO_LAST_REWARD_ID_ATTR = "lri";

AdRewardLines adLinesOf(const Json& quantities) {
    ItemCounts counts;
    // Quantities of 0 or less are left out, so {"coins": 5, "gems": 0} gives only the coins.
    for (const auto& [name, quantity] : quantities.members())
        if (quantity.asInt() > 0) counts[name] = quantity.asInt();
    return rewardLines(counts);
}

void addAdLines(AdRewardLines& lines, const AdRewardLines* more) {
    // Null stands for a trigger without a list and adds nothing. Lines are appended without
    // merging, so an item may appear in several of them.
    if (more) lines.insert(lines.end(), more->begin(), more->end());
}

void showCinema(VisitFriendBonusWindowType form, const AdRewardLines& lines, ParametersCollection handlers) {
    // Without a windows manager nothing opens and no handler runs, so a reward then simply goes on
    // waiting.
    if (!WindowsManager::exists()) return;
    handlers.set("type", form);
    handlers.set("rewards", itemCounts(lines));
    // The handlers are captured by copy, because the stage may open the window after this function
    // has returned.
    const auto open = [handlers] { WindowProvider::showWindow(Windows::AdmobCinemaWindow, handlers); };
    // What answers the player's click on a video doesn't wait for the window that he clicked in.
    if (WindowsManager::instance().hasOpenedWindow(Windows::AdmobCinemaWindow) || rewardWindowOffersVideo())
        return open();
    DialogStage::instance().takeTurn(
        {open, handlers.get<std::function<void()>>("closeHandler"), Windows::AdmobCinemaWindow});
}

}  // namespace

// ---- What the server lists ----

void RewardedVideoRewardsController::clearConfig() {
    // Only the lists are cleared. Rewards that wait in rewards_ carry their own lines and outlast
    // a new configuration.
    rewardsConfig_.clear();
    randomRewardsConfig_ = {};
    rewardsDefaultConfig_.clear();
}

void RewardedVideoRewardsController::loadConfig(const Json& viewRewards) {
    for (const auto& [trigger, quantities] : viewRewards.members())
        rewardsConfig_[trigger] = adLinesOf(quantities);
}

void RewardedVideoRewardsController::loadConfigDefaultRewards(const Json& viewDefaultRewards) {
    rewardsDefaultConfig_ = adLinesOf(viewDefaultRewards);
}

const AdRewardLines* RewardedVideoRewardsController::getRewardsByTrigger(std::string_view trigger) const {
    // The pointer leads into the stored list and dies with clearConfig(), so use it at once and
    // don't keep it.
    const auto found = rewardsConfig_.find(trigger);
    return found == rewardsConfig_.end() ? nullptr : &found->second;
}

AdRewardLines RewardedVideoRewardsController::getAllPositiveRandomRewardsByTrigger(
    std::string_view trigger) const {
    // Adds up the minimum quantities of the first entry of "view_rewards": the same item with
    // minimums of 2 and 3 gives 5. Items with a minimum of 0 stay out. It draws nothing and
    // doesn't multiply by "repeat_reward_count".
    ItemCounts least;
    for (const Json& items : randomRewardsConfig_[trigger]["view_rewards"][0]["items"])
        for (const auto& [name, item] : items.members())
            if (const int quantity = item["min_quantity"].asInt(); quantity > 0) least[name] += quantity;
    return rewardLines(least);
}

AdRewardLines RewardedVideoRewardsController::getRandomRewards(std::string_view trigger) const {
    const Json drop = randomRewardsConfig_[trigger];
    AdRewardLines lines;
    if (!drop.exists()) return lines;
    // One draw unless the configuration asks for more. An empty draw ends the loop early.
    for (int left = drop["repeat_reward_count"].orElse(1).asInt(); left > 0; left--) {
        const std::vector<RewardItem> drawn = RewardManager::instance().drawRewards(drop, "view_rewards");
        if (drawn.empty()) break;
        // Quantities are cut to whole numbers: 2.7 gives 2, while 0.4 is dropped and doesn't
        // become a line of 0.
        for (const RewardItem& reward : drawn)
            if (reward.requiredQuantity >= 1)
                lines.emplace_back(*reward.meta, static_cast<int64_t>(reward.requiredQuantity));
    }
    return lines;
}

AdRewardLines RewardedVideoRewardsController::getPreparedRewards(const ObjectBase& object) const {
    return object.meta().preparedRewards() ? adLinesOf(object.preparedRewards) : AdRewardLines();
}

AdRewardLines RewardedVideoRewardsController::ownLines(std::string_view trigger, int targetObjectDBID) const {
    // Without a world, or without an object of this id, only the trigger's own list remains.
    const ObjectBase* target =
        GameContext::world ? GameContext::world->objects.getById(targetObjectDBID) : nullptr;
    Lines lines = target ? getPreparedRewards(*target) : Lines();
    addAdLines(lines, getRewardsByTrigger(trigger));
    return lines;
}

AdRewardLines RewardedVideoRewardsController::linesFor(std::string_view trigger, int targetObjectDBID,
                                                       const Lines& extras) const {
    // The order of the lines is the object's prepared rewards, the trigger's list, the extras,
    // then the default rewards, which join every reward. Previews and the fail window use this too
    // but pass no extras, so drawn items aren't in them.
    Lines lines = ownLines(trigger, targetObjectDBID);
    addAdLines(lines, &extras);
    addAdLines(lines, &rewardsDefaultConfig_);
    return lines;
}

// ---- The rewards that wait ----

void RewardedVideoRewardsController::loadState(const Json& value) {
    const Json state = value[INFO_REWARDS_ATTR];
    if (!state.exists()) return;
    // Adds to what already waits and overwrites equal ids. The ids are text in the saved state and
    // are turned back into numbers here.
    for (const auto& [id, reward] : state[INFO_REWARD_ITEMS_ATTR].members())
        rewards_[Json(id).asInt()] = adLinesOf(reward[INFO_REWARD_ITEMS_ATTR]);
    // Kept if the state has none. It mustn't fall below an id that still waits, or the next
    // makeNewReward() would overwrite that reward.
    lastRewardId_ = state[INFO_LAST_REWARD_ID_ATTR].orElse(lastRewardId_).asInt();
    showNextReward();
}

void RewardedVideoRewardsController::saveState(Json& value) const {
    Json waiting = Json::object();
    for (const auto& [id, lines] : rewards_) {
        Json& items = waiting.child(std::to_string(id)).child(INFO_REWARD_ITEMS_ATTR);
        for (const auto& [name, count] : itemCounts(lines))
            items.set(name, count);
    }
    value.set(INFO_REWARDS_ATTR,
              Json::object({{INFO_REWARD_ITEMS_ATTR, waiting}, {INFO_LAST_REWARD_ID_ATTR, lastRewardId_}}));
}

void RewardedVideoRewardsController::forgetRewards() {
    rewards_.clear();
    // Otherwise the id of a reward that is gone would keep showRewardWindow() from showing another
    // while the window is open.
    showedRewardID_ = -1;
}

void RewardedVideoRewardsController::makeNewReward(std::string_view trigger, int targetObjectDBID) {
    // Drawn once and stored with the reward, so the window and the later command give the same
    // items.
    Lines extras = getRandomRewards(trigger);
    // Tested for equality, so further views counted before a reward is taken don't bring the
    // additional reward again.
    if (successCounter == NUMBER_VIDEOS_BEFORE_REWARD)
        addAdLines(extras, getRewardsByTrigger("additional_reward"));
    rewards_[++lastRewardId_] = linesFor(trigger, targetObjectDBID, extras);
    showRewardWindow(lastRewardId_);
}

void RewardedVideoRewardsController::takeReward(int id) const {
    // Accepting and closing both lead here, so one window may ask twice. After the reward is gone
    // this test stops the second request; if the first command is still queued, the second one
    // finds nothing and is skipped when it is processed.
    if (!rewards_.contains(id)) return;
    GameActionProcessor::actionsQueue().enqueueAction(Command::REWARDED_VIDEO_RECEIVE_REWARD,
                                                      {{"reward_id", id}});
}

void RewardedVideoRewardsController::processLocalReceiveReward(GameAction& action) {
    // extract() removes the reward and hands it over in one step, so no id can pay twice. An
    // unknown or missing id gives an empty handle.
    const auto taken = rewards_.extract(action.urlVars.get("reward_id", -1));
    if (!taken) return action.skip();
    // The count starts anew when a reward is taken, not when it is made. Here >= is needed, as
    // more views may have been counted in the meantime.
    if (successCounter >= NUMBER_VIDEOS_BEFORE_REWARD) successCounter = 0;
    // Frees the window for the next reward; if another id is on show, it stays.
    if (showedRewardID_ == taken.key()) showedRewardID_ = -1;
    for (const RewardData& line : taken.mapped())
        action.rewards.push_back({.meta = line.itemMeta,
                                  .requiredQuantity = static_cast<double>(line.quantity),
                                  .transactionType = TransactionManager::REWARDED_VIDEO_REWARD});
    // The next reward comes half a second later. showNextReward() looks at rewards_ only then, so
    // it also finds those added in between and does nothing if none is left.
    if (WindowsManager::exists())
        TimerHelper::setTimeout(whileAlive(this, [this] { showNextReward(); }), 0.5f);
    Analytics::rewardedFinish();
    action.events.push_back({.eventName = "watch_bonus_video", .itemName = "watch_video"});
}

// ---- The window. Each form takes the place of the one before, so a reward that was shown waits again ----

void RewardedVideoRewardsController::showNoVideoWindow() {
    showedRewardID_ = -1;
    showCinema(VisitFriendBonusWindowType::NONE_REWARDED_VIDEO_TYPE, {}, {});
}

void RewardedVideoRewardsController::showPreviewRewardWindow(std::string_view trigger, Action accept,
                                                             Action discard, int targetObjectDBID) {
    showedRewardID_ = -1;
    showCinema(VisitFriendBonusWindowType::REWARDED_VIDEO_PREVIEW, linesFor(trigger, targetObjectDBID),
               {{"acceptHandler", std::move(accept)}, {"discardHandler", std::move(discard)}});
}

void RewardedVideoRewardsController::showFailRewardWindow(std::string_view trigger, int targetObjectDBID) {
    showedRewardID_ = -1;
    // This form may have displaced a reward that was on show; closing it brings up one that waits.
    showCinema(VisitFriendBonusWindowType::REWARDED_VIDEO_TYPE_FAIL, linesFor(trigger, targetObjectDBID),
               {{"closeHandler", Action(whileAlive(this, [this] { showNextReward(); }))}});
}

void RewardedVideoRewardsController::showRewardWindow(int id) {
    if (!WindowsManager::exists() || !rewards_.contains(id)) return;
    // While reward 3 is on show, a new reward 4 only waits and comes up after 3 is taken. If the
    // window is no longer open, the old id doesn't block it.
    if (showedRewardID_ >= 0 && WindowsManager::instance().hasOpenedWindow(Windows::AdmobCinemaWindow))
        return;
    showedRewardID_ = id;
    // However the window goes, he has it.
    const Action take = whileAlive(this, [this, id] { takeReward(id); });
    showCinema(VisitFriendBonusWindowType::REWARDED_VIDEO_TYPE_SUCCESS, rewards_.at(id),
               {{"acceptHandler", take}, {"closeHandler", take}});
}

void RewardedVideoRewardsController::showNextReward() {
    // Taking each reward leads back here, so the waiting ones follow one another until rewards_ is
    // empty.
    if (!rewards_.empty()) showRewardWindow(rewards_.begin()->first);
}

}  // namespace wrenholt

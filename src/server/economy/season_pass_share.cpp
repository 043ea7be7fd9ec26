// The seasons take turns, one in each period, for every player who has the level and has completed the task
// that introduces them. In "season_pass_settings":
//
//     "rounds": {"days": 28, "after_task": 380, ...}          the rest is of its tasks: season_tasks.h
//
// Whoever sees a season end may still take what he has earned, and the next one begins when he has. What he
// has left by his next start is handed over. Then his points and his golden pass are gone.
#include "core/commands/game_actions.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "economy/buffs/buff_manager.h"
#include "economy/season_pass/season_pass_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "quests/tasks/task_manager.h"
#include "server/economy/handover.h"
#include "server/economy/season_tasks.h"
#include "server/state_writers.h"
#include "tessel/base/enums.h"

namespace wrenholt {

using tessel::Json;

namespace {

using Pass = SeasonPassManager;

// He has time to read that the last one is over.
constexpr int64_t secondsBetweenSeasons = 60;

Json seasonOfTurn() {
    const Json::Members seasons = Pass::seasons().members();
    return seasons.begin()[seasonPeriod().turnAmong(Pass::seasons().size())].second;
}

// Nothing of the former season is in it.
Json bareSeason(int status) {
    return Json::object({{std::string(Pass::INFO_NAME_ATTR), seasonOfTurn()["name"]},
                         {std::string(Pass::INFO_VERSION_ATTR), seasonOfTurn()["version"]},
                         {std::string(Pass::INFO_CURRENT_STATE_ATTR), status},
                         {std::string(Pass::INFO_GOLD_SEASON_PASS_ATTR), false}});
}

Json seasonComingIn(int64_t seconds) {
    Json state = bareSeason(SeasonModel::STATE_WAIT_NEXT);
    state.set(Pass::INFO_TIME_START_ATTR, TimeManager::instance().gameTime() + seconds);
    return state;
}

// ---- Rewards ----

// One that is a "dynamicBuff" never lies in the barn: it starts at once, or adds its time. False if it isn't
// one.
bool startIfBuff(const RewardItem& reward, GameAction& action) {
    BuffItemBase* buff = BuffManager::instance().findBuff(reward.meta->buffType());
    if (!reward.meta->dynamicBuff() || !buff) return false;
    const int64_t left = buff->isActiveState() ? std::max<int64_t>(buff->getTimeToFinish(), 0) : 0;
    buff->change({.state = std::string(BuffItemBase::BUFF_STATE_ACTIVE),
                  .seconds = left + wholePieces(reward.requiredQuantity) * reward.meta->timeActivation() * 60,
                  .itemName = reward.meta->itemName},
                 action.urlVars);
    return true;
}

void startTakenBuff(GameAction& action) {
    const IsGolden track{tessel::equalIgnoringCase(action.urlVars["isGolden"], "true")};
    for (const SeasonPassPairRewardItemData& step : Pass::instance().seasonCurrentModel()->rewardsData)
        if (step.rewardPointsQuantity == action.urlVars.get("rewardPoints", -1))
            startIfBuff(*step.on(track), action);
}

std::vector<RewardItem> rewardsToTake() {
    const Pass& pass = Pass::instance();
    std::vector<RewardItem> rewards;
    for (const SeasonPassPairRewardItemData& step : Pass::instance().seasonCurrentModel()->rewardsData)
        for (const IsGolden track : {IsGolden::no, IsGolden::yes})
            if (pass.canTakeReward(step, track)) rewards.push_back(*step.on(track));
    return rewards;
}

// ---- Seasons ----

// A golden pass that he has yet to activate counts as one that he has.
bool canTakeGolden(const SeasonPassPairRewardItemData& step) {
    const Pass& pass = Pass::instance();
    if (!pass.canActiveGoldSeasonPass()) return pass.canTakeReward(step, IsGolden::yes);
    const auto& reward = step.on(IsGolden::yes);
    return reward && reward->requiredQuantity > 0 && player().seasonPassPoints >= step.rewardPointsQuantity &&
           !pass.isRewardCompleted(step.rewardPointsQuantity, IsGolden::yes);
}

bool hasRewardsToTake() {
    Pass& pass = Pass::instance();
    return std::ranges::any_of(pass.seasonCurrentModel()->rewardsData, [&](const auto& step) {
        return pass.canTakeReward(step, IsGolden::no) || canTakeGolden(step);
    });
}

// Whatever still waits to tell of its end does so in the words of the season that is over.
void awaitNextSeason(int64_t seconds) {
    Json state = seasonComingIn(seconds);
    state.set(Pass::INFO_FINISHED_SEASON_NAME_ATTR, Pass::instance().seasonCurrentModel()->name);
    player().seasonPassPoints = 0;
    Pass::instance().setState(state);
}

void finishSeason() {
    Pass& pass = Pass::instance();
    Json state = pass.state();
    endSeasonTasks(state);
    if (hasRewardsToTake()) {
        state.set(Pass::INFO_CURRENT_STATE_ATTR, SeasonModel::STATE_TAKE_REWARD);
    } else {
        awaitNextSeason(secondsBetweenSeasons);
        state = pass.state();
    }
    state.set(Pass::INFO_NEED_SHOW_FINISH_PROMO_WINDOW_ATTR, 1);
    pass.setState(state);
}

// He has bought it for this season, and has left it in the barn.
void activateWaitingPass() {
    const auto activation = GameActions::instance().getAction(Command::ACTIVATE_GOLD_SEASON_PASS);
    Pass& pass = Pass::instance();
    if (std::ranges::any_of(pass.seasonCurrentModel()->rewardsData, canTakeGolden))
        pass.processLocalActivateGoldSeasonPass(*activation);
    for (RewardItem& reward : activation->rewards)
        reward.applyReward(*activation);
}

void handOverSeason(GameAction& action) {
    activateWaitingPass();
    std::vector<RewardItem> rewards = rewardsToTake();
    std::erase_if(rewards, [&](const RewardItem& reward) { return startIfBuff(reward, action); });
    handOver(rewards);
    awaitNextSeason(0);
}

void runSeason(Json state) {
    bringSeasonTasks(state);
    Pass::instance().setState(state);
}

void beginSeason() {
    Json state = bareSeason(SeasonModel::STATE_ACTIVE);
    state.set(Pass::INFO_TIME_END_ATTR, seasonPeriod().end);
    state.set(Pass::INFO_NEED_SHOW_PROMO_WINDOW_ATTR, 1);
    runSeason(state);
}

// Whoever has no season is told why, or that his is about to begin. It does when the client asks for it, as
// only that answer brings its tasks.
void inviteToSeason(GameAction& action) {
    Pass& pass = Pass::instance();
    const SeasonModel& season = *pass.seasonCurrentModel();
    // Of a command in a batch the client hears nothing.
    if (Pass::seasons().empty() || !action.needServerSyncRequest() || season.isSeasonWait()) return;
    if (season.isSeasonFinishAndHasToTakeReward() && !hasRewardsToTake()) return awaitNextSeason(1);
    if (season.hasOpenTrack()) return;

    const bool hasLevel = player().level >= seasonOfTurn()["level"].asInt();
    if (hasLevel && TaskManager::instance().isTaskCompleted(seasonRounds()["after_task"].asInt()))
        return pass.setState(seasonComingIn(0));
    const int status = hasLevel ? SeasonModel::STATE_SOON : SeasonModel::STATE_IS_NOT_AVAILABLE_BY_LEVEL;
    if (status != season.currentState) pass.setState(bareSeason(status));
}

void renewSeason(GameAction& action) {
    if (Pass::seasons().empty() || action.urlVars.hasItem("view_friend_id")) return;
    Pass& pass = Pass::instance();
    const SeasonModel& season = *pass.seasonCurrentModel();
    const int64_t now = TimeManager::instance().gameTime();
    const bool isStart = action.name() == Command::GET_USER_DATA;
    if (season.isSeasonActive()) {
        if (now < pass.state()[Pass::INFO_TIME_END_ATTR].asLong()) return runSeason(pass.state());
        finishSeason();
        if (!isStart) return;
    }
    if (isStart && season.isSeasonFinishAndHasToTakeReward()) handOverSeason(action);
    inviteToSeason(action);
    // Who wasn't there at the end of the last one needn't hear of it.
    if (season.isSeasonWait() && (isStart || now >= pass.state()[Pass::INFO_TIME_START_ATTR].asLong()))
        beginSeason();
}

}  // namespace

void addSeasonPassShare(StateWriters& writers) {
    constexpr auto element = "season_pass_data";
    // Before the last reward ends its season.
    writers.push_back(
        {"premium_buff_data", savedBy<BuffManager>, {Command::SEASON_PASS_TAKE_REWARD}, startTakenBuff});
    writers.push_back(
        {element,
         savedBy<Pass>,
         {Command::GET_USER_DATA, Command::CHANGE_USER_FIELD, Command::SEASON_PASS_REFRESH_DATA},
         renewSeason});
    writers.push_back({element,
                       savedBy<Pass>,
                       {Command::LEVEL_UP, Command::COMPLETE_DIALOG, Command::SEASON_PASS_TAKE_REWARD,
                        Command::DEVELOPER_CHEAT_ACTION},
                       inviteToSeason});
    writers.push_back({element, savedBy<Pass>, {Command::SEASON_PASS_CHANGE_DAILY_TASK}, changeDailyTask});
    writers.push_back({"tasks",
                       savedBy<TaskManager>,
                       {Command::SEASON_PASS_REFRESH_DATA, Command::SEASON_PASS_CHANGE_DAILY_TASK}});
}

}  // namespace wrenholt

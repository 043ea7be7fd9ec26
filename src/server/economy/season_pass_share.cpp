// The seasons take turns, one in each period, for every player who has the level and has completed the task
// that introduces them. In "season_pass_settings":
//
//     "rounds": {"days": 28, "after_task": 380, ...}          the rest is of its tasks: season_tasks.h
//
// When a season ends, its rewards that he hasn't taken are handed over; his points and his golden pass are
// gone.
#include "core/commands/game_actions.h"
#include "core/startup/shortcuts.h"
#include "core/time/period.h"
#include "economy/buffs/buff_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/season_pass/season_pass_manager.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "quests/tasks/task_manager.h"
#include "server/economy/handover.h"
#include "server/economy/season_tasks.h"
#include "server/state_writers.h"
#include "server/turn.h"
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
    Pass& pass = Pass::instance();
    const SeasonModel& season = *pass.seasonCurrentModel();
    std::vector<RewardItem> rewards;
    for (size_t step = 0; step < season.rewardsData.size(); step++)
        for (const auto& [track, key] :
             {std::pair(IsGolden::no, Pass::REWARD), std::pair(IsGolden::yes, Pass::GOLDEN_REWARD)})
            if (pass.canTakeReward(season.rewardsData[step], track))
                std::ranges::copy(RewardManager::instance().getDropsBonusesRewards(
                                      Pass::seasons()[season.name]["rewards"][step], key),
                                  std::back_inserter(rewards));
    return rewards;
}

// ---- What was earned ----

// He has bought it for this season, and has left it in the barn.
void activateWaitingPass() {
    Pass& pass = Pass::instance();
    const auto wouldPay = [&](const SeasonPassPairRewardItemData& step) {
        const auto& reward = step.on(IsGolden::yes);
        return reward && reward->requiredQuantity > 0 &&
               player().seasonPassPoints >= step.rewardPointsQuantity;
    };
    if (pass.isGoldSeasonPass() || !pass.canActiveGoldSeasonPass() ||
        std::ranges::none_of(pass.seasonCurrentModel()->rewardsData, wouldPay))
        return;
    const auto activation = GameActions::instance().getAction(Command::ACTIVATE_GOLD_SEASON_PASS);
    pass.processLocalActivateGoldSeasonPass(*activation);
    for (RewardItem& reward : activation->rewards)
        reward.applyReward(*activation);
}

void handOverRewards(GameAction& action) {
    activateWaitingPass();
    std::vector<RewardItem> rewards = rewardsToTake();
    std::erase_if(rewards, [&](const RewardItem& reward) { return startIfBuff(reward, action); });
    handOver(rewards);
    player().seasonPassPoints = 0;
}

// ---- A season's way ----

// A beginning and an end are told with one answer.
void forgetNews() {
    Json state = Pass::instance().state();
    state.remove(Pass::INFO_NEED_SHOW_PROMO_WINDOW_ATTR);
    state.remove(Pass::INFO_NEED_SHOW_FINISH_PROMO_WINDOW_ATTR);
    Pass::instance().setState(state);
}

// Only these answers bring the tasks along, without which no season can begin or end.
bool bringsTasks(const GameAction& action) {
    return dealsAll(action.name()) || action.name() == Command::CHANGE_USER_FIELD ||
           action.name() == Command::SEASON_PASS_REFRESH_DATA;
}

// Whoever has no season yet is told why. Once nothing is in its way, his client asks for it.
void invite(GameAction&) {
    const bool hasLevel = player().level >= seasonOfTurn()["level"].asInt();
    if (hasLevel && TaskManager::instance().isTaskCompleted(seasonRounds()["after_task"].asInt()))
        return Pass::instance().setState(seasonComingIn(0));
    const int status = hasLevel ? SeasonModel::STATE_SOON : SeasonModel::STATE_IS_NOT_AVAILABLE_BY_LEVEL;
    if (status != Pass::instance().seasonCurrentModel()->currentState)
        Pass::instance().setState(bareSeason(status));
}

// Whoever sees it end reads so, in the words of that season, before the next one begins.
void end(GameAction& action) {
    Json tasks = Pass::instance().state();
    endSeasonTasks(tasks);
    handOverRewards(action);
    const bool isThere = action.name() != Command::GET_USER_DATA;
    Json state = seasonComingIn(isThere ? secondsBetweenSeasons : 0);
    if (isThere) {
        state.set(Pass::INFO_FINISHED_SEASON_NAME_ATTR, Pass::instance().seasonCurrentModel()->name);
        state.set(Pass::INFO_NEED_SHOW_FINISH_PROMO_WINDOW_ATTR, 1);
    }
    Pass::instance().setState(state);
    Turn::current().overrule();  // as the barn, the buffs and his points may all be others
}

void begin(GameAction&) {
    Json state = bareSeason(SeasonModel::STATE_ACTIVE);
    state.set(Pass::INFO_TIME_END_ATTR, seasonPeriod().end);
    state.set(Pass::INFO_NEED_SHOW_PROMO_WINDOW_ATTR, 1);
    Pass::instance().setState(state);
}

void bringTasks(GameAction&) {
    Json state = Pass::instance().state();
    bringSeasonTasks(state);
    Pass::instance().setState(state);
}

bool isAfter(Pass::Key time) {
    return TimeManager::instance().gameTime() >= Pass::instance().state()[time].asLong();
}

constexpr auto always = [] { return true; };

struct Step {
    int from;         // this state leads on
    bool (*isDue)();  // once this is so
    void (*take)(GameAction& action);
    bool needsTasks = true;
};

// In their order, so that one command may take several. Where a season waits until its rewards are taken, it
// was left so by a server that handed nothing over.
constexpr Step way[] = {
    {SeasonModel::STATE_UNDEFINED, always, invite, false},
    {SeasonModel::STATE_IS_NOT_AVAILABLE_BY_LEVEL, always, invite, false},
    {SeasonModel::STATE_SOON, always, invite, false},
    {SeasonModel::STATE_ACTIVE, [] { return isAfter(Pass::INFO_TIME_END_ATTR); }, end},
    {SeasonModel::STATE_TAKE_REWARD, always, end},
    {SeasonModel::STATE_WAIT_NEXT, [] { return isAfter(Pass::INFO_TIME_START_ATTR); }, begin},
    {SeasonModel::STATE_ACTIVE, always, bringTasks},
};

// Of a command in a batch the client hears nothing.
void goOnWithSeason(GameAction& action) {
    if (Pass::seasons().empty() || !action.needServerSyncRequest()) return;
    forgetNews();
    if (action.urlVars.hasItem("view_friend_id")) return;
    for (const Step& step : way)
        if (Pass::instance().seasonCurrentModel()->currentState == step.from &&
            (bringsTasks(action) || !step.needsTasks) && step.isDue())
            step.take(action);
}

}  // namespace

void addSeasonPassShare(StateWriters& writers) {
    constexpr auto element = "season_pass_data";
    writers.push_back(
        {"premium_buff_data", savedBy<BuffManager>, {Command::SEASON_PASS_TAKE_REWARD}, startTakenBuff});
    writers.push_back({element,
                       savedBy<Pass>,
                       {Command::GET_USER_DATA, Command::CHANGE_USER_FIELD, Command::SEASON_PASS_REFRESH_DATA,
                        Command::LEVEL_UP, Command::COMPLETE_DIALOG, Command::SEASON_PASS_TAKE_REWARD,
                        Command::SEASON_PASS_CHANGE_DAILY_TASK, Command::DEVELOPER_CHEAT_ACTION},
                       goOnWithSeason});
    writers.push_back({element, savedBy<Pass>, {Command::SEASON_PASS_CHANGE_DAILY_TASK}, changeDailyTask});
    writers.push_back({"tasks",
                       savedBy<TaskManager>,
                       {Command::SEASON_PASS_REFRESH_DATA, Command::SEASON_PASS_CHANGE_DAILY_TASK}});
}

}  // namespace wrenholt

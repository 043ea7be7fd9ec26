// The days of the chests and of the gift calendar begin at midnight UTC. Nothing that the player has earned
// is lost by staying away: the calendar waits where he left it, and a chest that he has reached keeps its day
// from ending until he has opened it.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/time/period.h"
#include "economy/timed_rewards/every_daily_gift_manager.h"
#include "economy/timed_rewards/time_reward_manager.h"
#include "server/state_writers.h"
#include "server/turn.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Nobody has played for longer than he has had the chests. An honest count may be two pings ahead: the one
// that has just come, and one that was waiting in the queue when they were dealt.
void countNoMoreThanPassed(GameAction&) {
    TimeRewardManager& chests = TimeRewardManager::instance();
    const int64_t passed = TimeManager::instance().gameTime() - chests.dealtTime();
    chests.countNoMoreThan(passed + 2 * TimeRewardManager::pingTimeConfig() / 1000);
}

void renewChests(GameAction& action) {
    using Chests = TimeRewardManager;
    Chests& chests = Chests::instance();
    if (Turn::current().options().undisturbed || !Chests::isEnableTimeRewards()) return;
    chests.countUntil(action.name() == Command::GET_USER_DATA ? Turn::current().lastSeen()
                                                              : TimeManager::instance().gameTime());
    countNoMoreThanPassed(action);
    if (TimeManager::instance().gameTime() < chests.endOfDayTick().serverTime()) return;
    if (chests.hasUnreceivedReward()) return;

    std::vector<std::string> names;
    for (const Json all = Chests::checkpointsConfig(); const auto& [name, checkpoint] : all.members())
        names.push_back(name);
    std::ranges::stable_sort(names, {}, Chests::requiredTimeInGameForCheckpoint);
    Json closed = Json::object();
    for (const std::string& name : names)
        closed.set(name, Json::object({{Chests::INFO_CHECKPOINT_STATE_ATTR, Chests::DONT_GET_REWARD}}));
    chests.loadData(Json::object({{Chests::INFO_TIME_IN_GAME_ATTR, 0},
                                  {Chests::INFO_DEALT_TIME_ATTR, TimeManager::instance().gameTime()},
                                  {Chests::INFO_CHECKPOINTS_ATTR, closed},
                                  {Chests::INFO_REWARDS_UPDATE_TIME_ATTR, Period::runningNow(1).end}}));
}

void renewGifts(GameAction& action) {
    using Gifts = EveryDailyGiftManager;
    if (Turn::current().options().undisturbed || !Gifts::isEnabled() || !Gifts::isEnoughLevel()) return;
    Gifts::Calendar calendar = Gifts::instance().calendar();
    const bool isNewDay = action.name() != Command::TRY_TAKE_DAILY_GIFT &&
                          TimeManager::instance().gameTime() >= calendar.nextDayTime;
    if (isNewDay && calendar.wasMainGiftTaken) calendar = {};
    const bool isMainPhase = calendar.dailyGiftStatus == Gifts::MAIN_REWARD_STATUS;
    if (isNewDay && !isMainPhase) calendar.wasGiftTaken = false;

    const int lastDay = Gifts::giftDaysCount();
    calendar.giftDay = isMainPhase ? lastDay : std::min(calendar.giftDay, lastDay);
    calendar.nextDayTime = calendar.wasGiftTaken ? Period::runningNow(1).end : 0;
    const bool isTaken = isMainPhase ? calendar.wasMainGiftTaken : calendar.wasGiftTaken;
    calendar.currentGiftStatus = isTaken ? Gifts::WAIT_REWARD : Gifts::CAN_TAKE_REWARD;
    Gifts::instance().setCalendar(calendar);
}

}  // namespace

void addTimedRewardsShare(StateWriters& writers) {
    writers.push_back({"time_reward_manager_data",
                       savedBy<TimeRewardManager>,
                       {Command::GET_USER_DATA, Command::CHANGE_USER_FIELD, Command::LEVEL_UP,
                        Command::DEVELOPER_CHEAT_ACTION, Command::TIME_REWARD_REFRESH},
                       renewChests});
    writers.push_back({"time_reward_manager_data",
                       savedBy<TimeRewardManager>,
                       {Command::TIME_REWARD_PING},
                       countNoMoreThanPassed});
    writers.push_back(
        {"every_daily_gift_data",
         savedBy<EveryDailyGiftManager>,
         {Command::GET_USER_DATA, Command::CHANGE_USER_FIELD, Command::LEVEL_UP,
          Command::DEVELOPER_CHEAT_ACTION, Command::TRY_TAKE_DAILY_GIFT, Command::EVERY_DAILY_GIFT_TICK},
         renewGifts});
}

}  // namespace wrenholt

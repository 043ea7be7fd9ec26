/*
 * Ties the commands of the timed chests and the daily gifts to the manager methods that carry them
 * out locally. A command reaches its manager only through this table, and the flags beside it say
 * how it is sent and when it may run.
 */
#include "core/commands/game_actions.h"
#include "economy/timed_rewards/every_daily_gift_manager.h"
#include "economy/timed_rewards/time_reward_manager.h"

namespace wrenholt {

// Nothing gives a tick again that was dropped, so none is.
void addTimedRewardCommands(GameActions& commands) {
    using Chests = TimeRewardManager;
    commands.add(Command::TIME_REWARD_PING, &Chests::processLocalTimeRewardPing,
                 {.isAllowedOnFriendFarm = true, .clearOnStop = false});
    // It has no local handler, unlike the ping above: it goes in with flags alone, among them the
    // request for a server sync.
    commands.add(Command::TIME_REWARD_REFRESH,
                 {.needServerSyncRequest = true, .isAllowedOnFriendFarm = true, .clearOnStop = false});
    // The handler depends on these two parameters: the chest's name, and the action under which it
    // is taken.
    commands.add(Command::TIME_REWARD_GET_REWARD, &Chests::processLocalGetReward,
                 {.takes = {Variable::text("checkpoint_name"), Variable::unheard("action_name")},
                  .isAllowedOnFriendFarm = true,
                  .canBeFrozen = false});

    using Gifts = EveryDailyGiftManager;
    commands.add(Command::TRY_TAKE_DAILY_GIFT, &Gifts::processLocalTakeDailyGift,
                 {.needServerSyncRequest = true, .isAllowedOnFriendFarm = true});
    commands.add(Command::TRY_TAKE_MAIN_DAILY_GIFT, &Gifts::processLocalTakeDailyMainGift,
                 {.isAllowedOnFriendFarm = true});
    commands.add(Command::EVERY_DAILY_GIFT_TICK, &Gifts::processLocalDayTick,
                 {.needServerSyncRequest = true, .clearOnStop = false});
}

}  // namespace wrenholt

/*
 * Asks at random for gifts, chests and the offer of a buff, and notes the play time, the chests'
 * states, the gift day and the offer. Requests go through the actions queue without a look at
 * whether they are due, so refusals are played as well.
 */
#include "core/commands/game_action_processor.h"
#include "economy/buffs/buff_manager.h"
#include "economy/timed_rewards/every_daily_gift_manager.h"
#include "economy/timed_rewards/time_reward_manager.h"
#include "mix.h"

namespace wrenholt {
namespace {

// Also what isn't due, or is taken already.
void takeWhatTimeBrings(std::mt19937& random) {
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    const char* const chests[] = {"first", "second", "third", "main"};
    // Cases 2 and 3 share the default, so half of the moves try a chest, a quarter the gifts and a
    // quarter the buff.
    switch (random() % 4) {
        case 0:
            // Both gifts are queued in one move, the daily one ahead of the main one.
            queue.enqueueAction(Command::TRY_TAKE_DAILY_GIFT);
            return queue.enqueueAction(Command::TRY_TAKE_MAIN_DAILY_GIFT);
        case 1:
            return queue.enqueueAction(Command::BUFF_RUN_OFFER, {{"buffTypeName", "exp_buff"}});
        default:
            queue.enqueueAction(Command::TIME_REWARD_GET_REWARD, {{"checkpoint_name", chests[random() % 4]}});
    }
}

void noteDays(std::map<std::string, int64_t>& has) {
    const TimeRewardManager& chests = TimeRewardManager::instance();
    has["time played"] = chests.timeInGame();
    for (const auto& [name, state] : chests.checkpoints())
        has["chest " + name] = state;
    has["day of the gifts"] = EveryDailyGiftManager::instance().calendar().giftDay;
    has["offer of a buff"] = BuffManager::instance().findBuff("exp_buff")->isOfferedState();
}

const Mix timedRewardsInMix(takeWhatTimeBrings, noteDays);

}  // namespace
}  // namespace wrenholt

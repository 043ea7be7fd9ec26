// What the commands of the shooting range do.

#include "core/commands/game_actions.h"
#include "core/startup/shortcuts.h"
#include "core/time/time_manager.h"
#include "economy/payments/promotions.h"
#include "economy/rewards/reward_manager.h"
#include "minigames/shooting_range/shooting_range_base.h"
#include "objects/model/object_commands.h"
#include "platform/analytics/analytics.h"
#include "platform/users/user_manager.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

// The names under "takes" are the ones that ShootingRangeBase sets when it sends a command and
// that the handlers below read from urlVars. A change of name has to be made in all three places.
void addShootingRangeCommands(GameActions& commands) {
    using Range = ShootingRangeBase;
    commands.add(Command::SHOOTING_RANGE_GENERATE_SHOTS, {.needServerSyncRequest = true},
                 forObject(&Range::processLocalShootingRangeGenerateShots));
    // The next shot doesn't wait until the gains of the last one have landed.
    commands.add(
        Command::SHOOTING_RANGE_SHOOT,
        {.takes = {Variable::id("shootingRangeScore"), Variable::id("nextShootScore")}, .canBeFrozen = false},
        forObject(&Range::processLocalShootingRangeShoot));
    commands.add(Command::SHOOTING_RANGE_TAKE_REWARD,
                 {.takes = {Variable::id("shootingRangeScore"), Variable::count("quantity")}},
                 forObject(&Range::processLocalShootingRangeTakeReward));
}

// The numbers come with the answer.
void ShootingRangeBase::processLocalShootingRangeGenerateShots(GameAction& action) {
    // Numbers may have arrived while the command was waiting, and then there is nothing to ask
    // for.
    if (hasShots()) action.skip();
}

void ShootingRangeBase::processLocalShootingRangeShoot(GameAction& action) {
    // The default of -1 keeps a missing parameter from passing as a score of 0.
    const int score = action.urlVars.get("shootingRangeScore", -1);
    if (!canShoot() || score != shootingRangeScore_) return action.skip();
    // The points depend on the score and on the first number, so they are worked out before either
    // changes.
    const int points = nextShootScore(nextProbability());
    if (action.urlVars.get("nextShootScore", -1) != points) return action.skip();

    RewardManager::instance().processActionRewards(&meta(), defaultDropRoot(), action.name(), action);
    // The score stops at the maximum: with 100 as the limit, 96 and a hit of 7 make 100.
    shootingRangeScore_ = std::min(maxScore(), shootingRangeScore_ + points);
    Analytics::shootingRangeShoot(shootingRangeScore_);
    // A miss with points on the board ends the series, while a miss at zero lets the player shoot
    // again; hence the two texts.
    if (points == 0 && UIContext::exists())
        UIContext::instance().showNotification(
            localized(shootingRangeScore_ > 0 ? "shooting_range_round_over" : "shooting_range_shot_miss"),
            0xFF0000);
    // canShoot demanded a score below the maximum, so only the hit that fills it gets here.
    if (shootingRangeScore_ == maxScore())
        player().shootingRduruZestJackpotDate = TimeManager::instance().gameTime();
    // The used number has to go before tryGenerateSequenceRollOfShots, which asks for more only
    // when none are left.
    sequenceRollOfShots_.erase(sequenceRollOfShots_.begin());
    lastShotScore_ = points;
    tryGenerateSequenceRollOfShots();
}

// The higher rung counts for the tasks, and only its prize is multiplied.
void ShootingRangeBase::processLocalShootingRangeTakeReward(GameAction& action) {
    const bool isPromoted = action.urlVars.hasItem("quantity");
    // If the promotion has ended or its multiplier has changed since the request, the whole
    // command is skipped and the score stays.
    const bool mayBePromoted = shootingRangeScore_ == maxScore() && promotion() &&
                               action.urlVars.get("quantity", 0) == multiplierByPromotion();
    if (shootingRangeScore_ == 0 || action.urlVars.get("shootingRangeScore", 0) != shootingRangeScore_ ||
        (isPromoted && !mayBePromoted))
        return action.skip();

    // The rungs are picked by the current score, so this must happen before it is set to zero. The
    // list is empty when the score is below the first rung; the series then ends without a prize.
    ShootingRangeRewardMetaList rungs = readyRewardsMeta();
    const RewardManager& rewards = RewardManager::instance();
    if (!rungs.empty()) {
        rewards.processActionRewards(&meta(), rungs.back().jsonMeta, "reward", action);
        rungs.pop_back();
        Analytics::shootingRangeReward(findFirstNotReadyRewardIndex() - 2);
    }
    if (!rungs.empty()) {
        rewards.collectAllRequirements(rungs.front().jsonMeta, "reward", action, {.includeRandom = false});
        Analytics::shootingRangeReward(findFirstNotReadyRewardIndex() - 1);
    }
    // A score of zero is what lets canShoot begin a new series, whatever the last shot was.
    shootingRangeScore_ = 0;
    action.applyDropIconType(DropParams::icon2dType2, DropParams::icon3dTypeUndefined);
}

}  // namespace wrenholt

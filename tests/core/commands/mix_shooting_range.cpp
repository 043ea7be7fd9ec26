/*
 * Plays the shooting range at random and notes how it stands; both functions are handed to a Mix
 * as the program starts. A move first looks for the range in the world. While there is none, it
 * works towards one: it buys the building, and a later move completes the site that then stands.
 */
#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/shop/game_shop_utils.h"
#include "minigames/shooting_range/shooting_range_base.h"
#include "mix.h"

namespace wrenholt {
namespace {

ShootingRangeBase* shootingRange() {
    // Gives null both when nothing is found and when the object found is of another class, so
    // callers have to test it.
    return dynamic_cast<ShootingRangeBase*>(GameContext::world->objects.getFirstByItemName("shooting_range"));
}

void buildShootingRange() {
    const ItemMeta& plan = *itemNamed("shooting_range_building1");
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    const ObjectBase* site = GameContext::world->objects.getFirstByItemName(plan.itemName);
    // Where neither payment can be made, the move does nothing.
    if (!site && canPayFor(plan, Command::CREATE))
        buy(plan);
    else if (site && canPayFor(plan, "produce_build"))
        queue.enqueueAction(Command::COMPLETE_BUILD, {{"itemID", site->objectDBID()}});
}

void shootAndTakePrizes(std::mt19937& random) {
    ShootingRangeBase* range = shootingRange();
    if (!range) return buildShootingRange();
    // Ammunition comes first. A range that can shoot then does so about seven times in eight.
    if (range->isNeedShot())
        GameShopUtils::buyPseudoItem(*range->shotAmmoMeta(), 3);
    else if (!range->canShoot() || random() % 8 == 0)
        range->hasShots() ? range->shootingRangeTakeReward({}) : range->executeSmartAction();
    else
        range->shootingRangeShoot();
}

void noteShootingRange(std::map<std::string, int64_t>& has) {
    const ShootingRangeBase* range = shootingRange();
    if (!range) return;
    has["series"] = range->shootingRangeScore();
    has["last shot"] = range->lastShotScore();
    // The probability is asked only of a range that has shots; -1 stands for none.
    has["next shot"] = range->hasShots() ? range->nextProbability() : -1;
}

const Mix shootingRangeInMix(shootAndTakePrizes, noteShootingRange);

}  // namespace
}  // namespace wrenholt

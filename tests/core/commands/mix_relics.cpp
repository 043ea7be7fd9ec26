/*
 * Moves three relics and the draftsman's plans forward, one step per call. The drawn relic comes
 * first: its reward is taken, or it is bought if it is active and can be paid for. When neither
 * applies, the call goes to the draftsman, where research works in his workshop or buildDraftsman
 * puts it up. The notes cover the relics, the two plans and the item in the workshop.
 */
#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/relics/relic_item.h"
#include "economy/relics/relic_manager.h"
#include "economy/rewards/unlock_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "mix.h"
#include "objects/draftsman/factory_draftsman.h"
#include "platform/users/game_user.h"

namespace wrenholt {
namespace {

constexpr const char* mixedRelics[] = {"relic_jug", "relic_key", "relic_bell"};

// Null until the finished workshop stands, which is how seeToRelics chooses between research and
// building.
FactoryDraftsman* draftsman() {
    return dynamic_cast<FactoryDraftsman*>(
        GameContext::world->objects.getFirstByItemName("draftsman_factory"));
}

void buildDraftsman() {
    const ItemMeta& plan = *itemNamed("draftsman_building1");
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    // The site bears the plan's own name, so one meta serves both stages: the price under CREATE
    // is for placing it, the one under "produce_build" for completing it.
    const ObjectBase* site = GameContext::world->objects.getFirstByItemName(plan.itemName);
    // If the price can't be paid, the call ends with nothing done. No goods are asked for here.
    if (!site && canPayFor(plan, Command::CREATE))
        buy(plan);
    else if (site && canPayFor(plan, "produce_build"))
        queue.enqueueAction(Command::COMPLETE_BUILD, {{"itemID", site->objectDBID()}});
}

void research(FactoryDraftsman& workshop, std::mt19937& random) {
    // Drawn before the slot is looked at, so a call uses up one random number here even if no plan
    // is started.
    const ItemMeta& wanted = *itemNamed(random() % 2 ? "plan_polish" : "plan_sundial");
    // A finished plan is collected first, as a new one is started only in an empty slot. The start
    // also needs the drawn plan to be available and paid for; otherwise the slot stays empty until
    // a later call.
    if (workshop.isSlotFinished())
        workshop.collectProduct(*workshop.singleItem());
    else if (workshop.isSlotCrafting() && player().premium >= 2)
        workshop.trySpeedUpSlot();
    else if (workshop.isSlotEmpty() && workshop.isCraftItemAvailable(wanted) &&
             canPayFor(wanted, workshop.get_craft_name()))
        workshop.startCreateProduct(wanted);
}

void seeToRelics(std::mt19937& random) {
    const RelicItem relic(mixedRelics[random() % std::size(mixedRelics)]);
    if (relic.canTakeReward())
        RelicManager::instance().takeReward(relic.itemMeta().itemName);
    else if (relic.isActive() && canPayFor(relic.itemMeta(), Command::CREATE))
        GameShopUtils::buyPseudoItem(relic.itemMeta());
    else if (FactoryDraftsman* workshop = draftsman())
        research(*workshop, random);
    else
        buildDraftsman();
}

void noteRelics(std::map<std::string, int64_t>& has) {
    // The two answers are added up: 0 for neither, 2 for both. A 1 doesn't tell which of them
    // holds.
    for (const char* name : mixedRelics)
        has[name] = RelicItem(name).isCompleted() + RelicManager::instance().hasInstantReward(name);
    for (const char* name : {"plan_polish", "plan_sundial"})
        has[name] = UnlockManager::instance().hasUnlock(itemNamed(name)->id);
    // singleItem() may be null even when the workshop stands, so both are tested before the item
    // is read.
    if (draftsman() && draftsman()->singleItem()) has["research"] = draftsman()->singleItem()->itemMeta->id;
}

const Mix relicsInMix(seeToRelics, noteRelics);

}  // namespace
}  // namespace wrenholt

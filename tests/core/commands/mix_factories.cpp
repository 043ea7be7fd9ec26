/*
 * Completes the farmhouse ruin and then works in the factory, three moves per call. seeToFactories
 * looks for the factory first and turns to the ruin when there is none. workAt draws a move, and
 * hasInBarn decides whether its goods are there; if not, it asks for them and the move is left to
 * a later draw. noteFactories writes the improvements and what lies in the slots.
 */
#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/buffs/buff_manager.h"
#include "economy/storage/storage_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "mix.h"
#include "objects/factories/factory_base.h"
#include "platform/users/game_user.h"

namespace wrenholt {
namespace {

ObjectBase* farmhouseAs(std::string_view stage) {
    return GameContext::world->objects.getFirstByTypeID(itemNamed(stage)->id);
}

// Or else asks for some.
bool hasInBarn(const char* item, int64_t count) {
    // The answer is false even though goods are asked for below, so the caller skips its move this
    // time.
    if (StorageManager::instance().isEnoughItem(itemNamed(item)->id, count)) return true;
    CheatManager::instance().performCustomCommand("addItem", {item, "30"});
    return false;
}

void workAt(FactoryBase& factory, std::mt19937& random) {
    const auto luck = random() % 20;
    // Null when there are no items, which also keeps the modulo from dividing by zero. The
    // branches below test for it.
    const auto slot = factory.items().empty() ? nullptr : factory.items()[random() % factory.items().size()];
    if (luck == 0) {
        if (player().premium >= factory.getImproveCost()) factory.improve();
    } else if (luck == 1) {
        if (hasInBarn("craft_slot_ticket", 1)) factory.addCraftSlotByVideo();
    } else if (luck == 2) {
        if (hasInBarn("craft_buff_4", 1)) BuffManager::instance().tryBuffActivate(*itemNamed("craft_buff_4"));
    } else if (luck < 13 && factory.canAddToCraft()) {
        // The luck is 3 to 12 here: the five odd numbers make bread, the five even ones chicken
        // feed.
        if (hasInBarn("product_wheat", 3))
            factory.startCreateProduct(*itemNamed(luck % 2 ? "product_bread" : "product_chicken_feed"));
    } else if (slot && slot->isCrafting()) {
        // The slot gets its turn with a luck of 13 to 19, and also with 3 to 12 when nothing can
        // be added to the queue.
        if (player().premium > 0) factory.speedUpByPremium(*slot);
    } else if (slot) {
        slot->isWait() ? factory.removeFromQueue(*slot) : factory.collectProduct(*slot);
    }
}

void seeToFactories(std::mt19937& random) {
    if (auto* factory = dynamic_cast<FactoryBase*>(farmhouseAs("farmhouse_factory"))) {
        // The slots are read anew in each move, so one move may act on what the move before it
        // started.
        for (int move = 0; move < 3; move++)
            workAt(*factory, random);
    } else if (ObjectBase* ruin = farmhouseAs("farmhouse_building1"); ruin && hasInBarn("product_wood", 4)) {
        GameActionProcessor::actionsQueue().enqueueAction(Command::COMPLETE_BUILD,
                                                          {{"itemID", ruin->objectDBID()}});
    }
}

// Without deadlines, as one may pass during the restart. Where they differ, the server refuses to collect or
// takes another price.
void noteFactories(std::map<std::string, int64_t>& has) {
    const auto* factory = dynamic_cast<FactoryBase*>(farmhouseAs("farmhouse_factory"));
    if (!factory) return;
    has["places bought"] = factory->improveState();
    // Slots are numbered by their order, so the same products in another order give other notes.
    int place = 0;
    for (const auto& slot : factory->items())
        has[fmt::format("slot {}", place++)] = slot->itemMeta->id;
}

const Mix factoriesInMix(seeToFactories, noteFactories);

}  // namespace
}  // namespace wrenholt

/*
 * Places or picks one of five things per call and notes the coins prepared in the treasure chest.
 * Both functions look things up with firstOf, so where several of a kind stand, the first one
 * found counts.
 */
#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "mix.h"
#include "objects/model/object_base.h"
#include "platform/users/game_user.h"

namespace wrenholt {
namespace {

constexpr const char* givingThings[] = {"treasure_chest", "chest_tutor", "gift_balloon", "berry_trellis",
                                        "dove_tower"};

ObjectBase* firstOf(const char* name) {
    return GameContext::world->objects.getFirstByTypeID(itemNamed(name)->id);
}

// What isn't there is placed. Else it is picked, whether it has something or not.
void seeToDecor(std::mt19937& random) {
    const int kind = static_cast<int>(random() % std::size(givingThings));
    const char* name = givingThings[kind];
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    // A thing that isn't shoppable is bought without a look at level or coins. The others need
    // level 4 and more than 900 coins, so exactly 900 is not enough.
    if (const ObjectBase* thing = firstOf(name))
        queue.enqueueAction(Command::PICK, {{"itemID", thing->objectDBID()}});
    else if (!itemNamed(name)->shoppable() || (player().level >= 4 && player().game_coins > 900))
        buy(*itemNamed(name));
}

void noteDecor(std::map<std::string, int64_t>& has) {
    const ObjectBase* chest = firstOf("treasure_chest");
    // A chest that is being removed counts as none, so its coins read 0 just as when no chest
    // stands.
    has["coins in the chest"] =
        chest && !chest->inProcessRemoving ? chest->preparedRewards["coins"].asInt() : 0;
}

const Mix decorInMix(seeToDecor, noteDecor);

}  // namespace
}  // namespace wrenholt

/*
 * Works on fruit trees and wild objects at random, and notes the harvests, the strikes and the
 * number of things under the fog. Picking goes through the actions queue, while speeding up is
 * asked of the tree itself.
 */
#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "display/world/world.h"
#include "mix.h"
#include "objects/farm/fruit_tree_base.h"
#include "objects/farm/wild_object_base.h"

namespace wrenholt {
namespace {

// The avatar isn't waited for: his walks would take the test's time.
void seeToTrees(std::mt19937& random) {
    const auto trees = GameContext::world->objects.getAllByClass<FruitTreeBase>();
    const auto wild = GameContext::world->objects.getAllByClass<WildObjectBase>();
    // If there are no wild objects, the move goes on to the trees whatever the toss says.
    if (random() % 2 == 0 && !wild.empty()) {
        const int id = wild[random() % wild.size()]->objectDBID();
        // The remainder is 0 to 2, so 1 to 3 chops are asked for.
        return GameActionProcessor::actionsQueue().enqueueAction(
            Command::PICK, {{"itemID", id}, {"chops", 1 + static_cast<int>(random() % 3)}});
    }
    if (trees.empty()) return;
    FruitTreeBase& tree = *trees[random() % trees.size()];
    // A tree that isn't ready is sped up one time in four and otherwise left to grow.
    if (tree.isReadyForAction())
        GameActionProcessor::actionsQueue().enqueueAction(Command::PICK, {{"itemID", tree.objectDBID()}});
    else if (random() % 4 == 0)
        tree.speedUpByPremiumCurrency();
}

void noteTrees(std::map<std::string, int64_t>& has) {
    // The id in the key keeps objects of the same kind apart.
    for (const FruitTreeBase* tree : GameContext::world->objects.getAllByClass<FruitTreeBase>())
        has[fmt::format("harvests of tree {}", tree->objectDBID())] = tree->madeHarvests();
    for (const WildObjectBase* wild : GameContext::world->objects.getAllByClass<WildObjectBase>())
        has[fmt::format("strikes at {} {}", wild->itemName(), wild->objectDBID())] = wild->madeChops();
    has["things under the fog"] = std::ssize(GameContext::world->objects.objectsFogItems);
}

const Mix treesInMix(seeToTrees, noteTrees);

}  // namespace
}  // namespace wrenholt

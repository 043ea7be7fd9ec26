/*
 * Buys the woodcutter's hut when there is no helper, and otherwise lets him work on a tree and
 * sometimes empties his barn. letHimWork sends him out, moves the clock on and calls him back
 * within one call, so the work isn't carried over to the next. noteHelpers writes how full his
 * barn is.
 */
#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/game_ticker.h"
#include "display/world/world.h"
#include "mix.h"
#include "objects/farm/wild_object_base.h"
#include "objects/helpers/factory_helper_base.h"
#include "tessel/base/clock.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

// The first helper found counts as the woodcutter, whatever its kind. Null means there is none.
FactoryHelperBase* woodcutter() {
    const auto helpers = GameContext::world->objects.getAllByClass<FactoryHelperBase>();
    return helpers.empty() ? nullptr : helpers.front();
}

// He is called back at the end, as a strike that fell due during a restart would change the tree.
void letHimWork(FactoryHelperBase& helper, std::mt19937& random) {
    auto trees = GameContext::world->objects.getAllByClass<WildObjectBase>();
    std::erase_if(trees,
                  [&](const WildObjectBase* tree) { return !tree->canBeRemovedByFactory(helper.meta()); });
    // Without a tree the draw below would divide by zero. He isn't sent out then, so he needn't be
    // called back either.
    if (trees.empty()) return;
    helper.startRemoveWildObject(*trees[random() % trees.size()]);
    // Zero to three rounds, so he may be called back before any time has passed.
    for (auto strikes = random() % 4; strikes > 0; strikes--) {
        // The draw gives 20'000 to 79'999, and the division is done in double, so 35'500 becomes
        // 35.5 and not 35. The tick follows the jump, so that it runs at the new time.
        tessel::Clock::instance().jump(static_cast<double>(20'000 + random() % 60'000) / 1000);
        GameTicker::instance().doTick();
    }
    GameActionProcessor::actionsQueue().enqueueAction(Command::RESET_REMOVING_OBJ,
                                                      {{"factoryID", helper.objectDBID()}});
    WindowsManager::instance().closeAll();
}

// The first hut would ask for a level that the player hasn't reached.
void seeToHelpers(std::mt19937& random) {
    FactoryHelperBase* helper = woodcutter();
    if (!helper) return buy(*itemNamed("woodcutter_helper2"));
    letHimWork(*helper, random);
    // The barn is seen to even when there was no tree. Draws of 3 to 5 leave it as it is.
    const auto luck = random() % 6;
    if (luck == 0) helper->removeFromBarn(static_cast<int>(random() % 2), {});
    if (luck == 1) helper->takeAllFromBarn({});
    if (luck == 2) helper->takeAllOfType(itemNamed("product_wood")->id, {});
}

void noteHelpers(std::map<std::string, int64_t>& has) {
    if (const FactoryHelperBase* helper = woodcutter())
        has["in the helper's barn"] = helper->currentBarnSize();
}

const Mix helpersInMix(seeToHelpers, noteHelpers);

}  // namespace
}  // namespace wrenholt

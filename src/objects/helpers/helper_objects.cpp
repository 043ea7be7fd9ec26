// The class and the commands of helpers.

#include "core/commands/game_actions.h"
#include "core/startup/game_context.h"
#include "display/world/world.h"
#include "objects/helpers/factory_helper_base.h"
#include "objects/model/object_manager.h"

namespace wrenholt {
namespace {

// These commands name their object as "factoryID".
CommandEffect forHelper(void (FactoryHelperBase::*processLocal)(GameAction&)) {
    // The method pointer is captured by value, since the effect is played long after this call has
    // returned.
    const auto play = [processLocal](GameAction& action) {
        ObjectBase* object = GameContext::world->objects.getById(action.urlVars.get("factoryID", 0));
        // Null for an id that isn't found as well as for an object of another class. The command
        // is skipped then, so the methods below are only called on a helper.
        auto* helper = dynamic_cast<FactoryHelperBase*>(object);
        if (!helper) return action.skip();
        (helper->*processLocal)(action);
    };
    // Declared once for all these commands, which is why the entries below list only what they
    // take besides.
    return {play, {Variable::id("factoryID")}};
}

}  // namespace

void addHelperObjects(ObjectManager& kinds) {
    kinds.add<FactoryHelperBase>("FactoryHelperBase");
}

void addHelperCommands(GameActions& commands) {
    using Helper = FactoryHelperBase;
    commands.add(Command::START_REMOVE_WILD_OBJ_BY_FACTORY, {.takes = {Variable::id("targetID")}},
                 forHelper(&Helper::processLocalStartRemoveWildObject));
    commands.add(Command::RESET_REMOVING_OBJ, {}, forHelper(&Helper::processLocalResetRemovingObject));
    // Names one piece by its place in the barn, whereas "typeID" below names a kind and so can
    // cover several pieces.
    commands.add(Command::REMOVE_FROM_FACTORY_BARN, {.takes = {Variable::id("itemAtBarnIndex")}},
                 forHelper(&Helper::processLocalRemoveFromBarn));
    commands.add(Command::TAKE_ALL_FROM_FACTORY_BARN, {}, forHelper(&Helper::processLocalTakeAllFromBarn));
    commands.add(Command::TAKE_ALL_OF_TYPE_FROM_FACTORY_BARN, {.takes = {Variable::id("typeID")}},
                 forHelper(&Helper::processLocalTakeAllOfTypeFromBarn));
}

}  // namespace wrenholt

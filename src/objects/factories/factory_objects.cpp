// The classes and the commands of factories.

#include "core/commands/game_actions.h"
#include "objects/factories/factory_base.h"
#include "objects/model/fixed_item.h"
#include "objects/model/object_commands.h"
#include "objects/model/object_manager.h"

namespace wrenholt {

using LighthouseFactory = FixedItem<FactoryBase, 30067>;

// Both kinds run on the code of FactoryBase; the second only wraps it for one item.
void addFactoryObjects(ObjectManager& kinds) {
    kinds.add<FactoryBase>("FactoryBase");
    kinds.add<LighthouseFactory>("LighthouseFactory");
}

// Ties command names to the methods that run them. The variables listed must have the same names
// that send() is given and the methods read, or an index such as collectIndex would arrive as -1
// and the action be skipped.
void addFactoryCommands(GameActions& commands) {
    // Shared by the commands that must not be frozen; removing from the queue and upgrading go
    // without it.
    const CommandTraits againAtOnce{.canBeFrozen = false};
    // The quantity is listed but not read: one command adds one craft.
    commands.add(Command::CREATE_PRODUCT,
                 againAtOnce.with({Variable::id("craftId"), Variable::unheard("quantity")}),
                 forObject(&FactoryBase::processLocalCreateProduct));
    commands.add(Command::COLLECT_PRODUCT, againAtOnce.with({Variable::id("collectIndex")}),
                 forObject(&FactoryBase::processLocalCollectProduct));
    commands.add(Command::REMOVE_FROM_QUEUE, {.takes = {Variable::id("removeIndex")}},
                 forObject(&FactoryBase::processLocalRemoveFromQueue));
    commands.add(Command::UPGRADE_BUILD, {}, forObject(&FactoryBase::processLocalFactoryImprove));
    commands.add(Command::IMPROVE_BY_VIDEO,
                 againAtOnce.with({Variable::id("uniq_item_id"), Variable::id("time")}),
                 forObject(&FactoryBase::processLocalFactoryImproveByVideo));
    commands.add(Command::REMOVE_TIME_LIMITED_SLOT, againAtOnce.with({Variable::id("timeForRemove")}),
                 forObject(&FactoryBase::processLocalFactoryRemoveTimeLimitedSlot));
}

}  // namespace wrenholt

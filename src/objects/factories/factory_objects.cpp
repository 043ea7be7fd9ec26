// The classes and the commands of factories.

#include "core/commands/game_actions.h"
#include "core/startup/shortcuts.h"
#include "objects/factories/factory_base.h"
#include "objects/model/object_commands.h"
#include "objects/model/object_manager.h"

namespace wrenholt {
namespace {

// There is one lighthouse, whichever item names its class.
class LighthouseFactory final : public FactoryBase {
public:
    static constexpr int YML_ID = 30067;

    explicit LighthouseFactory(const ItemMeta& asked = ItemMeta::none())
        : FactoryBase(itemWithId(YML_ID) ? *itemWithId(YML_ID) : asked) {}
};

}  // namespace

void addFactoryObjects(ObjectManager& kinds) {
    kinds.add<FactoryBase>("FactoryBase");
    kinds.add<LighthouseFactory>("LighthouseFactory");
}

void addFactoryCommands(GameActions& commands) {
    constexpr CommandTraits againAtOnce{.canBeFrozen = false};
    commands.add(Command::CREATE_PRODUCT, againAtOnce, forObject(&FactoryBase::processLocalCreateProduct));
    commands.add(Command::COLLECT_PRODUCT, againAtOnce, forObject(&FactoryBase::processLocalCollectProduct));
    commands.add(Command::REMOVE_FROM_QUEUE, {}, forObject(&FactoryBase::processLocalRemoveFromQueue));
    commands.add(Command::UPGRADE_BUILD, {}, forObject(&FactoryBase::processLocalFactoryImprove));
    commands.add(Command::IMPROVE_BY_VIDEO, againAtOnce,
                 forObject(&FactoryBase::processLocalFactoryImproveByVideo));
    commands.add(Command::REMOVE_TIME_LIMITED_SLOT, againAtOnce,
                 forObject(&FactoryBase::processLocalFactoryRemoveTimeLimitedSlot));
}

}  // namespace wrenholt

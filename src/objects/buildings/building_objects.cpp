// The classes and the commands of what is built.

#include "core/commands/game_actions.h"
#include "objects/buildings/building_base.h"
#include "objects/model/object_commands.h"
#include "objects/model/object_manager.h"

namespace wrenholt {

void addBuildingObjects(ObjectManager& kinds) {
    kinds.add<BuildingBase>("BuildingBase");
}

void addBuildingCommands(GameActions& commands) {
    commands.add(Command::COMPLETE_BUILD, {.takes = {Variable::list("specialBuildingsDBIDs")}},
                 forObject(&BuildingBase::processLocalCompleteBuild));
    commands.add(Command::REMOVE_BUILD, {}, forObject(&ObjectBase::processLocalRemoveBuild));
}

}  // namespace wrenholt

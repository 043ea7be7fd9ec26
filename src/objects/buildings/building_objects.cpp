// The classes and the commands of what is built.

#include "core/commands/game_actions.h"
#include "objects/buildings/building_base.h"
#include "objects/model/object_commands.h"
#include "objects/model/object_manager.h"
#include "platform/adverts/rewarded_video_manager.h"

namespace wrenholt {

void addBuildingObjects(ObjectManager& kinds) {
    kinds.add<BuildingBase>("BuildingBase");
}

// Its reward has come with the video, so it goes without any.
static void removeAfterVideo(ObjectBase& object, GameAction& action) {
    if (!RewardedVideoManager::instance().isPaidByVideo(object))
        return action.skip("no video has paid for it");
    object.processLocalRemoveBuild(action);
}

void addBuildingCommands(GameActions& commands) {
    commands.add(Command::COMPLETE_BUILD, {.takes = {Variable::list("specialBuildingsDBIDs")}},
                 forObject(&BuildingBase::processLocalCompleteBuild));
    commands.add(Command::REMOVE_BUILD, {}, forObject(removeAfterVideo));
}

}  // namespace wrenholt

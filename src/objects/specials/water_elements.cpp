/*
 * Builds a piece of waterworks and takes the buildings tied to it along. A tap goes to
 * completeBuild(), which gathers objections and, if there are none, asks whether to pay; on a yes
 * the command is sent with the ids of the special buildings. processLocalCompleteBuild() makes the
 * change on the client and collects those ids again by itself.
 */
#include "objects/specials/water_elements.h"

#include <fmt/ranges.h>

#include "core/commands/command.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "display/world/world_objects_manager.h"
#include "economy/rewards/resource_requirements.h"
#include "objects/model/object_commands.h"
#include "platform/users/game_user.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

std::vector<int> WaterElements::specialBuildingsDBIDsList() const {
    std::vector<int> ids;
    for (const tessel::Json& entry : meta().specialBuildings())
        for (const ObjectBase* building :
             GameContext::world->objects.getObjectsByItemName(entry["itemName"].asText()))
            ids.push_back(building->objectDBID());
    return ids;
}

std::string WaterElements::specialBuildingsDBIDs() const {
    return fmt::format("{}", fmt::join(specialBuildingsDBIDsList(), ","));
}

// "1:42510,2:0" asks for a building on location 1, and for none on location 2.
bool WaterElements::lacksRequiredBuilding() const {
    // The colon is part of the search, or location 1 would also match an entry for location 12.
    const std::string here = fmt::format("{}:", LocationManager::instance().currentLocation().id);
    for (const std::string& pair : StringHelper::splitList(meta().requiredBuilding())) {
        if (!pair.starts_with(here)) continue;
        const int id = tessel::readNumber<int>(pair.substr(here.size())).value_or(0);
        const ItemMeta* building = itemWithId(id);
        // The first entry for this location decides, and later ones aren't read. An id of 0, or
        // one that can't be read, asks for nothing, while an unknown item counts as lacking.
        return id > 0 && (!building || WorldObjectsManager::instance().getWorldObjectsCountWithFutureStages(
                                           *building) < 1);
    }
    return false;
}

// "Planks x4, Rope x2"
std::string WaterElements::costText() const {
    std::vector<std::string> costs;
    // Kept in a local for the length of the loop, as the array may refer into it.
    const auto needs = buildRequirements();
    for (const RewardItem& cost : needs.getNegativeRewardsArray())
        costs.push_back(fmt::format("{} x{}", cost.meta->description, std::abs(cost.requiredQuantity)));
    return fmt::format("{}", fmt::join(costs, ", "));
}

void WaterElements::completeBuild() {
    std::string objection;
    if (lacksRequiredBuilding())
        objection = localized(meta().customTitle2()) + " ";
    else if (!isReadyToBuild())
        objection = localized(meta().customTitle()) + " ";
    // The level is added to an earlier objection, so the player may read two at once. A missing
    // building, however, hides that the place isn't ready.
    if (player().level < requiredLevel())
        objection += tessel::formatText(localized("not_enough_level"), requiredLevel());

    if (!objection.empty()) return WindowProvider::showVuzuvuDialogWindow(objection);
    // The ids are gathered only when the player agrees, so they are those of the buildings
    // standing then.
    const auto build = [this] {
        sendCommand(Command::COMPLETE_BUILD, *this, {{"specialBuildingsDBIDs", specialBuildingsDBIDs()}});
    };
    MessageBoxUtil::askAreYouSure(tessel::formatText(localized("askToBuildFor"), costText()),
                                  whileAlive(this, build));
}

// They are looked for first, as what it turns into might be one of them.
void WaterElements::processLocalCompleteBuild(GameAction& action) {
    const std::vector<int> ids = specialBuildingsDBIDsList();
    BuildingBase::processLocalCompleteBuild(action);
    if (action.shouldSkipRequest()) return;
    // Each id is looked up anew, since the base step or an earlier turn of the loop may have
    // replaced a building; one that is gone is passed over.
    for (const int id : ids)
        if (ObjectBase* building = GameContext::world->objects.getById(id))
            building->replaceSelfOrRemove(action);
}

}  // namespace wrenholt

/*
 * Helps the moves of the mix to pay for items and to place them. A move that cannot pay gets one
 * missing thing by a cheat command and leaves the purchase to a later move.
 */
#include "mix.h"

#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "display/world/world.h"
#include "economy/shop/game_shop_utils.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/model/item_meta.h"
#include "objects/model/object_base.h"
#include "objects/model/object_manager.h"

namespace wrenholt {

bool canPayFor(const ItemMeta& item, std::string_view command) {
    for (const RewardItem& cost :
         GameShopUtils::getResourceRequirements(item, command).getNegativeRewardsArray()) {
        // Costs are negative quantities, so a need of -3 adds 2 * 3 = 6 pieces. A missing level is
        // no item and is set to 8 instead. Only the first lack is dealt with in each call.
        if (cost.isEnoughForApply()) continue;
        if (cost.meta->itemName == "level")
            CheatManager::instance().performCustomCommand("setUserLevel", {"8"});
        else
            CheatManager::instance().performCustomCommand(
                "addItem", {cost.meta->itemName, std::to_string(-2 * wholePieces(cost.requiredQuantity))});
        return false;
    }
    return true;
}

void buy(const ItemMeta& item) {
    constexpr Point farmhouse{335, 300};
    const std::shared_ptr<ObjectBase> object = ObjectManager::createNewObjectBase(item);
    // Without a free place near the farmhouse nothing is queued, and the caller is not told.
    if (const auto place = GameContext::world->map.getNearestFreePlaceForPosition(*object, farmhouse, 1, 60))
        GameActionProcessor::actionsQueue().enqueueAction(
            Command::CREATE, {{"className", item.itemName}, {"x", place->x}, {"y", place->y}});
}

}  // namespace wrenholt

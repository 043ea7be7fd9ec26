#include "mix.h"

#include "economy/shop/game_shop_utils.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/model/item_meta.h"

namespace wrenholt {

bool canPayFor(const ItemMeta& item, std::string_view command) {
    for (const RewardItem& cost :
         GameShopUtils::getResourceRequirements(item, command).getNegativeRewardsArray()) {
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

}  // namespace wrenholt

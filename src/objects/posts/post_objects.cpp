// The classes and the commands of posts, piers and chests.

#include "core/commands/game_actions.h"
#include "objects/model/object_commands.h"
#include "objects/model/object_manager.h"
#include "objects/posts/piers.h"
#include "objects/posts/pirate_chests.h"
#include "objects/posts/post_with_gift_object.h"
#include "objects/posts/trade_post_base.h"

namespace wrenholt {

// The string for a class is written out by hand here, so renaming the class does not change the
// name it is registered under.
void addPostObjects(ObjectManager& kinds) {
    kinds.add<LandingPier>("LandingPier");
    kinds.add<PirateGroundChestBase>("PirateGroundChestBase");
    kinds.add<PirateWaterChestBase>("PirateWaterChestBase");
    kinds.add<PostWithGiftObject>("PostWithGiftObject");
    kinds.add<SeaTradersHouse>("SeaTradersHouse");
    kinds.add<ShipmentPierObjectBase>("ShipmentPierObjectBase");
    kinds.add<TradePostBase>("TradePostBase");
}

// PostWithGiftObject::executeSmartAction() sends both commands with these two variables, the type
// id going as "icd". Of the two handlers only processLocalSendItem() reads the product id;
// processLocalGetReward() goes by the product that the post itself remembers.
void addPostCommands(GameActions& commands) {
    commands.add(Command::PWG_SEND_ITEM,
                 {.takes = {Variable::id("feedCurrentProductId"), Variable::unheard("icd")}},
                 forObject(&PostWithGiftObject::processLocalSendItem));
    commands.add(Command::PWG_GET_REWARD,
                 {.takes = {Variable::id("feedCurrentProductId"), Variable::unheard("icd")}},
                 forObject(&PostWithGiftObject::processLocalGetReward));
}

}  // namespace wrenholt

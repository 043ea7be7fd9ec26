/*
 * Works on three orders and the wren's post, one step per call. One call in four goes to
 * seeToWrenPost; the others draw an order for seeToOrder, which sends a command with the order's
 * number or conjures what is lacking, so that a later call can go on. The orders change through
 * the queued commands, and of all this the post's food alone is noted.
 */
#include "core/commands/game_action_processor.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "guidance/cheats/cheat_manager.h"
#include "mix.h"
#include "objects/posts/post_with_gift_object.h"
#include "platform/users/game_user.h"
#include "quests/orders/order_manager.h"

namespace wrenholt {
namespace {

void conjure(const std::string& item, int64_t count) {
    CheatManager::instance().performCustomCommand("addItem", {item, std::to_string(count)});
}

void seeToOrder(const OrderDetailBase& order, std::mt19937& random) {
    const auto send = [&](std::string_view command) {
        GameActionProcessor::actionsQueue().enqueueAction(command, {{"orderNumber", order.id()}});
    };
    // Asked first, so a declined order is sped up or waits for its essence, whatever else holds
    // for it.
    if (order.isDeclined()) {
        if (!OrderManager::instance().canSpeedUp(order)) return conjure("time_essence", 2);
        // isDeclined can hold for a completed order too, hence the two commands.
        send(order.isCompleted() ? Command::SPEED_UP_COMPLETED_ORDER : Command::SPEED_UP_DECLINED_ORDER);
    } else if (order.isReady()) {
        send(Command::COMPLETE_ORDER);
    } else if (order.isActive()) {
        // An active order that isn't ready has to have a missing item, as the result is used
        // without a test.
        const OrderItemBase& missing = *order.firstNotReadyItem();
        // The item's whole count is conjured, not just the rest. Declining one time in four keeps
        // the branch for declined orders in play.
        random() % 4 == 0 ? send(Command::DECLINE_ORDER) : conjure(missing.itemMeta->itemName, missing.count);
    }
}

PostWithGiftObject* wrenPost() {
    // Null both when nothing of that name stands and when what stands is of another class.
    return dynamic_cast<PostWithGiftObject*>(GameContext::world->objects.getFirstByItemName("wren_post"));
}

void seeToWrenPost() {
    const ItemMeta& wheat = *itemNamed("product_wheat");
    PostWithGiftObject* post = wrenPost();
    if (!post) {
        if (player().level >= 4) buy(*itemNamed("wren_post"));
    } else if (post->isWorking()) {
        if (player().premium >= post->getSpeedUpPremiumCost()) post->speedUpByPremiumCurrency();
    } else if (StorageManager::instance().isEnoughItem(wheat.id, 4)) {
        // Reached when the post is idle and at least four wheat are in store. With less the call
        // does nothing.
        post->clickToolTooltip(wheat.id);
    }
}

void seeToOrders(std::mt19937& random) {
    if (random() % 4 == 0) return seeToWrenPost();
    // The draw runs from 0 to 2, so there must be an order for all three.
    const auto order = OrderManager::instance().ordersData().at(random() % 3);
    seeToOrder(*order, random);
}

// Without the slots, as a wait may end during the restart. Where they differ, the server refuses a delivery
// or pays another sum.
void noteOrders(std::map<std::string, int64_t>& has) {
    // Without a post the entry is missing altogether, which differs from an entry of 0.
    if (const PostWithGiftObject* post = wrenPost()) has["the wren's food"] = post->feedCurrentProductId();
}

const Mix ordersInMix(seeToOrders, noteOrders);

}  // namespace
}  // namespace wrenholt

/*
 * Keeps quantities by item id and reads, writes and moves them. Changes by amount go through
 * setQuantity, which removes a stack that falls to 0 or below, so what is stored is always
 * positive. A free way home has two steps: sendHomeFree queues a command with this store as its
 * object, and processLocalSendHomeFree later takes the whole stack out.
 */
#include "economy/storage/item_store.h"

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "economy/shop/game_shop_utils.h"

namespace wrenholt {

int64_t ItemStore::getItemQuantity(int itemID) const {
    const int64_t* quantity = itemsStored_.find(itemID);
    return quantity ? *quantity : 0;
}

int64_t ItemStore::storageCurrentSize() const {
    int64_t size = 0;
    for (const auto& [id, quantity] : itemsStored_)
        size += quantity;
    return size;
}

int64_t ItemStore::storageCurrentWeight() const {
    int64_t weight = 0;
    // An id without a definition weighs nothing, though storageCurrentSize still counts its
    // pieces.
    for (const auto& [id, quantity] : itemsStored_)
        if (const ItemMeta* item = GameContext::dynamicConfig->getItemMetaById(id))
            weight += item->weight() * quantity;
    return weight;
}

bool ItemStore::objectActionStatus(const ActionsQueue& queue, std::string_view actionName) const {
    return queue.getQuantityCmdCountWithObject(this, actionName) == 0;
}

void ItemStore::setQuantity(int itemID, int64_t quantity) {
    if (quantity > 0)
        itemsStored_.set(itemID, quantity);
    else
        itemsStored_.remove(itemID);
}

bool ItemStore::isFullList(const XmlElement& element) {
    return element.get("all") == "true";
}

void ItemStore::readItems(const XmlElement& element) {
    // Only a full list empties the store first. In a partial one, stacks that are not named stay,
    // and a quantity of 0 removes its stack.
    if (isFullList(element)) clear();
    for (const XmlElement& item : element.childrens()) {
        int id = 0;
        int64_t quantity = 0;
        if (item.read("id", id) && item.read("quantity", quantity)) setQuantity(id, quantity);
    }
}

void ItemStore::writeItems(XmlElement& element) const {
    element.setAttribute("all", "true");
    element.setHtml("");
    for (const auto& [id, quantity] : itemsStored_) {
        XmlElement item = element.addChild("item");
        item.setAttribute("id", id);
        item.setAttribute("quantity", quantity);
    }
}

void ItemStore::sendHomeFree(std::string_view command, const ItemMeta& item) {
    if (GameShopUtils::canMoveToFreeToHomeLocation(item))
        GameActionProcessor::actionsQueue().enqueueActionWithObject(command, this, {{"item", item.id}});
}

bool ItemStore::processLocalSendHomeFree(GameAction& action) {
    const int id = action.urlVars.get("item", -1);
    const ItemMeta* item = GameContext::dynamicConfig->getItemMetaById(id);
    // Has to be read before the stack is removed below, or it would be 0.
    action.clientParams.set("quantity", getItemQuantity(id));  // for the server, which delivers it
    // The conditions are tested again because the command has waited in the queue. The removal
    // stands last, so nothing is lost when an earlier test fails.
    const bool isSent = item && GameShopUtils::canMoveToFreeToHomeLocation(*item) && itemsStored_.remove(id);
    if (!isSent) action.skip();
    return isSent;
}

}  // namespace wrenholt

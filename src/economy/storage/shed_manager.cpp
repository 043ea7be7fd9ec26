/*
 * Saves, loads and changes the stacks of the shed, on top of what ItemStore does. Its state is one
 * JSON attribute that maps item ids, written as text, to quantities; loadState reads what
 * saveState writes. Single pieces are added or taken by quantity, and whole stacks leave through
 * the queued command.
 */
#include "economy/storage/shed_manager.h"

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/startup/game_context.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

using tessel::Json;

constexpr const char* INFO_ITEM_IDS_ATTR = "shed_items";

void ShedManager::loadState(const GameAction& action) {
    const Json data = action.xml.findElement("shed_data").get<Json>("value");
    // Without a readable object the shed stays as it was; it is cleared only once there is
    // something to replace it.
    if (!data.isObject()) return;
    clear();
    for (const auto& [key, quantity] : data[INFO_ITEM_IDS_ATTR].members()) {
        if (const auto id = tessel::readNumber<int>(key))
            setQuantity(*id, quantity.asLong());
        else
            Log::e("This is no item of the shed: " + key);
    }
}

void ShedManager::saveState(XmlElement& shedData) const {
    Json items = Json::object();
    for (const auto& [id, quantity] : itemsStored())
        items.set(tessel::numberText(id), quantity);
    shedData.setAttribute("value", Json::object({{INFO_ITEM_IDS_ATTR, items}}));
}

bool ShedManager::hasObjectInShed(const ItemMeta& item) const {
    return countObjectInShed(item.id) > 0;
}

void ShedManager::addItemToShed(const ItemMeta& item, int64_t quantity) {
    setQuantity(item.id, countObjectInShed(item.id) + quantity);
}

bool ShedManager::receiveItemFromShed(const ItemMeta& item) {
    if (!hasObjectInShed(item)) return false;
    // With 1 in the shed this sets 0, which removes the stack.
    addItemToShed(item, -1);
    return true;
}

void ShedManager::sendShedItemsHomeFree(const ItemMeta& item) {
    sendHomeFree(Command::SEND_SHED_ITEMS_HOME_FREE, item);
}

void ShedManager::processLocalSendShedItemsHomeFree(GameAction& action) {
    const ItemMeta* item = GameContext::dynamicConfig->getItemMetaById(action.urlVars.get("item", -1));
    // The stack must be taken first: its result decides whether "send_home" is reported, so a
    // skipped command raises no such event.
    if (processLocalSendHomeFree(action) && item) action.events.push_back({"send_home", item->itemName});
}

}  // namespace wrenholt

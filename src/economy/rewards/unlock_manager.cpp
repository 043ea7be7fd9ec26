/*
 * Keeps the ids of the player's unlocks in a list that is read from and written to the "items"
 * array of the saved data. hasUnlock() looks in that list and in storage, and addNewUnlock() asks
 * it first, so an id isn't listed twice.
 */
#include "economy/rewards/unlock_manager.h"

#include "core/commands/game_action.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "economy/storage/storage_manager.h"

namespace wrenholt {

using tessel::Json;

void UnlockManager::loadState(const GameAction& action) {
    const Json items = action.xml.findElement("unlocks_data").get<Json>("value")["items"];
    // Without an array the list held so far stays. An array that is there replaces it, even an
    // empty one.
    if (!items.exists()) return;
    items_.clear();
    for (const Json& id : items)
        items_.push_back(id.asInt());
}

void UnlockManager::saveState(XmlElement& unlocksData) const {
    unlocksData.setAttribute("value", Json::object({{"items", Json::array(items_)}}));
}

bool UnlockManager::hasUnlock(int unlockID) const {
    return std::ranges::count(items_, unlockID) > 0 || StorageManager::instance().hasItemInStorage(unlockID);
}

void UnlockManager::addNewUnlock(int unlockID) {
    if (!hasUnlock(unlockID)) items_.push_back(unlockID);
}

// Looks at the list alone, so an unlock that lies only in storage isn't counted, nor is an id
// without config data.
int UnlockManager::getUnlocksWithTaskTag(std::string_view taskTag) const {
    return static_cast<int>(std::ranges::count_if(items_, [&](int id) {
        const ItemMeta* unlock = GameContext::dynamicConfig->getItemMetaById(id);
        return unlock && std::ranges::count(unlock->taskTagsAsList, taskTag) > 0;
    }));
}

}  // namespace wrenholt

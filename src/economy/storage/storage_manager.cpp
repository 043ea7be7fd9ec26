/*
 * Changes the barn, tells others of it, and runs the commands of both the barn and the shed.
 * Opening a box and sending a stack home only queue a command at the tap; the processLocal methods
 * registered here do the work later and test the conditions anew. Direct changes go through
 * addItemToStorage, which raises the update event and informs the building progress.
 */
#include "economy/storage/storage_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/data/string_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/storage/shed_manager.h"
#include "quests/locations/building_progress_manager.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/numbers.h"
#include "tessel/data/unicode.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows.h"

namespace wrenholt {

// The name of each variable must match the key under which the command is queued and read: "item"
// for the two ways home, "itemID" for the box.
void addStorageCommands(GameActions& commands) {
    commands.add(Command::SEND_STORAGE_ITEMS_HOME_FREE, &StorageManager::processLocalSendItemHomeFree,
                 {.takes = {Variable::id("item")}, .needServerSyncRequest = true});
    commands.add(Command::SEND_SHED_ITEMS_HOME_FREE, &ShedManager::processLocalSendShedItemsHomeFree,
                 {.takes = {Variable::id("item")}, .needServerSyncRequest = true});
    commands.add(Command::OPEN_RESOURCE_BOX, &StorageManager::processLocalOpenResourceBox,
                 {.takes = {Variable::id("itemID")}});
}

void StorageManager::loadState(const GameAction& action) {
    const XmlElement element = action.xml.findElement("storage_data");
    if (!element) return;
    readItems(element);
    // A full list replaces everything without raising the event; only a partial one tells the
    // listeners that the barn has changed.
    if (!isFullList(element)) GameContext::eventManager->onStorageItemsUpdate.raise();
}

void StorageManager::addItemToStorage(const ItemMeta& item, int64_t quantity) {
    // With 3 in stock, a quantity of -5 makes -2, and so the stack is removed.
    setQuantity(item.id, getItemQuantity(item.id) + quantity);
    GameContext::eventManager->onStorageItemsUpdate.raise();
    // Gets the new total, not the change, so it has to follow setQuantity.
    BuildingProgressManager::instance().storageUpdated(item.id, getItemQuantity(item.id));
}

bool StorageManager::commonStorageEnabled() const {
    return GameContext::dynamicConfig->CommonStorageConfig()["enabled"].asBool();
}

void StorageManager::sendItemHomeFree(const ItemMeta& item) {
    sendHomeFree(Command::SEND_STORAGE_ITEMS_HOME_FREE, item);
}

bool StorageManager::canOpenOnLocations(const ItemMeta& item) const {
    const std::string locations = item.openOnLocations();
    const std::string here = tessel::numberText(LocationManager::instance().currentLocation().id);
    // Whole entries of the list are compared as text, so location 1 does not match an entry "12".
    return locations == "all" || std::ranges::count(StringHelper::splitList(locations), here) > 0;
}

void StorageManager::openResourceBox(const ItemMeta& item) {
    if (hasItemInStorage(item.id))
        GameActionProcessor::actionsQueue().enqueueActionWithObject(Command::OPEN_RESOURCE_BOX, this,
                                                                    {{"itemID", item.id}});
}

void StorageManager::processLocalOpenResourceBox(GameAction& action) {
    const ItemMeta* box = GameContext::dynamicConfig->getItemMetaById(action.urlVars.get("itemID", -1));
    // The box may be gone, or the player elsewhere, since the command was queued.
    if (!box || !hasItemInStorage(box->id) || !canOpenOnLocations(*box)) return action.skip();
    if (!GameShopUtils::hasPrice(*box, "open")) return action.skip("it would still be full");
    RewardManager::instance().processActionRewardsWithDefaultRoot(*box, "open", action);
}

void StorageManager::openStorageWindow(const ItemMeta* searchItemMeta) const {
    ParametersCollection parameters;
    // In lower case because the cards' filter looks for this text in names that it has lowered
    // itself.
    if (searchItemMeta) parameters.set("search_element", tessel::lowerCase(searchItemMeta->description));
    WindowProvider::showWindow(Windows::StorageWindow, parameters);
}

}  // namespace wrenholt

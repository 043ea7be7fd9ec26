/*
 * Keeps the kinds of spreading for the current location and passes loading, saving, triggers and
 * commands on to them. All of this goes through spreadItems(), which makes the items when first
 * asked and remakes them once the location has changed. The items hold their own deadlines, so
 * loadState restores those before it triggers any spreading.
 */
#include "quests/locations/spread/spread_manager.h"

#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "quests/locations/location_manager.h"

namespace wrenholt {

using tessel::Json;

void addSpreadCommands(GameActions& commands) {
    // Nothing would ask again for one that was dropped.
    commands.add(Command::SPREAD_ITEM_CREATE, &SpreadManager::processLocalSpreadItemCreate,
                 {.takes = {Variable::text("spreadType"), Variable::id("spreadCount"),
                            Variable::id("spreadItem#"), Variable::id("x#"), Variable::id("y#"),
                            Variable::number("z#", -1000, 1000), Variable::id("rotation#")},
                  .clearOnStop = false});
    commands.add(Command::CREATE_ITEM_BY_SPREAD_TOOL, &SpreadManager::processLocalCreateItemBySpreadTool,
                 {.needServerSyncRequest = true, .isForDevelopers = true});
}

void SpreadManager::loadState(const GameAction& action) {
    spreadItems();  // those of a location that was left end here, with their deadlines
    std::string value;
    if (!hasSpreadForCurrentLocation() || !action.xml.findElement("spread_data").read("value", value)) return;
    if (const Json entries = Json::parse(value)[INFO_ITEMS_DATA_ATTR]; entries.exists()) {
        // Forgetting the location makes the next call build fresh items, which then take the saved
        // deadlines. If the data has no entries, the present items and their deadlines stay.
        itemsLocation_.clear();
        for (const auto& [type, item] : spreadItems())
            item->loadItemInfo(entries[type]);
    }
    tryTriggerSpread();
}

void SpreadManager::saveState(XmlElement& spreadData) {
    Json entries = Json::object();
    for (const auto& [type, item] : spreadItems())
        entries.set(type, item->saveItemInfo());
    // The result is JSON text of the form {"it": {"thistles": {"nst": ...}}}, with an empty object
    // for a kind whose tick is undefined.
    Json data = Json::object();
    data.set(std::string(INFO_ITEMS_DATA_ATTR), entries);
    spreadData.setAttribute("value", data.write());
}

std::string SpreadManager::currentLocation() const {
    return std::to_string(LocationManager::instance().currentLocation().id);
}

Json SpreadManager::config() const {
    return GameContext::dynamicConfig->SpreadConfig()["location_" + currentLocation()];
}

const SpreadManager::SpreadItems& SpreadManager::spreadItems() {
    // Stores the present location and compares the one before it. Pointers to items hold only
    // until the location changes or loadState rebuilds them.
    if (std::exchange(itemsLocation_, currentLocation()) == currentLocation()) return spreadItems_;
    spreadItems_.clear();
    if (!hasSpreadForCurrentLocation()) return spreadItems_;
    const Json types = config()["spread_types"];
    for (const auto& [type, settings] : types.members())
        spreadItems_.set(type, std::make_unique<SpreadItem>(type, settings));
    return spreadItems_;
}

void SpreadManager::tryTriggerSpread() {
    for (const auto& [type, item] : spreadItems())
        item->trySpreads();
}

const SpreadItem* SpreadManager::getItemWithAnchor(std::string_view anchorName) {
    // Without the hasAnchor() test, an empty name would match the kinds that have no anchor.
    for (const auto& [type, item] : spreadItems())
        if (item->hasAnchor() && item->spreadAnchor() == anchorName) return item.get();
    return nullptr;
}

void SpreadManager::processLocalSpreadItemCreate(GameAction& action) {
    // Looked up by name among the kinds of the present location, so a command for a kind that is
    // not found here is skipped.
    const auto* item = spreadItems().find(action.urlVars["spreadType"]);
    if (!item) return action.skip();
    (*item)->processLocalSpreadItemCreate(action);
}

}  // namespace wrenholt

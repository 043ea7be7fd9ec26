// What the server adds to trips. The trip itself is PlayedGame::travel(), and what waits elsewhere lies in
// the Places.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/storage/shed_manager.h"
#include "economy/storage/storage_manager.h"
#include "objects/model/object_base.h"
#include "quests/locations/building_progress_manager.h"
#include "quests/locations/location_bonus_manager.h"
#include "quests/locations/location_manager.h"
#include "server/economy/handover.h"
#include "server/quests/places.h"
#include "server/state_writers.h"
#include "server/turn.h"
#include "tessel/data/numbers.h"

namespace wrenholt {
namespace {

// ---- What is sent home without a boat ----

void editAtHome(std::string_view element, const std::function<void(XmlElement)>& change) {
    // Changes the home that Places has laid aside, not the live state, so this is for a player who
    // is elsewhere.
    Turn& turn = Turn::current();
    Places(turn.players, turn.farmID()).edit(GameLocations::instance().HOME.id, element, change);
}

// With a common storage one barn serves all locations, so the live StorageManager takes the goods.
// Otherwise they are added to the barn of the home that is laid aside.
void deliverToHomeBarn(GameAction& action) {
    const int id = action.urlVars.get("item", 0);
    const auto quantity = action.clientParams.get<int64_t>("quantity");
    if (StorageManager& barn = StorageManager::instance(); barn.commonStorageEnabled())
        return barn.addItemToStorage(*itemWithId(id), quantity);
    editAtHome("storage_data", [&](XmlElement barn) {
        const std::vector<XmlElement> stacks = barn.childrens();
        const auto known =
            std::ranges::find(stacks, id, [](const XmlElement& stack) { return stack.get("id", 0); });
        XmlElement stack = known == stacks.end() ? barn.addChild("item") : *known;
        stack.setAttribute("id", id);
        // A stack of 5 that gets 3 more becomes 8. A fresh one has no quantity yet, which counts
        // as 0, so it becomes 3.
        stack.setAttribute("quantity", stack.get<int64_t>("quantity") + quantity);
    });
}

// Chooses as deliverToHomeBarn() does, but this shed is JSON in the attribute "value", with its
// counts under the item ids as text.
void deliverToHomeShed(GameAction& action) {
    const int id = action.urlVars.get("item", 0);
    const auto quantity = action.clientParams.get<int64_t>("quantity");
    if (StorageManager::instance().commonStorageEnabled())
        return ShedManager::instance().addItemToShed(*itemWithId(id), quantity);
    editAtHome("shed_data", [&](XmlElement shed) {
        tessel::Json items = shed.get<tessel::Json>("value")["shed_items"].orElse(tessel::Json::object());
        items.set(std::to_string(id), items[std::to_string(id)].asLong() + quantity);
        // The value is written anew with shed_items alone, so any other key in it would be lost
        // here.
        shed.setAttribute("value", tessel::Json::object({{"shed_items", items}}));
    });
}

// ---- What a place leaves behind that has closed for good ----

std::vector<RewardItem> takeGoods(XmlElement barn) {
    std::vector<RewardItem> goods;
    // A stack whose id finds no item is left out of the goods, yet goes with the clearing below.
    for (const XmlElement& stack : barn.childrens())
        if (const ItemMeta* item = itemWithId(stack.get("id", 0)))
            goods.push_back({.meta = item, .requiredQuantity = stack.get<double>("quantity")});
    // Emptied in the same edit that reads it, so the next login doesn't hand over the same goods
    // again.
    barn.clear();
    barn.setAttribute("all", "true");
    return goods;
}

void takeThingsToPlace(XmlElement shed) {
    // The keys are ids as text. One that can't be read becomes -1 and is skipped if no item has
    // that id.
    for (const auto& [id, count] : shed.get<tessel::Json>("value")["shed_items"].members())
        if (const ItemMeta* item = itemWithId(tessel::readNumber<int>(id).value_or(-1)))
            ShedManager::instance().addItemToShed(*item, count.asLong());
    shed.setAttribute("value", R"({"shed_items": {}})");
}

// He had a day to fetch it himself. The rest comes home to him.
void bringHomeWhatIsLeft(GameAction&) {
    const LocationManager& locations = LocationManager::instance();
    // The goods go into the live barn and shed, which are those of his home only while he is
    // there. With a common storage, places get no barn of their own.
    if (!locations.inHomeLocation() || StorageManager::instance().commonStorageEnabled()) return;
    Turn& turn = Turn::current();
    Places places(turn.players, turn.farmID());
    for (const auto& [id, time] : locations.locationsClosed()) {
        const Location* closed = GameLocations::instance().getLocationById(id);
        // Being in the list isn't enough: the location must still be known and count as closed
        // now.
        if (!closed || !closed->isLocationClosed()) continue;
        places.edit(id, "storage_data", [](XmlElement barn) { handOver(takeGoods(barn)); });
        places.edit(id, "shed_data", takeThingsToPlace);
    }
}

// ---- Arriving ----

// Those that stand in the open from the start come out of no fog.
void noteBuildingsInSight(GameAction&) {
    BuildingProgressManager& progress = BuildingProgressManager::instance();
    const int here = LocationManager::instance().currentLocation().id;
    for (const auto& [id, object] : GameContext::world->objects.objects)
        if (object->meta().isBuilding && !progress.getRequirements(here, object->meta().id))
            progress.addBuilding(here, object->meta().id);
}

// Each location greets him once.
void prepareWelcome(GameAction&) {
    // Places::exchange() swaps this state along with the field, so it speaks for the current
    // location. Once it isn't empty, or where no bonus is configured, nothing changes.
    LocationBonusManager& bonus = LocationBonusManager::instance();
    if (bonus.isStateEmpty() &&
        bonus.configByLocationId(LocationManager::instance().currentLocation().id).exists())
        bonus.currentBonusState = LocationBonusManager::STATE_CAN_GIVE_REWARD;
}

}  // namespace

// Ties each function to the commands that run it and, except for the decider, to the element that
// its manager saves.
void addLocationsShare(StateWriters& writers) {
    writers.push_back({"storage_data",
                       savedBy<StorageManager>,
                       {Command::SEND_STORAGE_ITEMS_HOME_FREE},
                       deliverToHomeBarn});
    writers.push_back(
        {"shed_data", savedBy<ShedManager>, {Command::SEND_SHED_ITEMS_HOME_FREE}, deliverToHomeShed});
    writers.push_back(decider({Command::GET_USER_DATA}, bringHomeWhatIsLeft));
    writers.push_back({"building_progress_data",
                       savedBy<BuildingProgressManager>,
                       {Command::CHANGE_USER_FIELD},
                       noteBuildingsInSight});
    writers.push_back({"location_bonus_manager_data",
                       savedBy<LocationBonusManager>,
                       {Command::CHANGE_USER_FIELD, Command::LOCATION_BONUS_GIVE_REWARD},
                       prepareWelcome});
}

}  // namespace wrenholt

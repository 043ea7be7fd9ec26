/*
 * Keeps the boat's cargo and the level of its hold, and moves goods between boat, barn and shed. A
 * wish to load or unload is checked, written as text and queued as a command. When its turn comes,
 * the processLocal function checks again, because the stores may have changed meanwhile, then
 * moves the goods and adds events for tasks. If that check fails, the whole command is skipped.
 * The stash holds a plan with signed counts, which loadItemsToBoatFromStash turns into such
 * commands. Without a boat in the world nothing is loaded, unloaded or upgraded.
 */
#include "quests/locations/boat/boat_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/data/string_helper.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "display/world/world.h"
#include "economy/buffs/buff_manager.h"
#include "economy/rewards/reward_manager.h"
#include "economy/storage/shed_manager.h"
#include "economy/storage/storage_manager.h"
#include "platform/analytics/analytics.h"
#include "quests/locations/boat/boat_building.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/numbers.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

using tessel::Json;

namespace {

// A class of its own, unlike the two cargo commands, because it also has something to do when
// processing starts: it closes the windows, if there is a WindowsManager at all.
class UpgradeBoat : public GameAction {
    void onStartProcessAction() override {
        GameAction::onStartProcessAction();
        if (WindowsManager::exists()) WindowsManager::instance().closeAll();
    }
    void processLocal() override { BoatManager::instance().processLocalUpgradeBoat(*this); }
};

Json boatUpgrades() {
    return GameContext::dynamicConfig->BoatSettings()["upgrades"];
}

// Tasks tell locations apart by the event's state.
TaskEvent cargoEvent(std::string name, const ItemMeta& item, int64_t count) {
    return {std::move(name), item.itemName, LocationManager::instance().currentLocation().id, count};
}

// A task that asks for goods is content with the box that they come in.
void tellOfContents(const ItemMeta& box, int count, GameAction& action) {
    if (!StorageManager::instance().canOpenOnLocations(box)) return;
    const auto contents =
        RewardManager::instance().collectAllRequirements(box.objectStates[0]["drop"], "open");
    // The contents of one box are multiplied by the number of boxes: 3 boxes with 5 of a thing in
    // each report 15. The product is reckoned in 64 bits.
    for (const RewardItem& content : contents.getPositiveRewardsArray())
        action.events.push_back(
            cargoEvent("boat_unload", *content.meta, count * static_cast<int64_t>(content.requiredQuantity)));
}

// As a reward, a thing to place that is no "inventory" would arrive nowhere.
void putAshore(const ItemMeta& item, int count, GameAction& action) {
    if (item.itemType() != "inventory") return ShedManager::instance().addItemToShed(item, count);
    // The create event is switched off; the caller has already added "boat_unload" for these
    // goods.
    action.rewards.push_back(
        {.meta = &item,
         .requiredQuantity = static_cast<double>(count),
         .withCreateEventAfterApply = false,
         .dropParams = DropParams{.screenDrop = true, .visualizeNegative = true, .needSplitDrop = false}});
}

}  // namespace

void addBoatCommands(GameActions& commands) {
    commands.add(Command::ADD_ITEMS_TO_BOAT, &BoatManager::processLocalAddItemsToBoat,
                 {.takes = {Variable::list("items")}});
    commands.add(Command::REMOVE_ITEMS_FROM_BOAT, &BoatManager::processLocalRemoveItemsFromBoat,
                 {.takes = {Variable::list("items")}});
    commands.add<UpgradeBoat>(Command::UPGRADE_BOAT);
}

void BoatManager::loadState(const GameAction& action) {
    // What the saved state lacks is left as it is: without the storage element the cargo isn't
    // read, and without a "value" the level isn't touched.
    if (const XmlElement hold = action.xml.findElement(storageXMLName)) readItems(hold);
    if (std::string value; action.xml.findElement("boat_manager_data").read("value", value))
        boatUpgradeLevel_ = Json::parse(value)[INFO_BOAT_UPGRADE_ATTR].asInt();
}

// Writes the form that loadState reads: a JSON object as text in the attribute "value", with the
// level under INFO_BOAT_UPGRADE_ATTR. The two must change together.
void BoatManager::saveLevel(XmlElement& boatManagerData) const {
    Json data = Json::object();
    data.set(std::string(INFO_BOAT_UPGRADE_ATTR), boatUpgradeLevel_);
    boatManagerData.setAttribute("value", data.write());
}

// Null without a world, and null if no boat stands in it. Callers have to test for that, or go
// through canUseBoat first.
BoatBuilding* BoatManager::boatBuilding() const {
    if (!GameContext::world) return nullptr;
    return dynamic_cast<BoatBuilding*>(GameContext::world->objects.getFirstByItemName("boat_building"));
}

bool BoatManager::canUseBoat() const {
    const BoatBuilding* boat = boatBuilding();
    return boat && boat->isLevelReached() && boat->isTaskDone();
}

// ---- Its size ----

bool BoatManager::isBoatLevelMax() const {
    // Levels count from 0, so with 5 entries level 4 is the highest. The size is made an int
    // before 1 is taken off, because an unsigned 0 would wrap round; an empty list then counts as
    // the maximum.
    return boatUpgradeLevel_ >= static_cast<int>(boatUpgrades().size()) - 1;
}

int BoatManager::barnSizeAt(int level) {
    const Json upgrades = boatUpgrades();
    const int last = static_cast<int>(upgrades.size()) - 1;
    // A level outside the list takes the nearest entry: with 5 entries, level 9 gives entry 4. The
    // empty list is handled first, since std::clamp must not get an upper bound below the lower
    // one.
    return last < 0 ? 0 : upgrades[std::clamp(level, 0, last)]["barn_size"].asInt();
}

int BoatManager::storageMaxCapacity() const {
    return barnSizeAt(boatUpgradeLevel_) + BuffManager::instance().additionToBoatCapacity();
}

void BoatManager::processLocalUpgradeBoat(GameAction& action) {
    const BoatBuilding* boat = boatBuilding();
    // The command has waited in the queue, so the boat and its level are checked here again.
    if (!boat || !boat->canBuild()) return action.skip();
    RewardManager::instance().processActionRewards(&boat->meta(), boat->buildRewardRoot(), "produce_build",
                                                   action);
    Analytics::trackItemChangeOnField(fmt::format("{}{}", boat->itemName(), boatUpgradeLevel_),
                                      Command::COMPLETE_BUILD);
    if (GameContext::sound) GameContext::sound->playSound(Sounds::somethingImprove);
    // Comes last, because buildRewardRoot and the name given to Analytics both use the level from
    // which the boat is upgraded.
    boatUpgradeLevel_++;
}

// ---- Loading ----

// A count below 1 would make goods out of nothing.
bool BoatManager::canAddItems(const Cargo& items) const {
    int64_t weight = 0;
    for (const auto& [id, count] : items) {
        const ItemMeta* item = itemWithId(id);
        // One store must hold the whole count: for 5 of a thing, 3 in the barn and 2 in the shed
        // are not enough. processLocalAddItemsToBoat relies on this when it takes a kind from a
        // single store.
        const bool isThere = StorageManager::instance().isEnoughItem(id, count) ||
                             ShedManager::instance().countObjectInShed(id) >= count;
        if (!item || !item->canTrip() || count < 1 || !isThere) return false;
        // Summed in 64 bits, so that large counts don't overflow before they are compared with the
        // free room.
        weight += static_cast<int64_t>(count) * item->weight();
    }
    return weight <= freeCapacity();
}

// Fills the hold greedily, the heaviest kinds first. With room for 10, two things of weight 4 and
// five of weight 1 give both heavy ones and two light ones. It looks in the barn and not in the
// shed.
Cargo BoatManager::everythingThatFits() const {
    const StorageManager& barn = StorageManager::instance();
    std::vector<const ItemMeta*> kinds;
    for (const auto& [id, quantity] : barn.itemsStored())
        if (const ItemMeta* item = itemWithId(id); item && item->canTrip()) kinds.push_back(item);
    // Kinds of equal weight stay in the order in which the barn lists them.
    std::ranges::stable_sort(kinds, std::greater(), &ItemMeta::weight);

    Cargo cargo;
    int64_t room = freeCapacity();
    for (const ItemMeta* kind : kinds)
        for (int64_t left = barn.getItemQuantity(kind->id); left > 0 && room >= kind->weight(); left--) {
            cargo[kind->id]++;
            room -= kind->weight();
            if (room == 0) break;
        }
    return cargo;
}

void BoatManager::addItemsToBoat(const Cargo& itemsToAdd) {
    if (canAddItems(itemsToAdd) && canUseBoat()) send(Command::ADD_ITEMS_TO_BOAT, itemsToAdd);
}

void BoatManager::processLocalAddItemsToBoat(GameAction& action) {
    const Cargo items = itemsStringToHash(action.urlVars["items"]);
    // All or nothing: one kind that can't be loaded skips the whole command. The empty list is
    // tested apart, as it has no item that could fail.
    if (items.empty() || !canAddItems(items) || !canUseBoat()) return action.skip();
    for (const auto& [id, count] : items) {
        const ItemMeta& item = *itemWithId(id);
        // The barn comes first, and the shed is used when the barn can't cover the count. A
        // negative count takes the goods out.
        if (StorageManager::instance().isEnoughItem(id, count))
            StorageManager::instance().addItemToStorage(item, -count);
        else
            ShedManager::instance().addItemToShed(item, -count);
        setQuantity(id, getItemQuantity(id) + count);
        action.events.push_back(cargoEvent("boat_load", item, count));
    }
    // Placed after the loop, so the weight includes what has just been loaded. The building can be
    // used without a test, because canUseBoat has found it above.
    BuffManager::instance().tryBoatLoadTrigger(static_cast<int>(storageCurrentWeight()), storageMaxCapacity(),
                                               boatBuilding()->objectDBID());
}

// ---- Unloading ----

bool BoatManager::canRemoveItems(const Cargo& items) const {
    // True for an empty list as well, which is why processLocalRemoveItemsFromBoat tests for that
    // itself.
    return std::ranges::all_of(items, [this](const Cargo::Entry& entry) {
        const auto& [id, count] = entry;
        return itemWithId(id) && count > 0 && getItemQuantity(id) >= count;
    });
}

void BoatManager::removeItemsFromBoat(const Cargo& itemsToRemove) {
    if (canRemoveItems(itemsToRemove) && canUseBoat()) send(Command::REMOVE_ITEMS_FROM_BOAT, itemsToRemove);
}

// What nobody defines for now stays aboard, and doesn't hold up the rest.
void BoatManager::removeAllItems() {
    Cargo all;
    for (const auto& [id, quantity] : itemsStored())
        if (itemWithId(id)) all.set(id, static_cast<int>(quantity));
    if (!all.empty()) removeItemsFromBoat(all);
}

void BoatManager::processLocalRemoveItemsFromBoat(GameAction& action) {
    const Cargo items = itemsStringToHash(action.urlVars["items"]);
    if (items.empty() || !canRemoveItems(items) || !canUseBoat()) return action.skip();
    for (const auto& [id, count] : items) {
        const ItemMeta& item = *itemWithId(id);
        // This can't fall below 0, since canRemoveItems has found at least that many aboard.
        setQuantity(id, getItemQuantity(id) - count);
        action.events.push_back(cargoEvent("boat_unload", item, count));
        tellOfContents(item, count, action);
        putAshore(item, count, action);
    }
}

// ---- Commands ----

void BoatManager::send(std::string_view command, const Cargo& items) {
    GameActionProcessor::actionsQueue().enqueueActionWithObject(command, this,
                                                                {{"items", itemsHashToString(items)}});
}

// Two of item 7 and one of item 9 become "7:2,9:1". itemsStringToHash reads this form back, so a
// change here needs one there.
std::string BoatManager::itemsHashToString(const Cargo& items) {
    std::string text;
    for (const auto& [id, count] : items)
        text += fmt::format("{}{}:{}", text.empty() ? "" : ",", id, count);
    return text;
}

Cargo BoatManager::itemsStringToHash(std::string_view text) {
    Cargo items;
    for (const std::string& piece : StringHelper::splitList(text)) {
        const size_t colon = piece.find(':');
        // A piece without a colon throws, so a damaged list stops the command before any goods are
        // moved.
        if (colon == piece.npos) throw tessel::ArgumentError("An item without a count: " + piece);
        items.set(tessel::parseNumber<int>(piece.substr(0, colon)),
                  tessel::parseNumber<int>(piece.substr(colon + 1)));
    }
    return items;
}

// ---- The stash ----

int BoatManager::getStashQuantity(int itemID) const {
    const int* count = stash_.find(itemID);
    return count ? *count : 0;
}

// The counts keep their signs, so the two directions offset each other: 4 things of weight 1 and
// -2 of weight 3 give 4 - 6 = -2.
int BoatManager::getStashWeight() const {
    int weight = 0;
    for (const auto& [id, count] : stash_)
        weight += ItemMeta::orNone(itemWithId(id)).weight() * count;
    return weight;
}

// With a sign of -1 a count of -3 comes out as 3, so the result has positive counts for either
// direction. Entries of 0 belong to neither.
Cargo BoatManager::stashedWithSign(int sign) const {
    Cargo items;
    for (const auto& [id, count] : stash_)
        if (count * sign > 0) items.set(id, count * sign);
    return items;
}

// A load that counts on the room which the unloading makes goes after that, and is checked when its turn
// comes.
void BoatManager::loadItemsToBoatFromStash() {
    // Both lists are taken before the stash is emptied, as they are made from it.
    const Cargo loads = getItemsToAddFromStash(), unloads = getItemsToRemoveFromStash();
    emptyStash();
    const bool fitsNow = canAddItems(loads);
    if (!loads.empty() && fitsNow) addItemsToBoat(loads);
    if (!unloads.empty()) removeItemsFromBoat(unloads);
    // Sent without the check in addItemsToBoat, which would refuse it now. With room for 10 and 9
    // aboard, a load of 4 doesn't fit; once the unloading queued before it has taken off 5, there
    // is room for 6 and the check on processing lets it through.
    if (!loads.empty() && !fitsNow) send(Command::ADD_ITEMS_TO_BOAT, loads);
}

void BoatManager::listenUpdatingStorageEvents() {
    // Removed first, so that a second call doesn't leave the same listener registered twice.
    unsubscribeFromListeningStorageEvents();
    GameContext::eventManager->onStorageItemsUpdate.add(this, &BoatManager::checkOnStorageUpdated);
}

void BoatManager::unsubscribeFromListeningStorageEvents() {
    GameContext::eventManager->onStorageItemsUpdate.remove(this, &BoatManager::checkOnStorageUpdated);
}

// Or one kind that has run short would keep the whole load ashore.
void BoatManager::checkOnStorageUpdated() {
    // A planned 5 becomes 3 when the barn has 3 left. Negative counts stay as they are, being
    // smaller than any stock. The cast loses nothing, because the result is never above the old
    // count.
    for (auto& [id, count] : stash_)
        count = static_cast<int>(std::min<int64_t>(count, StorageManager::instance().getItemQuantity(id)));
}

}  // namespace wrenholt

// The hold of the boat: the only way for goods from one location's barn into another's. It takes so much
// weight, and more with each level. What is loaded leaves the barn in the same command, and what is unloaded
// arrives in the barn of the place where the player stands:
//
//     BoatManager::instance().addItemsToBoat({{plank.id, 6}});
//
// What can't be done is left undone without a word: windows offer only what can.
#pragma once

#include <string>

#include "core/startup/singleton.h"
#include "economy/storage/item_store.h"

namespace wrenholt {

class BoatBuilding;

// Pieces by the ids of their items.
using Cargo = tessel::OrderedMap<int, int>;

class BoatManager : public Singleton<BoatManager>, public ItemStore {
public:
    static constexpr std::string_view storageXMLName = "boat_data";
    static constexpr std::string_view INFO_BOAT_UPGRADE_ATTR = "bat";

    // Reads the hold and "boat_manager_data".
    void loadState(const GameAction& action);
    void saveState(XmlElement& boatData) const { writeItems(boatData); }
    void saveLevel(XmlElement& boatManagerData) const;

    // Null where no boat lies.
    BoatBuilding* boatBuilding() const;
    bool canUseBoat() const;

    // ---- Its size ----
    int boatLevel() const { return boatUpgradeLevel_; }
    bool isBoatLevelMax() const;
    // Without buffs. A level beyond the last one has the size of that.
    static int barnSizeAt(int level);
    int storageMaxCapacity() const;
    // Below 0 if a buff has ended under a full load.
    int64_t freeCapacity() const { return storageMaxCapacity() - storageCurrentWeight(); }
    void processLocalUpgradeBoat(GameAction& action);

    // ---- Loading ----
    // Each kind comes whole out of the barn, or else out of the shed.
    bool canAddItems(const Cargo& items) const;
    // Of the barn's goods that may travel, the heaviest kinds first.
    Cargo everythingThatFits() const;
    void addItemsToBoat(const Cargo& itemsToAdd);
    void processLocalAddItemsToBoat(GameAction& action);
    // The barn has that window opened by its name.
    void openLoadWindowForItem(int itemID) {}

    // ---- Unloading ----
    bool canRemoveItems(const Cargo& items) const;
    void removeItemsFromBoat(const Cargo& itemsToRemove);
    void removeAllItems();
    void processLocalRemoveItemsFromBoat(GameAction& action);

    // "70000:5,70068:2". Reading throws for any other text.
    static std::string itemsHashToString(const Cargo& items);
    static Cargo itemsStringToHash(std::string_view text);

    // ---- The stash: what the player plans to load, or below 0 to unload, before any command is given ----
    const Cargo& getStash() const { return stash_; }
    int getStashQuantity(int itemID) const;
    void addToStash(int itemID, int quantity) { stash_[itemID] += quantity; }
    int getStashWeight() const;
    Cargo getItemsToAddFromStash() const { return stashedWithSign(1); }
    Cargo getItemsToRemoveFromStash() const { return stashedWithSign(-1); }
    void emptyStash() { stash_.clear(); }
    // Gives the commands for it, and empties it.
    void loadItemsToBoatFromStash();

    // Meanwhile the stash never plans to load more than the barn has.
    void listenUpdatingStorageEvents();
    void unsubscribeFromListeningStorageEvents();
    void checkOnStorageUpdated();

private:
    Cargo stashedWithSign(int sign) const;
    void send(std::string_view command, const Cargo& items);

    int boatUpgradeLevel_ = 0;
    Cargo stash_;
};

}  // namespace wrenholt

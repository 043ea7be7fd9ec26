/*
 * Checks how goods move between barn, shed and hold, and how the hold grows. Commands go through
 * play, other calls straight to BoatManager, and aboard reads the hold back as text. Barn, shed
 * and boat are singletons; the fixture defines the goods before it fills them, because it looks
 * the goods up by name.
 */
#include "quests/locations/boat/boat_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/commands/game_actions.h"
#include "core/startup/shortcuts.h"
#include "display/world/world_test.h"
#include "economy/storage/shed_manager.h"
#include "economy/storage/storage_item_data.h"
#include "economy/storage/storage_manager.h"
#include "quests/locations/boat/boat_building.h"

namespace wrenholt {
namespace {

// The barn has 3 anvils (id 1), 5 planks (2) and a box (3), the shed 2 benches (4). The hold takes 60.
struct Boat : WorldTest {
    // Level 6 is just what the building requires. An upgrade entry holds a size and the price of
    // leaving it: 4 planks lead from 60 to 70, 4 anvils from 70 to 80, and the last has no price.
    Boat() {
        define(R"({
            "anvil": {"itemType": "inventory", "pseudoItem": true, "weight": 25, "canTrip": true},
            "plank": {"itemType": "inventory", "pseudoItem": true, "weight": 10, "canTrip": true},
            "box": {"itemType": "inventory", "pseudoItem": true, "canTrip": true, "openOnLocations": "all",
                    "objectStates": [{"drop": {"open": [{"items": [{"box": {"min_quantity": -1}}, {"plank": {"min_quantity": 4}}]}]}}]},
            "bench": {"weight": 1, "canTrip": true},
            "boat_building": {"id": 150002, "buildingPlace": true, "requiredLevel": 6}
        })",
               R"({"boat_settings": {"upgrades": [
            {"barn_size": 60, "produce_build": [{"items": [{"plank": {"min_quantity": -4}}]}]},
            {"barn_size": 70, "produce_build": [{"items": [{"anvil": {"min_quantity": -4}}]}]},
            {"barn_size": 80}]}})");
        load("<field/>");
        player().level = 6;
        barn().addItemToStorage(item("anvil"), 3);
        barn().addItemToStorage(item("plank"), 5);
        barn().addItemToStorage(item("box"), 1);
        ShedManager::instance().addItemToShed(item("bench"), 2);
        GameActionProcessor::actionsQueue().enable = true;
    }

    static StorageManager& barn() { return StorageManager::instance(); }
    static BoatManager& boat() { return BoatManager::instance(); }
    // Null unless it is applied.
    static std::shared_ptr<GameAction> play(std::string_view command, const char* items = "") {
        const auto action = GameActions::instance().getAction(command);
        action->urlVars = {{"items", items}};
        return action->play() && !action->shouldSkipRequest() ? action : nullptr;
    }
    static std::string aboard() {
        Cargo cargo;
        for (const auto& [id, quantity] : boat().itemsStored())
            cargo.set(id, static_cast<int>(quantity));
        return BoatManager::itemsHashToString(cargo);
    }
    // Sums barn, shed and hold for ids 1 to 4, so a piece lost or doubled on the way changes a
    // number: 3, 5, 1 and 2 at the start.
    static std::vector<int64_t> totals() {
        std::vector<int64_t> all;
        for (int id = 1; id <= 4; id++)
            all.push_back(barn().getItemQuantity(id) + ShedManager::instance().getItemQuantity(id) +
                          boat().getItemQuantity(id));
        return all;
    }
};

TEST_F(Boat, movesAllOrNothingAndNeverLosesOrDoublesAPiece) {
    constexpr auto add = Command::ADD_ITEMS_TO_BOAT, remove = Command::REMOVE_ITEMS_FROM_BOAT;
    // The steps share one hold, so their order matters. 1:2,2:2 weighs 70; 1:3,2:-2 would come to
    // 55 if a negative count were let through; the repeated 1 drops the 9 and leaves 2 * 25 + 10 =
    // 60, after which even a bench of 1 is too much.
    const struct {
        std::string_view command;
        const char *items, *aboard, *why;
    } steps[] = {
        {add, "", "", "nothing"},
        {add, "2:6", "", "more than there are"},
        {add, "1:2,2:2", "", "too heavy"},
        {add, "1:3,2:-2", "", "a negative count"},
        {add, "99:1", "", "an unknown item"},
        {add, "2:1,1", "", "no count"},
        {add, "4:2", "4:2", "out of the shed"},
        {remove, "4:2", "", "and back"},
        {add, "1:9, 2:1,1: 2", "1:2,2:1", "the last count holds, and fills it to the brim"},
        {add, "4:1", "1:2,2:1", "one too many"},
        {remove, "2:1,1:3", "1:2,2:1", "more than is aboard"},
        {remove, "1:-1", "1:2,2:1", "a negative count"},
        {remove, "2:1,1:1", "1:1", "some"},
    };
    const std::vector<int64_t> before = totals();
    for (const auto& step : steps) {
        play(step.command, step.items);
        EXPECT_EQ(aboard(), step.aboard) << step.why;
        EXPECT_EQ(totals(), before) << step.why;
    }
}

TEST_F(Boat, takesNothingBelowItsLevelOrWhereItDoesNotLie) {
    player().level = 5;
    EXPECT_FALSE(play(Command::ADD_ITEMS_TO_BOAT, "2:1"));
    player().level = 6;
    EXPECT_TRUE(play(Command::ADD_ITEMS_TO_BOAT, "2:1"));
    // The test has placed no building itself: one must be there once the empty field is loaded.
    // Without it a plank that is aboard can't be taken off, yet the hold keeps its size.
    world->removeObject(*boat().boatBuilding());
    EXPECT_FALSE(play(Command::REMOVE_ITEMS_FROM_BOAT, "2:1"));
    EXPECT_EQ(boat().storageMaxCapacity(), 60);
}

TEST_F(Boat, tellsTasksWhatAnUnloadedBoxHolds) {
    // With the box of the fixture this makes two. Unloading tells of 2 * 4 planks as if the boxes
    // were open, but opens none, so the barn keeps its 5.
    barn().addItemToStorage(item("box"), 1);
    play(Command::ADD_ITEMS_TO_BOAT, "3:2");
    const auto unloading = play(Command::REMOVE_ITEMS_FROM_BOAT, "3:2");
    std::string told;
    for (const TaskEvent& event : unloading->events)
        told += fmt::format("{} {} {};", event.eventName, event.count, event.itemName);
    EXPECT_EQ(told, "boat_unload 2 box;boat_unload 8 plank;");
    EXPECT_EQ(barn().getItemQuantity(2), 5);
}

TEST_F(Boat, growsAtThePriceOfItsLevelUpToTheLast) {
    const BoatBuilding& building = *boat().boatBuilding();
    EXPECT_TRUE(play(Command::UPGRADE_BOAT));
    EXPECT_EQ(barn().getItemQuantity(2), 1);
    // Four of the 5 planks are paid. The next price is 4 anvils and the barn has 3, so the second
    // try fails and the size stays 70.
    EXPECT_FALSE(building.isReadyToBuild());
    EXPECT_FALSE(play(Command::UPGRADE_BOAT));
    EXPECT_EQ(building.barnSize(), 70);

    barn().addItemToStorage(item("anvil"), 9);
    EXPECT_TRUE(play(Command::UPGRADE_BOAT));
    EXPECT_FALSE(play(Command::UPGRADE_BOAT));
    EXPECT_EQ(building.barnSize(), 80);
    EXPECT_EQ(building.nextBarnSize(), 0);
}

TEST_F(Boat, isFilledWithWhatFits) {
    // Three anvils would weigh 75, so two go in, one plank fills the last 10, and the box, which
    // has no weight, still fits.
    EXPECT_EQ(BoatManager::itemsHashToString(boat().everythingThatFits()), "1:2,2:1,3:1");
    boat().addItemsToBoat({{1, 1}});
    StorageItemData(2, 0).loadAllItems();
    EXPECT_EQ(aboard(), "1:1,2:3");
}

TEST_F(Boat, keepsToAPlanThatNeedsTheRoomOfItsUnloadingOrHasRunShort) {
    boat().addItemsToBoat({{1, 2}});
    // Listening starts before the barn loses a plank. The plan trades 50 of anvils for 50 of
    // planks, which fits only if the unloading is counted; of the 5 planks planned, 4 are left to
    // load.
    boat().listenUpdatingStorageEvents();
    boat().addToStash(1, -2);
    boat().addToStash(2, 5);
    barn().addItemToStorage(item("plank"), -1);
    boat().loadItemsToBoatFromStash();
    EXPECT_EQ(aboard(), "2:4");
    EXPECT_TRUE(boat().getStash().empty());
}

}  // namespace
}  // namespace wrenholt

/*
 * Checks that the barn and the shed keep the right stacks when server answers, rewards and
 * commands change them. A test feeds XML through answer(), gives or takes goods with work(), or
 * runs a command with play(), and then reads the stacks back from the two managers. Wheat and
 * cakes are kept by StorageManager and benches by ShedManager, so a command for one doesn't touch
 * the other. Within a test the steps build on each other, and their order matters.
 */
#include "../rewards/rewards_test.h"
#include "economy/storage/shed_manager.h"
#include "economy/storage/storage_manager.h"

namespace wrenholt {
namespace {

using Storage = RewardsTest;
using Stacks = tessel::OrderedMap<int, int64_t>;

TEST_F(Storage, takesWholeListsAndChangesFromTheServer) {
    const struct {
        const char* element;
        Stacks stacks;
        int updates;
    } answers[] = {
        {R"(<storage_data all="true"><a id=" 100 " quantity="5"/><b id="999" quantity="1"/></storage_data>)",
         {{100, 5}, {999, 1}},
         0},
        {R"(<storage_data all="True"><a id="101" quantity="2"/><a id="101" quantity="3"/></storage_data>)",
         {{100, 5}, {999, 1}, {101, 3}},
         1},
        {R"(<storage_data><a id="x" quantity="1"/><a id="101"/><a id="100" quantity="0"/></storage_data>)",
         {{999, 1}, {101, 3}},
         1},
        {"", {{999, 1}, {101, 3}}, 0},
        {R"(<storage_data all="true"/>)", {}, 0},
    };
    for (const auto& [element, stacks, updates] : answers) {
        tessel::Trackable here;
        int heard = 0;
        GameContext::eventManager->onStorageItemsUpdate.add(&here, [&] { heard++; });
        answer(element);
        EXPECT_EQ(StorageManager::instance().itemsStored(), stacks) << element;
        EXPECT_EQ(heard, updates) << element;
    }
}

TEST_F(Storage, neverHoldsLessThanNothing) {
    StorageManager& barn = StorageManager::instance();
    answer(R"(<storage_data><a id="999" quantity="1"/></storage_data>)");
    barn.addItemToStorage(item("wheat"), 4);
    barn.addItemToStorage(item("cake"), 2);
    // Taking 5 of 2 cakes leaves 0 and not -3, so the size is 1 + 4 = 5.
    barn.addItemToStorage(item("cake"), -5);
    EXPECT_EQ(barn.storageCurrentSize(), 5);
    EXPECT_EQ(barn.storageCurrentWeight(), 12);
}

TEST_F(Storage, readsWhatItHasWritten) {
    work(drops("wheat 2, bench 3"));
    XmlElement barn("storage_data"), shed("shed_data");
    StorageManager::instance().saveState(barn);
    work(drops("wheat -2, cake 1"));
    // The same element is written a second time and must then hold the new state alone: one cake
    // and no wheat.
    StorageManager::instance().saveState(barn);
    ShedManager::instance().saveState(shed);
    // These changes come after saving, so reading the saved state back has to undo them.
    work(drops("wheat 7, bench -3"));
    answer(barn.toString() + shed.toString());
    EXPECT_EQ(StorageManager::instance().itemsStored(), (Stacks{{101, 1}}));
    EXPECT_EQ(ShedManager::instance().itemsStored(), (Stacks{{200, 3}}));
}

TEST_F(Storage, shedGivesOutOneAtATime) {
    ShedManager& shed = ShedManager::instance();
    // The entry "x" is no id and is passed over. The empty element that follows must not clear the
    // one bench.
    answer(R"(<shed_data value='{"shed_items": {"x": 4, "200": 1}}'/>)");
    answer("<shed_data/>");
    EXPECT_TRUE(shed.receiveItemFromShed(item("bench")));
    EXPECT_FALSE(shed.receiveItemFromShed(item("bench")));
    // The stack goes with its last piece; it doesn't stay behind with 0.
    EXPECT_TRUE(shed.itemsStored().empty());
}

TEST_F(Storage, sendsWholeStacksHome) {
    work(drops("wheat 2, bench 3"));
    // At home there is nowhere to send the goods, so the command is skipped.
    EXPECT_TRUE(play(Command::SEND_STORAGE_ITEMS_HOME_FREE, {{"item", 100}})->shouldSkipRequest());
    location.id = 3;  // away from home
    // The bench lies in the shed, so the command for the storage skips it even away from home.
    EXPECT_TRUE(play(Command::SEND_STORAGE_ITEMS_HOME_FREE, {{"item", 200}})->shouldSkipRequest());
    play(Command::SEND_STORAGE_ITEMS_HOME_FREE, {{"item", 100}});
    const auto action = play(Command::SEND_SHED_ITEMS_HOME_FREE, {{"item", 200}});
    EXPECT_EQ(stock("wheat") + stock("bench"), 0);
    ASSERT_EQ(action->events.size(), 1u);
    EXPECT_EQ(action->events[0].eventName, "send_home");
}

TEST_F(Storage, opensBoxesThatAreThereAndMayBeOpenedHere) {
    const auto opens = [](int id) {
        return !play(Command::OPEN_RESOURCE_BOX, {{"itemID", id}})->shouldSkipRequest();
    };
    work(drops("box 1"));
    EXPECT_TRUE(opens(103));
    EXPECT_EQ(stock("wheat"), 1);
    // The box has just been used up, 100 is wheat and no box, and 999 was never given to him.
    for (const int id : {103, 100, 999})
        EXPECT_FALSE(opens(id)) << id;
}

}  // namespace
}  // namespace wrenholt

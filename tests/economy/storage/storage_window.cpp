// The barn's window in the running game.
#include "economy/storage/windows/storage_window.h"

#include <deque>
#include <gmock/gmock.h>

#include "core/config/dynamic_config.h"
#include "core/startup/shortcuts.h"
#include "economy/storage/shed_manager.h"
#include "economy/storage/storage_manager.h"
#include "support/running_game.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

namespace {

struct StorageWindowTest : testing::Test {
    // The game has to be running before a test calls define, since the items are entered into the
    // live config.
    StorageWindowTest() { game.start(); }

    // Gives the item an id counted up from 5,000,000, so the first one gets 5000000 and the next
    // 5000001; an id in the definition is overwritten.
    ItemMeta& define(const char* definition) {
        tessel::Json data = tessel::Json::parse(definition);
        data.set("id", 5'000'000 + static_cast<int>(defined.size()));
        ItemMeta& item = defined.emplace_back(data);
        GameContext::dynamicConfig->allItemsById.set(item.id, &item);
        return item;
    }
    StorageWindow& open() {
        StorageManager::instance().openStorageWindow();
        game.runUntil([] { return WindowsManager::instance().hasOpenedWindow(Windows::StorageWindow); });
        game.run(1);
        return dynamic_cast<StorageWindow&>(
            *WindowsManager::instance().getOpenedWindowInstance(Windows::StorageWindow));
    }

    // A deque, because the config keeps pointers to the items and emplace_back leaves earlier ones
    // where they are. Declared before the game, so it is destroyed after it.
    std::deque<ItemMeta> defined;
    RunningGame game;
};

TEST_F(StorageWindowTest, listsTheBarnBeforeTheShedAndNothingThatIsSecret) {
    const ItemMeta &bench = *itemNamed("bench"), &wheat = *itemNamed("product_wheat"), &bare = define("{}");
    // The bench is added first but expected last, so the list can't simply follow the order of
    // adding.
    ShedManager::instance().addItemToShed(bench, 2);
    for (const ItemMeta* item : std::initializer_list<const ItemMeta*>{
             &wheat, &define(R"({"itemType": "unlock"})"), &define(R"({"notShowInStorage": true})"), &bare})
        StorageManager::instance().addItemToStorage(*item, 1);
    std::vector<int> listed;
    for (const StorageItemData& stack : open().getItemsData())
        listed.push_back(stack.itemID);
    // The "{}" item has no type and is still listed; the unlock and the one marked
    // notShowInStorage are missing.
    EXPECT_THAT(listed, testing::ElementsAre(wheat.id, bare.id, bench.id));
}

}  // namespace

}  // namespace wrenholt

/*
 * Loads more planks than the server knows of and checks that a save brings the client back to the
 * server's counts.
 */
#include "core/commands/game_actions.h"
#include "quests/locations/boat/boat_manager.h"
#include "trips.h"

namespace wrenholt {
namespace {

// The client believes in goods that the server never gave.
TEST_F(Trips, aRefusedLoadLeavesEveryGoodWhereTheServerHasIt) {
    const int plank = itemNamed("product_plank")->id;
    const auto aboard = [&] { return BoatManager::instance().getItemQuantity(plank); };
    cheat("addItem", {"product_plank", "7"});
    BoatManager::instance().addItemsToBoat({{plank, 2}});
    // Only the client gets these 10: it can load 5 + 10 more, while the server has 5 left of its
    // 7.
    StorageManager::instance().addItemToStorage(*itemWithId(plank), 10);
    BoatManager::instance().addItemsToBoat({{plank, 15}});
    ASSERT_EQ(aboard(), 17);

    GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
    game.waitForEstate();
    EXPECT_EQ(aboard(), 2);
    EXPECT_EQ(stock("product_plank"), 5);
}

}  // namespace
}  // namespace wrenholt

/*
 * Checks the exchange of a full collection for its prize, and the level that guards the collection
 * window. The exchange is played as a plain action, without the window, so quantities and ids that
 * the window might not offer can be tried too. What it did is then read from the storage, the
 * player's coins and the events left on the action.
 */
#include <gmock/gmock.h>

#include "core/commands/game_actions.h"
#include "economy/collections/collection_manager.h"
#include "economy/storage/storage_manager.h"
#include "objects/model/item_meta.h"
#include "support/two_players.h"

namespace wrenholt {
namespace {

constexpr int BUTTERFLIES = 71000;

struct Collections : TwoPlayers {
    static int64_t stored(std::string_view name) {
        return StorageManager::instance().getItemQuantity(itemNamed(name)->id);
    }
};

TEST_F(Collections, anExchangeTakesAndGivesAsOftenAsAskedOrNotAtAll) {
    for (const int id : CollectionManager::instance().collectionItems(BUTTERFLIES))
        StorageManager::instance().addItemToStorage(*itemWithId(id), 4);
    const auto exchange = [](int id, int quantity) {
        const auto action = GameActions::instance().getAction(Command::EXCHANGE_COLLECTION);
        action->urlVars = {{"collection_id", id}, {"quantity", quantity}};
        action->play();
        return action;
    };
    // The storage holds four of each butterfly, so five exchanges are one too many. A refused
    // exchange is known by its skipped request, and must leave the four in place.
    for (const auto& [id, quantity] : {std::pair{BUTTERFLIES, 5},
                                       {BUTTERFLIES, 0},
                                       {BUTTERFLIES, -1},
                                       {71010, 1},
                                       {itemNamed("bench")->id, 1},
                                       {7, 1}})
        EXPECT_TRUE(exchange(id, quantity)->shouldSkipRequest()) << id << " times " << quantity;
    EXPECT_EQ(stored("admiral"), 4);

    // Three exchanges leave one admiral of four and bring three trophies and 600 coins, which is
    // 200 for each.
    const int64_t coins = player().game_coins;
    auto events = exchange(BUTTERFLIES, 3)->events;
    EXPECT_EQ(stored("admiral"), 1);
    EXPECT_EQ(stored("trophy_butterflies"), 3);
    EXPECT_EQ(player().game_coins, coins + 600);
    // The action may carry other events as well. Three exchanges at once make a single event of
    // this name.
    std::erase_if(events, [](const TaskEvent& event) { return event.eventName != "exchange_collection"; });
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0].itemName, "collection_butterflies");
}

TEST_F(Collections, theWindowWaitsForItsLevel) {
    CollectionManager::instance().showCollectionWindow();
    // The avatar's message has to come in place of the collection window.
    game.runUntil([] { return WindowsManager::instance().hasOpenedWindow(Windows::AvatarMessageWindow); });
    EXPECT_FALSE(WindowsManager::instance().hasOpenedWindow(Windows::CollectionsWindow));
}

}  // namespace
}  // namespace wrenholt

#include "trips.h"

#include "core/commands/game_actions.h"
#include "core/time/game_ticker.h"
#include "economy/rewards/warm_manager.h"
#include "server/players.h"
#include "server/state_facts.h"

namespace wrenholt {
namespace {

TEST_F(Trips, everyLocationKeepsItsFieldAndItsBarn) {
    cheat("addItem", {"product_wheat", "7"});
    travel(BAY);
    EXPECT_EQ(here(), BAY);
    EXPECT_FALSE(first("garden_bed"));
    EXPECT_EQ(stock("product_wheat"), 0);
    EXPECT_FALSE(location(BAY)->isNewLocation());
    cheat("addItem", {"product_wheat", "2"});
    const int grass = first("grass_small")->objectDBID();

    const StateFacts before = stateFacts();
    restart();
    EXPECT_EQ(differences(before, stateFacts()), std::vector<std::string>());

    travel(HOME);
    EXPECT_TRUE(first("garden_bed"));
    EXPECT_FALSE(GameContext::world->objects.getById(grass));
    EXPECT_EQ(stock("product_wheat"), 7);
    travel(BAY);
    EXPECT_TRUE(GameContext::world->objects.getById(grass));
    EXPECT_EQ(stock("product_wheat"), 2);
}

TEST_F(Trips, whatGrowsAtHomeGoesOnGrowing) {
    const auto bed = [] { return GameContext::world->objects.getById(6); };
    GameActionProcessor::actionsQueue().enqueueAction(Command::PICK, {{"itemID", 6}, {"plantID", 20001}});
    game.runUntil([&] { return bed()->state() == 1; });
    const int64_t ripensAt = bed()->timerForNextTick.milliseconds();
    travel(BAY);
    travel(HOME);
    EXPECT_NEAR(bed()->timerForNextTick.milliseconds(), ripensAt, 20);

    travel(BAY);
    game.setClock(ripensAt + 60'000);
    travel(HOME);
    EXPECT_EQ(bed()->state(), 2);
}

TEST_F(Trips, warmthFallsOnlyWhileHeIsInTheCold) {
    const auto after = [&](int minutes) {
        game.setClock(tessel::Clock::instance().utc() + minutes * 60'000);
        return WarmManager::instance().warm();
    };
    travel(FJORD);
    EXPECT_EQ(after(5), 20);
    travel(HOME);
    EXPECT_EQ(WarmManager::instance().warm(), 20);
    EXPECT_EQ(after(15), 30);
}

// ---- Visits ----

struct Visits : Trips {
    Visits() {
        Players players(game.data());
        host = players.add(tessel::Clock::instance().utc() / 1000);
        host.state = R"(<answer><game_data gold="777"/><location_data value='{"cla": 0}'/>
            <field><bench id="6" x="345" y="295" state="0"/></field></answer>)";
        players.put(host);
        players.commit();
    }
    void visit(const std::string& farmID) {
        locations().viewFriendLocation(GameUser::get(farmID));
        awaitEnd();
    }

    Player host;
};

TEST_F(Visits, endWhereTheyBegan) {
    travel(BAY);
    cheat("addItem", {"product_wheat", "2"});
    GameUser::get(host.farmID).visitRewardAvailable = true;
    visit(host.farmID);
    EXPECT_EQ(here(), HOME);
    EXPECT_EQ(GameContext::world->objects.getById(6)->itemName(), "bench");
    EXPECT_FALSE(GameUser::get(host.farmID).visitRewardAvailable);
    EXPECT_NE(player().premium, 777);

    locations().returnOnPlayerCurrentLocation();
    awaitEnd();
    EXPECT_EQ(here(), BAY);
    EXPECT_TRUE(player().isSceneOwner());
    EXPECT_TRUE(GameTicker::instance().isActive);
    EXPECT_EQ(stock("product_wheat"), 2);
}

TEST_F(Visits, changeNeitherEstateEvenByHand) {
    visit(host.farmID);
    const auto action = GameActions::instance().getAction(Command::SAVE_GAME);
    action->urlVars = {{"command", Command::SELL}, {"itemID", 6}, {"view_friend_id", host.farmID}};
    GameActionProcessor::instance().startSync(action);
    game.runUntil([] { return player().isSceneOwner() && Game::instance().hasEstate(); });

    EXPECT_EQ(GameContext::world->objects.getById(6)->itemName(), "garden_bed");
    EXPECT_EQ(Players(game.data()).get(host.farmID)->state, host.state);
    EXPECT_TRUE(GameTicker::instance().isActive);
}

TEST_F(Visits, toNobodyLeaveHimAtHome) {
    visit("4711");
    EXPECT_TRUE(player().isSceneOwner());
    EXPECT_TRUE(first("garden_bed"));
    game.runUntil([] { return GameContext::world3D->controller.enabledWorld(); });
}

TEST_F(Visits, goOnAfterATripThatIsRefused) {
    locations().closeLocation(BAY);
    game.save();
    visit(host.farmID);
    travel(BAY);
    EXPECT_TRUE(GameUser::get(host.farmID).isSceneOwner());
    EXPECT_TRUE(first("bench"));
    EXPECT_TRUE(GameContext::world3D->controller.enabledWorld());
}

}  // namespace
}  // namespace wrenholt

/*
 * Plays trips between places and visits to other players in a whole game, and checks what survives
 * them: the field and barn of each place, growth during an absence, warmth, and the cargo of a
 * trip that is cut short. The tests ask for a trip through the location manager, wait until the
 * loader has come and gone, and then read the singletons, which by then show the place he has
 * reached. Ending and starting the game in between shows what was really saved. The visits first
 * put a second player straight into the database.
 */
#include "trips.h"

#include <csignal>
#include <malloc.h>

#include "../../server/servers.h"
#include "core/commands/game_actions.h"
#include "core/config/dynamic_config.h"
#include "core/time/game_ticker.h"
#include "economy/rewards/warm_manager.h"
#include "quests/locations/boat/boat_manager.h"
#include "server/players.h"

namespace wrenholt {
namespace {

TEST_F(Trips, everyLocationKeepsItsFieldAndItsBarn) {
    cheat("addItem", {"product_wheat", "7"});
    travel(BAY);
    EXPECT_EQ(here(), BAY);
    EXPECT_FALSE(first("garden_bed"));
    // The seven wheat stay in the barn at home. Different amounts, 7 there and 2 here, make it
    // plain below which barn is being read.
    EXPECT_EQ(stock("product_wheat"), 0);
    EXPECT_FALSE(location(BAY)->isNewLocation());
    cheat("addItem", {"product_wheat", "2"});
    // The ID is kept, not the pointer, because the object leaves the world with the bay's field
    // and has to be found again under the same ID.
    const int grass = first("dune_grass")->objectDBID();

    restart();
    EXPECT_EQ(here(), BAY);
    EXPECT_EQ(stock("product_wheat"), 2);

    travel(HOME);
    EXPECT_TRUE(first("garden_bed"));
    EXPECT_FALSE(GameContext::world->objects.getById(grass));
    EXPECT_EQ(stock("product_wheat"), 7);
    travel(BAY);
    EXPECT_TRUE(GameContext::world->objects.getById(grass));
    EXPECT_EQ(stock("product_wheat"), 2);
}

TEST_F(Trips, whatGrowsAtHomeGoesOnGrowing) {
    // Looks the bed up anew at each call, since a trip takes the home field out of the world and a
    // pointer from before it would be stale.
    const auto bed = [] { return GameContext::world->objects.getById(6); };
    GameActionProcessor::actionsQueue().enqueueAction(Command::PICK, {{"itemID", 6}, {"plantID", 20001}});
    game.runUntil([&] { return bed()->state() == 1; });
    // An absolute time and not a remaining one, so it must be the same after a trip, give or take
    // 20 ms. It can also serve as a clock setting further down.
    const int64_t ripensAt = bed()->timerForNextTick.milliseconds();
    travel(BAY);
    travel(HOME);
    EXPECT_NEAR(bed()->timerForNextTick.milliseconds(), ripensAt, 20);

    travel(BAY);
    // The bed ripens a minute before he comes back, while its field isn't loaded, so state 2 has
    // to be caught up on the return.
    game.setClock(ripensAt + 60'000);
    travel(HOME);
    EXPECT_EQ(bed()->state(), 2);
}

TEST_F(Trips, warmthFallsOnlyWhileHeIsInTheCold) {
    // Moves the clock on from its present time, so the calls add up: the fifteen minutes at home
    // start where the five in the fjord ended.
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

struct CutTrips : Trips {
    // Three trips with planks on board, cut when they are asked for, sent and answered.
    void expectAllPlanksAfter(const std::function<void()>& cut) {
        const int plank = itemNamed("product_plank")->id;
        cheat("addItem", {"product_plank", "20"});
        game.answersQuestions = false;  // the cargo stays on board
        for (int moment = 0; moment < 3; moment++) {
            SCOPED_TRACE(moment);
            // The board is cleared in each round, or the second would sail with four planks. The
            // 18 expected ashore also need the two planks to go back to a barn here.
            BoatManager::instance().removeAllItems();
            BoatManager::instance().addItemsToBoat({{plank, 2}});
            game.run(0.1);
            // The target is whichever of the two places he isn't at, because a cut may leave him
            // on either side.
            locations().viewPlayerLocation(location(here() == HOME ? BAY : HOME));
            // Round 0 cuts at once, round 1 when the request is under way, and round 2 passes both
            // waits and cuts when it is no longer in sync.
            if (moment >= 1) game.runUntil(isSent);
            if (moment >= 2) game.runUntil(std::not_fn(isSent));
            cut();
            EXPECT_EQ(BoatManager::instance().getItemQuantity(plank), 2);
            // Two on board and 18 ashore make the 20 he was given. The barn he stands in and the
            // stored ones are added up, since the cut decides which of them holds the planks.
            EXPECT_EQ(stock("product_plank") + stockElsewhere(plank), 18);
            EXPECT_EQ(first("garden_bed") != nullptr, here() == HOME);
        }
    }
    // False before the request goes out as well as after its answer, so whoever waits for the
    // answer must first have seen this true.
    static bool isSent() {
        const GameAction* action = GameActionProcessor::instance().actionInSync();
        return action && action->name() == Command::CHANGE_USER_FIELD;
    }
    // Adds up the item in the states that the server keeps in its places table, which the client's
    // barn doesn't show. An item without an ID or quantity counts as 0.
    int64_t stockElsewhere(int id) {
        int64_t sum = 0;
        for (const tessel::Json& place : Players(game.data()).run("SELECT state FROM places"))
            for (const XmlElement& stack :
                 XmlDocument::fromText(place["state"].asText()).getAllElementsWithTagName("item"))
                if (stack.get("id", 0) == id) sum += stack.get("quantity", 0);
        return sum;
    }
};

TEST_F(CutTrips, loseAndDoubleNothingWhenHeQuits) {
    expectAllPlanksAfter([&] { restart(); });
}

TEST_F(CutTrips, loseAndDoubleNothingWhenTheServerIsKilled) {
    expectAllPlanksAfter([&] {
        // SIGKILL can't be caught, so the server gets no chance to write anything on its way out.
        kill(serversOf(game.data()).at(0), SIGKILL);
        awaitEnd();
        // Here the client itself stays up and loads its state again, whereas the test above ends
        // it and starts it anew.
        Game::instance().reloadGame();
        game.waitForEstate();
    });
}

TEST_F(Trips, leadHomeFromAPlaceThatHasClosedAndHasNoScenery) {
    location(BAY)->name = "nowhere";
    travel(BAY);
    EXPECT_TRUE(first("dune_grass"));
    close(BAY);
    game.save();
    restart();
    EXPECT_EQ(here(), BAY);
    // Closing the bay doesn't throw him out, and he may still leave it. Only the way back is
    // refused, after which the world must take input again.
    travel(HOME);
    travel(BAY);
    EXPECT_EQ(here(), HOME);
    EXPECT_TRUE(GameContext::world3D->controller.enabledWorld());
}

TEST_F(Trips, closeWhatIsLeftBehindOnceHeHasArrived) {
    const int bank = 3, reef = 4;
    // A reference into the live settings, so the two calls below change what the game reads. The
    // places are keyed by their ID as text.
    tessel::Json& places =
        DynamicConfig::instance().gameSettingsData.child("tilvane_locations_config").child("location");
    places.child(std::to_string(BAY)).set("close_location", bank);
    places.child(std::to_string(FJORD)).set("close_location", reef);
    close(BAY);
    // This trip is refused because the bay is closed, so he never arrives and the bank stays open.
    // The arrival in the fjord does close the reef.
    travel(BAY);
    travel(FJORD);
    restart();
    EXPECT_EQ(here(), FJORD);
    EXPECT_FALSE(locations().isLocationCompleteById(bank));
    EXPECT_TRUE(locations().isLocationCompleteById(reef));
}

TEST_F(Trips, bringHomeWhoseLocationIsNoLongerDefined) {
    travel(BAY);
    const std::string farmID = player().farmID();
    // The game has to end before its database is edited, or it could save its own state over the
    // change.
    game.end();
    {
        // The block ends the life of this connection before the game starts again.
        Players players(game.data());
        Player lost = *players.get(farmID);
        const XmlDocument state = XmlDocument::fromText(lost.state);
        // No location has the ID 99, so the saved place leads nowhere and he must turn up at home.
        state.findElement("location_data").setAttribute("value", R"({"cla": 99})");
        lost.state = state.toString();
        players.put(lost);
        players.commit();
    }
    game.start();
    EXPECT_EQ(here(), HOME);
    EXPECT_TRUE(first("garden_bed"));
}

// A benchmark: run it with --gtest_also_run_disabled_tests.
TEST_F(Trips, DISABLED_fiftyToAndFro) {
    using Watch = std::chrono::steady_clock;
    std::chrono::duration<double, std::milli> longest{0};
    for (int trip = 1; trip <= 100; trip++) {
        const int target = trip % 2 ? BAY : HOME;
        locations().viewPlayerLocation(location(target));
        // From the request on, until the new field has had ten frames.
        game.runUntil([] { return GameContext::world->forceFieldUpdate; });
        const auto start = Watch::now();
        game.runUntil([&] { return here() == target; });
        game.run(1 / 6.0);
        // The type is named because the clock's difference has another duration type than the
        // milliseconds kept here, and std::max can't deduce one from two.
        longest = std::max<decltype(longest)>(longest, Watch::now() - start);
        // Waits for the rest of the trip outside the measured time, so that the next request
        // doesn't overlap it.
        awaitEnd();
        // The exchange sets the longest time back to zero, so each report covers its own twenty
        // trips.
        if (trip % 20 == 0)
            fmt::print("after {} trips: {} KB in use, the longest took {:.0f} ms\n", trip,
                       mallinfo2().uordblks / 1024, std::exchange(longest, {}).count());
    }
}

// ---- Visits ----

struct Visits : Trips {
    // The base class has started the game by now, so its database exists. The bench has ID 6 like
    // the garden bed at home, and 777 gold is an amount that would stand out if it reached the
    // player.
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
    // The host's saved place is 0, so he stands at HOME although he set out from the bay.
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
    // Dresses a sale of object 6 up as a save and sends it past the queue, in the middle of a
    // visit. Afterwards the game must find its own way back to his estate.
    action->urlVars = {{"command", Command::SELL}, {"itemID", 6}, {"view_friend_id", host.farmID}};
    GameActionProcessor::instance().startSync(action);
    game.runUntil([] { return player().isSceneOwner() && Game::instance().hasEstate(); });

    EXPECT_EQ(GameContext::world->objects.getById(6)->itemName(), "garden_bed");
    // The text is compared as a whole, so even a rewritten but equal state would fail.
    EXPECT_EQ(Players(game.data()).get(host.farmID)->state, host.state);
    EXPECT_TRUE(GameTicker::instance().isActive);
}

TEST_F(Visits, toNobodyLeaveHimAtHome) {
    // No player with this ID was added, so the visit has to end on his own field.
    visit("4711");
    EXPECT_TRUE(player().isSceneOwner());
    EXPECT_TRUE(first("garden_bed"));
    game.runUntil([] { return GameContext::world3D->controller.enabledWorld(); });
}

TEST_F(Visits, goOnAfterATripThatIsRefused) {
    close(BAY);
    game.save();
    visit(host.farmID);
    travel(BAY);
    // The refused trip leaves him with the host, not at home, and the world takes input again.
    EXPECT_TRUE(GameUser::get(host.farmID).isSceneOwner());
    EXPECT_TRUE(first("bench"));
    EXPECT_TRUE(GameContext::world3D->controller.enabledWorld());
}

}  // namespace
}  // namespace wrenholt

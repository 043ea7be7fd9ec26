// Neighbourhood between the players of one server.

#include "display/world/world.h"
#include "guidance/cheats/cheat_manager.h"
#include "objects/model/object_base.h"
#include "platform/settings/windows/profile_form.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_base.h"
#include "quests/tasks/task_manager.h"
#include "server/players.h"
#include "server/social/ties.h"
#include "social/neighbours/windows/neighbours_window.h"
#include "support/two_players.h"
#include "tessel/platform/input.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

using enum NeighbourStatus;

// Follows the tie between two players from both ends. The game's own client acts through
// NeighborsManager, while a PlayerByHand sends bare commands, so a test can do what a client would
// not. statusOf() tells what the client believes and tie() what the server has stored, and the two
// may differ until settle() or game.save() has carried the changes over. Each side has its own
// view: what is outgoing for one is incoming for the other. Later tests add slots, visits and
// their pay.
struct Neighbourhood : TwoPlayers {
    static NeighborsManager& circle() { return NeighborsManager::instance(); }
    static NeighbourStatus statusOf(const std::string& farmID) {
        return GameUser::get(farmID).neighbourStatus;
    }
    NeighbourStatus tie(const std::string& from, const std::string& to) {
        // Opened anew for each question, so the answer is what the server has stored by now.
        Players players(game.data());
        return Ties(players, from).with(to);
    }
    // Players who have nothing but a card. The first ones are the player's neighbours.
    void crowd(int count, int neighbours, const std::string& state = "<answer/>") {
        Players players(game.data());
        for (int i = 0; i < count; i++) {
            Player other = players.add(0);
            other.state = state;
            players.put(other);
            // Without this row the others would have no name, photo or level to be listed with.
            players.run(
                "INSERT INTO cards (farm_id, first_name, photo, level) VALUES (?, 'Crowd', '/a.png', 3)",
                {other.farmID});
            if (i < neighbours) Ties(players, player().farmID()).set(other.farmID, ACTIVE);
        }
        // One commit for the whole crowd, which has to be done before the server is asked about
        // them.
        players.commit();
    }
    void awaitTrip() {
        const auto hasLoader = [] {
            return WindowsManager::instance().hasOpenedWindow(Windows::FarmFriendLoaderWindow);
        };
        // First waits for the loader to appear, then for it to go. Waiting only for its absence
        // would end at once, before the trip has begun.
        game.runUntil(hasLoader);
        game.runUntil(std::not_fn(hasLoader));
    }
};

TEST_F(Neighbourhood, beginsAndEndsAlikeForTwoClients) {
    const std::string ann = player().farmID();
    // The sale is merely queued. Changing to Ben must still bring it to the server, for he looks
    // for that bed on his visit.
    GameActionProcessor::actionsQueue().enqueueAction(Command::SELL, {{"itemID", 6}});
    const std::string ben = playAs("Ben");
    circle().sendNeighbourhoodRequest(ann);
    settle();
    EXPECT_EQ(statusOf(ann), OUTGOING_REQUEST);

    playAs("Ann");
    EXPECT_THAT(circle().incomingRequests(), testing::ElementsAre(&GameUser::get(ben)));
    circle().acceptNeighbourhoodRequest(ben);
    EXPECT_EQ(statusOf(ben), INCOMING_REQUEST) << "until the server agrees";
    settle();
    EXPECT_EQ(statusOf(ben), ACTIVE);

    playAs("Ben");
    const int64_t coins = player().game_coins;
    ASSERT_THAT(circle().realNeighbours(), testing::ElementsAre(&GameUser::get(ann)));
    LocationManager::instance().viewFriendLocation(GameUser::get(ann));
    awaitTrip();
    EXPECT_FALSE(GameContext::world->objects.getById(6)) << "she has sold that bed";
    // The first visit to a neighbour pays 40.
    EXPECT_EQ(player().game_coins, coins + 40);
    LocationManager::instance().returnOnPlayerCurrentLocation();
    awaitTrip();
    // His own farm has an object with the same id, so finding it again shows that the world has
    // really been changed back.
    EXPECT_TRUE(GameContext::world->objects.getById(6));
    // Removing shows in the client before the server has answered, while accepting above had to
    // wait for it.
    circle().removeNeighbour(ann);
    EXPECT_TRUE(circle().gameNeighbours().empty()) << "at once";
    settle();

    playAs("Ann");
    EXPECT_FALSE(circle().isNeighbor(GameUser::get(ben)));
}

TEST_F(Neighbourhood, isDecidedByTheServerWhateverIsSent) {
    PlayerByHand eve(game, "Eve");
    const std::string ann = player().farmID();
    // Eve's tie to Ann, the command Eve sends, and the tie that must come of it. A command that
    // does not fit the tie changes nothing and is no error. Asking somebody who has already asked
    // her amounts to a yes, so INCOMING_REQUEST becomes ACTIVE.
    const struct {
        NeighbourStatus before;
        std::string_view command;
        NeighbourStatus after;
    } cases[] = {
        {UNDEFINED, Command::ACCEPT_NEIGHBOURHOOD_REQUEST, UNDEFINED},
        {OUTGOING_REQUEST, Command::ACCEPT_NEIGHBOURHOOD_REQUEST, OUTGOING_REQUEST},
        {OUTGOING_REQUEST, Command::SEND_NEIGHBOURHOOD_REQUEST, OUTGOING_REQUEST},
        {OUTGOING_REQUEST, Command::CANCEL_NEIGHBOURHOOD_REQUEST, UNDEFINED},
        {INCOMING_REQUEST, Command::SEND_NEIGHBOURHOOD_REQUEST, ACTIVE},
        {INCOMING_REQUEST, Command::REJECT_NEIGHBOURHOOD_REQUEST, UNDEFINED},
        {ACTIVE, Command::SEND_NEIGHBOURHOOD_REQUEST, ACTIVE},
        {ACTIVE, Command::CANCEL_NEIGHBOURHOOD_REQUEST, ACTIVE},
        {ACTIVE, Command::REJECT_NEIGHBOURHOOD_REQUEST, ACTIVE},
    };
    for (const auto& [before, command, after] : cases) {
        Players players(game.data());
        // Sets the tie afresh for every case, so none depends on the one before.
        Ties(players, eve.farmID).set(ann, before);
        players.commit();
        EXPECT_FALSE(eve.send(command, {{"short_id", ann}}).hasElementWithTag("error")) << command;
        EXPECT_EQ(tie(eve.farmID, ann), after) << command << " at " << static_cast<int>(before);
    }

    // Her own id with a zero in front is still her own. 4711 belongs to nobody, and "1 OR 1" must
    // be looked up as a whole and not be read as 1 or as part of a query.
    for (const auto& [id, message] : {std::pair("0" + eve.farmID, "unable_self_invite"),
                                      {"4711", "neighbour_id_not_found"},
                                      {"1 OR 1", "neighbour_id_not_found"}}) {
        const XmlDocument answer = eve.send(Command::SEND_NEIGHBOURHOOD_REQUEST, {{"short_id", id}});
        EXPECT_EQ(answer.findElement("message").get("code"), message) << id;
    }
}

TEST_F(Neighbourhood, followsWhatTheOtherDidMeanwhile) {
    PlayerByHand eve(game, "Eve");
    const URLVariables ann{{"short_id", player().shortID}};
    eve.send(Command::SEND_NEIGHBOURHOOD_REQUEST, ann);
    // The client learns of the other's request only with the server's next answer.
    game.save();
    ASSERT_EQ(statusOf(eve.farmID), INCOMING_REQUEST);
    EXPECT_EQ(GameUser::get(eve.farmID).fullName(), "Eve");

    eve.send(Command::CANCEL_NEIGHBOURHOOD_REQUEST, ann);
    // The client does not know yet that the request is gone. The server leaves the tie undefined,
    // and the client must follow without taking it for a refusal and without waiting on.
    circle().acceptNeighbourhoodRequest(eve.farmID);
    settle();
    EXPECT_EQ(statusOf(eve.farmID), UNDEFINED);
    EXPECT_FALSE(circle().isWaitServerData());
    EXPECT_THAT(GameContext::logKeeper->getStoredLog(),
                testing::Not(testing::HasSubstr("The server refuses")));

    circle().sendNeighbourhoodRequest(eve.farmID);
    settle();
    ASSERT_EQ(statusOf(eve.farmID), OUTGOING_REQUEST);
    eve.send(Command::DESTROY_USER);
    // Her request disappears with her, and the client hears of it here.
    game.save();
    EXPECT_TRUE(circle().outgoingRequests().empty());
}

TEST_F(Neighbourhood, bringsAVisitorHomeFromSomebodyWhoHasMovedAway) {
    PlayerByHand eve(game, "Eve");
    befriend(eve);
    eve.send(Command::DESTROY_USER);
    LocationManager::instance().viewFriendLocation(GameUser::get(eve.farmID));
    // The scene must first cease to be his own. Otherwise the next wait would be over before he
    // has left.
    game.runUntil([] { return !player().isSceneOwner(); });
    game.runUntil([] { return player().isSceneOwner() && !GameActionProcessor::instance().actionInSync(); });
    game.run(2);
    EXPECT_THAT(GameContext::logKeeper->getStoredLog(), testing::HasSubstr("the neighbours have moved away"));
    EXPECT_FALSE(WindowsManager::instance().hasOpenedWindow(Windows::FarmFriendLoaderWindow));
    // So many objects mean that his own farm has been loaded again and not an empty world.
    EXPECT_GT(GameContext::world->objects.objects.size(), 100u);
    game.save();
    EXPECT_FALSE(game.wasRefused());
}

// The row that has moved up is another object, but no less expected.
TEST_F(Neighbourhood, declinesOneRequestAfterTheOther) {
    for (const char* name : {"Eve", "Ben", "Ida"})
        PlayerByHand(game, name).send(Command::SEND_NEIGHBOURHOOD_REQUEST, {{"short_id", player().shortID}});
    WindowProvider::showWindow(Windows::NeighboursWindow, {{"tab", NeighboursWindowTabs::TAB_REQUESTS}});
    game.runUntil([] { return circle().incomingRequests().size() == 3; });
    game.run(1);
    const Ref<IJXObject> decline = UIContext::instance().gameUIScene->findChildByName("RejectButton");
    // Taken once, before the first click. All three clicks go to this same place, where the next
    // row has moved up each time.
    const Vec2 place(decline->localToGlobal(Vec3(0)));
    // Counts 2, 1, 0, which is how many requests must be left after each click.
    for (size_t left = 3; left-- > 0;) {
        for (const bool down : {true, false}) {
            tessel::Input::instance().feedPointer(place);
            tessel::Input::instance().feedButton(down);
            // A frame of its own for the press and for the release, so that the two are seen one
            // after the other.
            game.run(0.01);
        }
        // Gives the next row time to move into place before it is clicked.
        game.run(0.6);
        EXPECT_EQ(circle().incomingRequests().size(), left);
    }
}

TEST_F(Neighbourhood, tellsWhoHasAskedOfTheYesOnceHoweverLateHeComes) {
    PlayerByHand eve(game, "Eve");
    eve.send(Command::SEND_NEIGHBOURHOOD_REQUEST, {{"short_id", player().shortID}});
    circle().acceptNeighbourhoodRequest(eve.farmID);
    settle();
    tessel::Clock::instance().jump(3 * 86400);
    eve.logIn();
    // Each call asks the server anew and uses up the message it brings, so the second one must
    // find nothing.
    const auto hears = [&] { return eve.send(Command::GET_USER_DATA).findElement("message").get("code"); };
    EXPECT_EQ(hears(), "neighbour_request_accepted");
    EXPECT_EQ(tie(eve.farmID, player().farmID()), ACTIVE);
    EXPECT_EQ(hears(), "");
}

TEST_F(Neighbourhood, tellsANewNameWhileBothPlay) {
    PlayerByHand eve(game, "Eve");
    befriend(eve);
    ProfileForm::saveProfileData(player().profile(), SocialProfile::SEX_UNDEFINED, "Anna Larch");
    settle();
    // Stays empty if Ann is not among the friends at all, and the check below then fails as well.
    std::string heard;
    for (const XmlElement& user : eve.send(Command::SAVE_GAME).findElement("friends").childrens())
        if (user.get("farm_id") == player().farmID()) heard = user.get("first_name");
    // The name was saved as one string, and its first word has become the first name.
    EXPECT_EQ(heard, "Anna");

    eve.send(Command::SAVE_GAME, {{"user_first_name", "Evelyn"}});
    game.save();
    EXPECT_EQ(GameUser::get(eve.farmID).profile().firstName(), "Evelyn");
}

TEST_F(Neighbourhood, needsASlotWhichARequestHoldsToo) {
    PlayerByHand eve(game, "Eve");
    // Four neighbours and the request to Eve fill the five slots he begins with.
    crowd(4, 4);
    circle().sendNeighbourhoodRequest(eve.farmID);
    settle();
    EXPECT_FALSE(circle().canAddNeighbour());
    EXPECT_FALSE(circle().checkSendNeighbourhoodRequest(RESIDENT));

    // Leaves him a single piece of gold for one attempt and keeps the true amount, which is put
    // back below.
    const int64_t gold = std::exchange(player().premium, 1);
    circle().buyNeighborsSlot();
    EXPECT_EQ(circle().effectiveNeighbourLimit(), 5) << "he can't pay";
    player().premium = gold;
    // Two of the three purchases succeed: the limit goes from 5 to 7, and the two cost 4 together.
    // The third changes neither the limit nor the gold.
    for (int i = 0; i < 3; i++)
        circle().buyNeighborsSlot();
    befriend(RESIDENT);
    EXPECT_EQ(statusOf(RESIDENT), ACTIVE);
    EXPECT_EQ(circle().effectiveNeighbourLimit(), 7) << "the third takes a club";
    EXPECT_EQ(player().premium, gold - 4);

    // The crowd has the ids after Ann's 1001 and Eve's 1002. Four requests and the resident, who
    // agrees at once, take Eve's five slots. So she can't accept Ann, whose request stays as it
    // was.
    for (int other = 1003; other <= 1006; other++)
        eve.send(Command::SEND_NEIGHBOURHOOD_REQUEST, {{"short_id", other}});
    eve.send(Command::SEND_NEIGHBOURHOOD_REQUEST, {{"short_id", RESIDENT}});
    eve.send(Command::ACCEPT_NEIGHBOURHOOD_REQUEST, {{"short_id", player().shortID}});
    EXPECT_EQ(tie(eve.farmID, RESIDENT), ACTIVE);
    EXPECT_EQ(tie(eve.farmID, player().farmID()), INCOMING_REQUEST) << "her slots are taken";
}

TEST_F(Neighbourhood, paysForOneVisitADayAndNotForAStrangers) {
    PlayerByHand eve(game, "Eve");
    // Returns what the purse has gained since the last call, and the lambda keeps the amount in
    // between. It begins with a new player's 1000 coins, which the first result of 0 confirms.
    auto visit = [&, coins = 1000]() mutable {
        const XmlDocument answer =
            eve.send(Command::CHANGE_USER_FIELD, {{"view_friend_id", RESIDENT}, {"with_goal_check", "true"}});
        const int now = answer.findElement("game_data").get("game_coins", 0);
        return now - std::exchange(coins, now);
    };
    const URLVariables resident{{"short_id", RESIDENT}};
    EXPECT_EQ(visit(), 0);
    eve.send(Command::SEND_NEIGHBOURHOOD_REQUEST, resident);
    EXPECT_EQ(visit(), 40);
    // Parting and making friends again must not open a second paid visit on the same day.
    eve.send(Command::REMOVE_NEIGHBOUR, resident);
    eve.send(Command::SEND_NEIGHBOURHOOD_REQUEST, resident);
    EXPECT_EQ(visit(), 0);
    tessel::Clock::instance().jump(24 * 3600);
    // A later visit still pays, but less than the first one's 40.
    EXPECT_EQ(visit(), 15);
}

TEST_F(Neighbourhood, countsAVisitForATaskOnTheServerToo) {
    CheatManager::instance().performCustomCommand("setUserLevel", {"4"});
    game.save();
    playAs("Ann");
    befriend(RESIDENT);
    LocationManager::instance().viewFriendLocation(GameUser::get(RESIDENT));
    awaitTrip();
    // Loads the player again from the server, so the task can be complete only if the server has
    // counted the visit, too.
    playAs("Ann");
    EXPECT_TRUE(TaskManager::instance().allTasks().at(350)->canCompleteTask());
}

// Googletest skips a test with this prefix unless it is told to run the disabled ones. This one
// prints times to be read and sets no limit.
TEST_F(Neighbourhood, DISABLED_logsInQuicklyAmongAThousand) {
    PlayerByHand eve(game, "Eve");
    // The crowd gets the state of a real player, so that reading it costs as much as it would in
    // earnest.
    const std::string state = Players(game.data()).get(eve.farmID)->state;
    crowd(1000, 0, state);
    {
        Players players(game.data());
        // The ids after Ann's and Eve's, so the first 300 of the crowd become Eve's friends.
        for (int i = 0; i < 300; i++)
            Ties(players, eve.farmID).set(std::to_string(1003 + i), ACTIVE);
        players.commit();
    }
    for (int round = 0; round < 6; round++) {
        if (round % 2) game.save();  // the server has played for another one
        tessel::Clock::instance().jump(1);
        const auto start = std::chrono::steady_clock::now();
        const XmlDocument answer = eve.send(Command::GET_USER_DATA);
        const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
        fmt::print("{} friends in {:.0f} ms\n", answer.findElement("friends").childrens().size(),
                   time.count());
    }
}

}  // namespace
}  // namespace wrenholt

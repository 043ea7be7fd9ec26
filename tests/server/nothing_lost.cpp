// What may happen to a player's game besides playing. Each case ends with his work kept, and an estate that
// takes input.

#include <csignal>
#include <gmock/gmock.h>

#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "display/world/world_3d.h"
#include "objects/farm/garden_bed_base.h"
#include "platform/login/api_manager.h"
#include "platform/login/login_proof.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/payments_api_wrapper.h"
#include "server/players.h"
#include "servers.h"
#include "support/endless_tutorial.h"
#include "support/two_players.h"
#include "tessel/storage/files.h"
#include "ui/windows/message_window_descriptor.h"

namespace wrenholt {
namespace {

using namespace tessel;
using testing::Contains, testing::HasSubstr, testing::Not;

// Each test sells beds, lets something go wrong and then asks expectPlayableWithout() whether the
// sales are still there. told gathers the text of every message window that the listener sees, and
// wasOverSplash tells whether the loader was still open when the last of them came. Other windows
// of the same player are played by ServerProcess with ask() and logIn().
struct NothingLost : testing::Test, Trackable {
    NothingLost() { start(); }
    void start() {
        game.start();
        GameContext::eventManager->OnWindowOpeningStarted.add(this, [this](const auto&, UIWindow& window) {
            if (window.windowName() != Windows::MessageWindow) return;
            told.push_back(window.parameters().get<MessageWindowDescriptor>("wndDescriptor").descriptionText);
            wasOverSplash = WindowsManager::instance().hasOpenedWindow(Windows::LoaderWindow);
        });
        settle();
    }
    // The estate is there, no command is on its way, and neither the loader nor a message covers
    // it. Reloads pass through states in which just some of this holds, so all four are asked for
    // together.
    void settle() {
        game.runUntil([] {
            return Game::instance().hasEstate() && !GameActionProcessor::instance().actionInSync() &&
                   !WindowsManager::instance().hasOpenedWindow(Windows::LoaderWindow) &&
                   !WindowsManager::instance().hasOpenedWindow(Windows::MessageWindow);
        });
    }
    // This only puts the command into the queue. Whoever needs its effect has to run the game
    // afterwards.
    static void send(std::string_view command, URLVariables variables = {}) {
        GameActionProcessor::actionsQueue().enqueueAction(command, std::move(variables));
    }

    // The player's work is a bed that he has sold.
    static std::vector<int> beds() {
        // A bed that is being removed no longer counts, so a sale shows here before the object
        // itself is gone.
        std::vector<int> ids;
        for (const auto& [id, object] : GameContext::world->objects.objects)
            if (const auto* bed = dynamic_cast<GardenBedBase*>(object.get());
                bed && bed->canSell() && !bed->inProcessRemoving)
                ids.push_back(id);
        return ids;
    }
    int sellBed() {
        // The last bed is taken. Tests that sell through another server take the first, so the two
        // sales don't meet.
        const int bed = beds().back();
        send(Command::SELL, {{"itemID", bed}});
        // This looks at the estate in this window and says nothing of whether the server has the
        // sale yet. That is what makes it work that could be lost.
        game.runUntil([&] { return std::ranges::count(beds(), bed) == 0; });
        return bed;
    }
    void expectPlayableWithout(std::initializer_list<int> sold) {
        settle();
        EXPECT_TRUE(GameContext::world3D->controller.enabledWorld());
        // An estate without any beds would pass the check below for every sold one, so some must
        // be left.
        EXPECT_FALSE(beds().empty());
        for (int bed : sold)
            EXPECT_THAT(beds(), Not(Contains(bed)));
    }

    // What the game in another window would say to its own server.
    std::string ask(const ServerProcess& server, const std::string& page, const URLVariables& form) {
        // The game itself does not run while this waits, so this window notices nothing of what
        // the other does until the test lets it go on.
        const auto request = Web::instance().start({"http://" + server.host() + page, form.toString()});
        while (!request->done())
            Web::instance().update();
        return request->answer().body;
    }
    // Logs the same player in at another server with a proof made for that host. The new login
    // pushes the one before it aside, whose next request is then refused as multy_session. What
    // comes back is a form with the id and the key, to which callers add their command.
    URLVariables logIn(const ServerProcess& server) {
        const Credentials& credentials = *GameContext::apiManager->currentCredentials;
        const LoginProof proof(credentials, server.host());
        const Json login = Json::parse(ask(
            server, "/auth/login",
            {{"method", enumText(credentials.method)}, {"uid", proof.keyName()}, {"secret", proof.text()}}));
        return {{"server_user_id", login["farm_id"]}, {"auth_key", login["auth_key"]}};
    }
    std::filesystem::path file() const { return game.data() / Players::fileName; }

    RunningGame game;
    std::vector<std::string> told;
    bool wasOverSplash = false;
};

TEST_F(NothingLost, whenTheGameIsStartedTwice) {
    // Two different beds, one for each window, so that both sales can be looked for at the end.
    const int soldHere = sellBed(), soldThere = beds().front();
    const ServerProcess other(game.data(), clientProgram());
    URLVariables form = logIn(other);
    form.set("command", Command::SELL);
    form.set("itemID", soldThere);
    EXPECT_THAT(ask(other, "/process", form), Not(HasSubstr("<error")));

    // This window has lost its session to the other login, which it learns only now that it sends
    // something. It tells the player once, reloads, and must then show both sales.
    send(Command::SAVE_GAME);
    game.runUntil([&] { return !told.empty(); });
    expectPlayableWithout({soldHere, soldThere});
    EXPECT_THAT(told, testing::ElementsAre(HasSubstr("another window")));
    EXPECT_TRUE(wasOverSplash);
    // The reload has logged in anew, so now it is the other window that is pushed aside.
    EXPECT_THAT(ask(other, "/process", form), HasSubstr("multy_session"));
}

TEST_F(NothingLost, whenACommandClaimsFactorsForItsPay) {
    // Read before the sale in the other window. This one still shows the old sum until it has
    // reloaded.
    const int64_t coins = player().game_coins;
    const int bed = beds().front();
    const ServerProcess other(game.data(), clientProgram());
    URLVariables form = logIn(other);
    form.set("command", Command::SELL);
    form.set("itemID", bed);
    form.set("coinsMult", 1000);
    ask(other, "/process", form);

    send(Command::SAVE_GAME);
    game.runUntil([&] { return !told.empty(); });
    expectPlayableWithout({bed});
    // The bed brings its plain 2 coins, although the command claimed a factor of 1000.
    EXPECT_EQ(player().game_coins, coins + 2);
}

TEST_F(NothingLost, whenAnotherLogsInDuringAPayment) {
    const ServerProcess other(game.data(), clientProgram());
    const auto pushAside = [&] {
        // While this is set, a lost session must not be announced: after the save and five more
        // seconds told is still empty. The sale made meanwhile is what must not get lost.
        GameContext::apiManager->payments()->isThirdPartyPaymentWindowActive = true;
        ask(other, "/process", logIn(other));
        const int sold = sellBed();
        send(Command::SAVE_GAME);
        game.run(5);
        EXPECT_THAT(told, testing::IsEmpty());
        return sold;
    };
    // He closes this window.
    const int first = pushAside(), second = sellBed();
    game.end();
    start();
    expectPlayableWithout({first, second});

    // He stays, and is told afterwards.
    const int third = pushAside();
    // With the payment over, the message that was held back comes. It is the only one in the whole
    // test, as told is not emptied in between.
    GameContext::apiManager->payments()->isThirdPartyPaymentWindowActive = false;
    game.runUntil([&] { return !told.empty(); });
    expectPlayableWithout({first, second, third});
    EXPECT_THAT(told, testing::ElementsAre(HasSubstr("another window")));
}

// What he has done for half a step needn't reach the server, so nobody waits for that.
TEST_F(NothingLost, whenAnotherLogsInDuringATutorial) {
    // This sale comes before the tutorial and has to be kept. The one made during it is not asked
    // for at the end.
    const int sold = sellBed();
    beginEndlessTutorial();
    sellBed();
    // The other server lives no longer than this line, but its login stays in the data folder and
    // pushes this game aside.
    logIn(ServerProcess(game.data(), clientProgram()));
    // An empty answer means that there is nothing to hold the player back for.
    EXPECT_EQ(GameActionProcessor::instance().sendBeforeQuit(), "");
    game.end();
    start();
    expectPlayableWithout({sold});
}

TEST_F(NothingLost, norDoubledWhenWhatWasRefusedComesBothWays) {
    const ServerProcess server(game.data(), clientProgram(), {.developer = true});
    const auto gameData = [&](URLVariables form, const char* name) {
        form.set("command", Command::GET_USER_DATA);
        return XmlDocument::fromText(ask(server, "/process", form)).findElement("game_data").get(name);
    };
    // last_game_item_id goes up by one with each bed that is made, so before + 1 means that the
    // order was carried out exactly once.
    const auto beds = [&](const URLVariables& form) {
        return std::stoi(gameData(form, "last_game_item_id"));
    };
    for (const bool otherIsFirst : {true, false}) {
        const int before = beds(logIn(server));
        URLVariables form = logIn(server);
        // The form is passed by value, so asking for the session key leaves no GET_USER_DATA
        // behind in it. The key marks the batch as belonging to this session, and stays the same
        // when the form is sent again with a new login.
        form.set("session_key", gameData(form, "session_key"));
        form.set("data_cmd[0][command]", Command::CREATE);
        form.set("data_cmd[0][className]", "garden_bed");
        form.set("data_cmd[0][x]", 330);
        // Each round makes its bed at a place of its own, as that of the first round is still
        // standing in the second.
        form.set("data_cmd[0][y]", otherIsFirst ? 304 : 306);
        // This login comes between the order and its sending, so the request is refused. The bed
        // in it is work that must not be lost.
        logIn(server);
        EXPECT_THAT(ask(server, "/process", form), HasSubstr("multy_session"));
        // In the first round another login looks before the client repeats itself, and the bed is
        // already there although the request was refused. In the second round the client is the
        // first to come back.
        if (otherIsFirst) EXPECT_EQ(beds(logIn(server)), before + 1);

        // The old form is kept with its old login. The client then repeats the batch under a new
        // one, and after that the old request arrives once more; neither may make a second bed.
        const URLVariables late = form;
        form.set("auth_key", logIn(server)["auth_key"]);
        EXPECT_EQ(beds(form), before + 1);
        ask(server, "/process", late);
        EXPECT_EQ(beds(logIn(server)), before + 1);
    }
}

TEST_F(NothingLost, whenTheServerDies) {
    const int sold = sellBed();
    for (int i = 0; i < 2; i++) {
        // Exactly one server each time, so the one killed in the first round has been replaced,
        // and by no more than one.
        ASSERT_EQ(serversOf(game.data()).size(), 1);
        kill(serversOf(game.data())[0], SIGKILL);
        send(Command::SAVE_GAME);
        settle();
    }
    // The reload reads the estate from the server again, which shows that the sale has arrived
    // there and isn't just kept in this window.
    Game::instance().reloadGame();
    expectPlayableWithout({sold});
}

TEST_F(NothingLost, whenTheFileIsDamaged) {
    // An empty file, half a file, a spoilt beginning, and a changed value. In the last, twelve
    // bytes on from "game_coins=" passes its eleven characters and the quote, so the first digit
    // goes up by one while the file keeps its length and form.
    const std::function<void(std::string&)> damages[] = {
        [](std::string& bytes) { bytes.clear(); },
        [](std::string& bytes) { bytes.resize(bytes.size() / 2); },
        [](std::string& bytes) { bytes.replace(0, 6, "Oh dear", 6); },
        [](std::string& bytes) { bytes[bytes.find("game_coins=") + 12]++; },
    };
    for (const auto& damage : damages) {
        const int sold = sellBed();
        // The copy is taken before the save, so the sale may be in it or still wait in this
        // window. Either way it has to be there in the end.
        const std::string copy = *readFile(file());
        std::string damaged = copy;
        damage(damaged);
        writeFile(file(), damaged);

        told.clear();
        send(Command::SAVE_GAME);
        game.runUntil([&] { return told.size() == 2; });  // OK has not helped
        GameContext::apiManager->loginInfo.reset();       // nor does a new login
        game.runUntil([&] { return told.size() == 4; });
        EXPECT_THAT(told, testing::Each(HasSubstr(file().native())));
        // Nobody may write over the damaged file, for it may be all that the player has left.
        // Comparing inside EXPECT_TRUE keeps its bytes out of the test's output.
        EXPECT_TRUE(readFile(file()) == damaged);

        // The copy comes back while the game is still running, which has to recover without being
        // started again.
        writeFile(file(), copy);
        expectPlayableWithout({sold});
    }
}

// As when its disk is disconnected. Nor does a server that takes the place of a dead one make another.
TEST_F(NothingLost, whenTheFileIsGoneForAWhile) {
    const int sold = sellBed();
    const std::filesystem::path elsewhere = game.data() / "elsewhere";
    std::filesystem::rename(file(), elsewhere);
    send(Command::SAVE_GAME);
    game.runUntil([&] { return told.size() == 2; });
    // Two messages have come from the old server. The next two come after its death, so the server
    // that replaces it must report the missing file too, and not begin an empty one.
    kill(serversOf(game.data()).at(0), SIGKILL);
    game.runUntil([&] { return told.size() == 4; });
    EXPECT_THAT(told, testing::Each(HasSubstr(file().native())));
    EXPECT_FALSE(std::filesystem::exists(file()));

    std::filesystem::rename(elsewhere, file());
    expectPlayableWithout({sold});
}

// As on a full disk: no journal can be made. He is told before the game ends, and saves once that is put
// right.
TEST_F(NothingLost, whenTheFileCannotBeWrittenForAWhile) {
    // SQLite puts its journal beside the database, under the same name with "-journal" added. A
    // directory of that name stands in its way, while the file itself can still be read.
    const std::filesystem::path obstacle = file().native() + "-journal";
    const int first = sellBed();
    std::filesystem::create_directory(obstacle);
    send(Command::SAVE_GAME);
    game.runUntil([&] { return !told.empty(); });
    EXPECT_THAT(told, testing::Each(HasSubstr(file().native())));
    std::filesystem::remove(obstacle);
    expectPlayableWithout({first});

    const int second = sellBed();
    std::filesystem::create_directory(obstacle);
    told.clear();
    // The second sale is not saved yet, so the first wish to quit is turned down and the player is
    // told why. Once he has read it he may go, saved or not.
    EXPECT_FALSE(Game::instance().mayQuit());
    game.runUntil([] { return Game::instance().mayQuit(); });  // he has read it
    EXPECT_THAT(told, testing::ElementsAre(HasSubstr(file().native())));
    // The way is free again before the game ends, so its last save can still bring the second sale
    // into the file.
    std::filesystem::remove(obstacle);
    game.end();
    start();
    expectPlayableWithout({first, second});
}

TEST_F(NothingLost, throughTwoReloadsInARow) {
    const int sold = sellBed();
    Game::instance().reloadGame();
    // The second reload begins as soon as the game runs again, and the third follows at once, with
    // no step of the game in between. Its message therefore opens while the loader is still there.
    game.runUntil([] { return Game::instance().isRunning(); });
    Game::instance().reloadGame();
    Game::instance().reloadGame("Once more");
    expectPlayableWithout({sold});
    EXPECT_TRUE(wasOverSplash);
}

TEST_F(NothingLost, toEscapeOnAMessageThatReloads) {
    const int sold = sellBed();
    // Escape must not close this message, because the reload is waiting for its answer. A player
    // who got rid of it would be left without an estate.
    const auto pressEscape = [](UIWindow& window) {
        ASSERT_EQ(WindowsManager::instance().activeWindow(), &window);
        GameContext::apiManager->platform->handleBackButtonClick();
        EXPECT_FALSE(window.isClosing());
    };
    GameContext::eventManager->OnWindowOpeningStarted.add(this, [&](const auto&, UIWindow& window) {
        // When the opening starts, the window is not yet the active one, so the key is pressed
        // once it has been added to the scene.
        if (window.windowName() == Windows::MessageWindow)
            window.onAddedToSceneHandler.addOnce(this, pressEscape);
    });
    Game::instance().reloadGame("The server is away");
    expectPlayableWithout({sold});
    // One message in all: escape has neither closed it nor called up another.
    EXPECT_EQ(told.size(), 1);
}

TEST_F(NothingLost, butAllOfADeletedAccount) {
    const std::string farm = player().farmID();
    // Counted before anything is sold, for the new account at the end has to have as many again.
    const size_t allBeds = beds().size();
    // The birth date serves as a mark that is easy to find in the file. It must be seen there
    // first, else its absence after the deletion would prove nothing.
    UserManager::instance().setBirthYear(1987);
    send(Command::SAVE_GAME);
    settle();
    ASSERT_THAT(*readFile(file()), HasSubstr("1987-01-01"));

    sellBed();  // goes with the same request
    send(Command::DESTROY_USER);
    game.runUntil([] { return Engine::instance().restarting(); });
    // The file is searched as raw bytes, so the date must not be left over in some unused part of
    // it either, where no query would find it.
    EXPECT_EQ(readFile(file())->find("1987-01-01"), std::string::npos);
    // Ids up to 1000 are left out for players and cards, but there must be no login and no session
    // at all.
    for (const char* rows :
         {"SELECT * FROM players WHERE farm_id > 1000", "SELECT * FROM cards WHERE farm_id > 1000",
          "SELECT * FROM logins", "SELECT * FROM sessions"})
        EXPECT_TRUE(Players(game.data()).run(rows).empty()) << rows;

    game.end();
    game.start();
    EXPECT_NE(player().farmID(), farm);
    EXPECT_FALSE(player().birthDate);
    EXPECT_EQ(beds().size(), allBeds);
}

TEST_F(NothingLost, norDoubledWhenTheAnswerIsLostAndAnotherLogsIn) {
    const ServerProcess server(game.data(), clientProgram());
    const auto keyIn = [](const std::string& answer) {
        return XmlDocument::fromText(answer).findElement("game_data").get("session_key");
    };
    URLVariables form = logIn(server);
    // Asking for the state gives the session key that goes with the batch below. It stays in the
    // form, so the repeated request can be known by it.
    form.set("session_key", keyIn(ask(server, "/process", form)));
    form.set("data_cmd[0][command]", Command::SET_BIRTH_YEAR);
    form.set("data_cmd[0][user_birthdate]", "01/01/1987");
    // The answer is thrown away, as if the connection had broken after the server did its work.
    ask(server, "/process", form);

    URLVariables another = logIn(server);
    another.set("command", Command::SET_BIRTH_YEAR);
    another.set("user_birthdate", "01/01/1990");
    ask(server, "/process", another);

    // The client repeats its batch under a new login. If it were carried out twice, 1987 would now
    // replace the later 1990.
    form.set("auth_key", logIn(server)["auth_key"]);
    EXPECT_THAT(ask(server, "/process", form), HasSubstr("1990-01-01"));
}

TEST_F(NothingLost, andNobodyIsADeveloperUnlessHisServerSaysSo) {
    EXPECT_FALSE(player().isDeveloper);
    // Both servers use the same data folder and the same player, so the difference can come only
    // from the option each was started with, and isn't kept in the file.
    const ServerProcess generous(game.data(), clientProgram(), {.developer = true});
    const ServerProcess usual(game.data(), clientProgram());
    EXPECT_THAT(ask(generous, "/process", logIn(generous)), HasSubstr(R"(is_developer="true")"));
    EXPECT_THAT(ask(usual, "/process", logIn(usual)), HasSubstr(R"(is_developer="false")"));
}

TEST(Players, changeTogetherOrNotAtAll) {
    TemporaryFolder folder;
    std::string farms[2];
    // The first call creates the two farms and remembers their ids, so the second writes over the
    // same ones.
    const auto setBoth = [&](Players& players, const std::string& state) {
        for (std::string& farm : farms) {
            if (farm.empty()) farm = players.add(0).farmID;
            players.put({farm, 0, state});
        }
    };
    {
        Players players(folder.path());
        setBoth(players, "kept");
        players.commit();
    }
    {
        // Both farms are changed and then the object goes out of scope without commit(). Neither
        // change may be found afterwards, not even that of the first farm.
        Players givenUp(folder.path());
        setBoth(givenUp, "lost");
    }
    for (const std::string& farm : farms)
        EXPECT_EQ(Players(folder.path()).get(farm)->state, "kept");
}

// A client tells its counts some seconds after what they count.
TEST_F(NothingLost, notEvenTheCountsOfWhoIsKilled) {
    PlayerByHand eve(game, "Eve");
    const int firstBed = 1;
    // Gives the text "it doesn't run" instead of a count if the task is not among those in the
    // state, so a failure shows which of the two went wrong.
    const auto counter = [&] {
        for (const XmlElement& task : eve.send(Command::GET_USER_DATA).findElement("tasks").childrens())
            if (task.get("id", 0) == firstBed) return task.get("counters");
        return std::string("it doesn't run");
    };
    eve.send(Command::TASK_ACCEPT, {{"task_ids", firstBed}});
    EXPECT_EQ(counter(), "0");
    // No TASK_GOAL_INC_COUNTER follows, as if the client had been killed in those seconds. The
    // server has to count the bed by itself, from 0 to 1.
    eve.send(Command::CREATE, {{"className", "garden_bed"}, {"x", 348}, {"y", 294}});
    EXPECT_EQ(counter(), "1");
}

}  // namespace
}  // namespace wrenholt

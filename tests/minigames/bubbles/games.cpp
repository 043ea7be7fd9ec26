// Whole games in the real client, which the estate server plays again by itself. It refuses any move that
// doesn't come to the same on its own board.

#include <gmock/gmock.h>
#include <random>

#include "core/commands/game_actions.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/bubbles/bubbles_mini_field_manager.h"
#include "platform/users/game_user.h"
#include "server/players.h"
#include "support/running_game.h"
#include "support/speed.h"

namespace wrenholt {
namespace {

using tessel::Json;

// Plays through the same queue and server requests as a player would, then compares two
// descriptions in the same form: one written by the client's game, one put together from the
// player's saved row. The helpers that change or restart the game replace its objects, so tests
// fetch the field and its bubbles again afterwards.
struct BubblesGames : testing::Test {
    BubblesGames() {
        game.start();
        editState([](XmlDocument& state) {
            state.findElement("game_data").setAttribute("level", 5);
            Json data = state.findElement("bubbles_game_data").get<Json>("value");
            // Enough that nothing runs out in hundreds of games.
            for (const char* boost : {"lvs", "rfs", "ubs", "stb"})
                data.child("res").set(boost, 100'000);
            state.findElement("bubbles_game_data").setAttribute("value", data);
        });
    }
    // While the player is away.
    template <class Edit>
    void editState(Edit edit) {
        // The order matters. Saving brings the row up to date, the id is copied while there is
        // still a player, and the game is over before the row is changed, so that it can't write
        // over the edit. The new start then loads the edited state.
        game.save();
        const std::string farmID = player().farmID();
        game.end();
        Players players(game.data());
        Player row = *players.get(farmID);
        XmlDocument state = XmlDocument::fromText(row.state);
        edit(state);
        row.state = state.toString();
        players.put(row);
        players.commit();
        game.start();
    }
    void send(std::string_view command, URLVariables variables = {}) {
        GameActionProcessor::actionsQueue().enqueueActionWithObject(command, &bubblesGame(),
                                                                    std::move(variables));
        settle();
    }
    void settle() {
        // Both questions are needed: an action that has left the queue may still be waiting for
        // its answer.
        game.runUntil([] {
            return !GameActionProcessor::instance().actionInSync() &&
                   !GameActionProcessor::actionsQueue().objectInQueue(&bubblesGame());
        });
    }
    // What both sides must have alike.
    static std::string standing() {
        XmlElement data("data"), field("field");
        bubblesGame().saveData(data);
        bubblesGame().saveField(field);
        return fmt::format("{} points {}{}", player().miniGameBubblesPoints, data.toString(),
                           field.toString());
    }
    // Saves first, as the row may lag behind the game, and then builds the text of standing() from
    // it. The two must be kept in the same form.
    std::string standingOnServer() {
        game.save();
        Players players(game.data());
        const XmlDocument state = XmlDocument::fromText(players.get(player().farmID())->state);
        XmlElement data("data"), field("field");
        // The JSON is read and set again, so that contents are compared and not the way they were
        // spelled.
        data.setAttribute("value", state.findElement("bubbles_game_data").get<Json>("value"));
        // Copied only if present: an attribute that the client doesn't write would make the texts
        // differ.
        for (const char* name : {"value", BubblesGameManager::INFO_EARLIER_BOARD})
            if (state.findElement("bubbles_game_field").hasAttribute(name))
                field.setAttribute(name, state.findElement("bubbles_game_field").get<Json>(name));
        return fmt::format("{} points {}{}",
                           state.findElement("game_data").get("mini_game_bubble_points", int64_t{0}),
                           data.toString(), field.toString());
    }

    // Only the tapped bubble is named. The cells, the quantity and the other ids go out blank, as
    // 0 or as -1.
    void burst(const MiniGameBubblesObjectBase& bubble) {
        send(Command::BUBBLES_DELETE_CELLS, {{"firstObjectID", bubble.objectDBID()},
                                             {"xCells", ""},
                                             {"yCells", ""},
                                             {"quantity", 0},
                                             {"factoryID", ""},
                                             {"slotId", -1},
                                             {"comboID", -1}});
    }
    void moveSomehow() {
        // Of a hundred moves about three reshuffle, three place a universal ball, four step back
        // and ninety burst. The cell is drawn in any case, so a move takes three numbers from the
        // generator whichever kind it is.
        const auto luck = random() % 100;
        BubblesMiniFieldManager& field = *bubblesGame().spriteFieldManager();
        const Point cell{static_cast<int>(random() % 10), static_cast<int>(random() % 10)};
        if (luck < 3) return send(Command::BUBBLES_USE_RESHUFFLE);
        if (luck < 6) return send(Command::BUBBLES_USE_UNIVERSAL_BALL, {{"x", cell.x}, {"y", cell.y}});
        if (luck < 10) return send(Command::BUBBLES_USE_STEP_BACK);
        // The bubble hit may have no group, so useless taps are tried too. On an empty cell a
        // group that can burst is taken; there must be one, which holds as long as the game is in
        // play.
        const MiniGameBubblesObjectBase* bubble = field.bubbleAt(cell);
        burst(bubble ? *bubble : *field.foundComb().front());
    }
    static void expectEachInACellOfItsOwn() {
        std::set<Point> cells;
        // insert() reports false in second if the cell was already taken.
        for (const auto& [id, bubble] : bubblesGame().spriteFieldManager()->worldObjects())
            EXPECT_TRUE(cells.insert({bubble->x(), bubble->y()}).second) << id;
    }
    void compare() {
        // Written down before the server's side is read, because reading it saves the game: if
        // saving changed the client's state, the comparison would show it.
        const std::string here = standing();
        ASSERT_EQ(standingOnServer(), here);
        ASSERT_FALSE(game.wasRefused());
    }
    // With boosts, steps back and restarts in the midst of them.
    void playGames(int count) {
        std::map<int, int> stars;
        for (int round = 0; round < count; round++) {
            bubblesGame().startGame();
            settle();
            ASSERT_TRUE(bubblesGame().isPlayState());
            while (bubblesGame().isPlayState()) {
                moveSomehow();
                expectEachInACellOfItsOwn();
                // Comparing means saving, so only about one move in ten is followed by it, and
                // about one in 200 by a restart. The end of a game is compared in any case.
                if (random() % 10 == 0) compare();
                if (random() % 200 == 0) restart();
            }
            compare();
            stars[BubblesGameManager::bubblesLeftToStars(bubblesGame().countBubbles())]++;
            // The rewards must be taken before the next round can start a game.
            bubblesGame().takeRewards({});
            settle();
        }
        fmt::print("Games with 1, 2 and 3 stars: {}, {}, {}\n", stars[1], stars[2], stars[3]);
    }
    void restart() {
        const std::string before = standing();
        game.save();
        game.end();
        game.start();
        // Compares the client with itself: what was saved must come back as the same board, points
        // and data.
        ASSERT_EQ(standing(), before);
    }

    RunningGame game;
    // A fixed seed, so the choices of moves are drawn alike in each run.
    std::mt19937 random{7};
};

TEST_F(BubblesGames, clientAndServerHaveTheSameBoardAfterEveryMove) {
    playGames(10);
}

TEST_F(BubblesGames, DISABLED_andSoTheyHaveInHundredsOfGames) {
    // Left out of normal runs by its prefix; --gtest_also_run_disabled_tests includes it.
    playGames(300);
}

TEST_F(BubblesGames, whatIsTakenBackPaysNothingTwice) {
    bubblesGame().startGame();
    settle();
    // Asked for again at each use, as a restart makes a new field.
    const auto field = [] { return bubblesGame().spriteFieldManager(); };
    // Looks for a bubble that carries a bonus item and has a group to burst with, so that the move
    // pays more than points.
    const auto tapped = std::ranges::find_if(field()->worldObjects(), [&](const auto& entry) {
        const MiniGameBubblesObjectBase& bubble = *field()->bubble(entry.first);
        return bubble.miniObjectState.bonusItem && !field()->searchObjects(bubble).empty();
    });
    ASSERT_NE(tapped, field()->worldObjects().end());
    // The id is kept in place of the iterator, since the id still names the bubble after a step
    // back and a restart.
    const int id = tapped->first;
    const auto purse = [] {
        return std::tuple(player().miniGameBubblesPoints, player().game_coins, player().exp());
    };
    burst(*field()->bubble(id));
    const auto paid = purse();
    // The restart between stepping back and bursting shows that what was already paid is
    // remembered in the saved state, not just in memory. Three rounds show that it isn't used up
    // by the first repetition.
    for (int time = 0; time < 3; time++) {
        send(Command::BUBBLES_USE_STEP_BACK);
        restart();
        burst(*field()->bubble(id));
        EXPECT_EQ(purse(), paid);
    }
    burst(*field()->foundComb().front());
    // Tuples compare their first members first, so a rise in points is enough.
    EXPECT_GT(purse(), paid) << "new moves are paid as ever";
    compare();
}

TEST_F(BubblesGames, aDamagedBoardCostsNoLifeAndAnotherGameCanBegin) {
    bubblesGame().startGame();
    settle();
    // Read after the start, when this game's life is already spent. A damaged board gives it back,
    // hence one more, and the new game takes it again.
    const int64_t lives = player().miniGameBubblesLives;
    // Column 70 is outside the board of ten, "[]" is a list where an object belongs, and "?" isn't
    // JSON at all.
    for (const char* board : {"{\"1\": {\"t\": 200101, \"x\": 70}}", "{\"1\": {\"t\": 10}}", "[]", "?"}) {
        editState([&](XmlDocument& state) {
            state.findElement("bubbles_game_field").setAttribute("value", board);
        });
        EXPECT_TRUE(bubblesGame().isStartState()) << board;
        EXPECT_EQ(player().miniGameBubblesLives, lives + 1);
        bubblesGame().startGame();
        settle();
        EXPECT_TRUE(bubblesGame().isPlayState()) << board;
        EXPECT_EQ(player().miniGameBubblesLives, lives);
    }
}

TEST_F(BubblesGames, whoeverLosesHisBoardInTheMidstOfAGameIsAskedToBeginAnew) {
    bubblesGame().startGame();
    settle();
    // The window for the game in play is opened first, so that the change to the start window is
    // seen to happen.
    bubblesGame().openCurrentStateWindow();
    game.run(2);
    GameAction answer;
    // An empty board while a game is in play: the game falls back to its start.
    answer.xml = XmlDocument::fromText(R"(<answer><bubbles_game_field value="{}" /></answer>)");
    bubblesGame().loadState(answer);
    game.run(2);
    EXPECT_TRUE(bubblesGame().isStartState());
    EXPECT_TRUE(WindowsManager::instance().hasOpenedWindow(Windows::BubblesStartWindow));
}

TEST_F(BubblesGames, endsOnceOnlyBallsOfAllColoursAreLeft) {
    bubblesGame().startGame();
    settle();
    editState([](XmlDocument& state) {
        const Json field = state.findElement("bubbles_game_field").get<Json>("value");
        // The type is taken from a bubble on the board, so the test needs no id of its own.
        const Json bubble = field.members().begin()->second["t"];
        // Two alike, side by side in the lowest row, form a group, so the game is still in play
        // when it is loaded.
        const auto at = [&](int id, int x) { return Json::object({{"t", bubble}, {"x", x}, {"y", 9}}); };
        state.findElement("bubbles_game_field")
            .setAttribute("value", Json::object({{"1", at(1, 0)}, {"2", at(2, 1)}}));
    });
    ASSERT_TRUE(bubblesGame().isPlayState());
    // After the first ball the other bubble can still be tapped and burst with it. After the
    // second only balls are left, which nobody can tap, and the game is over.
    for (const int x : {0, 1})
        send(Command::BUBBLES_USE_UNIVERSAL_BALL, {{"x", x}, {"y", 9}});
    EXPECT_TRUE(bubblesGame().isWaitTakeRewards());
    compare();
}

// Run it in a release build.
TEST_F(BubblesGames, DISABLED_speedOfAMove) {
    bubblesGame().startGame();
    settle();
    Speed speed;
    while (bubblesGame().isPlayState()) {
        // Built outside the measurement: only play() is timed, without the queue or the server.
        const auto move = GameActions::instance().getAction(Command::BUBBLES_DELETE_CELLS);
        move->urlVars.set("firstObjectID", bubblesGame().spriteFieldManager()->foundComb()[0]->objectDBID());
        speed.measure([&] { move->play(); });
    }
    speed.print();
}

TEST_F(BubblesGames, aDayThatEndsInAGameBringsItsLivesAfterIt) {
    editState([](XmlDocument& state) {
        Json data = state.findElement("bubbles_game_data").get<Json>("value");
        // One life, which the start below spends, so that a refill at the wrong moment would be
        // seen.
        data.child("res").set("lvs", 1);
        state.findElement("bubbles_game_data").setAttribute("value", data);
    });
    bubblesGame().startGame();
    settle();
    // A whole day. The lives stay at 0 while the game is in play, and are filled up only after its
    // rewards are taken.
    tessel::Clock::instance().jump(86400);
    game.run(1);
    EXPECT_TRUE(bubblesGame().isPlayState());
    EXPECT_EQ(player().miniGameBubblesLives, 0);
    // Ends by itself, as each burst takes bubbles away and none are added.
    while (bubblesGame().isPlayState())
        burst(*bubblesGame().spriteFieldManager()->foundComb().front());
    bubblesGame().takeRewards({});
    game.run(1);
    settle();
    EXPECT_TRUE(bubblesGame().isStartState());
    EXPECT_EQ(player().miniGameBubblesLives, BubblesGameManager::maxLives());
    EXPECT_EQ(standingOnServer(), standing());
}

}  // namespace
}  // namespace wrenholt

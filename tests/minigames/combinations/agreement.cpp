// Whole games against the estate server, played without any plan: moves, buffs, more steps, restarts.

#include <random>

#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "guidance/cheats/cheat_manager.h"
#include "minigames/combinations/combinations_buffs.h"
#include "platform/users/game_user.h"
#include "server/players.h"
#include "support/running_game.h"
#include "support/speed.h"

namespace wrenholt {
namespace {

using tessel::Json;

// Runs a client and the estate server in one test. Commands change the client, and here() and
// there() then write both sides as lists of texts, so that one plain comparison covers points,
// steps, boards and shared data. there() reads what is stored, so game.save() has to come before
// it.
struct CombinationsOnServer : testing::Test {
    CombinationsOnServer() {
        game.serverOptions.developer = true;
        game.start();
        cheat("setUserLevel", {"9"});
        game.save();
    }
    static void cheat(const char* name, const CheatManager::Arguments& arguments) {
        CheatManager::instance().performCustomCommand(name, arguments);
    }

    // What the player has of the games, here and on the server.
    static std::vector<std::string> here() {
        // Six texts: points, steps and board of the normal game, steps and board of the special
        // one, shared data. there() has to keep the same order, since the lists are compared place
        // by place.
        std::vector<std::string> texts = {std::to_string(player().miniGameCombinationPoints)};
        for (const MiniGameType type : {MiniGameType::NORMAL, MiniGameType::SPECIAL}) {
            const CombinationsGame& one = CombinationsGameManager::instance().game(type);
            texts.push_back(std::to_string(one.steps));
            texts.push_back(one.saveField().write());
        }
        XmlElement shared = XmlDocument::fromText("<a/>").findElement("a");
        CombinationsGameManager::instance().saveState(shared);
        texts.push_back(shared.get("value"));
        return texts;
    }
    std::vector<std::string> there() const {
        Players players(game.data());
        const XmlDocument state = XmlDocument::fromText(players.get(player().farmID())->state);
        std::vector<std::string> texts = {state.findElement("game_data").get("mini_game_combination_points")};
        for (const char* type : {"combinations_game_type1", "combinations_game_type2"}) {
            // The steps lie inside the JSON under "sta" and are taken as text, to match
            // std::to_string() in here().
            const Json data = state.findElement(fmt::format("{}_data", type)).get<Json>("value");
            texts.push_back(data["sta"].asText());
            texts.push_back(state.findElement(fmt::format("{}_field", type)).get("value"));
        }
        texts.push_back(state.findElement("combinations_game_data").get("value"));
        return texts;
    }

    // A buff that is not held is only given, three at a time, and its use is left to a later call
    // that draws it again.
    void use(CombinationsGame& one, const CombinationsBuff& buff) {
        if (buff.held() == 0) return cheat("addItem", {std::string(buff.itemName), "3"});
        if (!one.reasonAgainst(buff).empty()) return;
        one.useBuff(buff);
        // A random piece may be one already chosen, so the number still to choose need not fall
        // with each tap. The limit of nine keeps the loop from running on.
        for (int taps = 0; taps < 9 && one.piecesToChoose() > 0; taps++) {
            const auto pieces = one.field->pieces();
            auto* piece = pieces[random() % pieces.size()];
            if (buff.kind != CombinationsBuff::Kind::upgrade || piece->levelUpMeta())
                one.onObjectSelected(*piece);
        }
        // Nine taps may not have been enough. The buff is then put away, so that the next command
        // does not meet a half-made choice.
        one.stopUsingBuff();
    }
    // The status decides what is possible: start, take the rewards or play on. While a game is
    // played, about 90 of 100 draws are moves, 9 are buffs and 1 buys steps, since the last branch
    // gets a tenth of the remaining tenth.
    void doSomething(CombinationsGame& one) {
        const char* const directions[] = {"left", "right", "up", "down"};
        if (one.status == CombinationsGameStatus::StartGame) {
            // A start costs a life. One is given when none is left, so games can follow each other
            // without waiting for a new day.
            if (player().miniGameCombinationsLives == 0) cheat("addItem", {"combination_game_lives", "1"});
            one.startGame();
            games++;
        } else if (one.status == CombinationsGameStatus::TakeReward) {
            one.takeRewards({});
        } else if (random() % 100 < 90) {
            one.moveGameObjects(directions[random() % 4]);
        } else if (random() % 10 < 9) {
            use(one, COMBINATIONS_BUFFS[random() % COMBINATIONS_BUFFS.size()]);
        } else {
            cheat("addItem", {"gold", "9"});
            one.buySteps(CombinationsGame::EXTRA_STEPS, false);
        }
    }
    // Windows come and go in the middle of moves, and the other game takes the place of this one.
    void lookElsewhere() {
        // Seven calls of eight do nothing on average. The others close the windows or open one of
        // the two games, then let 0 to 89 frames pass at 60 a second, at most about 1.5 seconds.
        if (random() % 8 > 0) return;
        if (random() % 2)
            WindowsManager::instance().closeAll();
        else
            CombinationsGameManager::instance().openCurrentStateWindow(
                {{"type", random() % 2 ? "normal" : "special"}});
        game.run(static_cast<double>(random() % 90) / 60);
    }
    // Once nothing moves any more, each piece is seen in its cell.
    void expectTidyBoards() {
        game.run(1);
        for (const MiniGameType type : {MiniGameType::NORMAL, MiniGameType::SPECIAL}) {
            const CombinationsGame& one = CombinationsGameManager::instance().game(type);
            if (!one.isPlayed()) continue;
            EXPECT_TRUE(one.field->enableField());
            for (const auto* piece : one.field->pieces()) {
                const Ref<IJXObject>& view = piece->ui()->view;
                EXPECT_TRUE(view->active());
                EXPECT_EQ(Vec2(view->getPosition()), one.field->positionOf({piece->x(), piece->y()}));
            }
        }
    }
    // They are compared after so many commands at most.
    void play(int count, int longest) {
        // doSomething() raises the count when it starts a game, so the loop ends after the batch
        // in which the last one begins, not when that game is over.
        while (games < count) {
            // With longest 1 both sides are compared after each command, with 40 after 1 to 40 of
            // them, so that several commands can gather between two saves.
            for (auto commands = 1 + random() % longest; commands > 0; commands--) {
                doSomething(CombinationsGameManager::instance().game(random() % 4 ? MiniGameType::NORMAL
                                                                                  : MiniGameType::SPECIAL));
                game.settle();
                lookElsewhere();
            }
            game.save();
            ASSERT_EQ(here(), there()) << "in game " << games;
            if (random() % 100 > 0) continue;
            expectTidyBoards();
            // About one batch in a hundred goes on to a restart. The client then has to get
            // everything back from what was saved, so here() must give the same texts as before.
            const auto before = here();
            game.end();
            game.start();
            ASSERT_EQ(here(), before) << "after a restart in game " << games;
        }
    }

    RunningGame game;
    // The seed is fixed and each test has its own fixture, so a failure comes again with the same
    // draws.
    std::mt19937 random{1};
    int games = 0;
};

TEST_F(CombinationsOnServer, aNewDayBringsLivesAndDisturbsNoGame) {
    CombinationsGame& normal = CombinationsGameManager::instance().game(MiniGameType::NORMAL);
    CombinationsGame& special = CombinationsGameManager::instance().game(MiniGameType::SPECIAL);
    const auto passDay = [&] {
        tessel::Clock::instance().jump(86400);
        game.run(5);
        game.save();
    };
    normal.startGame();
    game.save();
    const std::string board = normal.saveField().write();
    EXPECT_EQ(player().miniGameCombinationsLives, 2);
    passDay();
    EXPECT_EQ(player().miniGameCombinationsLives, 3);
    EXPECT_EQ(normal.saveField().write(), board);

    special.startGame();
    game.save();
    // Both games are running now, and the life spent on the second does not come back with the
    // day. The count is 3 again only after one game was given up and another day has passed.
    passDay();
    EXPECT_EQ(player().miniGameCombinationsLives, 2) << "not while both are played";
    special.giveUp();
    passDay();
    special.takeRewards({});
    game.save();
    EXPECT_FALSE(special.field) << "he has ended it, though the server heard so only now";
    EXPECT_EQ(player().miniGameCombinationsLives, 3);
    EXPECT_EQ(here(), there());
}

// He swipes on while pieces still move, and leaves in the middle of a move.
TEST_F(CombinationsOnServer, whatIsShownOfAMoveHoldsNothingUp) {
    CombinationsGameManager& manager = CombinationsGameManager::instance();
    manager.openCurrentStateWindow();
    manager.current().startGame();
    game.save();
    for (const int frames : {0, 1, 3, 30, 2, 0, 1, 7}) {
        for (const Vec2& way : {Vec2(50, 0), Vec2(3, 60), Vec2(-40, 2), Vec2(0, -50)}) {
            manager.current().onSwipe(way);
            game.run(frames / 60.0);
        }
        const int steps = manager.current().steps;
        manager.current().onSwipe({9, 9});
        EXPECT_EQ(manager.current().steps, steps) << "that was a tap";
        WindowsManager::instance().closeAll();
        game.run(frames / 60.0);
        manager.openCurrentStateWindow();
        // The windows may have been closed in the middle of a move. Positions are read once the
        // field is active again and one more second has passed.
        game.runUntil([&] { return manager.current().isGameFieldActive(); });
        game.run(1);
        for (const auto* piece : manager.current().field->pieces())
            EXPECT_EQ(Vec2(piece->ui()->view->getPosition()),
                      manager.current().field->positionOf({piece->x(), piece->y()}));
    }
    EXPECT_LT(manager.current().steps, 30);
    game.save();
    EXPECT_EQ(here(), there());
}

TEST_F(CombinationsOnServer, aDamagedBoardMakesRoomForANewGame) {
    CombinationsGameManager& manager = CombinationsGameManager::instance();
    manager.openCurrentStateWindow();
    manager.current().startGame();
    game.save();
    game.run(1);
    WindowsManager::instance().closeAll({std::string(Windows::CombinationsWindow)});
    game.run(1);
    // The state tells of a played game with 9 steps, but its one piece has a type and no cell.
    // Such a board is not kept: the start window opens and the life spent above is back.
    manager.current().loadState(Json::parse(R"({"gs": 100, "sta": 9})"), Json::parse(R"({"1": {"t": 5}})"));
    game.runUntil([] { return WindowsManager::instance().hasOpenedWindow(Windows::CombinationStartWindow); });
    EXPECT_EQ(player().miniGameCombinationsLives, 3);
}

TEST_F(CombinationsOnServer, aBuffTakesThePlaceOfOneThatWaits) {
    CombinationsGame& one = CombinationsGameManager::instance().current();
    one.startGame();
    game.save();
    const auto use = [&](std::string_view name) {
        cheat("addItem", {std::string(name), "1"});
        one.useBuff(*CombinationsBuff::find(name));
        return one.piecesToChoose();
    };
    EXPECT_EQ(use(ResourceNames::MINI_GAME_COMBINATION_BUFF_SWAP), 2);
    one.onObjectSelected(*one.field->pieces().front());
    // Swap was waiting for its second piece, so its count was 1 as well. Only the first piece no
    // longer being selected shows that the choice begun for swap was dropped.
    EXPECT_EQ(use(ResourceNames::MINI_GAME_COMBINATION_BUFF_REMOVE), 1);
    EXPECT_FALSE(one.field->pieces().front()->selected());
    EXPECT_EQ(use(ResourceNames::MINI_GAME_COMBINATION_BUFF_ALIGN), 0);
    EXPECT_EQ(one.status, CombinationsGameStatus::Playing);
}

TEST_F(CombinationsOnServer, hasTheSameBoardAfterEveryMove) {
    // The count of games runs on between the two calls: the first plays until two have begun, the
    // second until there are eight in all.
    play(2, 1);
    play(8, 40);
}

// A benchmark for the release build. The aim is 1 ms, with all that follows a command, and the search for a
// move that is left.
TEST_F(CombinationsOnServer, DISABLED_speedOfAMoveOnTheLargestBoard) {
    CombinationsGame& one = CombinationsGameManager::instance().game(MiniGameType::NORMAL);
    // Four games are started and given up, and the fifth is kept for measuring. From the second
    // round on, takeRewards() clears away the game given up in the round before, ahead of the next
    // start.
    for (int before = 0; before < 5; before++) {
        cheat("addItem", {"combination_game_lives", "1"});
        if (one.field) one.takeRewards({});
        game.save();
        one.startGame();
        game.runUntil([&] { return one.isPlayed(); });
        if (before < 4) one.giveUp();
    }
    ASSERT_EQ(one.field->cellsInRow(), 5);
    CombinationsGameManager::instance().openCurrentStateWindow();
    game.runUntil([&] { return one.isGameFieldActive(); });
    Speed speed;
    const char* const directions[] = {"left", "up", "right", "down"};
    for (size_t i = 0; i < 200 && one.isPlayed(); i++) {
        speed.measure([&] {
            one.moveGameObjects(directions[i % 4]);
            one.field->tryToFindPossibleMove();
        });
        game.run(0.1);
    }
    speed.print();
}

// Takes some minutes. What comes next follows from the board, so no difference would go away again.
TEST_F(CombinationsOnServer, DISABLED_hasTheSameBoardInSomeHundredGames) {
    play(300, 40);
}

}  // namespace
}  // namespace wrenholt

// Whole games with the real server, which must stand where the client does after each move.
#include <random>

#include "core/startup/shortcuts.h"
#include "guidance/cheats/cheat_manager.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "platform/users/game_user.h"
#include "server/players.h"
#include "support/running_game.h"

namespace wrenholt {
namespace {

using tessel::Json;

// Plays the pairs game on the client and asks after each move whether the stored state on the
// server reads the same. move() picks what to do from the state of the game and a random draw;
// play() repeats it, compares and now and then restarts.
struct DoublesGames : testing::Test {
    DoublesGames() {
        game.serverOptions.developer = true;
        game.start();
        game.save();
        CheatManager::instance().performCustomCommand("setUserLevel", {"8"});
        CheatManager::instance().performCustomCommand("addItem", {"gold", "100000"});
        game.settle();
    }
    static DoublesGameManager& doubles() { return DoublesGameManager::instance(); }

    // Without the deadlines, which go by the clock.
    static std::string standing(XmlElement data, const XmlElement& field) {
        Json told = data.get<Json>("value");
        for (const char* time : {"tta", "udta", "sps"})
            told.remove(time);
        return told.write() + field.get("value");
    }
    std::string here() {
        XmlElement data("data"), field("field");
        doubles().saveState(data);
        doubles().saveField(field);
        return standing(data, field);
    }
    std::string onTheServer() {
        // Saving comes first, since the stored state may otherwise be older than the client's.
        game.save();
        const XmlDocument state = XmlDocument::fromText(Players(game.data()).get(player().farmID())->state);
        return standing(state.findElement("doubles_game_data"), state.findElement("doubles_game_field"));
    }

    void tapAnyPieces() {
        const auto& pieces = doubles().spriteFieldManager()->worldObjects();
        // The state is asked before each tap, as the first may change it. Both taps can hit the
        // same piece.
        for (int tap = 0; tap < 2 && doubles().isPlayState(); tap++)
            doubles().onObjectSelected(*std::next(pieces.begin(), random() % pieces.size())->second);
    }
    void joinPair() {
        const auto pair = doubles().spriteFieldManager()->findPair();
        ASSERT_TRUE(pair) << "a dead board";
        const bool turned = random() % 2;
        doubles().onObjectSelected(turned ? *pair->right : *pair->left);
        doubles().onObjectSelected(turned ? *pair->left : *pair->right);
    }
    void help() {
        const auto luck = random() % 3;
        if (luck == 0) return doubles().useTip();
        if (luck == 1) return doubles().buyTime();
        // A pause is given first and has to be settled before switchPause() can spend it.
        CheatManager::instance().performCustomCommand("addDoublesPauses", {"1"});
        game.settle();
        doubles().switchPause();
    }
    void move() {
        // Waiting rewards, a pause or a game not yet begun come before the draw. Otherwise 0 lets
        // ten minutes pass, 1 to 3 call help(), 4 to 7 tap at random, and the other 32 of 40 join
        // a pair.
        const auto luck = random() % 40;
        if (doubles().isWaitTakeRewards()) return doubles().takeRewards({});
        if (doubles().isPauseState()) return doubles().switchPause();
        if (!doubles().isPlayState()) return begin();
        if (luck == 0) return tessel::Clock::instance().jump(600);
        if (luck < 4) return help();
        luck < 8 ? tapAnyPieces() : joinPair();
    }
    void begin() {
        // A day that is skipped for want of lives or levels counts as a game too, so play() may
        // begin fewer games than its count.
        games++;
        if (doubles().level() == DoublesGameManager::maxLevel() || player().miniGameDoublesLives == 0)
            return tessel::Clock::instance().jump(86400);
        doubles().startGame();
    }

    void play(int count) {
        for (int moves = 1; games < count; moves++) {
            move();
            game.run(0.05);
            game.settle();
            ASSERT_EQ(onTheServer(), here()) << "game " << games << ", move " << moves;
            if (moves % 10 == 0) WindowsManager::instance().closeAll();
            // The time goes on while the game starts.
            const int64_t secondsLeft = doubles().playTick().evalSecondsToFinish();
            // A restart comes at each sixtieth move, but not with under 15 seconds left in play,
            // where the game could run out meanwhile and the texts would differ.
            if (moves % 60 != 0 || (doubles().isPlayState() && secondsLeft < 15)) continue;
            const std::string before = here();
            game.end();
            game.start();
            ASSERT_EQ(here(), before) << "after a restart with " << secondsLeft << " seconds left";
        }
    }

    RunningGame game;
    std::mt19937 random{7};
    int games = 0;
};

TEST_F(DoublesGames, goOnByThemselvesWhileThePlayerIsAway) {
    const auto comeBackAfter = [this](int64_t seconds) {
        game.restartAfter(seconds);
        game.settle();
        EXPECT_EQ(onTheServer(), here()) << seconds;
    };
    doubles().startGame();
    game.settle();
    doubles().switchPause();
    comeBackAfter(3600);
    ASSERT_TRUE(doubles().isPauseState());
    doubles().switchPause();
    // The hour away was spent in a pause and took nothing from the time. The next hour is not
    // paused, so the game runs out and the menu is back.
    EXPECT_NEAR(doubles().playTick().evalSecondsToFinish(), 93, 2);
    comeBackAfter(3600);
    EXPECT_EQ(doubles().gameStatus(), DoublesGameStatus::LevelsMenu);
    EXPECT_EQ(player().miniGameDoublesLives, 4);

    doubles().startGame();
    game.settle();
    comeBackAfter(86400);
    EXPECT_EQ(doubles().gameStatus(), DoublesGameStatus::LevelsMenu);
    EXPECT_EQ(player().miniGameDoublesLives, 5) << "a new day has begun";
}

TEST_F(DoublesGames, takeNoTapsWhileAPairWaitsForTheServer) {
    doubles().startGame();
    game.settle();
    const auto pair = *doubles().spriteFieldManager()->findPair();
    const auto& pieces = doubles().spriteFieldManager()->worldObjects();
    const size_t count = pieces.size();
    // A save is queued first, so the command for the pair has to wait behind it. The third tap
    // falls into that wait and must neither count nor be remembered.
    GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
    doubles().onObjectSelected(*pair.left);
    doubles().onObjectSelected(*pair.right);
    doubles().onObjectSelected(*pair.left);
    game.settle();
    ASSERT_EQ(pieces.size(), count - 2);
    const auto like = std::ranges::find_if(
        pieces, [&](const auto& entry) { return &entry.second->meta() == &pair.left->meta(); });
    ASSERT_NE(like, pieces.end());
    // Had the third tap been kept, this piece of the same kind would complete a pair instead of
    // being selected.
    doubles().onObjectSelected(*like->second);
    EXPECT_TRUE(like->second->selected());
}

TEST_F(DoublesGames, beginAnewIfTheirBoardIsDamaged) {
    doubles().startGame();
    game.settle();
    const std::string farmID = player().farmID();
    // The game is ended before its stored state is changed, and the change is committed before the
    // next start, so that the server loads the damaged board. Its one piece lies at column 99 and
    // has no row.
    game.end();
    Players players(game.data());
    Player stored = *players.get(farmID);
    const XmlDocument state = XmlDocument::fromText(stored.state);
    state.findElement("doubles_game_field").setAttribute("value", R"({"1": {"t": 201000, "x": 99}})");
    stored.state = state.toString();
    players.put(stored);
    players.commit();
    game.start();
    EXPECT_EQ(doubles().gameStatus(), DoublesGameStatus::LevelsMenu);
    // The life spent on the lost game is back, and a new game can start at once.
    EXPECT_EQ(player().miniGameDoublesLives, 5);
    doubles().startGame();
    game.settle();
    EXPECT_TRUE(doubles().isPlayState());
    EXPECT_EQ(onTheServer(), here());
}

TEST_F(DoublesGames, standAlikeOnBothSidesAfterEveryMove) {
    play(8);
}

TEST_F(DoublesGames, DISABLED_hundredsStandAlikeOnBothSides) {
    play(300);
}

}  // namespace
}  // namespace wrenholt

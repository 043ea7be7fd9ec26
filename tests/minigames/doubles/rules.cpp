/*
 * Checks a game of joining like pieces, first the board on its own and then the whole game as
 * commands play it. Boards are drawn as rows of letters, which become the JSON that the field
 * manager loads; after a change the pieces are read back into rows and compared. The later tests
 * send commands through action objects and then look at the player's purse, the seconds left and
 * the game's status. Player and game manager are shared singletons, so the fixture sets the purse
 * before each test, and the expected amounts count from there.
 */
#include "core/commands/game_actions.h"
#include "core/data/random_helper.h"
#include "core/time/random_manager.h"
#include "display/world/world_test.h"
#include "minigames/doubles/doubles_game_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {
namespace {

using tessel::Json;
using Rows = std::vector<std::string>;

// A pair of "a" or "b" pays points, and "b" pays 7 coins on top as a premium piece. The negative
// amounts under "doubles_game" are prices: a lost game takes 1 life, a pause takes 1 pause, and
// more time takes 2 gold, which the player holds as premium.
constexpr const char* DOUBLES_ITEMS = R"({
    "a": {"id": 1, "superClass": "mini_game_doubles_object_base", "objectStates": [
        {"drop": {"doubles_delete_cells": [{"items": [{"mini_game_double_points": {}}]}]}}]},
    "b": {"id": 2, "superClass": "mini_game_doubles_object_base", "isPremiumCell": true, "objectStates": [
        {"drop": {"doubles_delete_cells": [{"items": [{"mini_game_double_points": {}}]}],
                  "doubles_premium_delete_cell": [{"items": [{"coins": {"min_quantity": 7}}]}]}}]},
    "c": {"id": 3, "superClass": "mini_game_doubles_object_base"},
    "doubles_game": {"objectStates": [{"drop": {"fail_game": [{"items": [{"double_game_lives": {"min_quantity": -1}}]}],
                                                "get_pause": [{"items": [{"double_game_pauses": {"min_quantity": -1}}]}],
                                                "buy_time": [{"items": [{"gold": {"min_quantity": -2}}]}]}}]},
    "coins": {"itemType": "reward"}, "gold": {"itemType": "reward"}, "double_game_lives": {"itemType": "reward"},
    "double_game_pauses": {"itemType": "reward"}, "mini_game_double_points": {"itemType": "reward"}
})";
// There is one level, so winning it moves the player to level 1, past the end of this list.
constexpr const char* DOUBLES_SETTINGS =
    R"({"doubles_game_settings": [{"max_lives": 5, "new_day": {"lives": 5}, "levels": [
    {"settings": {"field_width": 4, "field_height": 2, "timer": 60}, "rewards": [{"items": [{"coins": {"min_quantity": 50}}]}]}]}]})";

// The fixture is its own scene: it hands itself to the field manager with no view and an inactive
// field, so the board's rules run without a display.
struct DoublesRules : WorldTest, IMiniGameScene {
    DoublesRules() { define(DOUBLES_ITEMS, DOUBLES_SETTINGS); }

    Ref<IJXObject> scene() override { return nullptr; }
    bool isGameFieldActive() const override { return false; }
    void onObjectSelected(MiniObjectBase&) override {}

    // Letters are pieces.
    static Json piecesOf(const Rows& rows) {
        // Ids count up from 1 in reading order and skip the dots, and 'a' becomes type 1. In
        // "ab.a" the second a has id 3 and x 3. The tests of the game name pieces by these ids.
        Json pieces = Json::object();
        for (int y = 0; y < std::ssize(rows); y++)
            for (int x = 0; x < std::ssize(rows[y]); x++)
                if (rows[y][x] != '.')
                    pieces.set(std::to_string(pieces.size() + 1),
                               Json::object({{"t", rows[y][x] - 'a' + 1}, {"x", x}, {"y", y}}));
        return pieces;
    }
    DoublesMiniFieldManager& lay(const Rows& rows) {
        // The width is that of the first row, so there must be a row, and all must be equally
        // long. emplace() destroys the former board, so nothing taken from that one may be used
        // afterwards.
        field.emplace(*this, static_cast<int>(rows[0].size()), static_cast<int>(rows.size()));
        EXPECT_TRUE(field->loadState(piecesOf(rows)));
        return *field;
    }
    // The reverse of piecesOf(), except that the ids are lost: two boards compare equal when like
    // pieces stand in the same cells.
    static Rows rowsOf(const MiniFieldManager& field) {
        Rows rows(field.cellsInColumn(), std::string(field.cellsInRow(), '.'));
        for (const auto& [id, piece] : field.worldObjects())
            rows[piece->y()][piece->x()] = static_cast<char>('a' + piece->typeId() - 1);
        return rows;
    }

    std::optional<DoublesMiniFieldManager> field;
};

TEST_F(DoublesRules, joinPiecesByALineWithTwoCornersAtMost) {
    // An expected line starts on one of the two pieces and stops beside the other, whose own cell
    // isn't listed, so neighbours give a single cell. A line may leave the board by one cell, as y
    // -1 shows. The empty ones would need three corners: in "abb" over "cca" each way round the
    // outside turns three times.
    const std::tuple<Rows, const char*> cases[] = {
        {{"aa"}, "1|0"},
        {{"a.a"}, "2|0,1|0"},
        {{"aba", "bcb", "cbc"}, "2|0,2|-1,1|-1,0|-1"},
        {{"a.", ".a"}, "1|1,1|0"},
        {{"ab.a"}, "3|0,3|1,2|1,1|1,0|1"},
        {{"abb", "cca"}, ""},
        {{"bab", "b.b", "cac"}, "1|2,1|1"},
        {{"bbbbb", "ba.bb", "bb..b", "bbbab", "bbbbb"}, ""},
    };
    for (const auto& [rows, expected] : cases) {
        const DoublesMiniFieldManager& field = lay(rows);
        // Each board holds exactly two pieces of type 1, which the two indexes below rely on.
        std::vector<const MiniObjectBase*> alike;
        for (const auto& [id, piece] : field.worldObjects())
            if (piece->typeId() == 1) alike.push_back(piece.get());
        std::string path;
        for (const Point& cell : field.checkPath(*alike[0], *alike[1]))
            path += fmt::format("{}{}|{}", path.empty() ? "" : ",", cell.x, cell.y);
        EXPECT_EQ(path, expected) << rows[0];
        EXPECT_TRUE(field.checkPath(*alike[0], *alike[0]).empty());
    }
}

TEST_F(DoublesRules, letRegionsCloseUpOneAfterTheOther) {
    // Regions count cells from 1 and include both ends, so 1,1 to 4,3 is the whole board of 4 by
    // 3. The doubled braces are how fmt writes a single one.
    const auto region = [](int x1, int y1, int x2, int y2, int pullX, int pullY) {
        return fmt::format(
            R"({{"start_point": {{"x": {}, "y": {}}}, "end_point": {{"x": {}, "y": {}}}, "gravity_settings": [{}, {}]}})",
            x1, y1, x2, y2, pullX, pullY);
    };
    // Pieces slide towards the pull and keep their order. In the last case c is pulled both right
    // and down: it ends at the right edge above b. Had it fallen first, it would have stopped in
    // the bottom row, to the left of b.
    const std::tuple<std::string, Rows> cases[] = {
        {region(1, 1, 4, 3, 0, 1), {"....", "ab..", "cacb"}},
        {region(1, 1, 4, 3, 0, -1), {"abcb", "ca..", "...."}},
        {region(1, 1, 4, 3, 1, 0), {"..ab", "...c", ".cab"}},
        {region(1, 1, 2, 3, -1, 0) + "," + region(3, 1, 4, 3, 1, 1), {"ab..", "...c", "ca.b"}},
    };
    for (const auto& [regions, expected] : cases) {
        DoublesMiniFieldManager& field = lay({"ab..", "..c.", "ca.b"});
        field.applyGravity(Json::parse("[" + regions + "]"));
        EXPECT_EQ(rowsOf(field), expected) << regions;
    }
}

// Both sides draw the same numbers, and come to the same board.
TEST_F(DoublesRules, mixADeadBoardSoThatItHasAMove) {
    for (int seed = 0; seed < 300; seed++) {
        std::vector<Point> cells;
        for (int cell = 0; cell < 30; cell++)
            cells.push_back({cell % 6, cell / 6});
        RandomHelper::Shuffle(cells, std::mt19937(seed));
        // Always an even number, from 4 to 26 pieces on 30 cells.
        cells.resize(4 + seed % 12 * 2);
        Rows rows(5, "......"), mixed[2];
        // Places 0 and 1 get a, 2 and 3 get b, 4 and 5 get c, then a again, so each letter comes
        // an even number of times.
        for (int place = 0; place < std::ssize(cells); place++)
            rows[cells[place].y][cells[place].x] = static_cast<char>('a' + place / 2 % 3);
        for (Rows& result : mixed) {
            DoublesMiniFieldManager& field = lay(rows);
            // The roll is set anew before each of the two runs; without this the second could draw
            // other numbers and the boards would differ.
            RandomManager::instance().roll = seed;
            field.reshuffle();
            EXPECT_TRUE(field.findPair()) << seed;
            result = rowsOf(field);
        }
        EXPECT_EQ(mixed[0], mixed[1]);
    }
}

// ---- The game around the board, as the server plays it ----

struct DoublesGame : DoublesRules {
    DoublesGame() {
        player.miniGameDoublesLives = 2;
        player.miniGameDoublesPauses = 1;
        player.premium = 3;
        player.game_coins = player.miniGameDoublesPoints = 0;
    }
    void begin(const Rows& rows) {
        doubles.setLevel(0);
        doubles.beginLevel(piecesOf(rows));
    }
    // Whether the server takes it.
    bool play(std::string_view command, URLVariables variables = {}) {
        // The action's play() is expected to succeed even when the move is refused. A refusal
        // shows only in the request being skipped, and that is what the tests ask for.
        const auto action = GameActions::instance().getAction(command);
        action->urlVars = action->heard(variables);
        EXPECT_TRUE(action->play()) << command;
        return !action->shouldSkipRequest();
    }
    // The claimed quantity is the client's word, which the payment must not follow.
    bool join(int first, int second, int claimed = 1) {
        return play(Command::DOUBLES_DELETE_CELLS,
                    {{"firstObjectID", first}, {"secondObjectID", second}, {"quantity", claimed}});
    }
    int64_t secondsLeft() { return doubles.playTick().evalSecondsToFinish(); }

    GameUser& player = *UserManager::instance().player();
    DoublesGameManager& doubles = DoublesGameManager::instance();
};

TEST_F(DoublesGame, payPairsByTheLengthOfTheirTrueLine) {
    // The b with id 4 blocks the way below, so the line from 1 to 3 goes over the top: five cells,
    // for 7 points and not the 1000 claimed. The two b then touch and add 1 point.
    begin({"ab.a", ".b.."});
    EXPECT_FALSE(join(1, 2)) << "they aren't alike";
    EXPECT_FALSE(join(1, 1));
    EXPECT_FALSE(join(1, 99));
    ASSERT_TRUE(join(1, 3, 1000));
    EXPECT_EQ(player.miniGameDoublesPoints, 7);
    EXPECT_EQ(secondsLeft(), 66);
    ASSERT_TRUE(join(2, 4));
    EXPECT_EQ(player.miniGameDoublesPoints, 8);
    EXPECT_EQ(player.game_coins, 7) << "a premium pair pays once";

    EXPECT_TRUE(doubles.isWaitTakeRewards());
    // The level's 50 coins join the 7 of the premium pair, whatever quantity is claimed, and a
    // second try gets nothing.
    ASSERT_TRUE(play(Command::DOUBLES_TAKE_REWARDS, {{"quantity", 100}}));
    EXPECT_FALSE(play(Command::DOUBLES_TAKE_REWARDS));
    EXPECT_EQ(player.game_coins, 57);
    EXPECT_EQ(doubles.level(), 1);
    EXPECT_EQ(player.miniGameDoublesLives, 2);
}

TEST_F(DoublesGame, neverLeaveADeadBoard) {
    begin({"ccab", "..ba"});
    // This leaves "ab" over "ba", where both like pairs would need three corners. The game must
    // mix the pieces by itself to go on.
    ASSERT_TRUE(join(1, 2));
    EXPECT_TRUE(doubles.isPlayState());
    EXPECT_TRUE(doubles.spriteFieldManager()->findPair());

    begin({"ccab", "...."});
    ASSERT_TRUE(join(1, 2));
    EXPECT_TRUE(doubles.isWaitTakeRewards()) << "the others have no likes at all";
}

TEST_F(DoublesGame, costALifeOnlyWhenTheTimeIsUp) {
    begin({"aabb"});
    ASSERT_TRUE(play(Command::DOUBLES_START_PAUSE));
    EXPECT_FALSE(join(1, 2)) << "it stands still";
    // These 1000 seconds fall into the pause and must not use up the 60 of the level.
    tessel::Clock::instance().jump(1000);
    EXPECT_FALSE(play(Command::DOUBLES_PLAY_TICK));
    ASSERT_TRUE(play(Command::DOUBLES_END_PAUSE));
    EXPECT_EQ(secondsLeft(), 63);
    EXPECT_FALSE(play(Command::DOUBLES_START_PAUSE)) << "he has no other";
    // A claimed quantity of 0 doesn't make it free: the price of 2 is taken from the 3 he has.
    ASSERT_TRUE(play(Command::DOUBLES_BUY_TIME, {{"quantity", 0}}));
    EXPECT_EQ(player.premium, 1);
    EXPECT_EQ(secondsLeft(), 96);

    // Also for a client that never says so.
    tessel::Clock::instance().jump(98);
    EXPECT_FALSE(join(1, 2));
    EXPECT_FALSE(play(Command::DOUBLES_BUY_TIME));
    // Only this tick settles the lost game: it takes the life, 2 down to 1, and drops the board.
    ASSERT_TRUE(play(Command::DOUBLES_PLAY_TICK));
    EXPECT_EQ(player.miniGameDoublesLives, 1);
    EXPECT_EQ(doubles.gameStatus(), DoublesGameStatus::LevelsMenu);
    EXPECT_FALSE(doubles.spriteFieldManager());
}

TEST_F(DoublesGame, beginANewDayOnlyWhenTheOldOneIsOver) {
    // The clock gives milliseconds, while a day's end is given in seconds, here 100 from now.
    doubles.beginDay(tessel::Clock::instance().utc() / 1000 + 100);
    EXPECT_EQ(player.miniGameDoublesLives, 5);
    EXPECT_FALSE(play(Command::DOUBLES_DAY_TICK));
    tessel::Clock::instance().jump(103);
    EXPECT_TRUE(play(Command::DOUBLES_DAY_TICK));
    EXPECT_EQ(doubles.gameStatus(), DoublesGameStatus::DailyUpdate);
}

TEST_F(DoublesGame, giveUpABoardThatCannotBeRead) {
    // In turn: a cell outside a board 4 wide, a type that no item has, an array, no pieces, and no
    // JSON. Each must lead back to the menu at no cost of a life, and a new game must start from
    // there.
    for (const char* board : {R"({"1": {"t": 1, "x": 9}})", R"({"1": {"t": 99}})", "[]", "{}", "nonsense"}) {
        GameAction action;
        // The attributes stand in single quotes because the boards contain double ones.
        action.xml = XmlDocument::fromText(fmt::format(
            R"(<answer><doubles_game_data value='{{"gs": 100, "lvl": 0, "tta": 2000000000}}'/><doubles_game_field value='{}'/></answer>)",
            board));
        doubles.loadState(action);
        EXPECT_EQ(doubles.gameStatus(), DoublesGameStatus::LevelsMenu) << board;
        EXPECT_EQ(player.miniGameDoublesLives, 2);
        EXPECT_TRUE(play(Command::DOUBLES_START_GAME));
    }
}

}  // namespace
}  // namespace wrenholt

/*
 * Checks the rules of the merging game one command at a time. A test writes a board as text with
 * load(), which sets up a level of that size and hands the state over as a server answer;
 * command() or move() then runs one command, and board() gives the pieces back in the same
 * notation. The manager is shared, so points and buffs carry over from one load() to the next
 * within a test. A refused command shows in shouldSkipRequest() of the action it returns.
 */
#include "../../economy/rewards/rewards_test.h"
#include "minigames/combinations/combinations_game_manager.h"

namespace wrenholt {
namespace {

using testing::ElementsAre;

// Boards are texts: "aab./...." has two rows, and of the pieces two a become a b, and two b a c.
struct CombinationsTest : RewardsTest {
    CombinationsTest() {
        // A start costs one life, a rewind one rewind buff and a bought step 2 gold. The other
        // buffs have no price here, so the tests can use them without holding them. The piece c
        // has no next level.
        Json items = Json::parse(R"({
            "a": {"id": 901, "levelUpObject": "b"}, "b": {"id": 902, "levelUpObject": "c"}, "c": {"id": 903},
            "coins": {"itemType": "reward"}, "gold": {"itemType": "reward"},
            "combination_game_lives": {"itemType": "reward"}, "combination_game_buff_rewind": {"itemType": "reward"},
            "mini_game_combination_points": {"itemType": "reward"}, "ticket": {"itemType": "inventory", "pseudoItem": true},
            "combination_game_steps1": {"objectStates": [{"drop": {"create": [{"items": [{"gold": {"min_quantity": -2}}]}]}}]},
            "combinations_game": {"objectStates": [{"drop": {
                "start_game": [{"items": [{"combination_game_lives": {"min_quantity": -1}}]}],
                "use_rewind": [{"items": [{"combination_game_buff_rewind": {"min_quantity": -1}}]}]}}]}})");
        // A merge brings 2 points and a piece left at the end 3 coins. The sums expected in the
        // tests rest on these two numbers.
        for (const char* piece : {"a", "b", "c"}) {
            Json& definition = items.child(piece);
            definition.set("superClass", "mini_game_combinations_object_base");
            definition.set("objectStates",
                           Json::parse(R"([{"drop": {"reward": [{"items": [{"coins": {"min_quantity": 3}}]}],
                "level_up": [{"items": [{"mini_game_combination_points": {"min_quantity": 2}}]}]}}])"));
        }
        define(items.write().c_str());
        game().steps = 9;
    }

    static CombinationsGameManager& manager() { return CombinationsGameManager::instance(); }
    static CombinationsGame& game(MiniGameType type = MiniGameType::NORMAL) { return manager().game(type); }

    static void load(const std::string& board, int steps = 9, int status = 100, int type = 1) {
        std::vector<std::string> rows;
        std::istringstream text(board);
        for (std::string row; std::getline(text, row, '/');)
            rows.push_back(row);
        Json pieces = Json::object();
        // Pieces are numbered from 1 in reading order, and a letter gives the id by its distance
        // from a: c is 901 + 2 = 903. A dot puts no piece in its cell.
        for (size_t y = 0; y < rows.size(); y++)
            for (size_t x = 0; x < rows[y].size(); x++)
                if (rows[y][x] != '.')
                    pieces.set(std::to_string(pieces.size() + 1),
                               Json::object({{"t", 901 + rows[y][x] - 'a'}, {"x", x}, {"y", y}}));
        // The width comes from the first row, so all rows of a text must be equally long. New
        // pieces can only be a, so a test knows what appears when a single cell is free.
        const Json level = Json::object(
            {{"settings", Json::object({{"field_width", rows[0].size()}, {"field_height", rows.size()}})},
             {"spawn_object", Json::array({"a"})}});
        const Json settings = Json::array({Json::object({{"levels", Json::array({level})},
                                                         {"max_lives", 3},
                                                         {"buy_steps_for_video_cost", 1},
                                                         {"buy_steps_for_video_item", "ticket"}})});
        config().gameSettingsData.set(fmt::format("combinations_game_type{}_settings", type), settings);
        // The old field goes first, so that nothing of an earlier board is left when the answer
        // brings the new one.
        game(static_cast<MiniGameType>(type)).field.reset();
        answer(
            fmt::format("<combinations_game_type{0}_data value='{{\"gs\": {1}, \"sta\": {2}}}'/>"
                        "<combinations_game_type{0}_field value='{3}'/>",
                        type, status, steps, pieces.write()));
    }
    static std::string board(MiniGameType type = MiniGameType::NORMAL) {
        const auto& field = *game(type).field;
        std::string text;
        for (int y = 0; y < field.cellsInColumn(); y++) {
            if (y > 0) text += '/';
            for (int x = 0; x < field.cellsInRow(); x++) {
                const auto* piece = field.pieceAt({x, y});
                text += piece ? piece->meta().itemName : ".";
            }
        }
        return text;
    }
    static std::shared_ptr<GameAction> command(std::string_view name, URLVariables variables = {}) {
        if (!variables.hasItem("game_type")) variables.set("game_type", 1);
        return play(name, std::move(variables));
    }
    static bool tellsOfItsEnd(const GameAction& action) {
        return std::ranges::count(action.events, "complete_combination_game", &TaskEvent::eventName) > 0;
    }
    static std::shared_ptr<GameAction> move(const char* direction, int type = 1) {
        return command(Command::COMBINATIONS_MOVE_GAME_OBJECTS,
                       {{"game_type", type}, {"direction", direction}});
    }
};

// Merging starts at the side the pieces move to, so three a become "ba" on the left but "ab" on
// the right. A merged piece does not merge again in the same move: four a give two b, not one c.
// Two c only slide.
TEST_F(CombinationsTest, allPiecesSlideOneWayAndEqualOnesMergeOnce) {
    const char* const cases[][3] = {
        {"aaa.", "left", "ba.."},       {"aaaa", "left", "bb.."},
        {"baa.", "left", "bb.."},       {".a.a", "left", "b..."},
        {"aaa.", "right", "..ab"},      {"ab..", "right", "..ab"},
        {"cc..", "right", "..cc"},      {"a.../b.../.a..", "down", "..../a.../ba.."},
        {"ab/ab/.b", "up", "bc/.b/.."}, {"ab/ab/.b", "sideways", "ab/ab/.b"},
    };
    for (const auto& [before, direction, after] : cases) {
        // With one step left the move is the last, and no new piece comes after it. With more
        // steps an extra a would upset the expected boards.
        load(before, 1);
        move(direction);
        EXPECT_EQ(board(), after) << before << " " << direction;
    }
}

TEST_F(CombinationsTest, aMoveTakesAStepAndBringsAPieceIfItChangesAnything) {
    // The two a become one b and a new a appears, which makes two pieces. The move below changes
    // nothing and so costs no step.
    load("aa../....", 3);
    const auto merged = move("left");
    EXPECT_EQ(text(merged->rewards), "mini_game_combination_points 2");
    EXPECT_EQ(player().miniGameCombinationPoints, 2);
    EXPECT_EQ(game().steps, 2);
    EXPECT_EQ(game().field->worldObjects().size(), 2u);
    EXPECT_EQ(merged->urlVars["is_changed"], "True");

    load("a.../b...", 3);
    EXPECT_EQ(move("left")->urlVars["is_changed"], "False");
    EXPECT_EQ(game().steps, 3);
    EXPECT_TRUE(game().isPlayed());
}

TEST_F(CombinationsTest, aGameEndsWithoutStepsOrMovesAndPaysForItsPieces) {
    // The board is full and no two neighbours are alike, so the game ends with steps left over.
    // Six pieces at 3 coins make 18.
    load("cac/aca");
    move("left");
    EXPECT_EQ(game().status, CombinationsGameStatus::TakeReward);
    auto taken = command(Command::COMBINATIONS_TAKE_REWARDS);
    EXPECT_EQ(text(taken->rewards), "coins 18");
    EXPECT_FALSE(tellsOfItsEnd(*taken)) << "there were steps left";
    EXPECT_EQ(game().status, CombinationsGameStatus::StartGame);
    EXPECT_TRUE(command(Command::COMBINATIONS_TAKE_REWARDS)->shouldSkipRequest());

    // Here the last step is spent, and now taking the rewards does tell of a completed game.
    load("a.a", 1);
    move("left");
    EXPECT_EQ(board(), "b..");
    taken = command(Command::COMBINATIONS_TAKE_REWARDS);
    EXPECT_TRUE(tellsOfItsEnd(*taken));
}

TEST_F(CombinationsTest, buffsChangeTheBoardForWhatTheyCost) {
    // Where after is null the command must be refused and the board stay as it was. That holds for
    // an empty cell, the last piece on the board, an upgrade of c, a swap of a cell with itself,
    // and a renewal of "aa/..", which would leave nothing.
    const struct {
        const char *before, *buff;
        URLVariables choice;
        const char* after;
    } cases[] = {
        {"ab/c.", "remove", {{"object_x", 1}, {"object_y", 0}}, "a./c."},
        {"ab/c.", "remove", {{"object_x", 1}, {"object_y", 1}}, nullptr},
        {"a./..", "remove", {{"object_x", 0}, {"object_y", 0}}, nullptr},
        {"ab/c.", "upgrade", {{"object_x", 0}, {"object_y", 0}}, "bb/c."},
        {"ab/c.", "upgrade", {{"object_x", 0}, {"object_y", 1}}, nullptr},
        {"ab/c.", "swap", {{"object1_x", 0}, {"object1_y", 0}, {"object2_x", 0}, {"object2_y", 1}}, "cb/a."},
        {"ab/c.", "swap", {{"object1_x", 0}, {"object1_y", 0}, {"object2_x", 0}, {"object2_y", 0}}, nullptr},
        {"ab/ca", "renew", {}, ".b/c."},
        {"aa/..", "renew", {}, nullptr},
        {"bb/..", "renew", {}, nullptr},
        {"ab/cb", "align", {}, "ca/bb"},
        {"ab/c.", "rewind", {}, nullptr},
    };
    for (const auto& [before, buff, choice, after] : cases) {
        load(before);
        const auto used = command(fmt::format("combinations_use_buff_{}", buff), choice);
        EXPECT_EQ(used->shouldSkipRequest(), !after) << before << " " << buff;
        EXPECT_EQ(board(), after ? after : before) << buff;
    }
}

TEST_F(CombinationsTest, aStepBackUndoesTheLastChangeOfItsOwnGameOnce) {
    manager().miniGameCombinationBuffRewind = 2;
    load("aa", 9, 100, 2);
    load("a.");
    // The piece slides right and a new a fills the free cell, which gives "aa". The move up must
    // not replace the remembered board, and neither may the move in the special game.
    move("right");
    move("up");  // changes nothing
    move("left", 2);
    EXPECT_EQ(board(), "aa");
    EXPECT_EQ(command(Command::COMBINATIONS_USE_BUFF_REWIND)->urlVars["is_move_rewind"], "True");
    EXPECT_EQ(board(), "a.");
    EXPECT_EQ(board(MiniGameType::SPECIAL), "ba");
    EXPECT_EQ(game().steps, 9);
    EXPECT_TRUE(command(Command::COMBINATIONS_USE_BUFF_REWIND)->shouldSkipRequest()) << "only once";

    // A buff can be taken back too. It cost no step, so the steps stay at 9, and "is_move_rewind"
    // tells it from a move. This spends the second and last rewind.
    load("ab/..");
    command(Command::COMBINATIONS_USE_BUFF_UPGRADE, {{"object_x", 0}, {"object_y", 0}});
    EXPECT_EQ(command(Command::COMBINATIONS_USE_BUFF_REWIND)->urlVars["is_move_rewind"], "False");
    EXPECT_EQ(board(), "ab/..");
    EXPECT_EQ(game().steps, 9);

    move("down");
    EXPECT_TRUE(command(Command::COMBINATIONS_USE_BUFF_REWIND)->shouldSkipRequest()) << "he has none left";
    EXPECT_NE(board(), "ab/..");
}

TEST_F(CombinationsTest, aMergeThatIsTakenBackIsPaidOnce) {
    manager().miniGameCombinationBuffRewind = 9;
    load("aa/bb", 9);
    const auto points = [] { return player().miniGameCombinationPoints; };
    // Both rows merge in one move, 2 points each. Paid each time, three rounds would come to 12,
    // but the total stays at 4. The last 2 points of the 6 come from the newly loaded board.
    for (int time = 0; time < 3; time++) {
        move("left");
        EXPECT_EQ(points(), 4);
        command(Command::COMBINATIONS_USE_BUFF_REWIND);
    }
    move("left");
    load("aa", 9);
    move("left");
    EXPECT_EQ(points(), 6) << "others are paid as ever";
}

TEST_F(CombinationsTest, moreStepsArePaidInFull) {
    load("ab");
    for (const int quantity : {0, -5})
        EXPECT_TRUE(command(Command::COMBINATIONS_BUY_STEPS, {{"quantity", quantity}})->shouldSkipRequest());
    // One command may buy five steps but not six. At 2 gold each, five cost 10, and 9 steps become
    // 14.
    EXPECT_TRUE(command(Command::COMBINATIONS_BUY_STEPS, {{"quantity", 6}})->shouldSkipRequest());
    EXPECT_EQ(text(command(Command::COMBINATIONS_BUY_STEPS, {{"quantity", 5}})->rewards), "gold -10");
    EXPECT_EQ(game().steps, 14);

    const URLVariables forVideo{{"quantity", 5}, {"buy_for_video", true}};
    EXPECT_TRUE(command(Command::COMBINATIONS_BUY_STEPS, forVideo)->shouldSkipRequest());
    work(drops("ticket 1"));
    command(Command::COMBINATIONS_BUY_STEPS, forVideo);
    EXPECT_EQ(stock("ticket"), 0);
    EXPECT_EQ(game().steps, 19);
}

TEST_F(CombinationsTest, aDamagedGameGivesItsLifeBackAndStartsAnew) {
    load("ab");
    // The pieces have types but no cells, and no life is left. The game is dropped and its life
    // returned: the first start spends it, and the second finds none.
    answer(R"(<combinations_game_data value='{"res": {"lvs": 0}}'/>
              <combinations_game_type1_data value='{"gs": 100, "sta": 9}'/>
              <combinations_game_type1_field value='{"1": {"t": 901}, "2": {"t": 902}}'/>)");
    EXPECT_EQ(game().status, CombinationsGameStatus::StartGame);
    EXPECT_TRUE(move("left")->shouldSkipRequest());
    EXPECT_FALSE(command(Command::COMBINATIONS_START_GAME)->shouldSkipRequest());
    EXPECT_EQ(player().miniGameCombinationsLives, 0);
    EXPECT_TRUE(command(Command::COMBINATIONS_START_GAME)->shouldSkipRequest());
}

}  // namespace
}  // namespace wrenholt

/*
 * Tests the rules of the bubbles board by themselves, without a server or a screen. Boards are
 * drawn as rows of signs: put() turns them into the document that the field loads, a rule is
 * applied, and rows() draws the result again for comparison. Both count from the bottom of the
 * board, so a test shows only the rows it needs. The bubble types must be in the client config
 * before a board is loaded, which the fixture sees to.
 */
#include <gmock/gmock.h>

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/random_manager.h"
#include "minigames/bubbles/bubbles_figures.h"
#include "minigames/bubbles/bubbles_game_manager.h"
#include "minigames/bubbles/bubbles_mini_field_manager.h"
#include "objects/model/object_manager.h"
#include "platform/users/user_manager.h"
#include "support/interface_test.h"

namespace wrenholt {
namespace {

using tessel::Json;

constexpr int SIZE = BubblesMiniFieldManager::SIZE;

struct BubblesRules : InterfaceTest, IMiniGameScene {
    BubblesRules() {
        Json items = Json::object();
        for (const int colour : {1, 2, 3, 4, 5})
            items.set(
                fmt::format("bubble{}", colour),
                Json::object({{"id", 200100 + colour}, {"superClass", "mini_game_bubbles_object_base"}}));
        items.set("coin", Json::object({{"id", 10}}));
        GameContext::dynamicConfig->setClientConfig(
            ClientConfig(Json::object({{"items_by_name", items},
                                       {"tasks_by_id", Json::object()},
                                       {"optimized_task_tags", Json::object()}})));
        field.emplace(*this);
    }
    Ref<IJXObject> scene() override { return nullptr; }
    bool isGameFieldActive() const override { return false; }
    void onObjectSelected(MiniObjectBase&) override {}

    // The lowest rows: '1' to '5' are colours, 'a' to 'e' flicker in them, '*' is a universal ball.
    void put(const std::vector<std::string>& rows) {
        Json bubbles = Json::object();
        for (size_t row = 0; row < rows.size(); row++)
            for (size_t column = 0; column < rows[row].size(); column++) {
                const char sign = rows[row][column];
                if (sign == '.') continue;
                // The last row given lies at the bottom: three rows on a board of ten take y 7, 8
                // and 9. Type 200105 is only a start: digits replace it below, while a flickering
                // bubble keeps it beneath the colour it shows, so the two differ for 'a' to 'd'.
                Json bubble = Json::object({{"t", 200105}, {"x", column}, {"y", SIZE - rows.size() + row}});
                if (sign == '*') bubble.set("u", true);
                if (sign >= 'a') bubble.set("fb", 200101 + sign - 'a');
                if (sign >= '1' && sign <= '5') bubble.set("t", 200100 + sign - '0');
                // The number of bubbles so far serves as the id, so ids run from 0 without
                // repeating.
                bubbles.set(std::to_string(bubbles.size()), bubble);
            }
        ASSERT_TRUE(field->loadState(bubbles));
    }
    std::vector<std::string> rows(int count) {
        std::vector<std::string> rows(count, std::string(SIZE, '.'));
        for (int row = 0; row < count; row++)
            for (int column = 0; column < SIZE; column++)
                if (const auto* bubble = field->bubbleAt({column, SIZE - count + row}))
                    rows[row][column] = bubble->miniObjectState.universalBall
                                            ? '*'
                                            : static_cast<char>('0' + bubble->colour().id - 200100);
        return rows;
    }
    size_t groupAt(int column, int rowFromBottom) {
        // There must be a bubble in the cell, as the pointer is used unchecked.
        return field->searchObjects(*field->bubbleAt({column, SIZE - 1 - rowFromBottom})).size();
    }

    std::optional<BubblesMiniFieldManager> field;
};

TEST_F(BubblesRules, whatTouchesAndHasTheSameColourBurstsTogether) {
    put({"11.......2",  //
         "21*3a....2",  //
         "2133a*1..1"});
    // Four 1s and the ball beside them. The same ball also counts for the 3s two lines below, as
    // it joins whichever colour is tapped.
    EXPECT_EQ(groupAt(0, 2), 5u);
    EXPECT_EQ(groupAt(0, 0), 2u);
    EXPECT_EQ(groupAt(3, 0), 4u);
    // The two flickering ones show colour 1 and reach the 1 in column 6 through the ball between
    // them. A bubble with no partner has a group of 0, not of 1.
    EXPECT_EQ(groupAt(4, 0), 4u);  // what flickers goes by the colour that it shows
    EXPECT_EQ(groupAt(9, 0), 0u);
}

TEST_F(BubblesRules, theGameGoesOnWhileAnythingCanBurst) {
    // Equal colours touch only at their corners here, which doesn't count.
    put({"12", "21"});
    EXPECT_TRUE(field->canFinish());
    put({"1*", "23"});
    EXPECT_FALSE(field->canFinish());
    put({"**"});
    EXPECT_TRUE(field->canFinish());  // nobody can tap one of these
}

TEST_F(BubblesRules, columnsCloseUpTowardsTheMiddle) {
    const struct {
        // The middle lies between the fifth and sixth columns. The left half closes up to the
        // right and the right half to the left, so nothing crosses it: in the fourth case 1 and 3
        // end in columns 3 and 4, and 5, 4, 3 in columns 5 to 7. A lone bubble on the left stops
        // at column 4.
        std::string before, after;
    } cases[] = {{"12.4512345", ".124512345"},
                 {"12..512345", "..12512345"},
                 {"1234512.45", "123451245."},
                 {"1.3..5.4.3", "...13543.."},
                 {"1.........", "....1....."}};
    for (const auto& [before, after] : cases) {
        put({before});
        field->columnsShift();
        EXPECT_EQ(rows(1)[0], after) << before;
    }
}

TEST_F(BubblesRules, everyRegionPullsItsOwnWay) {
    put({"1.2.......",  //
         "..........",  //
         "3........4"});
    // The points count from 1 and include both ends, so the regions are columns 0 to 4 and 5 to 9.
    // The first pulls down, the second to the left and up.
    const char* const regions = R"([
        {"start_point": {"x": 1, "y": 1}, "end_point": {"x": 5, "y": 10}, "gravity_settings": [0, 1]},
        {"start_point": {"x": 6, "y": 1}, "end_point": {"x": 10, "y": 10}, "gravity_settings": [-1, -1]}])";
    field->applyGravity(Json::parse(regions));
    // 1 comes to rest on 3, and 2 falls to the bottom. 4 goes up to the top row and left as far as
    // column 5, where its region ends.
    EXPECT_EQ(rows(2), (std::vector<std::string>{"1.........", "3.2......."}));
    EXPECT_EQ(rows(10)[0], ".....4....");
}

TEST_F(BubblesRules, aReshuffleKeepsAllBubblesAndLeavesAGroup) {
    UserManager::instance().setupSocialUserPlayer(GameUser::get("7"));
    for (int round = 0; round < 100; round++) {
        // Sixteen bubbles, four of them of colour 5, with no two alike side by side, so a group
        // afterwards is the work of the reshuffle. Many rounds are played because the outcome is
        // left to chance.
        put({"5....", "12345", "23451", "12345"});
        field->reshuffle();
        EXPECT_FALSE(field->canFinish());
        std::string all;
        for (const std::string& row : rows(4))
            all += row;
        EXPECT_EQ(std::ranges::count(all, '5'), 4);
        // 24 empty cells in the lowest four rows also mean that no bubble was moved above them.
        EXPECT_EQ(std::ranges::count(all, '.'), 40 - 16);
    }
    // Five different colours can't form a group in any order, so the board is left as it was.
    put({"12345"});
    field->reshuffle();
    EXPECT_EQ(rows(1)[0], "12345.....");  // there is none to be had
}

TEST_F(BubblesRules, aFigureMayLieInAnyWayButMustBeWhole) {
    const std::vector<BubblesFigure> figures = BubblesFigure::readAll(Json::parse(R"({
        "hook": [{"matrix": ["10", "10", "11"], "name": "Hook", "bonus": 3}],
        "broken": [{"name": "Broken"}],
        "square": [{"matrix": ["11", "11"], "name": "Square"}]})"));
    // The entry without a matrix is dropped, which makes the square number 1. With no bonus given
    // it gets 1.
    ASSERT_EQ(figures.size(), 2u);
    EXPECT_EQ(figures[1].bonus, 1);
    using Cells = std::vector<Point>;
    // The result is the figure's place in the list, or -1. The hook is found upright, turned and
    // mirrored. Three in a line are only part of it, and five cells contain it with one too many,
    // so neither counts.
    for (const auto& [cells, figure] :
         std::initializer_list<std::pair<Cells, int>>{{{{3, 3}, {3, 4}, {3, 5}, {4, 5}}, 0},
                                                      {{{3, 3}, {4, 3}, {5, 3}, {5, 4}}, 0},
                                                      {{{5, 3}, {5, 4}, {5, 5}, {4, 5}}, 0},  // mirrored
                                                      {{{3, 3}, {3, 4}, {4, 3}, {4, 4}}, 1},
                                                      {{{3, 3}, {3, 4}, {3, 5}}, -1},
                                                      {{{3, 3}, {3, 4}, {3, 5}, {4, 5}, {5, 5}}, -1}})
        EXPECT_EQ(BubblesFigure::combinationIndex(figures, BubblesFigure::matrixOf(cells)), figure);
}

TEST(Bubbles, largerGroupsAreWorthFarMore) {
    // Points grow faster than the group: two bubbles bring 3.5 apiece and twenty almost 24. One
    // burst of eight brings 79, two of four only 44.
    for (const auto& [count, points] : {std::pair{2, 7}, {3, 13}, {4, 22}, {8, 79}, {20, 478}, {100, 11861}})
        EXPECT_EQ(pointsOfBubbles(count), points);
}

}  // namespace
}  // namespace wrenholt

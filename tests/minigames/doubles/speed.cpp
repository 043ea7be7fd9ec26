/*
 * Measures how long the command that removes a pair takes on a full board, over 51 dealt boards
 * played to their end. Each move takes the pair that the field manager finds, and only the playing
 * of the action is timed.
 */
#include "support/speed.h"

#include "core/commands/game_actions.h"
#include "core/data/random_helper.h"
#include "core/time/random_manager.h"
#include "display/world/world_test.h"
#include "minigames/doubles/doubles_game_manager.h"

namespace wrenholt {
namespace {

using tessel::Json;

// The settings below repeat 14 and 7 as plain text, so a change here must be made there too.
constexpr int WIDTH = 14, HEIGHT = 7, KINDS = 17;

struct DoublesSpeed : WorldTest {
    DoublesSpeed() {
        Json items = Json::object();
        for (int kind = 1; kind <= KINDS; kind++)
            items.set(fmt::format("piece{}", kind),
                      Json::object({{"id", kind}, {"superClass", "mini_game_doubles_object_base"}}));
        // The single gravity region covers the whole board and pulls down, so the pieces can move
        // after each pair.
        define(items.write().c_str(),
               R"({"doubles_game_settings": [{"levels": [{"settings": {"field_width": 14, "field_height": 7,
                   "timer": 600, "has_gravity": true}, "gravity_regions": [{"start_point": {"x": 1, "y": 1},
                   "end_point": {"x": 14, "y": 7}, "gravity_settings": [0, 1]}]}]}]})");
    }
    static void deal(int seed) {
        std::vector<int> kinds;
        // Two places in a row share a kind, so no piece is left without a partner. The 98 places
        // make 49 pairs: kinds 1 to 15 get three pairs each, 16 and 17 get two.
        for (int place = 0; place < WIDTH * HEIGHT; place++)
            kinds.push_back(place / 2 % KINDS + 1);
        RandomHelper::Shuffle(kinds, std::mt19937(seed));
        Json pieces = Json::object();
        for (int place = 0; place < WIDTH * HEIGHT; place++)
            pieces.set(std::to_string(place + 1),
                       Json::object({{"t", kinds[place]}, {"x", place % WIDTH}, {"y", place / WIDTH}}));
        DoublesGameManager::instance().setLevel(0);
        DoublesGameManager::instance().beginLevel(pieces);
    }
};

// With the look for the next move, and for a tip. In a build that is made for playing it stays below 1 ms.
TEST_F(DoublesSpeed, DISABLED_ofAMoveOnTheLargestBoard) {
    RandomManager::instance().getRandom(0, 1);  // the first draw readies what it needs
    Speed speed;
    for (int seed = 0; seed <= 50; seed++) {
        // The deal is the loop's first step, and a board lasts 49 moves at most, as each takes two
        // of its 98 pieces.
        for (deal(seed); DoublesGameManager::instance().isPlayState();) {
            const auto pair = DoublesGameManager::instance().spriteFieldManager()->findPair();
            ASSERT_TRUE(pair);
            const auto action = GameActions::instance().getAction(Command::DOUBLES_DELETE_CELLS);
            action->urlVars = {{"firstObjectID", pair->left->objectDBID()},
                               {"secondObjectID", pair->right->objectDBID()}};
            speed.measure([&] { action->play(); });
        }
    }
    speed.print();
}

}  // namespace
}  // namespace wrenholt

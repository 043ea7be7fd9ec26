// What a changed client can't get by sending commands that the game wouldn't send.

#include "support/two_players.h"

namespace wrenholt {
namespace {

struct NothingForNothing : testing::Test {
    NothingForNothing() {
        game.serverOptions.ownClock = true;
        game.start();
        eve.emplace(game, "Eve");
    }
    XmlDocument state() { return eve->send(Command::GET_USER_DATA); }

    RunningGame game;
    std::optional<PlayerByHand> eve;
};

constexpr int emptyBed = 6, treeAtTheFog = 282;

TEST_F(NothingForNothing, isSoldSpedUpOrMoved) {
    const auto belongings = [this] {
        const XmlDocument now = state();
        std::string text = now.findElement("premium_buff_data").toString();
        for (const char* what : {"game_coins", "gold", "exp", "last_game_item_id"})
            text += " " + now.findElement("game_data").get(what);
        return text;
    };
    eve->send(Command::PICK, {{"itemID", emptyBed}, {"plantID", 20001}});
    const std::string before = belongings();
    const std::pair<std::string_view, URLVariables> claims[] = {
        {Command::CREATE, {{"className", "diamonds_chest"}, {"quantity", 100}, {"premium_multiplier", 1000}}},
        {Command::CREATE, {{"className", "dairy_factory"}, {"x", 335}, {"y", 290}}},
        {Command::CREATE, {{"className", "treasure_chest"}, {"x", 335}, {"y", 290}}},
        {Command::CREATE_BY_VIDEO, {{"className", "fountain"}, {"x", 335}, {"y", 290}}},
        {Command::CREATE, {{"className", "garden_bed"}, {"itemID", treeAtTheFog}, {"x", -1}, {"y", 0}}},
        {Command::SPEED_UP_BY_SPEED_ITEM1, {{"itemID", emptyBed}}},
        {Command::MOVE, {{"itemID", treeAtTheFog}, {"x", 335}, {"y", 290}}},
        {Command::SELL, {{"itemID", treeAtTheFog}}},
        {Command::BUFF_ACTIVATE, {{"buffItemName", "fair_tea"}}},
    };
    for (const auto& [command, claim] : claims)
        EXPECT_TRUE(eve->send(command, claim).findElement("error")) << command << " " << claim.toString();
    EXPECT_EQ(belongings(), before);
}

TEST_F(NothingForNothing, isDoneAtAnotherTimeOrWithChosenLuck) {
    const auto energy = [this] {
        return state().findElement("energy_data").get<tessel::Json>("value")["ue"];
    };
    const int before = energy().asInt();
    for (const int tree : {137, 144})
        eve->send(Command::PICK,
                  {{"itemID", tree}, {"chops", 2}, {"command_time", 1}, {"pseudo_counter", 777'777}});
    EXPECT_LE(energy().asInt(), before - 4);
    EXPECT_LT(state().findElement("game_data").get("pseudo_counter", 0), 1000);
}

}  // namespace
}  // namespace wrenholt

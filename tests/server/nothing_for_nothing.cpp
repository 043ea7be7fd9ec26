// What a changed client can't get by sending commands that the game wouldn't send.

#include "support/two_players.h"

namespace wrenholt {
namespace {

// Eve sends single commands by hand to the server of a running game, so the tests can claim what
// no client would. She is optional because she can join only once the game has started.
struct NothingForNothing : testing::Test {
    NothingForNothing() {
        game.serverOptions.ownClock = true;
        game.startTime.reset();
        game.start();
        eve.emplace(game, "Eve");
    }
    // Asks the server anew each time, so what a test compares is what the server holds and not
    // what Eve has claimed.
    XmlDocument state() { return eve->send(Command::GET_USER_DATA); }

    RunningGame game;
    std::optional<PlayerByHand> eve;
};

constexpr int emptyBed = 6, treeAtTheFog = 282;

TEST_F(NothingForNothing, isSoldSpedUpOrMoved) {
    // All that the claims could bring, as one text: coins, gold, experience and buffs.
    // last_game_item_id goes up when an object is made, so it betrays one that was created
    // although the answer was an error.
    const auto belongings = [this] {
        const XmlDocument now = state();
        std::string text = now.findElement("premium_buff_data").toString();
        for (const char* what : {"game_coins", "gold", "exp", "last_game_item_id"})
            text += " " + now.findElement("game_data").get(what);
        return text;
    };
    // The bed is planted so that there is something to speed up, and the diamond of the day is
    // taken once honestly. Both come before the belongings are noted; the same diamond claimed
    // again below must be refused.
    eve->send(Command::PICK, {{"itemID", emptyBed}, {"plantID", 20001}});
    const URLVariables diamondOfTheDay{{"className", "daily_diamond"}};
    EXPECT_FALSE(eve->send(Command::CREATE, diamondOfTheDay).findElement("error"));
    const std::string before = belongings();
    const std::pair<std::string_view, URLVariables> claims[] = {
        {Command::CREATE, {{"className", "diamonds_chest"}, {"quantity", 100}, {"premium_multiplier", 1000}}},
        {Command::CREATE, diamondOfTheDay},
        {Command::CREATE, {{"className", "dairy_factory"}, {"x", 346}, {"y", 295}}},
        {Command::CREATE, {{"className", "treasure_chest"}, {"x", 346}, {"y", 295}}},
        {Command::CREATE_BY_VIDEO, {{"className", "fountain"}, {"x", 346}, {"y", 295}}},
        {Command::CREATE, {{"className", "garden_bed"}, {"itemID", treeAtTheFog}, {"x", -1}, {"y", 0}}},
        {Command::CREATE, {{"className", "road_1"}, {"x", 345}, {"y", 292}}},  // where there is one
        {Command::MOVE, {{"itemID", emptyBed}, {"x", 345}, {"y", 292}}},
        {Command::SPEED_UP_BY_SPEED_ITEM1, {{"itemID", emptyBed}}},
        {Command::MOVE, {{"itemID", treeAtTheFog}, {"x", 346}, {"y", 295}}},
        {Command::SELL, {{"itemID", treeAtTheFog}}},
        {Command::BUFF_ACTIVATE, {{"buffItemName", "fair_tea"}}},
    };
    // Every claim has to be answered with an error, which names the guilty one if it is not. The
    // belongings are compared once at the end, for an error alone does not prove that nothing was
    // given.
    for (const auto& [command, claim] : claims)
        EXPECT_TRUE(eve->send(command, claim).findElement("error")) << command << " " << claim.toString();
    EXPECT_EQ(belongings(), before);
}

TEST_F(NothingForNothing, isPaidForWhatNeverHappened) {
    // Here the storage and the union's score count too, since gifts and tasks could pay in things
    // as well as in coins.
    const auto belongings = [this] {
        const XmlDocument now = state();
        std::string text = now.findElement("storage_data").toString();
        for (const char* what : {"game_coins", "gold", "exp", "union_score"})
            text += " " + now.findElement("game_data").get(what);
        return text;
    };
    const std::string before = belongings();
    const URLVariables offer{{"offer_name", "video_coins_offer"}};
    // The order gives each claim its best chance: the offer is viewed three times before it is
    // bought, and the task is accepted and its counters raised by 1000 before it is completed.
    const std::pair<std::string_view, URLVariables> claims[] = {
        {Command::REGISTER_AD_VIEW, {{"trigger", "weekly_deeds_final"}, {"success", 1}}},
        {Command::REWARDED_VIDEO_RECEIVE_REWARD, {{"reward_id", 1}}},
        {Command::RV_MONETIZATION_AD_VIEW_SUCCESS, offer},
        {Command::RV_MONETIZATION_AD_VIEW_SUCCESS, offer},
        {Command::RV_MONETIZATION_AD_VIEW_SUCCESS, offer},
        {Command::RV_OFFER_BUY, offer},
        {Command::RECEIVE_PROMO_REWARD, {{"PromoId", 1}, {"PromoVersion", 1}}},
        {Command::SEND_FREE_GIFT_TO_USER,
         {{"giftItemId", 70020}, {"friendIDs", "4711,4712"}, {"is_union_gift", true}}},
        {Command::TASK_ACCEPT, {{"task_ids", 1}}},
        {Command::TASK_GOAL_INC_COUNTER, {{"task_id", 1}, {"counter", 0}, {"count", 1000}}},
        {Command::TASK_GOAL_INC_COUNTER, {{"task_id", 1}, {"counter", 1}, {"count", 1000}}},
        {Command::TASK_COMPLETE, {{"task_ids", 1}}},
    };
    // The answers are not looked at, because a claim may be accepted without a word. What matters
    // is that all of them together have changed nothing.
    for (const auto& [command, claim] : claims)
        eve->send(command, claim);
    EXPECT_EQ(belongings(), before);
}

// Each trick pays honestly once.
TEST_F(NothingForNothing, isPaidAgainForTheSame) {
    const auto coins = [this] { return state().findElement("game_data").get<int64_t>("game_coins"); };
    const URLVariables dialog{{"itemID", 230101}};
    // Each trick is a whole sequence that ends in a reward: a dialog begun and completed, or one
    // video viewed and then two rewards asked for.
    const std::vector<std::pair<std::string_view, URLVariables>> tricks[] = {
        {{Command::START_DIALOG, dialog}, {Command::COMPLETE_DIALOG, dialog}},
        {{Command::REGISTER_AD_VIEW, {{"trigger", "combinations_finish_game"}, {"success", 1}}},
         {Command::REWARDED_VIDEO_RECEIVE_REWARD, {{"reward_id", 1}}},
         {Command::REWARDED_VIDEO_RECEIVE_REWARD, {{"reward_id", 2}}}},
    };
    for (const auto& trick : tricks) {
        const int64_t before = coins();
        int64_t once = 0;
        for (int time = 0; time < 3; time++) {
            for (const auto& [command, claim] : trick)
                eve->send(command, claim);
            // The sum after the first round is what the trick honestly pays. It must be more than
            // before, else a trick that pays nothing at all would pass, and two more rounds must
            // not add to it.
            if (time == 0) once = coins();
        }
        EXPECT_GT(once, before) << trick[0].first;
        EXPECT_EQ(coins(), once) << trick[0].first;
    }
}

TEST_F(NothingForNothing, isTakenOutOfTheFogOrBeforeItsTask) {
    // The field is read once. As every pick is to be refused, the list stays true to the end.
    const XmlElement field = state().findElement("field");
    for (const char* thing : {"chest_old", "chest_rich", "beech"})
        for (const XmlElement& object : field.getChildsByName(thing))
            EXPECT_TRUE(
                eve->send(Command::PICK, {{"itemID", object.get("id")}, {"chops", 1}}).findElement("error"))
                << thing;
}

TEST_F(NothingForNothing, isDoneAtAnotherTimeOrWithChosenLuck) {
    // The energy is kept as JSON inside an attribute, and its "ue" is the amount compared here.
    const auto energy = [this] {
        return state().findElement("energy_data").get<tessel::Json>("value")["ue"];
    };
    const int before = energy().asInt();
    for (const int tree : {137, 144})
        eve->send(Command::PICK,
                  {{"itemID", tree}, {"chops", 2}, {"client_time", 1}, {"pseudo_counter", 777'777}});
    // Two trees with two chops each have to cost at least 4, whatever time was claimed for them.
    EXPECT_LE(energy().asInt(), before - 4);
    // The counter sent along was 777,777. If the server had taken it over, its own would now be
    // far above 1000.
    EXPECT_LT(state().findElement("game_data").get("pseudo_counter", 0), 1000);
}

}  // namespace
}  // namespace wrenholt

/*
 * Takes gift posts and chests through feeding, waiting, speeding up and collecting. A test first
 * calls place, which loads a field whose one object has id 1, and then play, which sends that id
 * with the command. A post is fed in state 0, waits an hour in state 1 and holds its gift in state
 * 2.
 */
#include "core/commands/game_actions.h"
#include "core/time/time_manager.h"
#include "display/world/world_test.h"
#include "economy/shop/game_shop_utils.h"
#include "economy/storage/storage_manager.h"
#include "objects/posts/post_with_gift_object.h"
#include "tessel/base/clock.h"

namespace wrenholt {
namespace {

// These must equal the ids in the definitions below, as play sends them as numbers.
constexpr int GRAIN = 101, NUT = 102, PEARL = 103, SHELL = 104;

struct Posts : WorldTest {
    Posts() {
        define(R"({
            "post": {"superClass": "post_with_gift_object", "modelName": "post", "feedProducts": ["grain", "nut"],
                "gifts": {"grain": "shell", "nut": "pearl"}, "objectStates": [
                    {"drop": {"get_gift_grain": [{"items": [{"grain": {"min_quantity": -4}}]}],
                              "get_gift_nut": [{"items": [{"nut": {"min_quantity": -1}}]}]}},
                    {"stage_length": "1h", "drop": {"speed_up_by_gold": [{"items": [{"gold": {"min_quantity": -2}}]}]}},
                    {"drop": {"get_gift_grain": [{"items": [{"shell": {}}]}],
                              "get_gift_nut": [{"items": [{"pearl": {}}]}]}}]},
            "drifting": {"superClass": "pirate_water_chest_base"},
            "stranded": {"superClass": "pirate_ground_chest_base", "removeOnBuild": true},
            "grain": {"id": 101, "itemType": "inventory", "pseudoItem": true}, "nut": {"id": 102, "itemType": "inventory", "pseudoItem": true},
            "pearl": {"id": 103, "itemType": "inventory", "pseudoItem": true}, "shell": {"id": 104, "itemType": "inventory", "pseudoItem": true},
            "gold": {"itemType": "reward"}
        })");
        barn.addItemToStorage(item("grain"), 5);
    }

    template <class Kind = PostWithGiftObject>
    Kind& place(std::string_view name, const std::string& attributes = "") {
        world->forceFieldUpdate = true;
        load(fmt::format(R"(<field><{} id="1" x="1" y="1" {}/></field>)", name, attributes));
        return static_cast<Kind&>(*world->objects.getById(1));
    }
    // Whether the server hears of it.
    bool play(std::string_view command, int product = 0) {
        const auto action = GameActions::instance().getAction(command);
        action->urlVars = {{"itemID", 1}, {"feedCurrentProductId", product}};
        EXPECT_TRUE(action->play()) << command;
        return !action->shouldSkipRequest();
    }

    GameUser& player = *UserManager::instance().player();
    StorageManager& barn = StorageManager::instance();
};

TEST_F(Posts, giveTheGiftOfWhatTheyWereFed) {
    PostWithGiftObject& post = place("post");
    EXPECT_FALSE(play(Command::PWG_GET_REWARD, GRAIN));
    EXPECT_FALSE(play(Command::PWG_SEND_ITEM, NUT)) << "he has none";
    EXPECT_FALSE(play(Command::PWG_SEND_ITEM, SHELL)) << "it takes none";
    EXPECT_EQ(post.feedCurrentProductId(), 0);

    ASSERT_TRUE(play(Command::PWG_SEND_ITEM, GRAIN));
    // Feeding costs four of the five grain.
    EXPECT_EQ(barn.getItemQuantity(GRAIN), 1);
    // The look is named after what was fed while the post waits, and after the gift once it is
    // ready.
    EXPECT_EQ(post.model3dName(), "post_grain");
    EXPECT_FALSE(play(Command::PWG_GET_REWARD, GRAIN));
    tessel::Clock::instance().jump(3600);
    ASSERT_TRUE(play(Command::TICK));
    EXPECT_EQ(post.model3dName(), "post_shell");

    // The command names nut, yet the post was fed grain and gives the shell: the stored product
    // decides, not the request.
    ASSERT_TRUE(play(Command::PWG_GET_REWARD, NUT));
    EXPECT_EQ(barn.getItemQuantity(SHELL), 1);
    EXPECT_EQ(barn.getItemQuantity(PEARL), 0);
    EXPECT_EQ(post.model3dName(), "post");
}

TEST_F(Posts, chargeThePriceThatTheyShow) {
    // ifcpi 101 is the grain that was fed, and next_tick_time is an hour in milliseconds.
    PostWithGiftObject& post = place("post", R"(state="1" ifcpi="101" next_tick_time="3600000")");
    // The factor 2 comes from the gold quantity in speed_up_by_gold: an hour costs 5, so the price
    // is 10 and 11 leaves 1.
    const int price = 2 * GameShopUtils::getSpeedPremiumCurrencyCost(3600);
    EXPECT_EQ(post.getSpeedUpPremiumCost(), price);
    EXPECT_FALSE(play(Command::SPEED_UP_BY_SPEED_ITEM1)) << "it isn't offered";
    player.premium = price + 1;
    ASSERT_TRUE(play(Command::SPEED_UP_BY_PREMIUM_CURRENCY));
    EXPECT_EQ(player.premium, 1);
    EXPECT_TRUE(post.isProductCompleted());
}

TEST_F(Posts, expireOnlyWhenEmpty) {
    const int64_t now = TimeManager::instance().gameTime();
    // The end must lie strictly before now, and a post in state 2 stays even when overdue, as it
    // still holds a gift.
    for (const auto& [state, end, goes] :
         {std::tuple{0, now - 1, true}, {0, now, false}, {2, now - 1, false}})
        EXPECT_EQ(place("post", fmt::format(R"(state="{}" itod="{}")", state, end)).canDeleteObject(), goes);
}

TEST_F(Posts, chestsSinkInTimeAndStayShutWithoutAReward) {
    place<BuildingBase>("drifting", R"(next_tick_time="5000")");
    EXPECT_FALSE(play(Command::TICK));
    tessel::Clock::instance().jump(5);
    // Five seconds reach the 5000 milliseconds exactly, and the tick that is then accepted removes
    // the chest.
    EXPECT_TRUE(play(Command::TICK));
    EXPECT_FALSE(world->objects.getById(1));

    place<BuildingBase>("stranded");
    // No reward is defined for this chest, so completing it is refused and it stays in spite of
    // removeOnBuild.
    EXPECT_FALSE(play(Command::COMPLETE_BUILD));
    EXPECT_TRUE(world->objects.getById(1));
}

}  // namespace
}  // namespace wrenholt

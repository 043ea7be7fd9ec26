/*
 * Sows, ripens, harvests and digs garden beds by played commands and checks looks, coins and gold
 * after them. The fixture defines the crops and two kinds of bed, and tests put beds on the field
 * one by one. Sowing and harvesting are the same PICK command, told apart by the plantID that sow
 * adds. A test moves the clock first and then plays TICK, which ripens what is due.
 */
#include "objects/farm/garden_bed_base.h"

#include "farm_test.h"

namespace wrenholt {
namespace {

constexpr int WHEAT = 101, RICE = 102, WEED = 103, TRUFFLE = 104, COINS = 105, UNKNOWN = 999;

struct Bed : FarmTest {
    Bed() {
        define(R"({
            "bed": {"superClass": "garden_bed_base", "modelName": "bed", "sell": true, "objectStates": [
                {}, {}, {}, {"drop": {"pick": [{"items": [{"coins": {"min_quantity": -7}}]}]}}]},
            "paddy": {"superClass": "garden_bed_water_base", "modelName": "paddy", "waterPassable": true},
            "wheat": {"id": 101, "isSeed": true, "modelName": "wheat", "objectStates": [
                {"stage_length": "900s", "drop": {
                    "pick": [{"items": [{"coins": {"min_quantity": -2}}]}],
                    "create": [{"items": [{"coins": {"min_quantity": -3}}]}],
                    "speed_up_by_gold": [{"items": [{"gold": {"min_quantity": -1}}]}],
                    "speed_up_by_speed_mixture": [{"items": [{"tonic": {"min_quantity": -1}}]}]}},
                {"drop": {"pick": [{"items": [{"grain": {"min_quantity": 2}}]}]}}]},
            "rice": {"id": 102, "isWaterSeed": true, "modelName": "rice"},
            "weed": {"id": 103, "isSeed": true, "objectStates": [{"drop": {"pick": [{}]}}]},
            "truffle": {"id": 104, "isSeed": true, "objectStates": [
                {"drop": {"create": [{"items": [{"coins": {"min_quantity": -1e15}}]}]}}]},
            "coins": {"id": 105, "itemType": "reward"},
            "gold": {"itemType": "reward"},
            "grain": {"itemType": "inventory", "pseudoItem": true, "isProduct": true},
            "tonic": {"itemType": "inventory", "pseudoItem": true}
        })");
    }

    GardenBedBase& bed(std::string_view attributes = R"(state="0")", std::string_view kind = "bed") {
        return put<GardenBedBase>(kind, attributes);
    }
    static bool sow(const ObjectBase& bed, int seed) { return play(Command::PICK, bed, {{"plantID", seed}}); }
};

TEST_F(Bed, growsWheatThroughItsLooksAndYieldsItOnce) {
    GardenBedBase& bed = this->bed();
    EXPECT_EQ(bed.model3dPath() + bed.model3dName(), "crops/bed/bed_0");
    EXPECT_FALSE(play(Command::PICK, bed)) << "nothing to sow";
    ASSERT_TRUE(sow(bed, WHEAT));
    // The seed's pick costs 2 and its create 3, so 100 becomes 95; the harvest further down takes
    // nothing more.
    EXPECT_EQ(player.game_coins, 95);
    EXPECT_EQ(&bed.plantProduct(), &item("grain"));
    EXPECT_FALSE(bed.canSell());

    // The 900 seconds are split into three looks of 300. getFrameTime gives the moment of the next
    // look in milliseconds, and -1 during the last.
    for (const char* look : {"wheat_1_1", "wheat_1_2", "wheat_1_3"}) {
        EXPECT_EQ(bed.model3dPath() + bed.model3dName(), std::string("crops/wheat/") + look);
        // The || goes on only while commands are refused, so a pass means that sowing again,
        // harvesting and ticking too early were tried in turn.
        EXPECT_FALSE(sow(bed, WHEAT) || play(Command::PICK, bed) || play(Command::TICK, bed));
        const int64_t nextLook = bed.modelFrameOnTime() < 3 ? tessel::Clock::instance().utc() + 300'000 : -1;
        EXPECT_EQ(bed.getFrameTime(), nextLook);
        wait(300);
    }
    ASSERT_TRUE(play(Command::TICK, bed));
    EXPECT_EQ(bed.model3dName(), "wheat_2");
    EXPECT_FALSE(sow(bed, WHEAT));
    EXPECT_TRUE(play(Command::PICK, bed));
    EXPECT_FALSE(play(Command::PICK, bed));
    EXPECT_EQ(stored("grain"), 2);
    EXPECT_EQ(player.game_coins, 95);
    EXPECT_TRUE(bed.canSell());
}

TEST_F(Bed, staysEmptyForWhatItCannotTakeOrNobodyCanPay) {
    GardenBedBase& bed = this->bed();
    // Rice needs water, coins are no seed, 999 has no definition, and a truffle costs 1e15 coins.
    // A refusal must leave neither a plant nor a partial payment.
    for (const int seed : {RICE, COINS, UNKNOWN, TRUFFLE}) {
        EXPECT_FALSE(sow(bed, seed)) << seed;
        EXPECT_TRUE(bed.isWait());
        EXPECT_EQ(&bed.plant(), &ItemMeta::none());
        EXPECT_EQ(player.game_coins, 100);
    }
    GardenBedBase& paddy = this->bed(R"(state="0")", "paddy");
    EXPECT_EQ(paddy.model3dName(), "paddy");
    EXPECT_FALSE(sow(paddy, WHEAT));
    EXPECT_TRUE(sow(paddy, RICE));
}

TEST_F(Bed, isNeverHeldUpByACropWithoutDefinitionTimeOrYield) {
    GardenBedBase& weedy = bed();
    ASSERT_TRUE(sow(weedy, WEED));
    // The weed has no time and no yield, 999 is an unknown crop, and the third bed names none.
    // They look like a bare bed, ripen at the first TICK and can be cleared by a pick, so the bed
    // does not stay blocked.
    for (GardenBedBase* each :
         {&weedy, &bed(R"(state="1" extra_int_data="999" next_tick_time="500")"), &bed(R"(state="1")")}) {
        EXPECT_EQ(each->model3dPath() + each->model3dName(), "crops/bed/bed_0");
        wait(1);
        EXPECT_TRUE(play(Command::TICK, *each));
        EXPECT_FALSE(each->getTooltipIconsDescriptor());
        EXPECT_TRUE(play(Command::PICK, *each));
        EXPECT_TRUE(each->isWait());
    }
    GardenBedBase& empty = bed(R"(state="0" next_tick_time="1")");
    wait(1);
    // The result is not checked; what matters is that the bed stays empty and can be sown
    // afterwards.
    play(Command::TICK, empty);
    EXPECT_TRUE(sow(empty, WHEAT)) << "a stray deadline ripens nothing";
}

TEST_F(Bed, isDugAtItsOwnPrice) {
    GardenBedBase& dirty = bed(R"(state="3")");
    EXPECT_EQ(dirty.model3dName(), "bed_1");
    EXPECT_FALSE(sow(dirty, WHEAT));
    EXPECT_TRUE(play(Command::PICK, dirty));
    EXPECT_TRUE(dirty.isWait());
    // State 3 has a pick price of 7 in the bed's own definition, whereas bare soil is charged by
    // the seed.
    EXPECT_EQ(player.game_coins, 93);
}

TEST_F(Bed, ripensAtOnceForWhoeverCanPay) {
    GardenBedBase &first = bed(), &second = bed();
    EXPECT_FALSE(play(Command::SPEED_UP_BY_PREMIUM_CURRENCY, first)) << "nothing grows";
    ASSERT_TRUE(sow(first, WHEAT) && sow(second, WHEAT));
    EXPECT_TRUE(play(Command::SPEED_UP_BY_PREMIUM_CURRENCY, first));
    EXPECT_TRUE(first.isCOMPLETED());
    // 900 seconds cost 3 gold, one for 300, so 5 becomes 2. That is too little for the second bed,
    // which a single tonic ripens instead.
    EXPECT_EQ(player.premium, 2);

    EXPECT_FALSE(play(Command::SPEED_UP_BY_PREMIUM_CURRENCY, second));
    EXPECT_FALSE(play(Command::SPEED_UP_BY_SPEED_MIXTURE, second));
    StorageManager::instance().addItemToStorage(item("tonic"), 1);
    EXPECT_TRUE(play(Command::SPEED_UP_BY_SPEED_MIXTURE, second));
    EXPECT_TRUE(play(Command::PICK, second));
    EXPECT_EQ(stored("tonic"), 0);
}

// The player's clock may be a moment behind the server's, and he has paid what he was shown.
TEST_F(Bed, takesThePriceThatThePlayerSawButNoLowerOne) {
    GardenBedBase &first = bed(), &second = bed();
    ASSERT_TRUE(sow(first, WHEAT) && sow(second, WHEAT));
    wait(315);
    // 585 seconds are left, so the price is 2. The 3 named here is taken because it is higher; the
    // 1 named for the second bed is raised to 2, and the gold ends at 0.
    play(Command::SPEED_UP_BY_PREMIUM_CURRENCY, first, {{"quantity", 3}});
    EXPECT_EQ(player.premium, 2);
    play(Command::SPEED_UP_BY_PREMIUM_CURRENCY, second, {{"quantity", 1}});
    EXPECT_EQ(player.premium, 0);
}

}  // namespace
}  // namespace wrenholt

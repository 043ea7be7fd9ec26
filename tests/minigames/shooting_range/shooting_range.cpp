/*
 * Checks the rules of a shooting range whose rolls are known beforehand, so that each shot's
 * points can be worked out. A test loads a range with given rolls and points, sends the client's
 * claims as commands, and looks at whether the request goes out and what lands in the storage.
 * Claims that don't fit the rolls or the points must be refused and must cost nothing.
 */
#include <gmock/gmock.h>

#include "core/commands/game_actions.h"
#include "core/time/time_manager.h"
#include "display/world/world_test.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/storage/storage_manager.h"
#include "minigames/shooting_range/shooting_range_base.h"

namespace wrenholt {
namespace {

using testing::ElementsAre;

struct ShootingRange : WorldTest {
    ShootingRange() {
        // The keys of the score table are upper limits: "9" serves up to 9 points, "20" above
        // that. A roll of 45 lies in both ranges of "9" and scores 4, as the first range wins. The
        // rewards are out of order on purpose of the test: they must come out by rising score.
        define(R"({
            "range": {"superClass": "shooting_range_base", "ammo": "cork", "maxScore": 20,
                "shootingScores": {
                    "20": [{"min_value": 50, "max_value": 99, "score": 9}],
                    "9": [{"min_value": 10, "max_value": 49, "score": 4}, {"min_value": 40, "max_value": 99, "score": 9}]},
                "shootingRewards": [
                    {"required_score": 20, "reward": [{"items": [{"gold": {"min_quantity": 5}}]}]},
                    {"required_score": 4, "reward": [{"items": [{"nut": {}}]}]},
                    {"required_score": 9, "reward": [{"items": [{"pearl": {}}]}]}],
                "objectStates": [{"drop": {"shooting_range_shoot": [{"items": [{"cork": {"min_quantity": -1}}]}]}}]},
            "cork": {"itemType": "inventory", "pseudoItem": true}, "nut": {"itemType": "inventory", "pseudoItem": true},
            "pearl": {"itemType": "inventory", "pseudoItem": true},
            "gold": {"itemType": "reward", "currencyForShop": true}
        })",
               R"({"payments_settings": {"shooting_range_pattern": "^range_x([0-9]+)$"}})");
        give("cork", 10);
        UserManager::instance().player()->premium = 0;
    }

    // Each call loads the field again, so use the range it returns and not one from an earlier
    // call.
    ShootingRangeBase& rangeWith(const std::string& shots, int score = 0, int lastShot = 0) {
        world->forceFieldUpdate = true;
        load(fmt::format(R"(<field><range id="1" x="1" y="1" shooting_range_score="{}" last_shot_score="{}"
                            sequence_roll_of_shots="[{}]"/></field>)",
                         score, lastShot, shots));
        return static_cast<ShootingRangeBase&>(*world->objects.getById(1));
    }
    void give(std::string_view name, int count) {
        StorageManager::instance().addItemToStorage(item(name), count);
    }
    int64_t has(std::string_view name) { return StorageManager::instance().getItemQuantity(item(name).id); }

    // Whether the server hears of it.
    bool play(std::string_view command, URLVariables variables) {
        const auto action = GameActions::instance().getAction(command);
        action->urlVars = action->heard(variables);
        // Set last, so the command goes to the range that rangeWith() loads under id 1.
        action->urlVars.set("itemID", 1);
        EXPECT_TRUE(action->play());
        return !action->shouldSkipRequest();
    }
    // The claim holds the points before the shot and those the shot adds; 0 added is a miss.
    bool shoot(int score, int points) {
        return play(Command::SHOOTING_RANGE_SHOOT,
                    {{"shootingRangeScore", score}, {"nextShootScore", points}});
    }
    bool take(int score) {
        return play(Command::SHOOTING_RANGE_TAKE_REWARD, {{"shootingRangeScore", score}});
    }
};

TEST_F(ShootingRange, countsHitsUntilAMissAndPaysTheLastTwoRungs) {
    // Roll 5 misses, 45 adds 4, 60 adds 9 to make 13, and 20 misses under the stricter table. The
    // 99 stays for the next series.
    const ShootingRangeBase& range = rangeWith("5, 45, 60, 20, 99");
    ASSERT_TRUE(shoot(0, 0));
    EXPECT_TRUE(range.canShoot()) << "a miss ends nothing while there are no points";
    EXPECT_FALSE(take(0));
    // A refused shot doesn't use up its roll: the same 45 is taken right after with the true
    // claim.
    EXPECT_FALSE(shoot(0, 9)) << "it scores 4";
    ASSERT_TRUE(shoot(0, 4));
    ASSERT_TRUE(shoot(4, 9));
    EXPECT_EQ(range.shootingRangeScore(), 13);
    ASSERT_TRUE(shoot(13, 0)) << "20 hits only up to 9 points";
    EXPECT_FALSE(range.canShoot());
    EXPECT_FALSE(shoot(13, 9));
    // Four shots were taken, so 4 of the 10 corks are gone.
    EXPECT_EQ(has("cork"), 6);
    EXPECT_FALSE(take(20));
    ASSERT_TRUE(take(13));
    EXPECT_FALSE(take(13));
    EXPECT_EQ(has("nut"), 1);
    EXPECT_EQ(has("pearl"), 1);
    EXPECT_TRUE(range.canShoot());
}

TEST_F(ShootingRange, paysTheRungsThatThereAre) {
    // At most the two highest rungs reached are ready, so 20 points no longer pay rung 4. With 0
    // points the first rung is listed, with 3 none.
    for (const auto& [score, rungs] :
         {std::pair<int, std::vector<int>>{0, {4}}, {3, {}}, {4, {4}}, {9, {4, 9}}, {20, {9, 20}}}) {
        std::vector<int> ready;
        for (const ShootingRangeRewardMeta& rung : rangeWith("1", score, 1).readyRewardsMeta())
            ready.push_back(rung.requiredScore);
        EXPECT_EQ(ready, rungs) << score;
    }
    // Relies on the last case of the loop, which left a range with 20 points.
    EXPECT_TRUE(take(20));
    EXPECT_EQ(UserManager::instance().player()->premium, 5);
}

TEST_F(ShootingRange, multipliesOnlyTheFullScoreAndOnlyByThePromotion) {
    const GameUser& player = *UserManager::instance().player();
    // The roll of 60 adds 9 to these 13, which carries the range to its full score of 20.
    const ShootingRangeBase* range = &rangeWith("60", 13, 4);
    ASSERT_TRUE(shoot(13, 9));
    EXPECT_GT(player.shootingRduruZestJackpotDate, 0);
    const auto takeWith = [&](int factor) {
        return play(Command::SHOOTING_RANGE_TAKE_REWARD,
                    {{"shootingRangeScore", range->shootingRangeScore()}, {"quantity", factor}});
    };
    EXPECT_FALSE(takeWith(3)) << "there is no promotion";
    // The promotion's name must match the pattern in the settings, and the number in it is the
    // factor: "range_x3" turns the 5 gold into 15.
    PaymentsSetManager::instance().setState(tessel::Json::parse(
        fmt::format(R"({{"pitd": {{"range_x3": {{"st": {}}}}}}})", TimeManager::instance().gameTime() + 60)));
    EXPECT_EQ(range->superPrizeCount(), 15);
    EXPECT_FALSE(takeWith(1000));
    EXPECT_TRUE(takeWith(3));
    EXPECT_EQ(player.premium, 15);
    // The lower rung is paid once, as the factor applies to the full score's reward alone.
    EXPECT_EQ(has("pearl"), 1);
    // The promotion still runs here, so the refusal comes from the score of 9.
    range = &rangeWith("60", 9, 4);
    EXPECT_FALSE(takeWith(3)) << "this isn't the full score";
}

}  // namespace
}  // namespace wrenholt

/*
 * Plays what becomes of a press on the estate while nothing is carried: on free ground it sends
 * the avatar, on a bed it opens a tooltip whose first picture can be tapped or swept over a row.
 * Most tests build a row of beds, act on it with the hand and compare the states of the beds.
 * Ripening goes past the hand, by sowing directly and moving the clock. Seeds from the shop have a
 * tool of their own, which stays until the coins are spent and then gives way to the smart tool.
 */
#include "economy/shop/game_shop_utils.h"
#include "estate_test.h"
#include "objects/characters/avatar_manager.h"
#include "objects/farm/garden_bed_base.h"

namespace wrenholt {
namespace {

struct Tapping : HandTest {
    // Bed i covers x from 2i to 2i + 1, so the tests tap it at {2i + 1, 3}. Four beds fill the
    // width of the meadow.
    std::vector<GardenBedBase*> makeRow(int length) {
        std::vector<GardenBedBase*> row;
        for (int i = 0; i < length; i++)
            row.push_back(dynamic_cast<GardenBedBase*>(&create("garden_bed", {2 * i, 3})));
        return row;
    }
    // In the expected lists 0 is an empty bed, 1 a sown one, 2 a ripe one and 3 a dirty one.
    static std::vector<int> states(const std::vector<GardenBedBase*>& beds) {
        std::vector<int> states;
        for (const GardenBedBase* bed : beds)
            states.push_back(bed->state());
        return states;
    }
    void ripen(const std::vector<GardenBedBase*>& beds) {
        for (GardenBedBase* bed : beds)
            bed->seedPlant(item("wheat"));
        // The clock jumps so that the game needn't run for the whole time of growth.
        tessel::Clock::instance().jump(3600);
        // The last bed stands for all of them, so the list must not be empty.
        game.runUntil([&] { return beds.back()->isCOMPLETED(); });
        game.run(0.5);
    }
    // With the first thing in the tooltip of the first bed.
    void sweep(int length) {
        tap(pixel({1, 3}));
        press(pixel("imageAnchor"));
        moveTo(pixel({1, 3}), 10);
        // Ends in the last bed that is meant: for a length of 3 at x = 5, while a fourth bed
        // begins at 6 and stays as it is.
        moveTo(pixel({2 * length - 1, 3}), 30);
        // The way back crosses beds already treated, which must not be treated a second time.
        moveTo(pixel({1, 3}), 30);
        release();
    }
};
INSTANTIATE_TEST_SUITE_P(With, Tapping, testing::Bool(), HandTest::handName);

TEST_P(Tapping, sendsTheAvatarOverFreeGround) {
    tap(pixel({2, 2}));
    game.runUntil([&] { return placeOf(*AvatarManager::instance().currentAvatar()) == Point{2, 2}; });
}

TEST_P(Tapping, sowsAndHarvestsWhatASweepComesOver) {
    const auto row = makeRow(4);
    const Vec3 camera = world().camera.getPosition();
    sweep(3);
    EXPECT_EQ(states(row), (std::vector{1, 1, 1, 0}));
    EXPECT_TRUE(hasSmartTool());

    ripen(row);
    sweep(3);
    EXPECT_EQ(states(row), (std::vector{0, 0, 0, 2}));
    EXPECT_TRUE(hasSmartTool());
    // The sweep is a drag too, and must not pull the land along with it.
    EXPECT_EQ(world().camera.getPosition(), camera);
    EXPECT_TRUE(world().controller.isDragEnabled());
    EXPECT_FALSE(AvatarManager::instance().hasAvatarActionInQueue()) << "the release is no tap";
}

TEST_P(Tapping, treatsOnlyTheTooltipsOwnBedWhateverLiesBehindIt) {
    std::vector<GardenBedBase*> field;
    for (int x = 0; x < 6; x += 2)
        for (int y = 2; y < meadowSize; y += 2)
            field.push_back(dynamic_cast<GardenBedBase*>(&create("garden_bed", {x, y})));
    // This tile belongs to the bed at {4, 2}. The other eight are there to lie under the tooltip
    // or close by, and none may take the tap on the picture.
    tap(pixel({5, 2}));
    tap("imageAnchor");
    for (GardenBedBase* bed : field)
        EXPECT_EQ(bed->isGROW(), (placeOf(*bed) == Point{4, 2})) << bed->x() << ", " << bed->y();
    EXPECT_FALSE(UIContext::instance().actionTooltips->findChildByName("imageAnchor"));
}

TEST_P(Tapping, showsTheSickleFirstAndHarvestsAtTheSecondTap) {
    const auto row = makeRow(1);
    ripen(row);
    tap(pixel({1, 3}));
    pixel("imageAnchor");
    // The first tap has only opened the tooltip; the crop is still on the bed.
    EXPECT_TRUE(row[0]->isCOMPLETED());
    tap(pixel({1, 3}));
    EXPECT_TRUE(row[0]->isWait());
    EXPECT_FALSE(row[0]->objectUI()->isClickTooltipDisplayed());
}

TEST_P(Tapping, closesATooltipForWhateverComesNext) {
    GardenBedBase& bed = *makeRow(1)[0];
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"the ground",
         [&] {
             tap(pixel({5, 1}));
         }},
        {"a drag of the map",
         [&] {
             press(pixel({5, 0})), dragBy({0, 1}), game.run(0.1), release();
         }},
        {"escape", [] { GameContext::apiManager->platform->handleBackButtonClick(); }},
        {"another tool", [&] { tools().setSellAction(); }},
    };
    for (const auto& [next, act] : cases) {
        tap(pixel({1, 3}));
        pixel("imageAnchor");
        act();
        EXPECT_FALSE(bed.objectUI()->isCropsTooltipDisplayed()) << next;
    }
}

TEST_P(Tapping, movesTheLandOnlyWherePanelsWouldCoverTheTooltip) {
    makeRow(1);
    TesselCameraManager& camera = world().camera;
    for (const auto& [place, moves] : {std::pair(Vec2(200, 740), false),
                                       {Vec2(960, 300), false},
                                       {Vec2(960, 900), true},
                                       {Vec2(500, 90), true}}) {
        // Shifts the camera by the distance on the ground between the bed and the wanted pixel, so
        // that the bed appears there.
        camera.translate(camera.screenToCameraView(pixel({1, 3})) - camera.screenToCameraView(place));
        tap(pixel({1, 3}));
        game.run(0.5);
        // The bed has left its pixel by more than 50 only if the tooltip made the land move.
        EXPECT_EQ(glm::distance(pixel({1, 3}), place) > 50, moves) << place.x << ", " << place.y;
        tools().setDefaultAction();
    }
}

TEST_P(Tapping, isNoTapOnceItHasBecomeAHold) {
    GardenBedBase& bed = *makeRow(1)[0];
    press(pixel({1, 3}));
    // With the time that press() takes, this is more than 0.32 seconds: too long for a tap, and
    // well below the 0.8 of hold().
    game.run(0.27);
    release();
    // A tooltip that came late would be seen after this second.
    game.run(1);
    EXPECT_TRUE(hasSmartTool());
    EXPECT_FALSE(bed.objectUI()->isCropsTooltipDisplayed());
    EXPECT_FALSE(bed.objectUI()->isHoldTooltipDisplayed());
}

// From afar they lie closer together than a finger's two taps.
TEST_P(Tapping, meansEachOfTheBedsThatAreTappedQuickly) {
    const auto row = makeRow(4);
    for (int step = 0; step < 2; step++) {
        world().camera.zoomOutToScreenCenter();
        // Lets each step of the zoom finish, since the pixels below are worked out from the
        // camera.
        game.run(0.6);
    }
    const int64_t before = coins();
    tools().setSeedBuyAction(item("wheat"));
    for (int bed = 0; bed < 4; bed++)
        for (int hasty = 0; hasty < 3; hasty++)
            tap(pixel({2 * bed + 1, 3}));
    EXPECT_EQ(states(row), (std::vector{1, 1, 1, 1}));
    EXPECT_FALSE(hasSmartTool());
    // The difference is below zero after buying, so the cost is compared as a negative number.
    EXPECT_EQ(coins() - before, 4 * GameShopUtils::getCoinsCost(item("wheat")));
}

TEST_P(Tapping, sowsSeedsFromTheShopUntilTheCoinsRunOut) {
    const auto row = makeRow(4);
    row[1]->setState(GardenBedBase::STATE_DIRTY);
    const int64_t before = coins();
    tools().setSeedBuyAction(item("wheat"));
    tap(pixel({1, 3}));
    UserManager::instance().player()->game_coins = before - coins();  // enough for one more
    // The dirty bed takes no seed and no coins, so the money for one more is still there when the
    // sweep goes on.
    press(pixel({3, 3}));
    EXPECT_TRUE(isTold("msgNeedToDig"));
    moveTo(pixel({7, 3}), 30);
    // The sweep sows the third bed with the last coins and finds none for the fourth. The tool
    // gives way at that moment, with the pointer still down.
    EXPECT_EQ(states(row), (std::vector{1, 3, 1, 0}));
    EXPECT_TRUE(hasSmartTool());
}

}  // namespace
}  // namespace wrenholt

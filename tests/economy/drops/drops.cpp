/*
 * Sends rewards through the drop manager of a running game and checks how they fly, lie on the
 * ground, land and are told of. The tests look at three places: the drop layer of the world, the
 * canvas with what is flying, and the landing times that the fixture notes at each removal from
 * the scene. Time passes by running the game, so gaps between landings can be measured. The
 * splitting of a quantity into parts is checked alone, without a game.
 */
#include <numeric>

#include "core/config/dynamic_config.h"
#include "core/localization/language_helper.h"
#include "core/time/random_manager.h"
#include "display/objects/tessel_context.h"
#include "display/world/world_3d.h"
#include "economy/drops/drop_helper.h"
#include "objects/model/object_base.h"
#include "support/rewarding_game.h"
#include "tessel/base/clock.h"
#include "tessel/platform/input.h"

namespace wrenholt {
namespace {

using enum DropParams::DropIconType;
using tessel::Json;

class Drops : public RewardingGame {
protected:
    // Nothing bursts into parts here, so a test can count the drops; and pictures come in real time, so after
    // the first ones it can count the seconds.
    Drops() {
        // Has to come before the first reward, since the number of parts is read from the item's
        // data.
        for (const auto& [name, item] : GameContext::dynamicConfig->allItemsByName)
            item->data.set("dropSplitParts", 1);
        give({reward("coins", 1), reward("product_wheat", 1)});
        landAll();
        game.run(3);
        // Added after the first two drops have landed, so landings starts empty for the test
        // itself.
        GameContext::eventManager->onDropRemovedFromScene.add(&here_, [this] { landings.push_back(now()); });
    }
    // Runs before the members are destroyed, so landings still exists while the remaining drops
    // are removed.
    ~Drops() override { drops().removeAllDrop(); }

    static double now() { return tessel::Clock::instance().seconds(); }
    static ObjectBase& well() { return *GameContext::world->objects.getFirstByItemName("well"); }
    static std::vector<Ref<IJXObject>> lying() { return GameContext::world3D->layers.drop->children(); }
    static std::vector<Ref<IJXObject>> flying() {
        return TesselContext::canvasRoot()->findAllChildsByName("Drop");
    }
    // A text on the screen is found by name, so the whole text has to match.
    static bool says(const std::string& text) { return bool(ui().staticsGui->findChildByName(text)); }

    std::vector<double> landings;

private:
    tessel::Trackable here_;
};

TEST(DropSplit, givesPartsOfAtLeastOneThatAddUp) {
    // Zero and one both mean no split. With at most five parts a quantity of two still gives two
    // at the most, as no part may be less than one. The largest quantity does not fit into 32
    // bits, so the parts and their sum must be 64 bits wide.
    for (const int most : {0, 1, 3, 5})
        for (const int64_t quantity : {1LL, 2LL, 10LL, 5'000'000'001LL}) {
            const auto parts =
                DropManager::splitDrop(ItemMeta(Json::object({{"dropSplitParts", most}})), quantity);
            EXPECT_EQ(std::reduce(parts.begin(), parts.end()), quantity);
            EXPECT_GE(std::ranges::min(parts), 1);
            EXPECT_LE(std::ssize(parts), std::max(most, 1));
            EXPECT_EQ(parts.size() > 1, most > 1 && quantity > 1);
        }
    EXPECT_EQ(DropManager::splitDrop(ItemMeta(Json::object({{"dropSplitParts", 3}})), 0).size(), 1)
        << "a reward of nothing still flies";
}

TEST_F(Drops, ofEveryKindLandAndLeaveNothingBehind) {
    // Compared again at the end: showing drops must not use up the game's own random numbers.
    const int roll = RandomManager::instance().roll;
    for (const auto type : {icon2dStandart, icon2dType2, icon2dType3, icon2dType4, icon2dType5})
        give({reward("coins", 2, {.iconType = type})});
    for (const auto type : {icon3dStandart, icon3dType2})
        give({reward("coins", 2, {.targetObject = well(), .icon3dType = type})});
    // Seven drops of two coins make 14, though just the two 3D ones lie in the world.
    EXPECT_EQ(drops().getCurrentDropCount("coins"), 14);
    EXPECT_EQ(lying().size(), 2u);

    game.run(4);
    EXPECT_EQ(landings.size(), 7u);
    EXPECT_TRUE(lying().empty() && flying().empty());
    EXPECT_EQ(RandomManager::instance().roll, roll);
}

TEST_F(Drops, endOnTheirCounterOrInTheBarn) {
    const std::tuple<const char*, const HUDPanel&, const char*> cases[] = {
        {"coins", *ui().top, "CoinsImage"},
        {"gold", *ui().top, "DiamondsImage"},
        {"energy", *ui().top, "EnergyImage"},
        {"exp", *ui().top, "StarImage"},
        {"product_wheat", *ui().home, "StorageButton"}};
    for (const auto& [item, panel, icon] : cases) {
        const Ref<IJXObject> target = panel.resourceView()->getChild(icon);
        // Starts far from the counter, so a drop that is never seen flying fails the check below
        // instead of passing it at zero.
        Vec2 last(1000);
        give({reward(item, 1, {.duration = 3})});
        // The place is noted at each step in the target's own coordinates, so what remains is the
        // last one seen before the drop was gone. It has to be within half the target's width of
        // its origin.
        game.runUntil([&] {
            for (const Ref<IJXObject>& drop : flying())
                last = Vec2(target->globalToLocal(drop->getWorldPosition()));
            return !drops().dropInProgress();
        });
        EXPECT_LT(glm::length(last), target->width() / 2) << item;
    }
}

TEST_F(Drops, ofOneItemAreOneIfTheirSourceSaysSo) {
    ItemMeta& source = *GameContext::dynamicConfig->getItemMetaByName("well");
    source.data.set("dontSplitDropAtComboPick", true);
    // The coins become one drop of 5 + 3 = 8, and the cost of one is left out. With the experience
    // that makes two landings. It is enough that the first reward names the source.
    std::vector rewards{reward("coins", 5), reward("exp", 2), reward("coins", -1), reward("coins", 3)};
    rewards[0].producedItem = &source;
    give(rewards);
    EXPECT_EQ(drops().getCurrentDropCount("coins"), 8);
    landAll();
    EXPECT_EQ(landings.size(), 2u);
}

TEST_F(Drops, toOneReceiverTakeTurns) {
    const struct {
        DropParams params;
        // The times count from the first landing. By default the drops follow each other by 0.15
        // seconds; a delay of 0.3 puts the second at 0.3, and the third the usual 0.15 later, at
        // 0.45.
        double second, third;
    } cases[] = {{{}, 0.15, 0.3}, {{.dropDelay = 0.3f}, 0.3, 0.45}, {{.simulataneousDrop = true}, 0, 0}};
    for (const auto& [params, second, third] : cases) {
        landings.clear();
        give(std::vector(3, reward("coins", 1, params)));
        game.run(2);
        ASSERT_EQ(landings.size(), 3u);
        EXPECT_NEAR(landings[1] - landings[0], second, 0.04);
        EXPECT_NEAR(landings[2] - landings[0], third, 0.04);
    }
}

TEST_F(Drops, showCostsOnlyWhenAskedTo) {
    give({reward("coins", -3)});
    EXPECT_FALSE(drops().dropInProgress());

    // With the parameters of a window the cost does fly, but it is not counted among the coins on
    // their way, so the count stays zero.
    give({reward("coins", -3, DropHelper::getWindowVisualParams(ui().gui, ui().gui))});
    EXPECT_TRUE(drops().dropInProgress());
    EXPECT_EQ(drops().getCurrentDropCount("coins"), 0);
    landAll();
    EXPECT_TRUE(says("-3 " + LanguageHelper::getObjectsPluralForm(*reward("coins", 3).meta, 3)));
}

TEST_F(Drops, thatLandTogetherTellOfItOneAboveTheOther) {
    const RewardItem wheat = reward("product_wheat", 1);
    // Three equal rewards give three equal texts, which are told apart by their height alone.
    give({wheat, wheat, wheat});
    landAll();
    const std::string text = "+1 " + LanguageHelper::getObjectsPluralForm(*wheat.meta, 1);
    const auto told = ui().staticsGui->findAllChildsByName(text);
    ASSERT_EQ(told.size(), 3u);
    constexpr float letters = 34;
    EXPECT_GT(told[1]->y() - told[0]->y(), letters);
    EXPECT_GT(told[2]->y() - told[1]->y(), letters);
}

TEST_F(Drops, stayAwayFromACommandThatSaysSo) {
    const auto action = command({reward("coins", 5)});
    // The value comes as text, so "False" must not count as set merely because it isn't empty.
    for (const auto& [value, drops] : {std::pair{"True", false}, {"False", true}}) {
        action->urlVars.set("no_drop", value);
        // The loop's own drops hides the method of that name, hence the qualified call.
        Drops::drops().loadState(*action);
        EXPECT_EQ(Drops::drops().dropInProgress(), drops);
    }
}

TEST_F(Drops, landThoughTheirPictureOrTheirLayerIsMissing) {
    const Ref<IJXObject> layer = IJXObject::make<TesselUIJXObject>("layer");
    const ItemMeta unnamed(Json::object({{"itemType", "inventory"}}));
    const ItemMeta lost(Json::object({{"itemType", "inventory"}, {"iconName", "products/lost.png"}}));
    // The lost picture is asked for twice, so the second request for a missing file is covered
    // too.
    for (const ItemMeta* item : {&unnamed, &lost, &lost}) {
        landings.clear();
        drops().loadState(
            *command({{item, 1},
                      {.meta = item, .requiredQuantity = 1, .dropParams = {{.targetObject = well()}}},
                      reward("coins", 1, {.container = layer})}));
        // In the first round the layer goes while its drop is under way. In the later rounds it is
        // gone before the drop begins, and the coins must land all the same.
        layer->destroy();
        landAll();
        EXPECT_EQ(landings.size(), 3u);
    }
}

TEST_F(Drops, onTheGroundArePickedUpByThePointer) {
    int collected = 0;
    // A drop that waits on the ground doesn't count as a current one, and its callback has to wait
    // for the pointer.
    drops().dropObjectWaitingToClick("coins", GameContext::world3D->camera.getCurrentWorldCenterPosition(),
                                     [&] { collected++; });
    EXPECT_EQ(drops().getCurrentDropCount("coins"), 0);
    game.run(1);
    ASSERT_EQ(lying().size(), 1u);
    EXPECT_EQ(collected, 0);

    tessel::Input::instance().feedPointer(Vec2(lying()[0]->getScreenCoords()));
    // It leaves the ground soon after the pointer has come, but the callback is looked for only
    // after some time to fly.
    game.run(0.3);
    EXPECT_TRUE(lying().empty());
    game.run(3);
    EXPECT_EQ(collected, 1);
}

TEST_F(Drops, ofALongSweepAreAllSeenAndDoNotPileUp) {
    for (size_t given = 1; given <= 200; given++) {
        give({reward("product_wheat", 2, {.targetObject = well()})});
        game.run(0.05);
        // Each drop must be in just one of the three places, so one that is lost or counted twice
        // shows at once.
        ASSERT_EQ(lying().size() + flying().size() + landings.size(), given);
        ASSERT_LT(lying().size(), 3 * DropManager::DROP_LIMIT);
    }
    game.run(5.5);
    EXPECT_FALSE(drops().dropInProgress());
    // 200 rewards of two make 400, told as one sum although they landed one after another. The sum
    // is gone again within six more seconds.
    EXPECT_EQ(textOf(*ui().home, "StorageDropCollector"), "+400 Wheat");
    game.run(6);
    EXPECT_EQ(textOf(*ui().home, "StorageDropCollector"), "");
}

TEST_F(Drops, goWithAReload) {
    // These land before the reload, so that their texts are on the screen when it comes. The ones
    // given below are still on their way.
    give({reward("coins", 9), reward("product_wheat", 1, {.isForStorageCollector = true})});
    landAll();
    landings.clear();
    bool isCollected = false;
    give({reward("coins", 5), reward("coins", 5, {.iconType = icon2dType4}),
          reward("product_wheat", 2, {.targetObject = well()})});
    drops().dropObjectWaitingToClick("coins", Vec3(0), [&] { isCollected = true; });
    game.run(0.3);
    Game::instance().reloadGame({});
    EXPECT_FALSE(says("+ 9"));
    EXPECT_EQ(textOf(*ui().home, "StorageDropCollector"), "");
    EXPECT_FALSE(drops().dropInProgress());
    EXPECT_TRUE(lying().empty() && flying().empty());
    // Long enough for the flights to have ended, so a landing or a callback that outlived the
    // reload would be noticed.
    game.run(4);
    EXPECT_TRUE(landings.empty());
    EXPECT_FALSE(isCollected);
}

}  // namespace
}  // namespace wrenholt

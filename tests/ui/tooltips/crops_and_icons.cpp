/*
 * Checks the two tooltips of a world object in a running game: the seeds offered for a garden bed
 * and the bubble of icons above an object. The fixture registers one Host in the world, and the
 * tests change its icons, the storage, the player's level or the item's settings and let the game
 * run on. The open tooltip has to pick such changes up by itself. What counts is what can be seen,
 * so hidden texts are left out when texts are collected.
 */
#include "core/config/dynamic_config.h"
#include "display/views/tessel_text_field_jx_object.h"
#include "display/world/world.h"
#include "display/world/world_objects_manager.h"
#include "economy/storage/storage_manager.h"
#include "objects/model/object_base.h"
#include "objects/selection/game_object_ui.h"
#include "platform/users/user_manager.h"
#include "support/running_game.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

using Texts = std::vector<std::string>;

// Tells the tooltip what to show through icons, where an empty optional means no bubble, and notes
// the index of each item that is taken.
struct Host : ObjectBase {
    using ObjectBase::ObjectBase;
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override { return icons; }
    void executeTooltipAction(const TooltipItemInfo& item) override {
        taken.push_back(item.index);
        objectUI()->cleanUp();
    }

    std::optional<ObjectBaseTooltipIconsDescriptor> icons;
    std::vector<int> taken;
};

struct ListTooltipTest : testing::Test {
    ListTooltipTest() {
        game.start();
        // Eggs and fruit hang in bubbles of their own.
        for (const auto& [name, definition] : GameContext::dynamicConfig->allItemsByName)
            for (ObjectBase* object : GameContext::world->objects.getObjectsByItemName(name))
                if (object->getTooltipIconsDescriptor()) GameContext::world->removeObject(*object);
        const auto made = std::make_shared<Host>(item("garden_bed"));
        made->init(WorldObjectsManager::instance().getNextFreeId());
        made->setPosition(330, 310);
        GameContext::world->registerObject(made);
        // Only a raw pointer is kept, so the object has to stay registered in the world for as
        // long as a test uses it.
        host = made.get();
    }

    static ItemMeta& item(std::string_view name) {
        return *GameContext::dynamicConfig->getItemMetaByName(name);
    }
    // Looks among the action tooltips first and turns to the static ones only if nothing is found
    // there.
    static Ref<IJXObject> find(std::string_view name) {
        const Ref<IJXObject> action = UIContext::instance().actionTooltips->findChildByName(name);
        return action ? action : UIContext::instance().staticsTooltips->findChildByName(name);
    }
    static bool isSeen(Ref<IJXObject> object) {
        // Climbs until it meets an inactive object or the topmost one. An object is therefore seen
        // only if it and all its ancestors are active.
        while (object->parent() && object->active())
            object = object->parent();
        return object && object->active();
    }
    // The tooltip itself must exist already. An empty result means that no such text is visible,
    // not that there is none.
    static Texts seenTexts(std::string_view tooltip, std::string_view name) {
        Texts texts;
        for (const auto& text : find(tooltip)->findAllChildsByName(name))
            if (isSeen(text)) texts.push_back(text.as<TesselTextFieldJXObject>()->text());
        return texts;
    }
    static Texts ofSeeds(std::string_view name) { return seenTexts("QZObjectBaseCropsTooltip", name); }
    static void click(const Ref<IJXObject>& object) { object->onMouseClick.raise(*object, 0, 0); }

    void offerSeeds() {
        host->objectUI()->showCropsTooltip(nullptr, [this](ObjectBase& bed, const auto& seed) {
            bed.objectUI()->hideCropsTooltip();
            chosen = seed.cropId;
        });
        // Waiting for the third icon makes sure that the cells are built, even if fewer seeds are
        // offered.
        game.runUntil([] { return find("ObjectBaseCropsTooltipIcon2"); });
    }
    // Numbers the items from 0, both as text and as index, so that texts and taken items can be
    // told apart. At most three are visible, so with a count of 5 it waits for three texts, and
    // with 0 until none is left.
    void showIcons(int count) {
        host->icons = {.isFrozen = true, .type = ObjectBaseIconsTooltipType::Reward};
        for (int index = 0; index < count; index++)
            host->icons->items.push_back({&item("product_wheat"), std::to_string(index), host, index});
        host->objectUI()->showIconsTooltip();
        game.runUntil([=] {
            return std::ssize(seenTexts("QZObjectBaseIconsTooltip", "textCount")) == std::min(count, 3);
        });
    }

    RunningGame game;
    Host* host;
    int chosen = 0;
};

TEST_F(ListTooltipTest, aBedOffersWhatTheLevelAllowsAndFollowsTheBarn) {
    offerSeeds();
    EXPECT_EQ(ofSeeds("CostLabel"), Texts{"5"});
    EXPECT_EQ(ofSeeds("CountItemRedText"), Texts{"0"});
    EXPECT_FALSE(isSeen(find("PaginatorAnchor")));

    // The seeds are on display already. The red 0 has to give way to an ordinary 12 without the
    // tooltip being opened again.
    StorageManager::instance().addItemToStorage(item("product_wheat"), 12);
    game.run(0.5);
    EXPECT_EQ(ofSeeds("TextFieldCount"), Texts{"12"});
    EXPECT_EQ(ofSeeds("CountItemRedText"), Texts{});

    // Changes the settings of the item itself, which the host was made from, so the open tooltip
    // is affected as well.
    item("garden_bed").waterPassable = true;
    game.run(0.5);
    EXPECT_EQ(ofSeeds("CostLabel"), Texts{}) << "wheat doesn't grow on water";
}

TEST_F(ListTooltipTest, refreshesNeitherTurnThePageBackNorPopTheSeedsUpAgain) {
    // At level 4 there are more seeds than one page holds, which brings up the paginator.
    UserManager::instance().player()->level = 4;
    offerSeeds();
    game.runUntil([] { return isSeen(find("ObjectBaseCropsTooltipPaginatorIcon1")); });
    game.run(0.5);
    click(find("ObjectBaseCropsTooltipPaginatorIcon1"));
    const Ref<IJXObject> seed = find("ObjectBaseCropsTooltipIcon0");
    // Looks again and again for a second. A refresh that went back to the first page would change
    // the number of costs, and one that replayed the appearance would show in the scale.
    for (int look = 0; look < 20; look++) {
        game.run(0.05);
        ASSERT_EQ(ofSeeds("CostLabel").size(), 1);
        ASSERT_FLOAT_EQ(seed->getChild("root")->scaleX(), 1);
    }
    seed->onMouseDown.raise(*seed, 0, 0);
    EXPECT_EQ(chosen, item("corn").id);
}

TEST_F(ListTooltipTest, aBubbleShowsThreeIconsAndCountsTheRest) {
    constexpr std::string_view bubble = "QZObjectBaseIconsTooltip";
    showIcons(5);
    EXPECT_EQ(seenTexts(bubble, "textCount"), Texts({"0", "1", "2"}));
    EXPECT_EQ(seenTexts(bubble, "MoreItemsCountText"), Texts{"+2"});
    EXPECT_EQ(find("RewardContainer")->width(), find(bubble)->width() + 160);

    // The click on the empty bubble must take nothing: the single 0 in taken comes from the click
    // on the wheat further down.
    showIcons(0);
    click(find(bubble));
    showIcons(1);
    EXPECT_EQ(seenTexts(bubble, "MoreItemsCountText"), Texts{});
    EXPECT_EQ(find("RewardContainer")->width(), find(bubble)->width());
    click(find(bubble));
    EXPECT_EQ(host->taken, std::vector{0});
}

TEST_F(ListTooltipTest, aFrozenBubbleStaysButMakesWayForTheSeeds) {
    showIcons(1);
    // A frozen bubble ignores the request to hide. Only the seeds push it aside, and it returns
    // once they are gone.
    host->objectUI()->hideIconsTooltip();
    EXPECT_TRUE(isSeen(find("RewardPanel")));

    offerSeeds();
    game.run(0.5);
    EXPECT_FALSE(isSeen(find("RewardPanel")));
    host->objectUI()->hideCropsTooltip();
    game.run(0.5);
    EXPECT_TRUE(isSeen(find("RewardPanel")));

    // Changes the descriptor without telling the tooltip, which has to ask for it again while the
    // game runs.
    host->icons->isFrozen = false;
    game.run(0.5);
    EXPECT_FALSE(find("RewardPanel")) << "nobody points at it";
}

}  // namespace
}  // namespace wrenholt

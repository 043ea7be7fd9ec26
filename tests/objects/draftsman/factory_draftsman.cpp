/*
 * Plays research commands against one studio loaded from inline JSON and checks what it offers,
 * starts, finishes and speeds up. The fixture's constructor defines the items, puts four stones in
 * storage and loads the studio as object 1, which the command helpers then address. Player,
 * storage, unlocks and clock are shared singletons, so the amounts expected late in a test depend
 * on its earlier steps.
 */
#include "objects/draftsman/factory_draftsman.h"

#include "core/commands/game_actions.h"
#include "core/time/game_ticker.h"
#include "display/world/world_test.h"
#include "economy/rewards/unlock_manager.h"
#include "economy/storage/storage_manager.h"
#include "tessel/base/clock.h"

namespace wrenholt {
namespace {

using testing::ElementsAre;

struct Draftsman : WorldTest {
    Draftsman() {
        // Recipes are the craft_ted drops, matched by the studio's factoryTag. "nothing" has no
        // definition and stone no such drop, so neither can be offered, though step 1 names both.
        define(R"({
            "studio": {"superClass": "factory_draftsman", "factoryTag": "ted", "productsInCraft": 1,
                "currentBuildStep": 2, "finalBuildStep": 3, "allStepsCraftItems": {
                    "1": ["far", "dial", "nothing", "stone"], "2": ["farther", "bath", "dial"], "3": ["bath", "scope"]},
                "objectStates": [{"drop": {"speed_up_by_gold": [{"items": [{"gold": {"min_quantity": -0.125}}]}]}}]},
            "dial": {"itemType": "unlock", "requiredLevel": 9, "objectStates": [{"drop": {
                "craft_ted": [{"stage_length": "1h", "items": [{"stone": {"min_quantity": -2}}]}],
                "collect_ted": [{"items": [{"dial": {}}]}]}}]},
            "bath": {"itemType": "unlock", "objectStates": [{"drop": {"craft_ted": [{}]}}]},
            "scope": {"itemType": "unlock", "objectStates": [{"drop": {"craft_ted": [{}]}}]},
            "far": {"requiredLevel": 20, "objectStates": [{"drop": {"craft_ted": [{}]}}]},
            "farther": {"requiredLevel": 25, "objectStates": [{"drop": {"craft_ted": [{}]}}]},
            "stone": {"itemType": "inventory", "pseudoItem": true},
            "gold": {"itemType": "reward"}
        })");
        player.level = 10;
        StorageManager::instance().addItemToStorage(item("stone"), 4);
        load(R"(<field><studio id="1" x="1" y="1" state="0"/></field>)");
        studio = dynamic_cast<FactoryDraftsman*>(world->objects.getById(1));
    }

    // Whether the server hears of it.
    static bool play(std::string_view command, URLVariables variables) {
        const auto action = GameActions::instance().getAction(command);
        action->urlVars = action->heard(variables);
        action->urlVars.set("itemID", 1);
        action->play();
        return !action->shouldSkipRequest();
    }
    static bool research(std::string_view name) {
        return play(Command::DRAFTSMAN_CREATE_PRODUCT, {{"craftId", item(name).id}});
    }
    static bool collect() { return play(Command::DRAFTSMAN_COLLECT_PRODUCT, {{"collectIndex", 0}}); }
    std::vector<std::string> offered() const {
        std::vector<std::string> names;
        for (const auto& recipe : studio->factoryCraftItemsData())
            names.push_back(recipe->itemMeta->itemName);
        return names;
    }

    GameUser& player = *UserManager::instance().player();
    FactoryDraftsman* studio = nullptr;
};

TEST_F(Draftsman, offersTheRecipesOfItsStepsAndAnnouncesOneMore) {
    // At level 10, steps 1 and 2 give bath (no level), dial (9) and far (20), sorted by level.
    // dial stands in both steps but appears once, and farther (25) stays hidden behind far, the
    // nearest one still out of reach.
    EXPECT_THAT(offered(), ElementsAre("bath", "dial", "far"));
    // bath is in step 3 too, but step 2 already brought it, so only scope is new.
    EXPECT_THAT(studio->factoryCraftItemsNextStep(), ElementsAre(&item("scope")));
    EXPECT_EQ(studio->getRequiredFactoryLevel("bath"), 2);
    EXPECT_FALSE(research("scope")) << "of the next step";
    EXPECT_FALSE(research("stone")) << "it has no recipe";
}

TEST_F(Draftsman, researchesOneThingAtATimeAndEachOnce) {
    ASSERT_TRUE(research("dial"));
    EXPECT_THAT(offered(), ElementsAre("bath", "far"));
    EXPECT_FALSE(research("bath"));
    EXPECT_FALSE(collect());
    tessel::Clock::instance().jump(3600);
    GameTicker::instance().doTick();
    EXPECT_TRUE(collect());
    EXPECT_TRUE(UnlockManager::instance().hasUnlock(item("dial").id));
    // dial does not come back after collecting: it is unlocked now, so a second research is
    // refused and costs no more stones.
    EXPECT_THAT(offered(), ElementsAre("bath", "far"));
    EXPECT_FALSE(research("dial"));
    EXPECT_EQ(StorageManager::instance().getItemQuantity(item("stone").id), 2);
}

TEST_F(Draftsman, isSpedUpOnlyForItsPrice) {
    ASSERT_TRUE(research("dial"));
    // An hour is 60 minutes at 0.125 gold, 7.5 together, which is rounded up: 7 is refused and
    // leaves the slot running, 8 is taken whole.
    for (const int gold : {7, 8}) {
        player.premium = gold;
        EXPECT_EQ(play(Command::SPEED_UP_BY_PREMIUM_CURRENCY, {{"itemIndex", 0}}), gold == 8);
        EXPECT_EQ(studio->isSlotFinished(), gold == 8);
    }
    EXPECT_EQ(player.premium, 0);
}

}  // namespace
}  // namespace wrenholt

/*
 * Checks when a relic can be restored, when its reward can be taken, what a server answer does to
 * the record of taken rewards, and which relics a set shows. The fixture defines a small catalogue
 * and binds the managers that the tests share. Rewards are recorded under an alias, so two relics
 * with the same alias have one reward between them.
 */
#include "core/commands/game_actions.h"
#include "display/world/world_test.h"
#include "economy/relics/relic_manager.h"
#include "economy/relics/windows/relic_window_support_item.h"
#include "economy/rewards/unlock_manager.h"
#include "economy/storage/storage_manager.h"

namespace wrenholt {
namespace {

using tessel::Json;

struct Relics : WorldTest {
    Relics() {
        // The jug costs 5 shards and level 8. It shares the alias "pots" with the twin, while
        // "plain" has no bonus at all. Neither the twin nor "plain" is marked as craftable.
        define(R"({
            "jug": {"itemType": "unlock", "allowedToCraft": true, "requiredLevel": 8, "objectStates": [{"drop": {
                "create": [{"items": [{"shard": {"min_quantity": -5}}, {"jug": {}}]}]}}]},
            "twin": {"itemType": "unlock"},
            "plain": {"itemType": "unlock"},
            "secret": {"itemType": "unlock", "allowedToCraft": true, "requiredDialog": 7},
            "shard": {"itemType": "inventory", "pseudoItem": true, "allowedToCraft": true}
        })",
               R"({"relic_bonuses": {
            "jug": {"alias": "pots", "instant_reward": [{"items": [{"shard": {"min_quantity": 2}}]}]},
            "twin": {"alias": "pots", "instant_reward": [{"items": [{"shard": {}}]}]}}})");
        // Just the jug's required level, so that shards alone decide until a test changes it.
        player.level = 8;
    }

    // Adds the unlock directly, without the recipe, so no shards are spent.
    static void restore(std::string_view name) { UnlockManager::instance().addNewUnlock(item(name).id); }
    // Whether the server hears of it.
    static bool take(URLVariables variables) {
        const auto action = GameActions::instance().getAction(Command::RELIC_TAKE_INSTANT_REWARD);
        action->urlVars = action->heard(variables);
        action->play();
        // Read after play(), because playing decides whether there is anything to send.
        return !action->shouldSkipRequest();
    }

    GameUser& player = *UserManager::instance().player();
    StorageManager& barn = StorageManager::instance();
    RelicManager& relics = RelicManager::instance();
};

TEST_F(Relics, canBeRestoredWithAllPartsAndTheLevel) {
    // One object is asked throughout, so its answers must follow the barn, the level and the
    // unlocks as they change.
    const RelicWindowIconData jug(RelicItem("jug"), {});
    barn.addItemToStorage(item("shard"), 4);
    EXPECT_TRUE(RelicItem("shard", 5).isActive());
    EXPECT_FALSE(jug.canRestore());
    barn.addItemToStorage(item("shard"), 1);
    EXPECT_TRUE(RelicItem("shard", 5).isCompleted());
    EXPECT_TRUE(jug.canRestore());
    player.level = 7;
    EXPECT_FALSE(jug.canRestore());
    player.level = 8;
    restore("jug");
    EXPECT_FALSE(jug.canRestore());
    // Once the jug is restored, its parts are no longer asked for: the 5 becomes 0.
    EXPECT_EQ(jug.parts().at(0).requiredQuantity, 0);

    // The twin has no recipe, "secret" waits for a dialog and "nothing" is not defined, so level 8
    // opens none of them.
    for (const char* name : {"twin", "secret", "nothing"})
        EXPECT_TRUE(RelicItem(name).isLocked() && !RelicItem(name).isCompleted()) << name;
}

TEST_F(Relics, giveTheirRewardOnceAndOnlyWhenRestored) {
    EXPECT_FALSE(take({{"item_name", "jug"}}));
    for (const char* name : {"jug", "twin", "plain"})
        restore(name);
    EXPECT_FALSE(take({}));
    EXPECT_FALSE(RelicItem("plain").canTakeReward()) << "it has none";
    EXPECT_TRUE(take({{"item_name", "jug"}, {"quantity", 100}}));
    EXPECT_FALSE(take({{"item_name", "jug"}}));
    EXPECT_FALSE(take({{"item_name", "twin"}})) << "it shares the jug's";
    // The jug's 2 shards, once: the quantity of 100 multiplied nothing and the twin added nothing.
    EXPECT_EQ(barn.getItemQuantity(item("shard").id), 2);
}

TEST_F(Relics, keepWhatIsTakenUntilAnAnswerListsItAnew) {
    // The rows build on each other. The first lists "pots", which counts even with the value
    // false; the next three have no "ra" and change nothing; the empty "ra" at the end replaces
    // the list.
    const std::pair<const char*, bool> answers[] = {
        {R"(<relic_manager_data value='{"ra": {"pots": false}}'/>)", true},
        {"", true},
        {"<relic_manager_data/>", true},
        {"<relic_manager_data value='{}'/>", true},
        {R"(<relic_manager_data value='{"ra": {}}'/>)", false}};
    for (const auto& [text, isTaken] : answers) {
        GameAction answer;
        answer.xml = XmlDocument::fromText(fmt::format("<answer>{}</answer>", text));
        relics.loadState(answer);
        EXPECT_EQ(relics.hasInstantReward("jug"), isTaken) << text;
    }
}

TEST_F(Relics, thatAreNotDefinedAreLeftOutOfTheirSet) {
    RelicWindowSupportItem set;
    set.loadData(Json::parse(R"({"main_relic": "jug", "additional_relics": ["nothing", "twin"]})"));
    const auto entries = set.getPanelData();
    // Three names give two entries, the main relic first.
    ASSERT_EQ(entries.size(), 2u);
    EXPECT_EQ(entries[0].itemMeta, &item("jug"));
    EXPECT_EQ(entries[1].itemMeta, &item("twin"));
}

}  // namespace
}  // namespace wrenholt

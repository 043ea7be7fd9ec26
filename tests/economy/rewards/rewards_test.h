// A player of level 3 with 100 coins, 10 diamonds and 20 energy, on a small estate, and things to give him.
#pragma once

#include <fmt/ranges.h>

#include "../../display/world/world_test.h"
#include "core/commands/game_actions.h"
#include "core/startup/game_manager.h"
#include "core/time/random_manager.h"
#include "economy/rewards/reward_manager.h"

namespace wrenholt {

// The constructor fills the shared managers in a fixed order: items, then two settings, then the
// player as a server answer tells him. After that answer() changes him from outside, while play()
// and work() run a command on him. Both drops() and text() write amounts as a name and a number,
// so what goes in and what comes out can be compared as plain text.
struct RewardsTest : WorldTest {
    using Json = tessel::Json;

    RewardsTest() {
        define(R"({
            "coins": {"itemType": "reward", "currencyForShop": true},
            "gold": {"itemType": "reward", "currencyForShop": true},
            "exp": {"itemType": "reward"}, "level": {"itemType": "reward"}, "energy": {"itemType": "reward"},
            "random_present": {}, "typeless": {}, "nameless_points": {"itemType": "reward"},
            "wheat": {"id": 100, "freeTripFrom": "all", "itemType": "inventory", "pseudoItem": true, "isProduct": true, "weight": 3,
                      "isFood": true, "isRandomGift": true},
            "cake": {"id": 101, "itemType": "inventory", "pseudoItem": true, "isFood": true,
                     "isRandomGift": true, "requiredLevel": 9},
            "shell": {"id": 102, "itemType": "inventory", "pseudoItem": true, "isRandomGift": true,
                      "canBeGotAtLocations": "3,4"},
            "box": {"id": 103, "itemType": "inventory", "pseudoItem": true, "openOnLocations": "0,3",
                    "objectStates": [{"drop": {"open": [{"items": [{"box": {"min_quantity": -1}, "wheat": {}}]}]}}]},
            "bench": {"id": 200, "freeTripFrom": "all", "itemType": "inventory"},
            "well": {"itemType": "field"},
            "statue": {"limited": 1}, "bed": {"objectTypeLimit": {"name": "beds", "count": ["1,2"]}},
            "dog": {"dependencyObjectType": 200},
            "permit": {"id": 300, "itemType": "unlock", "taskTags": ["papers"]}
        })");
        // No item above has the id 999, and the others stand in falling order, so whoever walks
        // this list meets an unknown id and an order that is not that of the definitions.
        config().allProductItems = Json::array({102, 101, 100, 999});
        config().gameSettingsData.set("energy_config", Json::parse(R"([
            {"energy_tick_interval": 300, "max_energy_sets": ["1,20", "4,30", "25,40"]}])"));
        answer(
            R"(<game_data level="3" exp="0" game_coins="100" gold="10"/><energy_data value='{"ue": 20}'/>)");
    }

    static DynamicConfig& config() { return DynamicConfig::instance(); }
    static GameUser& player() { return *UserManager::instance().player(); }
    static int64_t stock(std::string_view name) {
        return RewardManager::instance().getResourceGetter(item(name));
    }

    // SAVE_GAME only carries the answer here and is not played. An empty game_data follows the
    // content, so that element is there even when a test passes something else. One that the
    // content brings itself comes first.
    static void answer(const std::string& content) {
        const auto action = GameActions::instance().getAction(Command::SAVE_GAME);
        action->applyServerSyncXML(XmlDocument::fromText("<answer>" + content + "<game_data/></answer>"));
    }
    // A refusal fails the test but does not stop it, and the action comes back either way. A
    // command that is meant to be refused can therefore not go through here.
    static std::shared_ptr<GameAction> play(std::string_view command, URLVariables variables = {}) {
        const auto action = GameActions::instance().getAction(command);
        action->urlVars = action->heard(variables);
        EXPECT_TRUE(action->play());
        return action;
    }
    // A command that gives and takes what these drops say.
    static std::shared_ptr<GameAction> work(const std::string& drops, URLVariables variables = {},
                                            DropOptions options = {}) {
        const Json root = Json::object({{"work", Json::parse(drops)}});
        const CommandTraits factors{.takes = {Variable::number("quantity", -100, 1e9),
                                              Variable::number("coinsMult", 0, 9),
                                              Variable::number("expMult", 0, 9)}};
        // The command looks up its drops in root under its own name, hence the object around them.
        // The lambda copies root and options, because GameActions holds it and it runs later, in
        // play().
        GameActions::instance().add("work", factors, [=](GameAction& action) {
            RewardManager::instance().processActionRewards(root, "work", action, options);
        });
        return play("work", std::move(variables));
    }
    // The drops of "coins -5, wheat 2".
    static std::string drops(const std::string& amounts) {
        Json items = Json::array();
        std::istringstream words(amounts);
        std::string name;
        // Reading -5 stops at the comma, which ignore() then drops. After the last number the text
        // is at its end, so ignore() fails and the next read with it, which ends the loop. A name
        // that occurs twice gives two entries, which are not added up.
        for (double quantity; words >> name >> quantity; words.ignore())
            items.add(Json::object({{name, Json::object({{"min_quantity", quantity}})}}));
        return Json::array({Json::object({{"items", items}})}).write();
    }
    static std::string text(const std::vector<RewardItem>& rewards) {
        std::vector<std::string> amounts;
        for (const RewardItem& reward : rewards)
            amounts.push_back(fmt::format("{} {:g}", reward.meta->itemName, reward.requiredQuantity));
        // The g format writes 2.0 as 2 and leaves 1.5 as it is, but keeps six digits: 1234567
        // would become 1.23457e+06.
        return fmt::format("{}", fmt::join(amounts, ", "));
    }
};

}  // namespace wrenholt

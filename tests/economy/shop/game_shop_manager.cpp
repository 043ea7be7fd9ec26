/*
 * Checks the shop's catalogue: which entries a tab shows and in what order, what may be bought,
 * how often, and for how long. Tests define goods with sell(), read a tab as one line of names,
 * and buy through the same commands as the game. The shop's counts and times come in through
 * answer() and go out through saved(), in the same form. Time moves only when a test moves it, so
 * limits can be tried a few seconds before and after they end.
 */
#include <fmt/ranges.h>

#include "core/time/game_ticker.h"
#include "core/time/time_manager.h"
#include "economy/rewards/reward_manager.h"
#include "shop_test.h"

namespace wrenholt {
namespace {

struct CatalogueTest : ShopTest {
    // Extra entries have a star.
    static std::string tab(std::string_view department = "decor", std::string_view subDepartment = {}) {
        std::vector<std::string> names;
        for (const IShopItem* entry : shop().getShopItemsByDepartments(department, subDepartment))
            names.push_back(entry->meta().itemName + (entry->extraItem() ? "*" : ""));
        return fmt::format("{}", fmt::join(names, " "));
    }
    // The value stands between single quotes, so JSON with its double quotes fits in, but an
    // apostrophe would end it.
    static void answer(const std::string& value) {
        GameAction action;
        action.xml = XmlDocument::fromText("<answer><shop_manager_data value='" + value + "'/></answer>");
        shop().loadState(action);
    }
    static std::string saved() {
        XmlElement element("shop_manager_data");
        shop().saveState(element);
        return element.get("value");
    }
    // True only if the command was played and also has something to send. The quantity of 5 is
    // there to be ignored by limits: one call raises a pack's count by one.
    static bool buy(const char* name, std::string_view command = Command::CREATE) {
        const auto action = GameActions::instance().getAction(command);
        action->urlVars = {{"className", name}, {"x", 1}, {"y", 1}, {"quantity", 5}};
        return action->play() && !action->shouldSkipRequest();
    }
    // The tick is set off by hand after the jump, so that whatever waits for time sees the new
    // hour at once.
    static void pass(double seconds) {
        tessel::Clock::instance().jump(seconds);
        GameTicker::instance().doTick();
    }
    static int64_t now() { return TimeManager::instance().currentServerTimeInSeconds(); }
};

TEST_F(CatalogueTest, aTabShowsItsEntriesByOrderThenLevel) {
    sell(R"({"late": {"sortOrder": 2, "newItem": true, "shopSubDepartment": "nature"},
             "high": {"does": {"create": "level -9"}},
             "low": {"does": {"create": "level -2"}, "needExtraShopIcon": true},
             "old": {"sortOrder": 3, "newItem": true, "shoppableNewItemTimeEnd": "2001-01-01"},
             "hen": {"shopDepartment": "farm", "newItem": true}})");
    DynamicConfig::instance().shopDepartments.child("farm").add(item("low").id);
    // Entries without a sortOrder come before 2 and 3, and among them level 2 comes before level
    // 9. An extra entry stands right behind its plain one. Being listed under farm as well does
    // not take low out of this tab.
    EXPECT_EQ(tab(), "low low* high late old");
    EXPECT_EQ(tab("decor", "nature"), "late");
    // The common part also shows late, which has a sub-department of its own. The entry old is
    // missing, as its time as a new item ended in 2001.
    EXPECT_EQ(tab("new_items", "common"), "hen late");
    EXPECT_EQ(tab("new_items", "nature"), "late");
    EXPECT_EQ(tab("nonsense"), "");
    EXPECT_EQ(shop().getShopItemByName("coins"), nullptr);
}

TEST_F(CatalogueTest, whatIsSeenFollowsTheEstateAndTheShed) {
    sell(R"({"hen": {"limited": 2, "needHideOnLimited": true}, "rooster": {"requiredForSell": "hen:2"},
             "duck": {"hideIfItem": "hen"}, "prize": {"shoppable": false, "needExtraShopIcon": true},
             "abroad": {"availableOnLocations": "3"}, "elsewhere": {"disabledOnNetworks": "all"},
             "egg": {"showIf": "easter"}, "film": {"needShowVideoButton": true}})");
    put("hen", 0, 0);
    // With one hen of two, rooster still waits for the second, and duck stays hidden as long as
    // hen itself is on show. The second hen hides hen and so brings out both.
    EXPECT_EQ(tab(), "hen prize*");
    put("hen", 1, 0);
    ShedManager::instance().addItemToShed(item("prize"), 1);
    // One piece in the shed makes prize a plain entry, and its extra one goes.
    EXPECT_EQ(tab(), "rooster duck prize");
}

TEST_F(CatalogueTest, itemsThatHideBehindEachOtherComeToAnEnd) {
    sell(R"({"one": {"hideIfItem": "other"}, "other": {"hideIfItem": "one"}, "shy": {"hideIfItem": "shy"}})");
    // The pair hides each other and neither is seen, but an item that names itself is not hidden
    // by that. A check that followed the names without end would never return.
    EXPECT_EQ(tab(), "shy");
}

TEST_F(CatalogueTest, withoutAVideoAnItemIsSeenOnce) {
    sell(R"({"both": {"itemTypeCreating": ["shop_item", "video_shop_item"]},
             "only": {"itemTypeCreating": ["video_shop_item"]},
             "picky": {"itemTypeCreating": ["video_shop_item"], "dontShowWhenVideoDisable": true},
             "rewarded_video_item": {}})");
    EXPECT_EQ(tab(), "both only");
    EXPECT_EQ(entry("rewarded_video_item").trigger(), "shop");
}

TEST_F(CatalogueTest, aPackIsSoldSoOftenAndThenAgainLater) {
    sell(R"({"pack": {"id": 70, "pseudoItem": true, "pseudoLimited": 3, "needHideOnLimited": true,
                      "needExtraShopIcon": true, "nextBuyTimeLength": 2, "does": {"create": "coins -30"}}})");
    EXPECT_EQ(saved(), R"({"it":{"70":{}}})") << "it puts a client right that has counted one";
    // The state says 2 of 3, so one purchase reaches the limit. The id 4711 belongs to no item and
    // must do no harm.
    answer(R"({"it": {"70": {"bc": 2}, "4711": {"bc": 1}}})");
    EXPECT_TRUE(buy("pack"));
    EXPECT_EQ(tab(), "");
    EXPECT_FALSE(buy("pack"));
    EXPECT_FALSE(buy("pack", Command::CREATE_BY_VIDEO));
    // Of 100 coins only one price of 30 is gone, so the two refused purchases cost nothing.
    EXPECT_EQ(player().game_coins, 70);

    const std::string state = saved();
    EXPECT_EQ(state, fmt::format(R"({{"it":{{"70":{{"bc":3,"bt":{}}}}}}})", now() + 7200));
    // The pause is two hours, or 7200 seconds. After 7190 the state is read back in and must come
    // out unchanged, and 11 more seconds lead one past the end.
    pass(7190);
    answer(state);
    EXPECT_EQ(saved(), state);
    pass(11);
    EXPECT_EQ(tab(), "pack pack*");
    EXPECT_TRUE(buy("pack"));
}

TEST_F(CatalogueTest, onlyWhatIsPaidForIsCounted) {
    // One coin more than the player has, so the first try fails and must not use up the limit of
    // 1.
    sell(R"({"statue": {"pseudoLimited": 1, "does": {"create": "coins -101"}}})");
    EXPECT_FALSE(buy("statue"));
    EXPECT_EQ(shop().getCurrentPseudoCount(item("statue")), 0);
    player().game_coins = 500;
    EXPECT_TRUE(buy("statue"));
    EXPECT_EQ(shop().getCurrentPseudoCount(item("statue")), 1);
    for (int payments = 0; payments < 5; payments++)
        shop().processItemOnPayment(item("statue"));
    EXPECT_EQ(shop().getCurrentPseudoCount(item("statue")), 6) << "real money counts beyond the limit";
}

TEST_F(CatalogueTest, aPiggyBankGivesWhatItHasSavedWhateverItsDropSays) {
    sell(R"({"piggy": {"pseudoItem": true, "isEnergyBank": true, "bankMinValueToBuy": 500,
                       "does": {"create": "gold -1, energy 500"}},
             "plain_piggy": {"pseudoItem": true, "isEnergyBank": true, "does": {"create": "gold -1"},
                             "bankMinValueToBuy": 500}})");
    for (const char* bank : {"piggy", "plain_piggy"}) {
        // More than the 500 that the first drop names and that both banks need at least. Each must
        // give 650, whether or not its drop speaks of energy.
        entry(bank).state().storedEnergyAmount = 650;
        const int64_t energy = RewardManager::instance().getResourceGetter(item("energy"));
        EXPECT_TRUE(buy(bank));
        EXPECT_EQ(RewardManager::instance().getResourceGetter(item("energy")), energy + 650) << bank;
        EXPECT_FALSE(buy(bank)) << "it is empty";
    }
    EXPECT_EQ(player().premium, 0);
}

TEST_F(CatalogueTest, anOfferEndsWithALastChance) {
    sell(R"({"deal": {"id": 70, "isTimeOffer": true, "inActionList": true, "offerPanelType": 1}})");
    EXPECT_EQ(tab(), "");
    EXPECT_FALSE(entry("deal").canShowOfferWindowNow());

    answer(fmt::format(R"({{"it": {{"70": {{"jsa": 1, "ios": 1, "ota": {}}}}}}})", now() + 60));
    // Two seconds before the end the offer is to be shown. The later 4 seconds lead to 62, two
    // past the end, and turn it into a last chance.
    pass(58);
    EXPECT_TRUE(entry("deal").state().needShowOffer);
    const std::vector<SpecialOfferItem> offers = shop().itemsData();
    ASSERT_EQ(offers.size(), 1);
    EXPECT_EQ(offers[0].name, "GameShopManagerOfferList70");
    EXPECT_EQ(offers[0].offerPanelType, OfferPanelType::TopPanel);

    pass(4);
    EXPECT_TRUE(entry("deal").state().lastChanceToBuy);
    EXPECT_EQ(shop().itemsData().size(), 1) << "it stays in the panel until its window has told so";
    EXPECT_TRUE(entry("deal").canShowOfferWindowNow());
}

TEST_F(CatalogueTest, anEntryIsNeverOutOfDate) {
    sell(R"({"urn": {"saleSplash": 25, "does": {"create": "coins -101, level -4"}}})");
    // The urn lacks both a level and one coin, and the level is what gets reported. Once the level
    // is reached no error remains, although the coin is still missing. The same entry follows each
    // change of the player without being built again.
    EXPECT_FALSE(entry("urn").canBuy());
    EXPECT_EQ(entry("urn").getBuyInfo().resError->meta, &item("level"));
    player().level = 4;
    EXPECT_FALSE(entry("urn").getBuyInfo().resError) << "money is no obstacle";
    player().game_coins++;
    EXPECT_TRUE(entry("urn").canBuy());
    EXPECT_EQ(entry("urn").saleSplash(), "+25%");
}

}  // namespace
}  // namespace wrenholt

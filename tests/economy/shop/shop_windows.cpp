// The shop and the mini market in the running game, with entries that its content doesn't have.
#include <deque>

#include "core/startup/shortcuts.h"
#include "economy/shop/windows/game_shop_window.h"
#include "economy/shop/windows/mini_market_window.h"
#include "economy/shop/windows/shop_shelves.h"
#include "shop_test.h"
#include "support/running_game.h"
#include "tessel/font/markup.h"
#include "ui/windows/windows.h"

namespace wrenholt {
namespace {

using testing::ElementsAre;

// Items are added to a game that is already running, and the tests then read the cards, buttons
// and shelves that it makes of them.
struct ShopWindowsTest : testing::Test {
    using Json = tessel::Json;
    using Seen = std::vector<std::string>;

    ShopWindowsTest() {
        game.answersQuestions = false;
        game.start();
    }

    // On the shelf "odd" of the decor. Costs are written as {"coins": 5}.
    ItemMeta& sell(const std::string& name, const char* definition, const char* costs) {
        Json data = Json::parse(definition), items = Json::array();
        // The sign is turned here: {"coins": 5} is stored as min_quantity -5, since a cost is a
        // negative amount.
        for (const auto& [what, amount] : Json::parse(costs).members())
            items.add(Json::object({{what, Json::object({{"min_quantity", -amount.asInt()}})}}));
        const Json drop = Json::object({{"create", Json::array({Json::object({{"items", items}})})}});
        // Empty costs still give a state whose drop lists no items, which makes the item free. A
        // definition with its own objectStates, even an empty list, keeps them and has no price at
        // all.
        if (!data.has("objectStates"))
            data.set("objectStates", Json::array({Json::object({{"drop", drop}})}));
        // The id counts up with the stock, 5,000,000 for the first item and 5,000,001 for the
        // second, so it must be taken before the item is added.
        data.set("id", 5'000'000 + static_cast<int>(stock.size()));
        data.set("itemName", name);
        data.set("shoppable", true);
        data.set("shopDepartment", "decor");
        data.set("shopSubDepartment", data["shopSubDepartment"].orElse("odd"));
        ItemMeta& item = stock.emplace_back(data);
        item.description = name;
        GameShopManager::instance().addEntries(item);
        return item;
    }
    template <class Window>
    Window& opened(Windows::Name name) {
        // The window appears some time after it was asked for, so the game has to run until then.
        // The cast below throws if the window is of another class.
        game.runUntil([&] { return WindowsManager::instance().hasOpenedWindow(name); });
        game.run(1);
        return dynamic_cast<Window&>(*WindowsManager::instance().getOpenedWindowInstance(name));
    }
    GameShopIcon& cardOf(const ItemMeta& item) {
        GameShopManager::openShopWindow();
        auto& shop = opened<GameShopWindow>(Windows::GameShopWnd);
        // The shop must be moved to the item and its icons loaded before the card is fetched,
        // because the tests go on to read the card's loaded view.
        shop.accentOnItem(item);
        game.runUntil([&] { return shop.allIconsLoaded(); });
        return *shop.getIconByMetaId(item.id);
    }
    // The names of the parts that are shown, but for those that all these cards have.
    static Seen seenOn(const GameShopIcon& card) {
        Seen seen;
        // Only direct children of "Parts" are looked at, and their order in the view is the order
        // of the names. Expected lists must follow it, since vectors compare in order.
        for (const Ref<IJXObject>& part : card.loadedView()->getChild("Parts")->children())
            if (part->active() && part->name() != "ProductNameText" && part->name() != "NoPicture")
                seen.push_back(part->name());
        return seen;
    }
    static std::string textOf(const Ref<IJXObject>& view, std::string_view field) {
        return view->getChild<TesselTextFieldJXObject>(field)->text();
    }

    // A deque keeps references to its elements valid when more are added at the end, which the
    // results of sell() rely on. It is declared before game and so outlives it, as the shop's
    // entries are made from these items.
    std::deque<ItemMeta> stock;
    RunningGame game;
};

TEST_F(ShopWindowsTest, aCardShowsOneWayOrOneObstacleWhateverItShowedBefore) {
    // All the items are sold before the first card is read. "early" shows its level and no button
    // for its coin, "offer" shows the free button although it costs a coin, and "no price" shows
    // neither button nor obstacle.
    const std::pair<ItemMeta*, Seen> cases[] = {
        {&sell("cheap", "{}", R"({"coins": 150})"), {"BuyForCoinButton"}},
        {&sell("too dear", R"({"shopBanner": "best", "saleSplash": -20})", R"({"gold": 9999})"),
         {"BestIcon", "DiscountContainer", "BuyForPremiumwWithIconButton"}},
        {&sell("free", "{}", "{}"), {"GetFreeButton"}},
        {&sell("no price", R"({"objectStates": []})", "{}"), {}},
        {&sell("early", "{}", R"({"level": 9, "coins": 1})"), {"GreyLockImage", "NeedLevelOrVipContainer"}},
        {&sell("rare", R"({"limited": 2})", R"({"coins": 1})"), {"ProductCountText", "BuyForCoinButton"}},
        {&sell("full", R"({"objectTypeLimit": {"name": "full", "count": ["1,0"]}})", R"({"coins": 1})"),
         {"ProductCountLimitedText", "MaximumProductContainer"}},
        {&sell("one tree too many",
               R"({"shopSubDepartment": "trees", "shopProduct": "product_wood", "itemType": "field",
                   "objectTypeLimit": {"name": "full", "count": ["1,0"]}})",
               R"({"coins": 1})"),
         {"MaximumProductContainer"}},
        {&sell("offer", R"({"needShopOpenButton": true})", R"({"coins": 1})"), {"GetFreeButton"}},
    };
    for (const auto& [item, seen] : cases)
        EXPECT_EQ(seenOn(cardOf(*item)), seen) << item->itemName;
    // The price was stored as -150, but the button shows it without the sign.
    EXPECT_EQ(textOf(cardOf(*cases[0].first).loadedView()->getChild("BuyForCoinButton"), "TextButton"),
              "150");
}

TEST_F(ShopWindowsTest, whatCostsASurveyBeginsOne) {
    player().level = 5;
    ItemMeta& answered =
        sell("rewarded_video_item_survey", R"({"itemType": "inventory", "pseudoItem": true})", "{}");
    // sell() tells the shop about an item but not the configuration, so the item that the price
    // refers to is entered by name here. The pointer leads into stock.
    GameContext::dynamicConfig->allItemsByName.set(answered.itemName, &answered);
    const Ref<IJXObject> button =
        cardOf(sell("prize", R"({"canGetForSurvey": true})", R"({"rewarded_video_item_survey": 1})"))
            .buyButton();
    // The click is raised on the button itself, so its place on the screen doesn't matter.
    button->onMouseClick.raise(*button, 0, 0);
    opened<UIWindow>(Windows::AdmobCinemaWindow);
}

TEST_F(ShopWindowsTest, anOddItemStaysWithinItsCard) {
    // 200 wide letters without a space leave no word break at which the name could be wrapped.
    const Ref<IJXObject> wordy = cardOf(sell(std::string(200, 'W'), "{}", "{}")).loadedView();
    EXPECT_TRUE(wordy->getChild("NoPicture")->active());
    const Ref<IJXObject> name = wordy->getChild("ProductNameText");
    EXPECT_LE(name->boundsMaxSize().y, name->height());

    const Ref<IJXObject> marked = cardOf(sell("<size=300><b>Big", "{}", "{}")).loadedView();
    // The name contains tags for size and bold type. Whatever the card makes of them, no part of
    // the text it holds may still carry either.
    for (const tessel::MarkedPart& part : tessel::readMarkup(textOf(marked, "ProductNameText")))
        EXPECT_FALSE(part.size || part.bold);
}

TEST_F(ShopWindowsTest, aShelfBeginsWithWhatHeCanHave) {
    // The items are sold in exactly the reverse of the expected order, so a shelf that kept the
    // order of sale would fail. The high sortOrder of "free" and "box" doesn't push them back
    // either.
    sell("late", "{}", R"({"level": 3})");
    sell("needs goods", "{}", R"({"product_brick": 99})");
    sell("diamonds", "{}", R"({"gold": 1})");
    sell("coins", "{}", R"({"coins": 1})");
    sell("box", R"({"isLootbox": true, "sortOrder": 9})", R"({"gold": 1})");
    sell("free", R"({"sortOrder": 99})", "{}");
    Seen names;
    for (const IShopItem* entry : shelfOf("decor", "odd"))
        names.push_back(entry->name());
    EXPECT_THAT(names, ElementsAre("free", "box", "coins", "diamonds", "needs goods", "late"));
}

TEST_F(ShopWindowsTest, aShelfHasATabOnceAnythingOnItIsSeen) {
    // Its time ended in 2001, so the shelf has an entry but nothing to see. The lasting item added
    // next is what brings the tab.
    sell("over", R"({"shoppableTimeEnd": "2001-01-01 00:00:00"})", "{}");
    EXPECT_THAT(subDepartmentsOf("decor"), testing::Not(testing::Contains("odd")));
    sell("lasting", "{}", "{}");
    EXPECT_THAT(subDepartmentsOf("decor"), testing::Contains("odd"));
}

}  // namespace
}  // namespace wrenholt

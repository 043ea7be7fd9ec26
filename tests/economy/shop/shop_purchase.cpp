// What the player is told and asked when he buys, and what is sent.
#include "core/commands/game_action_processor.h"
#include "core/startup/window_event_args.h"
#include "economy/shop/enough_resource_info_helper.h"
#include "shop_test.h"
#include "support/interface_test.h"
#include "ui/windows/message_window.h"
#include "ui/windows/window_provider.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Both ends of a purchase are caught here: commands land in a Queue that writes them down, and the
// arguments of an opened window land in opened. The tests press buttons by calling the actions in
// the window's descriptor.
struct PurchaseTest : InterfaceTest, TestShop {
    struct Queue : ActionsQueue {
        // An action isn't handed on to the base class; it becomes a line of name, quantity and
        // class name, such as "create 1 box".
        void addAction(std::shared_ptr<GameAction> action) override {
            sent.push_back(fmt::format("{} {} {}", action->name(), action->urlVars["quantity"],
                                       action->urlVars["className"]));
        }
        std::vector<std::string> sent;
    };

    PurchaseTest() {
        UserManager::instance().setupSocialUserPlayer(GameUser::get("1"));
        // The processor takes ownership of the queue, so sent() has to fetch it back from there.
        // Its static_cast holds because a Queue is put in here.
        GameActionProcessor::instance().initCommandsQueue(std::make_unique<Queue>());
        GameActionProcessor::actionsQueue().enable = true;
        WindowsManager::instance();
        // Each window overwrites the one before, so message() and opened tell of the latest
        // window. A test that needs an earlier one must keep a copy.
        GameContext::eventManager->OnOpenWindow.add(this,
                                                    [this](const WindowEventArgs& args) { opened = args; });
        // These texts are their own keys, so a test can tell by the key which message was shown.
        for (const char* key : {"no_resources", "limited_text_default", "limited_text_purchases"})
            say({{key, key}});
        // The placeholders stay in these short texts, so that a test also sees which values were
        // filled in.
        say({{"not_enough_gold", "{0} diamonds"},
             {"not_enough_coins", "{0} coins"},
             {"need_dependency_object", "needs {0}"},
             {"msgNeedCompleteTask", "task {0}"},
             {"msgAreYouSureBuy", "buy {0}{1}?"},
             {"shopItemUnlockAskText", "{0}, then {1}?"}});
    }

    MessageWindowDescriptor message() const {
        return opened.parameters.get<MessageWindowDescriptor>("wndDescriptor");
    }
    static const std::vector<std::string>& sent() {
        return static_cast<Queue&>(GameActionProcessor::actionsQueue()).sent;
    }

    WindowEventArgs opened;
};

TEST_F(PurchaseTest, whoeverCannotBuyIsToldWhy) {
    // Each entry has its own obstacle for a player with 100 coins and 10 diamonds: 101 coins is
    // one too many, and so is 11 diamonds.
    sell(R"({"plank": {"id": 50, "itemType": "inventory", "pseudoItem": true},
             "dear": {"does": {"create": "coins -101"}}, "both": {"does": {"create": "coins -101, gold -11"}},
             "dog": {"dependencyObjectType": 50},
             "rare": {"objectTypeLimit": {"name": "rare", "count": ["1,0"]}},
             "sold": {"pseudoLimited": 1}, "prize": {"showIfTask": 4711}})");
    // The one purchase that pseudoLimited allows is used up here, so the attempt below meets the
    // limit.
    entry("sold").state().applyNewPseudoBuy(1);
    // The messages name the whole price, not the shortage: 101 coins, although one is lacking.
    // When coins and diamonds are both short, the diamonds are named. No task name is filled in
    // for 4711, which leaves "task " with nothing after it.
    const std::pair<const char*, const char*> cases[] = {{"dear", "101 coins"},
                                                         {"both", "11 diamonds"},
                                                         {"dog", "needs plank"},
                                                         {"rare", "limited_text_default"},
                                                         {"sold", "limited_text_purchases"},
                                                         {"prize", "task "}};
    for (const auto& [name, text] : cases) {
        EXPECT_FALSE(entry(name).buy()) << name;
        EXPECT_EQ(message().descriptionText, text);
    }
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(PurchaseTest, whatIsMissingLeadsToTheShopAndTheMiniMarket) {
    sell(
        R"({"cake": {"shopDepartment": "other", "shopSubDepartment": "energy", "availableOnLocations": "all"},
             "hard": {"does": {"create": "energy -5"}}})");

    // With 100 coins this opens a message, and its first button leads to the shop's "coins" shelf.
    GameShopUtils::isEnoughCoins(101, ShowMessage::yes);
    message().button1Action();
    EXPECT_EQ(opened.windowName, Windows::GameShopWnd);
    EXPECT_EQ(opened.parameters.get("sub_department"), "coins");

    // Here no message comes between: the missing energy opens the mini market at once, and it
    // offers the cake, which is sold in the sub-department "energy".
    entry("hard").buy();
    EXPECT_EQ(opened.windowName, Windows::MiniMarketWnd);
    const auto offers = opened.parameters.get<EnoughResourceInfoHelperDescriptor>("windowData");
    EXPECT_EQ(offers.type, EnoughResourceInfoHelperType::TYPE_POWER);
    // An ASSERT, because the next line reads the first element.
    ASSERT_EQ(offers.resources.size(), 1);
    EXPECT_EQ(offers.resources[0].meta->itemName, "cake");
}

TEST_F(PurchaseTest, diamondsAreSpentAfterAQuestionAndOnlyIfTheyAreStillThere) {
    sell(R"({"box": {"pseudoItem": true, "does": {"create": "coins -5"}}, "bench": {},
             "chest": {"pseudoItem": true, "does": {"create": "gold -5"}}})");
    // The bench has no pseudoItem, so this way of buying refuses it.
    EXPECT_FALSE(GameShopUtils::buyPseudoItem(entry("bench").meta()));
    entry("box").buy();
    entry("chest").buy();
    // Coins are spent without a question, while the chest for diamonds waits for an answer and
    // isn't sent yet.
    EXPECT_THAT(sent(), ElementsAre("create 1 box"));
    // The question is copied, because the refusal at the end replaces the latest window.
    const MessageWindowDescriptor question = message();
    EXPECT_EQ(question.descriptionText, "buy chest?");
    question.button1Action();
    // The same button is pressed again with 4 diamonds for a price of 5. The balance is checked at
    // the press, so no second chest is sent and a new message names the price.
    player().premium = 4;
    question.button1Action();
    EXPECT_THAT(sent(), ElementsAre("create 1 box", "create 1 chest"));
    EXPECT_EQ(message().descriptionText, "5 diamonds");
}

TEST_F(PurchaseTest, aLockedItemOffersItsUnlock) {
    // The urn asks for level 9 of a player at level 3, but names the permit as its unlocker. The
    // permit costs 7 diamonds.
    sell(R"({"permit": {"pseudoItem": true, "itemType": "unlock", "does": {"create": "gold -7, permit 1"}},
             "urn": {"does": {"create": "level -9 permit, coins -500"}},
             "lost": {"does": {"create": "level -9 nothing"}}})");
    EXPECT_TRUE(entry("urn").canBuy());
    // canBuy() says yes, yet buy() returns false, because it first asks about the unlock. The
    // question names both prices, although 500 coins are more than he has.
    EXPECT_FALSE(entry("urn").buy());
    EXPECT_EQ(message().descriptionText, "7 gold, then 500 coins?");
    message().button1Action();
    // The answer buys the permit alone; the urn isn't sent along with it.
    EXPECT_THAT(sent(), ElementsAre("create 1 permit"));

    // One diamond short of the permit's price, he gets the refusal in place of the question.
    player().premium = 6;
    entry("urn").buy();
    EXPECT_EQ(message().descriptionText, "7 diamonds");
    // No item is called "nothing", so there is no unlock to offer and the mini market opens.
    entry("lost").buy();
    EXPECT_EQ(opened.windowName, Windows::MiniMarketWnd);
}

TEST_F(PurchaseTest, anOfferShowsItsWindow) {
    sell(R"({"deal": {"needShopOpenButton": true, "pseudoItem": true,
                      "offerWindowName": "OfferWithDecorActionWindow"}})");
    EXPECT_TRUE(entry("deal").buy());
    EXPECT_EQ(opened.windowName, Windows::OfferActionWindowBase);
    // The fallback is Products, so a missing windowType would fail here and not pass as Decor.
    EXPECT_EQ(opened.parameters.get("windowType", OfferWindowType::Products), OfferWindowType::Decor);
    // The window hands over the shop entry. Buying it with ProcessActionWindow::no sends the
    // command, where the plain buy() above opened the window.
    opened.parameters.get<ShopItem*>("shopItem")->buy(ProcessActionWindow::no);
    EXPECT_THAT(sent(), ElementsAre("create 1 deal"));
}

}  // namespace
}  // namespace wrenholt

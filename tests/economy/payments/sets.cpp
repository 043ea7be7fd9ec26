// Which sets the player is offered, and when their windows open by themselves.
#include "economy/payments/payer_manager.h"
#include "economy/payments/promotions.h"
#include "paying_game.h"

namespace wrenholt {
namespace {

struct Sets : PayingGame {
    // Gives one member of the offers object without outer braces, so that several can be joined
    // with commas. "st" is an absolute time: the default ends an hour from now, and -5 makes a set
    // whose time is already past.
    static std::string set(const char* name, int seconds = 3600) {
        return fmt::format(R"("{}": {{"si": "10,5", "sc": "cost1", "sg": "today_set", "st": {}}})", name,
                           now() + seconds);
    }
    // The offers that open by themselves, one after the other.
    std::string opened() {
        std::string names;
        // The first, longer run gives a window time to appear. If none is open or opening after
        // it, the result is an empty string. The short run after each close lets the next offer
        // follow.
        for (game.run(3); !windows().openedOrOpeningWindowNames().empty(); game.run(0.1)) {
            waitFor(Windows::OfferActionWindowBase);
            EXPECT_EQ(windows().openedWindows().size(), 1);
            UIWindow* window = windows().activeWindow();
            names += window->parameters().get<IShopItem*>("shopItem")->name();
            tap(Windows::OfferActionWindowBase, "CloseButton");
            game.runUntil([&] { return !window->isClosing(); });
        }
        return names;
    }
};

TEST_F(Sets, areOfferedOnlyIfTheyCanBeSoldToThisPlayerNow) {
    // Each row holds the fields that differ from one sellable entry, so "{}" is that entry
    // unchanged.
    const std::pair<const char*, bool> cases[] = {
        {"{}", true},
        {R"({"sc": "no_such_cost"})", false},
        {R"({"si": "10,5,987654,1"})", false},
        {R"({"si": "10,5,11"})", false},
        {R"({"si": ""})", false},
        {R"({"sg": "default"})", false},
        {R"({"st": 1})", false},
        {R"({"spl": 2, "ibqa": 1})", true},
        {R"({"spl": 2, "ibqa": 2})", false},
        {R"({"psoal": "7"})", false},
        {R"({"pset": {"not_a_payer": true}})", true},
        {R"({"pset": {"not_a_payer": false, "active_payer": true}})", false},
    };
    for (const auto& [differences, isOffered] : cases) {
        tessel::Json data = tessel::Json::parse(R"({"si": "10,5,11,1", "sc": "cost1", "sg": "today_set"})");
        for (const auto& [key, value] : tessel::Json::parse(differences).members())
            data.set(key, value);
        offerSets(R"("a": )" + data.write());
        // The flag is compared as a number: one item if the set is offered, none if not.
        EXPECT_EQ(payments().itemsData().size(), isOffered) << differences;
    }
}

TEST_F(Sets, thatAStateDropsLeaveNoDeadlineBehind) {
    offerSets(set("action_discount_2", 10) + "," + set("shooting_range_x3", 10));
    EXPECT_EQ(payments().paymentSetPromotionItems().size(), 2);
    offerSets(set("action_discount_1.5", 100));
    // 20 seconds pass the first state's deadlines of 10 but not the new one of 100. A deadline
    // kept from the dropped sets would show here.
    tessel::Clock::instance().jump(20);
    game.run(0.1);
    EXPECT_EQ(payments().discountMultiplierByAction(), 1.5);
    tessel::Clock::instance().jump(100);
    game.run(0.1);
    EXPECT_EQ(payments().discountAction(), nullptr);
}

TEST_F(Sets, openWhenTheyAreNewAndAsALastChance) {
    // Built once, so that both states carry the same end times.
    const std::string sets = set("a") + "," + set("b", 500) + "," + set("c", -5);
    offerSets(sets);
    EXPECT_EQ(opened(), "ab");
    offerSets(sets);
    GameContext::eventManager->onGameWakeUp.raise(60'000);
    EXPECT_EQ(opened(), "") << "he has closed them";

    game.run(10);  // the start is over
    // 600 seconds pass the end of "b" at 500 but not that of "a" at 3600, so "b" opens once more
    // and one item remains.
    tessel::Clock::instance().jump(600);
    EXPECT_EQ(opened(), "b");
    EXPECT_EQ(payments().itemsData().size(), 1);
    EXPECT_EQ(GameActionProcessor::instance().actionInSync(), nullptr) << "nobody asks the server";
}

TEST_F(Sets, openOneAtMostWhileTheGameLoads) {
    const tessel::Trackable here;
    Game::instance().reloadGame();
    // Added after the reload begins and before the estate is awaited, so the sets arrive during
    // loading.
    GameContext::eventManager->onPayerSettingsLoaded.add(&here,
                                                         [&] { offerSets(set("a") + "," + set("b")); });
    game.waitForEstate();
    waitFor(Windows::OfferActionWindowBase);
    game.runUntil([] { return !isOpen(Windows::LoaderWindow); });
    // Outside loading two new sets open in turn; here "b" must not follow "a".
    EXPECT_EQ(opened(), "a");
}

TEST_F(Sets, findThePayersWhoArePricedAndDatedByTheirPayments) {
    PayerManager& payer = PayerManager::instance();
    payer.updatePays(199);
    // A smaller payment later on lowers neither the group nor the maximum.
    payer.updatePays(99);
    EXPECT_EQ(payer.payerData().payGroup, "199_499");
    EXPECT_EQ(payer.payerData().maxPayCost, 199);
    payer.updatePays(1999);
    EXPECT_EQ(payer.payerData().payGroup, "1999_1999");
    // Exactly seven days still count as active; one second more moves the payer to the next group.
    tessel::Clock::instance().jump(7 * 86400);
    EXPECT_TRUE(payer.isActivePayer());
    tessel::Clock::instance().jump(1);
    EXPECT_TRUE(payer.isPayer1to2WeekAgo() && !payer.isActivePayer());

    payer.addPremiumHashValue(10, "", "", 99, 181);
    payer.addPremiumHashValue(5, "", "", 0, -1);
    // Of 8 taken, 5 use up one entry, and the other remains with 3 spent.
    payer.removePremiumHashValue(-8, "", "");
    ASSERT_EQ(payer.payerData().premiumHashValue.size(), 1);
    EXPECT_EQ(payer.payerData().premiumHashValue[0].spendGold, 3);
}

}  // namespace
}  // namespace wrenholt

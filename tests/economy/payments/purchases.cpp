// The road from the tap to the reward, with all that may happen on it.
#include <csignal>

#include "economy/offers/offer_show_manager.h"
#include "economy/payments/payer_manager.h"
#include "economy/payments/payments_rewards_storage_manager.h"
#include "economy/rewards/windows/reward_window.h"
#include "economy/shop/game_shop_manager.h"
#include "guidance/cheats/cheat_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "paying_game.h"
#include "quests/locations/location_manager.h"
#include "quests/tasks/task_manager.h"
#include "server/servers.h"

namespace wrenholt {
namespace {

struct Purchases : PayingGame {
    static bool buy(const char* item) {
        return GameShopManager::instance().getShopItemByName(item)->buy(ProcessActionWindow::no);
    }
    static bool waits(const char* name) {
        return PaymentsRewardsStorageManager::instance().isInProcessOfBuy(name);
    }
    void cheat(const char* command, const CheatManager::Arguments& arguments) {
        CheatManager::instance().performCustomCommand(command, arguments);
        game.settle();
    }
    void callThePedlars(const char* level) {
        // This call is a switch: a second one turns the offers on again, which a test that wants
        // to see them has to do itself.
        CheatManager::instance().activateHideOfferMode();
        cheat("setUserLevel", {level});
        // The task begins some time after the level is set, and can be completed only once it is
        // active.
        game.runUntil([] { return TaskManager::instance().isTaskActive(340); });
        cheat("completeTask", {"340"});
        game.save();
    }
    // What the server says when it is asked for the set, whatever the client thinks.
    bool serverSells(const char* set, int quantity = 1) {
        send(Command::PAYMENTS_BUY_INVOKE, {{"set_name", set}, {"pay_quantity", quantity}});
        // A message window is awaited whether the server agrees or not, and closing it leaves the
        // purchase unpaid. So asking doesn't use up the set.
        const bool sells = payments().payInvokeInstance();
        close(Windows::MessageWindow);
        return sells;
    }
    void restart() {
        game.end();
        game.start();
    }
};

TEST_F(Purchases, areGrantedOnceWhereverTheClientIsKilled) {
    // The order matters: each round goes through all steps up to its last one, as the comparisons
    // below show.
    enum Step { tapped, asked, paidUnheard, paid, shown, taken, saved };
    for (const Step last : {tapped, asked, paidUnheard, paid, shown, taken, saved}) {
        SCOPED_TRACE(last);
        const int64_t before = player().premium;
        ASSERT_TRUE(buy("diamonds_pinch"));
        if (last >= asked) waitFor(Windows::MessageWindow);
        // With the queue stopped the payment is made, but the client can't tell the server of it
        // before it is killed.
        if (last == paidUnheard) GameActionProcessor::actionsQueue().enable = false;
        if (last >= paidUnheard) pay();
        if (last >= shown) waitFor(Windows::VisitFriendBonusWindow);
        if (last >= taken) take();
        if (last >= saved) game.save();
        game.kill();

        game.start();
        game.save();
        // The reward waits from the payment until the save. Having closed its window isn't enough,
        // so after a kill at taken it is shown again, yet it is granted once.
        ASSERT_EQ(waits("diamonds_pinch"), last >= paidUnheard && last < saved);
        if (waits("diamonds_pinch")) take();
        EXPECT_EQ(player().premium, before + (last >= paidUnheard ? 20 : 0));
        // The fifth pack would make him a VIP, which pays diamonds too.
        cheat("setVipLevel", {"0"});
    }
    restart();
    EXPECT_FALSE(waits("diamonds_pinch"));
    // Five of the seven rounds were paid: all but tapped and asked.
    EXPECT_EQ(PayerManager::instance().payerData().totalPaysCount, 5);
}

TEST_F(Purchases, areGrantedOnceThoughTheServerIsKilledAtEachStep) {
    const int64_t before = player().premium;
    const auto killServer = [&] {
        // After a kill this waits until a server is up again on the same data, so each call
        // strikes a new one.
        game.runUntil([&] { return !serversOf(game.data()).empty(); });
        kill(serversOf(game.data())[0], SIGKILL);
    };
    buy("diamonds_pinch");
    killServer();
    waitFor(Windows::MessageWindow);
    killServer();
    pay();
    waitFor(Windows::VisitFriendBonusWindow);
    killServer();
    take();
    game.save();
    killServer();
    // Loads the player again, so the amount below is not just what the client remembered.
    Game::instance().reloadGame();
    game.waitForEstate();
    EXPECT_FALSE(waits("diamonds_pinch"));
    EXPECT_EQ(player().premium, before + 20);
}

TEST_F(Purchases, thatAreCancelledOrReplayedGrantNothingAndUseUpNothing) {
    const int64_t before = player().premium;
    // A real purchase comes first, so that there is a true receipt to replay.
    buy("diamonds_pinch");
    pay();
    take();
    const std::string receipt = payments().lastPurchaseUniqueId();

    cheat("startOffer", {"garden_offer"});
    close(Windows::OfferActionWindowBase);
    ASSERT_TRUE(buy("garden_offer"));
    EXPECT_FALSE(buy("diamonds_chest")) << "one at a time";
    cancel();
    // The receipt was used already, and the empty one belongs to no purchase. Neither may pay for
    // the garden offer that has just been cancelled.
    for (const std::string& replayed : {receipt, std::string()})
        send(Command::REFRESH_GAME_BALANCE, {{"signed_request", replayed}, {"test_payment", "true"}});
    send(Command::USE_PAYMENT, {{"paymentID", receipt}});
    restart();
    EXPECT_FALSE(waits("garden_offer") || waits("diamonds_pinch"));
    EXPECT_EQ(player().premium, before + 20);

    // The cancelled offer can still be bought, this time for good. With the first purchase that
    // makes 20 + 65 = 85 diamonds.
    ASSERT_TRUE(buy("garden_offer"));
    pay();
    waitFor(Windows::VisitFriendBonusWindow);
    EXPECT_FALSE(buy("garden_offer")) << "while it waits";
    take();
    EXPECT_EQ(player().premium, before + 20 + 65);
    EXPECT_FALSE(GameShopManager::instance().getShopItemByName("garden_offer")->canViewInShopNow());
}

TEST_F(Purchases, ofSetsAreForTheServerToAllowAndItRenewsThem) {
    callThePedlars("5");
    EXPECT_FALSE(serverSells("builders_set")) << "it isn't its turn";
    EXPECT_FALSE(serverSells("early_bird_set", 2)) << "beyond the limit";
    EXPECT_FALSE(serverSells("early_bird_set", -1));
    // Bought through the client this time, and paid.
    ASSERT_TRUE(payments().findSet("early_bird_set")->buy(ProcessActionWindow::no));
    pay();
    waitFor(Windows::VisitFriendBonusWindow);
    EXPECT_FALSE(serverSells("early_bird_set")) << "it is paid already";
    take();
    EXPECT_FALSE(serverSells("early_bird_set")) << "it is sold out";

    // Its turn again, after some ten years
    game.restartAfter(456 * 8 * int64_t{86400});
    ASSERT_TRUE(payments().findSet("early_bird_set"));
    // One minute after its end the set is still sold, and an hour later no longer.
    tessel::Clock::instance().jump(payments().findSet("early_bird_set")->finishStatusOfferTime() + 60);
    EXPECT_TRUE(serverSells("early_bird_set")) << "as a last chance";
    tessel::Clock::instance().jump(3600);
    EXPECT_FALSE(serverSells("early_bird_set"));
}

TEST_F(Purchases, ofGoodsForHomeAreRefusedElsewhere) {
    callThePedlars("6");
    // Asked at home first, so that the refusal below can be due to nothing but the place.
    EXPECT_TRUE(serverSells("early_bird_set"));
    LocationManager::instance().viewPlayerLocation(GameLocations::instance().getLocationById(1));
    game.runUntil(
        [] { return !LocationManager::instance().inHomeLocation() && Game::instance().hasEstate(); });
    EXPECT_FALSE(serverSells("early_bird_set"));
    // Diamonds aren't goods for home and can be bought anywhere.
    send(Command::PAYMENTS_ADD_SET_BY_ITEM_AND_INVOKE, {{"item_name", "diamonds_pinch"}});
    EXPECT_TRUE(payments().payInvokeInstance());
}

TEST_F(Purchases, areUrgedOnceAtAStartAndNeverInTheTutorial) {
    callThePedlars("7");
    cheat("startOffer", {"garden_offer"});
    CheatManager::instance().activateHideOfferMode();  // off again
    game.save();
    restart();
    close(Windows::OfferActionWindowBase);
    // Gives a second offer the time to open after the first is closed; none may come.
    game.run(1);
    EXPECT_THAT(windows().openedOrOpeningWindowNames(), testing::IsEmpty());
    // There were at least two things to offer, so the single window isn't for lack of them.
    EXPECT_GE(payments().itemsData().size() + GameShopManager::instance().itemsData().size(), 2);

    TutorManager::switchTutorials(TutorManager::Tutorials::on);
    restart();
    // The switch is static and would last beyond this test, so it is turned back as soon as the
    // game has started with the tutorial.
    TutorManager::switchTutorials(TutorManager::Tutorials::off);
    ASSERT_TRUE(TutorManager::instance().tutorIsActive());
    OfferShowManager& urging = OfferShowManager::instance();
    // Asked for directly, the offers must still be refused while the tutorial is active.
    EXPECT_FALSE(urging.showOffer(*payments().findSet("early_bird_set")));
    EXPECT_FALSE(urging.showOffer(*GameShopManager::instance().getShopItemByName("garden_offer")));
    EXPECT_FALSE(isOpen(Windows::OfferActionWindowBase));
}

TEST_F(Purchases, duringASaleShowWhatIsGranted) {
    callThePedlars("7");
    const int64_t before = player().premium;
    ASSERT_TRUE(payments().canDiscountPaySet("diamonds_purse"));
    buy("diamonds_purse");
    waitFor(Windows::MessageWindow);
    // The sale ends while the store's question is open. What counts is the moment of buying, so
    // the 56 of gold are both shown and granted.
    tessel::Clock::instance().jump(payments().getTimeToFinishSale() + 5);
    pay();
    game.runUntil([] { return waits("diamonds_purse"); });
    // The avatar may have something to say before the reward, and his message is closed whenever
    // it comes.
    game.runUntil([] {
        if (isOpen(Windows::AvatarMessageWindow)) windows().closeAllOfType(Windows::AvatarMessageWindow);
        return isOpen(Windows::VisitFriendBonusWindow);
    });
    const UIWindow& window = *windows().getOpenedWindowInstance(Windows::VisitFriendBonusWindow);
    EXPECT_EQ(window.parameters().get<RewardWindowDescriptor>("wndDescriptor").rewards,
              (ItemCounts{{"gold", 56}, {"vip_exp", 40}}));
    take();
    EXPECT_EQ(player().premium, before + 56);
    // The value -1 means that no sale is on.
    EXPECT_EQ(payments().getTimeToFinishSale(), -1);
}

TEST_F(Purchases, ofATicketStartItsTask) {
    cheat("startOffer", {"garden_party_offer"});
    tap(Windows::OfferPayQuestActionWindow, "PremiumButton");
    pay();
    take();
    // The task has to be there after a new start too, and not just in the running client.
    restart();
    EXPECT_TRUE(TaskManager::instance().isTaskActive(341));
}

// The window has shown him winter's prize, so that is what he gets.
TEST_F(Purchases, bringWhatTheSeasonHadWhenThePlayerCame) {
    game.end();
    // Ten minutes before the end of winter, in a leap year. The fixture has already started a
    // game, so it is ended first and started again at this time.
    game.startTime = tessel::readDate("2028-02-29 23:50Z")->time();
    game.start();
    cheat("startOffer", {"garden_party_offer"});
    waitFor(Windows::OfferPayQuestActionWindow);
    // The 1200 seconds lead from 23:50 to 00:10 on the first of March, with the window already
    // open.
    tessel::Clock::instance().jump(1200);
    tap(Windows::OfferPayQuestActionWindow, "PremiumButton");
    pay();
    take();
    restart();
    // Task 342 belongs to winter's prize, and 341 is the one that the same offer starts in the
    // test above.
    EXPECT_TRUE(TaskManager::instance().isTaskActive(342));
    EXPECT_FALSE(TaskManager::instance().isTaskActive(341));
}

}  // namespace
}  // namespace wrenholt

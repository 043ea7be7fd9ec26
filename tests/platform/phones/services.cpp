// What a phone's game does around its purchases: stores and networks out of reach, pauses, the plugin,
// reports.
#include "core/config/dynamic_config.h"
#include "phone_game.h"
#include "platform/adverts/ad_providers.h"
#include "platform/analytics/analytics.h"
#include "platform/phones/android_utils.h"
#include "platform/phones/gp_social_wrapper.h"
#include "platform/portals/page.h"
#include "platform/portals/stand_in/stand_in_page.h"
#include "platform/stores/tessel_iap_store_listener.h"
#include "tessel/platform/folders.h"
#include "tessel/storage/preferences.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

struct PhoneServices : PhoneGame {
    // The one planned failure is used up by the connection made at the start, so a later one
    // succeeds.
    void startWithStoreOutOfReach(const char* store) {
        game->settings.set("mobilePaymentSystem", store);
        game->settings.child("standIns").set("store", Json::parse(R"({"connect": ["fail"]})"));
        start();
    }
};

struct UnreachableStores : PhoneServices, testing::WithParamInterface<const char*> {};

TEST_P(UnreachableStores, tellThePlayerAndSellLater) {
    startWithStoreOutOfReach(GetParam());
    const int64_t before = player().premium;
    // The first try is refused and told to the player. buy() below waits in order() until the
    // store is ready, and then sells as usual.
    EXPECT_FALSE(
        GameShopManager::instance().getShopItemByName("diamonds_pinch")->buy(ProcessActionWindow::no));
    game->runUntil([] { return windows().hasOpenedWindow(Windows::MessageWindow); });
    buy();
    takeGoods();
    EXPECT_EQ(player().premium, before + pack);
}

INSTANTIATE_TEST_SUITE_P(, UnreachableStores, testing::Values("huawei", "mobage", "cafebazaar"),
                         [](const auto& row) { return row.param; });

TEST_F(PhoneServices, huaweiIsAskedForTwentyProductsAtATimeAndABatchMayFail) {
    startWithStoreOutOfReach("huawei");
    Json& costs = GameContext::dynamicConfig->gameSettingsData.child("payments_settings").child("many_costs");
    // Fills the table up to 41 prices however few it had, so that the products make batches of 20,
    // 20 and 1. The counter starts at the size, so the last one added is more40.
    for (size_t i = costs.size(); i < 41; i++)
        costs.set(fmt::format("more{}", i),
                  Json::object({{"_HW_", 500}, {"_HW_SERVICE", std::to_string(i)}}));
    // Has to be planned before the store is reached again, as the products are asked for then. The
    // batches take one answer each.
    plan("store", "products", {"fail", "twice", "garbage"});
    game->runUntil(readyStore);

    std::vector<ptrdiff_t> sizes;
    for (const std::string& request : calls("store", "products"))
        sizes.push_back(std::ranges::count(request, '|') + 1);
    EXPECT_THAT(sizes, ElementsAre(20, 20, 1));
    // more39 closes the second batch, whose doubled answer is good. more40 is alone in the third,
    // which gets garbage and so leaves it without a price.
    EXPECT_EQ(api().payments()->getExchangedCurrency("more39", 1), 5);
    EXPECT_EQ(api().payments()->getExchangedCurrency("more40", 1), 0) << "a price that can't be read";
}

TEST_F(PhoneServices, aRefusedReceiptIsToldAndFinishedAndIsNoRevenue) {
    start();
    const int64_t before = player().premium;
    buy();
    takeGoods();
    const std::string token = PaymentsSetManager::instance().lastPurchaseUniqueId();
    game->end();

    // Another device is another player, so the receipt kept above belongs to a farm that is not
    // his and the server refuses it.
    game->device = "another";
    // The late connection leaves time to put the old receipt into the store before it hands over
    // what it has.
    game->settings.child("standIns").set("store", Json::parse(R"({"connect": ["late"]})"));
    start();
    tessel::Preferences::instance().set("stand_in_store", Json::object({{token, ""}}).write());
    game->runUntil([] { return windows().hasOpenedWindow(Windows::MessageWindow); });
    game->save();
    EXPECT_EQ(player().premium, before);
    // A refused purchase is finished too, or the store would hand it over again at the next start.
    EXPECT_EQ(tessel::Preferences::instance().get("stand_in_store"), "{}");
    EXPECT_THAT(calls("tenjin", "transaction"), SizeIs(0));
    EXPECT_TRUE(readyStore());
}

TEST_F(PhoneServices, whatTheStoreHandsOverTwiceIsTakenOnce) {
    start();
    const std::string service = PaymentsSetManager::instance().getServiceValueByName("cost2");
    const std::string sale = "stand-in:" + service;
    // Two sales of the same product, told apart by their endings :1 and :2.
    tessel::Preferences::instance().set("stand_in_store",
                                        Json::object({{sale + ":1", ""}, {sale + ":2", ""}}).write());
    std::vector<std::string> receipts;
    TesselIapStoreListener listener(PaymentPlatform::_AN_, [&](const IapProduct& product) {
        receipts.push_back(product.receipt);
        // Pending leaves both sales open in the store, so the repeated connection can hand them
        // over again.
        return PurchaseService::Processing::Pending;
    });
    plan("store", "connect", {"twice"});
    listener.Initialize({{"cost2", service}});
    game->run(0.5);
    // Four hand-overs must give two receipts: one would mean that sales were merged by product,
    // and four that the repeats were taken.
    EXPECT_THAT(receipts, SizeIs(2));
}

TEST_F(PhoneServices, aPauseForTheStoreKeepsTheGameAndItsPurchase) {
    start();
    const int64_t before = player().premium;
    // The purchase is still under way when the pause begins, so coming back must neither reload
    // the game nor lose it.
    plan("store", "purchase", {"late"});
    buy();
    game->loader().pause(true);
    game->run(0.1);
    game->loader().pause(false);
    takeGoods();
    EXPECT_FALSE(hasLogged("Restarting the game"));
    EXPECT_EQ(player().premium, before + pack);
    EXPECT_THAT(calls("video", "pause"), ElementsAre("True", "False"));
    // tenjin connects at the start and once more after the pause, but the sale is reported once.
    EXPECT_THAT(calls("tenjin", "connect"), SizeIs(2));
    EXPECT_THAT(calls("tenjin", "transaction"), SizeIs(1));
}

TEST_F(PhoneServices, theSettingsTieTheFarmToANetwork) {
    start();
    const std::string farm = player().farmID();
    WindowProvider::showWindow(Windows::SettingsWindow);
    game->runUntil([] { return windows().hasOpenedWindow(Windows::SettingsWindow); });
    game->run(1);
    const auto view = windows().getOpenedWindowInstance(Windows::SettingsWindow)->loadedView();
    ASSERT_TRUE(view->findChildByName("SocialNetworksPanel")->active());
    api().trySwitchSocialPlatform(SocialPlatform::FB, {});
    // Switching restarts the game. The next start must come up on FB with the same farm, not with
    // a new one.
    game->runUntil([] { return tessel::Engine::instance().restarting(); });
    game->end();
    start();
    EXPECT_EQ(api().socialPlatform(), SocialPlatform::FB);
    EXPECT_EQ(player().farmID(), farm);
}

TEST_F(PhoneServices, aNetworkThatFailsStillAnswersAndIsAskedAgain) {
    game->settings.set("availableSocialNetwork", "FB");
    game->settings.child("standIns").child("FB").set("graph", Json::array({"garbage", "fail"}));
    start();
    const auto friendsAt = [&](SocialApiWrapper& network) {
        std::vector<int> answers;
        // Two callers ask before the game runs on, which shows whether a network shares one
        // request between them.
        for (int caller = 0; caller < 2; caller++)
            network.loadFriends(
                FriendState::PLAYING,
                [&](const auto& ids) { answers.push_back(static_cast<int>(ids.size())); },
                [&](const std::string&) { answers.push_back(-1); });
        game->run(0.1);
        return answers;
    };
    plan("FB", "graph", {"fail", "twice"});
    // Here each caller has his own request: the first fails and counts as no friends, and the
    // second is answered twice but told once.
    EXPECT_THAT(friendsAt(*api().social()), ElementsAre(0, 2));

    GPSocialWrapper games;
    plan("GP", "loadFriends", {"fail", "twice"});
    // Here one request serves both callers. The first round fails for both, the second brings two
    // friends, and the third is answered from memory, so three rounds need two requests.
    for (const int friends : {-1, 2, 2})
        EXPECT_THAT(friendsAt(games), ElementsAre(friends, friends));
    EXPECT_THAT(calls("GP", "loadFriends"), SizeIs(2));
}

TEST_F(PhoneServices, thePluginMayFailAndAMidrollEndsOnce) {
    game->settings.child("standIns").set("phone", Json::object({{"referrer", "poster"}}));
    start();
    std::vector<std::string> referrers;
    plan("phone", "getReferrer", {"fail", "twice"});
    for (int i = 0; i < 2; i++)
        AndroidUtils::getInstallReferrer(
            [&](const auto& told) { referrers.push_back(told.value_or("none")); });
    game->run(0.1);
    EXPECT_THAT(referrers, ElementsAre("none", "poster"));

    std::string course;
    api().platform->ads().interstitial->queryIsReady({});
    game->run(0.1);
    api().platform->ads().interstitial->showMidroll([&] { course += "started "; },
                                                    [&] { course += "closed"; }, [&] { course += "failed"; });
    game->run(2);
    EXPECT_EQ(course, "started closed");

    api().platform->openSupportCenterFromWindow("Shop", {});
    EXPECT_GT(std::filesystem::file_size(tessel::Folders::instance().cache() / "logs/log.txt"), 0u);

    // A restart that the phone refuses must leave the engine as it is, and the next try must still
    // work.
    plan("phone", "restart", {"fail"});
    for (const bool restarts : {false, true}) {
        api().platform->restartApplication();
        EXPECT_EQ(tessel::Engine::instance().restarting(), restarts);
    }
}

TEST_F(PhoneServices, revenueAndRemoteConfigsHaveTheFormsOfTheirServices) {
    game->settings.set("APPSFLYER_ANALYTICS_ENABLED", true);
    game->settings.set("APPSFLYER_ANALYTICS_SETTINGS",
                       Json::parse(R"({"appsflyer_settings": {"id": "7", "AppsFlyerDevKey": "SECRET9"}})"));
    game->settings.set("backtrace_ENABLED", true);
    game->settings.set("backtrace_SETTINGS", Json::parse(R"({"backtrace_settings": {"token": "SECRET10"}})"));
    game->settings.child("standIns")
        .set("gameanalytics", Json::parse(R"({"remoteConfigs": {"current_test": "b"}, "abTestingId": "3"})"));
    start();
    EXPECT_EQ(Analytics::getCurrentRemoteConfigParams(),
              Json::parse(R"({"content": "{\"current_test\":\"b\"}",
        "currentvalue": "b", "abtestingid": "3", "abtestingvariantid": "default"})"));
    Analytics::newBusinessEvent("rub", 199, "set", "pinch", "shop");
    // 199 becomes 1.99 and is told in eur, not in the rub passed in.
    EXPECT_THAT(calls("appsflyer", "event"),
                ElementsAre(HasSubstr(R"("af_currency":"eur","af_revenue":"1.99")")));
}

TEST_F(PhoneServices, aPageWithItsOwnKeysHearsOfLevelsAndTheFrameRate) {
    game->settings = Json::parse(R"({"platform": "web", "JS_ANALYTICS_ENABLED": true, "standIns": {"page":
        {"launch": {"socialPlatform": "VK", "GAGameKey": "SECRET1", "GASecretKey": "SECRET2"}}}})");
    start();
    StandInPage& page = static_cast<StandInPage&>(Page::bridge());
    Analytics::levelUp(6);
    Analytics::levelUp(10);
    // The last call is still about 5, the level finished by reaching 6, so reaching 10 made no
    // such call.
    EXPECT_EQ(page.lastCall("JSAnalytics.trackLevelUp")[1].write(), "[5]");
    // The page takes the first of the arguments for the name of a method.
    game->runUntil([&] { return page.lastCall("GA:AverageFPS").exists(); });
    // [1] holds the arguments and [1][1] is the second of them, the rate, which must be within 1.5
    // of what the frame length gives.
    EXPECT_NEAR(page.lastCall("GA:AverageFPS")[1][1].asFloat(), 1 / tessel::Engine::frameLength, 1.5);
}

}  // namespace
}  // namespace wrenholt

// Each phone and store from its start to a purchase, and what happens when a service lets the game down.
#include "core/data/http_request_helper.h"
#include "phone_game.h"
#include "platform/adverts/ad_providers.h"
#include "platform/analytics/analytics.h"
#include "platform/users/social_profile.h"
#include "tessel/storage/preferences.h"

namespace wrenholt {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

struct Phones : PhoneGame {
    // "shown", or why not. It must end once.
    std::string watch(IAdProvider& provider) {
        // Held in common with the callbacks, so an end told after watch() has returned still finds
        // a list to go into.
        const auto ends = std::make_shared<std::vector<std::string>>();
        provider.show([=] { ends->push_back("shown"); },
                      [=](const std::string& why) { ends->push_back(why); });
        game->runUntil([&] { return !ends->empty(); });
        // A second end may come a little after the first, and this gives it time to show.
        game->run(0.1);
        return ends->size() == 1 ? ends->front() : "ended twice";
    }
    static bool storeHasOpenPurchase() {
        return tessel::Preferences::instance().get("stand_in_store").value_or("{}") != "{}";
    }
};

// What a build is given (store and network) and what is then expected of it. page is the scheme of
// the address opened for an update, or none where nothing is opened.
struct Build {
    const char *store, *network;
    GamePlatform platform;
    AuthMethod login;
    size_t friends;
    bool hasAdverts;
    const char* page;  // in the store
};

struct Builds : Phones, testing::WithParamInterface<Build> {};

TEST_P(Builds, logInShowAnAdvertAndSell) {
    const Build& build = GetParam();
    // iOS is a platform of its own, while the other rows stay on the android platform of the
    // default settings and differ in their payment system.
    game->settings.set(build.platform == GamePlatform::_IP_ ? "platform" : "mobilePaymentSystem",
                       build.store);
    game->settings.set("availableSocialNetwork", build.network);
    start();
    PlatformApiWrapper& platform = *api().platform;
    EXPECT_EQ(platform.gamePlatform(), build.platform);
    EXPECT_EQ(tessel::enumText(platform.paymentPlatform()), tessel::enumText(build.platform));
    EXPECT_EQ(api().currentCredentials->method, build.login);
    EXPECT_EQ(player().profile().fullName() == "Robin Wren", build.login != AuthMethod::device_id);

    std::optional<size_t> friends;
    api().social()->loadFriends(FriendState::PLAYING, [&](const auto& ids) { friends = ids.size(); }, {});
    game->runUntil([&] { return friends.has_value(); });
    EXPECT_EQ(friends, build.friends);
    EXPECT_FALSE(api().social()->supportsFriendInvitations() || api().social()->isSupportsWall());

    EXPECT_EQ(watch(*platform.ads().video), build.hasAdverts ? "shown" : "Unable to load reward video.");
    plan("phone", "open", {"fail"});  // so that no browser opens
    platform.handleUpdate();
    const std::vector<std::string> opened = calls("phone", "open");
    EXPECT_EQ(opened.empty() ? "none" : opened[0].substr(0, opened[0].find(':')), build.page);

    const int64_t before = player().premium;
    buy();
    takeGoods();
    EXPECT_EQ(player().premium, before + pack);
    // Two at 1.99 each make 3.98, compared as floats since that has no exact binary form.
    EXPECT_FLOAT_EQ(api().payments()->getExchangedCurrency("cost2", 2), 3.98f);
    EXPECT_FALSE(storeHasOpenPurchase() || api().payments()->isThirdPartyPaymentWindowActive);
    EXPECT_EQ(hasLogged("Firebase messaging token was updated"), build.platform != GamePlatform::_IP_);
    if (build.platform == GamePlatform::_HW_) {
        // The request is JSON whose extReserved is itself JSON written as text, so the order of
        // its keys matters below.
        const Json request = Json::parse(calls("store", "request").at(0));
        EXPECT_EQ(request["extReserved"].asText(),
                  R"({"farm_id":")" + player().farmID() + R"(","game_family_name":"tilvane"})");
        EXPECT_TRUE(request.has("sign"));
    }
}

// The two friends come from the lists under standIns, which FB and GP have. The row with NONE,FB
// is offered a network but begins with the device, so it expects none.
INSTANTIATE_TEST_SUITE_P(
    , Builds,
    testing::Values(Build{"google_play", "FB", GamePlatform::_AN_, AuthMethod::fb_token, 2, true, "market"},
                    Build{"galaxy_store", "GP", GamePlatform::_GS_, AuthMethod::gpg_id, 2, false, "none"},
                    Build{"amazon", "NONE,FB", GamePlatform::_AZ_, AuthMethod::device_id, 0, false, "none"},
                    Build{"huawei", "NONE", GamePlatform::_HW_, AuthMethod::device_id, 0, false, "none"},
                    Build{"mobage", "MB", GamePlatform::_MB_, AuthMethod::mobage_id, 0, false, "none"},
                    Build{"cafebazaar", "NONE", GamePlatform::_CB_, AuthMethod::device_id, 0, true, "bazaar"},
                    Build{"ios", "FB", GamePlatform::_IP_, AuthMethod::fb_token, 2, true, "https"}),
    [](const auto& row) { return row.param.store; });

struct Stores : Phones, testing::WithParamInterface<const char*> {};

TEST_P(Stores, grantWhatIsPaidOnceWhateverTheyAnswer) {
    game->settings.set("mobilePaymentSystem", GetParam());
    start();
    const int64_t before = player().premium;
    buy("AskCancelButton");
    game->runUntil([] { return !api().payments()->isThirdPartyPaymentWindowActive; });
    EXPECT_FALSE(hasLogged("Restarting the game"));

    // The loop takes the first two answers. A failed purchase leaves nothing open, but garbage may
    // hide a real payment, so that purchase stays open in the store and no goods are given yet.
    plan("store", "purchase", {"fail", "garbage", "twice", "late"});
    for (const bool isPaid : {false, true}) {
        buy();
        game->waitForEstate();  // after the message
        game->save();
        EXPECT_EQ(player().premium, before);
        EXPECT_EQ(storeHasOpenPurchase(), isPaid);
    }
    order();  // and the store hands over what it has, without asking
    takeGoods();
    buy();
    takeGoods();
    // One pack of 20 from the purchase left open and one from the new purchase make 40, even when
    // the store repeats itself.
    EXPECT_EQ(player().premium, before + 2 * pack);

    buy();
    // Killed before the goods are taken, so the third pack has to come from what the next start
    // finds: 60 in all, and nothing left open.
    game->kill();
    start();
    takeGoods();
    EXPECT_EQ(player().premium, before + 3 * pack);
    EXPECT_FALSE(storeHasOpenPurchase());
}

INSTANTIATE_TEST_SUITE_P(, Stores, testing::Values("google_play", "huawei", "mobage", "cafebazaar"),
                         [](const auto& row) { return row.param; });

TEST_F(Phones, aPurchaseThatTheServerHasMissedIsConfirmedAfterTheReload) {
    start();
    const int64_t before = player().premium;
    LoaderParams& servers = StaticConfig::instance().LOADER_PARAMS;
    buy();
    // The button is pressed but the goods are not in yet, so moving to an address where nobody
    // answers makes the confirmation fail. That must lead to a reload with the purchase still open
    // in the store, not to a lost payment.
    servers.useOwnServer("127.0.0.1:1");
    game->runUntil([&] { return hasLogged("Restarting the game"); });
    EXPECT_TRUE(storeHasOpenPurchase());
    // The address has to be right again before the wait, or the reload could not reach the farm.
    servers.useOwnServer(game->host());
    game->waitForEstate();
    takeGoods();
    EXPECT_EQ(player().premium, before + pack);
    EXPECT_TRUE(readyStore() && !storeHasOpenPurchase());
}

TEST_F(Phones, aReceiptCountsOnceAndOnlyForItsFarm) {
    game->settings.set("platform", "ios");
    start();
    const int64_t before = player().premium;
    buy();
    takeGoods();
    const std::string receipt = PaymentsSetManager::instance().lastPurchaseUniqueId();
    const auto confirm = [&](const std::string& farmID, const std::string& payload) {
        Json answer;
        HttpRequestHelper::makeRequestToGameServer("api/iphone/confirm_purchase",
                                                   {{"user_id", farmID}, {"purchase_payload", payload}},
                                                   [&](const Json& given) { answer = given; }, {});
        game->runUntil([&] { return answer.exists(); });
        return answer["result"]["status"].asText();
    };
    buy("AskCancelButton");
    // A receipt that its own farm sends again is OK, so a client that missed the first answer can
    // still finish. Another farm or an unknown receipt gets FAIL.
    EXPECT_EQ(confirm(player().farmID(), receipt), "OK");
    EXPECT_EQ(confirm("1", receipt), "FAIL");
    EXPECT_EQ(confirm(player().farmID(), "made up"), "FAIL");
    // Makes the client ask the server again, which would bring another window and 20 more if the
    // repeated receipt had counted.
    api().payments()->onBalanceChanged.raise(Json());
    game->save();
    game->run(1);
    EXPECT_FALSE(windows().hasOpenedWindow(Windows::VisitFriendBonusWindow));
    EXPECT_EQ(player().premium, before + pack);
}

TEST_F(Phones, aLoginAlwaysEndsAndTheNextOneWorks) {
    start();
    const auto logIn = [&] {
        std::vector<bool> ends;
        api().platform->initSocialApiWrapperForPlatform(
            SocialPlatform::FB, [&](SocialApiWrapper&) { ends.push_back(true); },
            [&](const std::string&) { ends.push_back(false); });
        game->runUntil([&] { return !ends.empty(); });
        game->run(0.1);
        return ends;
    };
    // Seven answers serve four logins: the first three use up the six bad ones, so a login may ask
    // again by itself before it gives up. The last succeeds on the doubled answer, which must end
    // it once.
    plan("FB", "login", {"cancel", "garbage", "fail", "fail", "fail", "fail", "twice"});
    for (const bool works : {false, false, false, true})
        EXPECT_THAT(logIn(), ElementsAre(works));
    EXPECT_EQ(calls("FB", "login").size(), 7u);
}

TEST_F(Phones, anAdvertEndsOnceAndPaysOnlyIfItWasWatched) {
    start();
    IAdsApiWrapper& ads = api().platform->ads();
    const std::string canceled = "User has canceled viewing of reward video.";
    // The doubled end counts once, the next three all read as cancelled, and the fifth show finds
    // the plan used up and works.
    plan("video", "show", {"twice", "cancel", "fail", "garbage"});
    for (const std::string& end : {std::string("shown"), canceled, canceled, canceled, std::string("shown")})
        EXPECT_EQ(watch(*ads.video), end);
    // An interstitial that is closed early still counts as shown, unlike a video.
    plan("interstitial", "show", {"fail", "cancel"});
    for (const char* end : {"InterstitialOnAdShowFailedEvent", "shown"})
        EXPECT_EQ(watch(*ads.interstitial), end);

    IAdProvider& surveys = *api().platform->survey().surveys;
    plan("survey", "show", {"fail", "garbage"});
    for (const char* end :
         {"User does not eligible viewing of survey.", "User has canceled viewing of survey.", "shown"}) {
        // Readiness is asked for before each show and gets a moment to arrive. A failure then
        // reads as not eligible, and garbage as cancelled.
        surveys.queryIsReady({});
        game->run(0.1);
        EXPECT_EQ(watch(surveys), end);
    }
}

TEST_F(Phones, reportsAndTopicsReachTheirServices) {
    game->settings.set("ADJUST_ANALYTICS_ENABLED", true);
    game->settings.set("ADJUST_ANALYTICS_SETTINGS",
                       Json::parse(R"({"adjust_settings": {"app_token": "SECRET9", "rew_start": "rs"}})"));
    // One planned failure, so the store is not ready after the start, and the purchase at the end
    // has to wait in order() for a later connection.
    game->settings.child("standIns").set("store", Json::parse(R"({"connect": ["fail"]})"));
    start();
    EXPECT_THAT(calls("firebase", "subscribe"), ElementsAre("/topics/en_US", "/topics/NEWS"));
    EXPECT_THAT(calls("tenjin", "connect"), ElementsAre(R"(["SECRET4","other"])"));

    StandInDesk::instance().calls.clear();
    // Reaching 6 is told as the end of 5 and the start of 6. The calls made by the start were
    // dropped above, so the list holds just these.
    Analytics::levelUp(6);
    Analytics::rewardedStart(3);
    EXPECT_THAT(
        calls("firebase", "event"),
        ElementsAre(R"(["level_end",{"level_name":5}])", R"(["level_start",{"level_name":6}])",
                    R"(["complete_level_5",{}])", R"(["level_up",{"character":"base_level","level":6}])"));
    // The settings give rs as the name for rew_start, and the delay is sent as text.
    EXPECT_THAT(calls("adjust", "event"), ElementsAre(R"(["rs",{"Delay":"3"}])"));

    EXPECT_FALSE(readyStore()) << "until it is asked again";
    buy();
    takeGoods();
    EXPECT_THAT(calls("store", "purchase"), ElementsAre(HasSubstr("WORKS PAYLOAD: ")));
    for (const StandInDesk::Call& call : StandInDesk::instance().calls)
        if (call.service != "tenjin")
            EXPECT_THAT(call.arguments.asText(), testing::Not(HasSubstr("stand-in:")));
}

TEST_F(Phones, aServiceWithoutItsKeyIsOff) {
    game->settings = Json::object({{"platform", "android"}, {"mobilePaymentSystem", "cafebazaar"}});
    start();
    EXPECT_EQ(watch(*api().platform->ads().video), "Unable to load reward video.");
    EXPECT_FALSE(readyStore());
    // A service that lacks its key must not be called at all; phone and firebase are the two that
    // may appear.
    for (const StandInDesk::Call& call : StandInDesk::instance().calls)
        EXPECT_THAT((std::array{"phone", "firebase"}), Contains(call.service));
}

}  // namespace
}  // namespace wrenholt

// The whole game on each portal, over the stand-in page and the estate server.
#include <gmock/gmock.h>

#include "core/data/log_keeper.h"
#include "core/startup/shortcuts.h"
#include "economy/payments/payer_manager.h"
#include "economy/payments/payments_set_manager.h"
#include "economy/shop/transaction_manager.h"
#include "platform/adverts/ad_channel.h"
#include "platform/analytics/analytics.h"
#include "platform/portals/networks/vk_kind.h"
#include "platform/portals/networks/vk_rest_api.h"
#include "platform/portals/stand_in/stand_in_page.h"
#include "platform/users/game_user.h"
#include "platform/users/social_profile.h"
#include "server/players.h"
#include "support/running_game.h"
#include "tessel/data/digests.h"

namespace wrenholt {
namespace {

using tessel::Json;
using testing::ContainsRegex;
using testing::HasSubstr;
using Trouble = StandInPage::Trouble;
using Ids = Page::Ids;

// So the reports are searched for secrets with the log.
struct ReportsIntoLog : IAnalyticPlatform {
    void newDesignEvent(Text name, float) override { Log::i(fmt::format("report: {}", name)); }
    void newErrorEvent(ErrorSeverity, Text message) override { Log::i(fmt::format("report: {}", message)); }
};

struct PortalGame : testing::Test {
    // troubles lists, by the name of a call, what befalls its first uses in turn. They are part of
    // the settings and so hold while the game loads, which is too early for addTrouble().
    void start(const std::string& network, const char* troubles = "{}", Json launch = Json::object()) {
        launch.set("socialPlatform", network);
        const Json page = Json::object({{"launch", launch}, {"troubles", Json::parse(troubles)}});
        game.settings = Json::object({{"platform", "web"}, {"standIns", Json::object({{"page", page}})}});
        game.startLoading();
        // Added between startLoading() and the wait, so that reports made while the farm loads
        // reach the log too.
        Analytics::addCore(std::make_shared<ReportsIntoLog>());
        game.waitForEstate();
        game.save();
        game.runUntil([] { return !GameContext::apiManager->platform->isSplashActive(); });
    }
    // Runs while the game member still exists, which matters because the log is read from the
    // game's own keeper.
    void TearDown() override { EXPECT_THAT(log(), testing::Not(HasSubstr("stand-in-"))) << "a secret"; }

    static std::string log() { return GameContext::logKeeper->getStoredLog(); }
    static StandInPage& page() { return static_cast<StandInPage&>(Page::bridge()); }
    static SocialApiWrapper& social() { return *GameContext::apiManager->social(); }
    static bool isOpen(Windows::Name name) { return WindowsManager::instance().hasOpenedWindow(name); }

    Ids friends(FriendState state) {
        std::optional<Ids> ids;
        // A failure is turned into the single id error, so it can't be taken for an empty list of
        // friends.
        social().loadFriends(
            state, [&](const Ids& told) { ids = told; }, [&](const std::string&) { ids = Ids{"error"}; });
        game.runUntil([&] { return ids.has_value(); });
        return ids.value_or(Ids());
    }
    void order() {
        ASSERT_TRUE(PaymentsSetManager::instance().addSetByItemAndInvoke(*itemNamed("diamonds_pinch")));
        game.runUntil([] { return !PaymentsSetManager::instance().isGettingInvokeInstance(); });
    }
    void waitUntilTold() {
        // PhoneGame turns answersQuestions off, but here it is left alone, so the game answers the
        // message itself and the second wait sees it close.
        game.runUntil([] { return isOpen(Windows::MessageWindow); });
        game.runUntil([] { return !isOpen(Windows::MessageWindow); });
    }
    // Also after the server has been asked once more.
    void expectGrantedOnce(int64_t before) {
        game.runUntil([] { return isOpen(Windows::VisitFriendBonusWindow); });
        WindowsManager::instance().closeAllOfType(Windows::VisitFriendBonusWindow);
        game.runUntil([&] { return player().premium > before; });
        // Makes the client ask for payments again. A purchase counted twice would now open the
        // window once more or give 40 instead of 20, and one left unfinished would still be kept
        // by the page.
        GameContext::apiManager->payments()->onBalanceChanged.raise({});
        game.run(0.3);
        EXPECT_FALSE(isOpen(Windows::VisitFriendBonusWindow));
        EXPECT_EQ(player().premium, before + 20);
        EXPECT_TRUE(page().keptPurchases().empty());
    }

    // The server has counted what was paid as the client has, and the history tells it as the shop does.
    void expectBookedInItsPrices() {
        // Saved first, so that the server's copy includes the purchase just made.
        game.save();
        const XmlDocument state =
            XmlDocument::fromText(Players(game.data()).get(player().farmID()).value().state);
        EXPECT_EQ(state.findElement("payer_data").get<Json>("value"),
                  PayerManager::instance().payerData().write());

        TransactionManager::instance().openTransactionWindow();
        game.runUntil([] { return isOpen(Windows::TransactionWindow); });
        const auto& lines = TransactionManager::instance().transactionItems();
        const auto payment = std::ranges::find(lines, TransactionManager::CREATE_PAYMENT_TRANSACTION,
                                               &TransactionItem::transactionTypeId);
        ASSERT_NE(payment, lines.end());
        // The history works its price out from the money booked and the shop from cost1, and both
        // must come to the same amount.
        EXPECT_EQ(TransactionManager::getCashPriceBasedOnExchangeRate(payment->money),
                  GameContext::apiManager->payments()->getExchangedCurrency("cost1", 1));
    }

    RunningGame game;
};

// A call that the page must have got: its function or method, and a pattern for [function, arguments].
struct Asked {
    // Left null where no such call is expected of a network, and the test then skips that part.
    const char* name = nullptr;
    const char* pattern = "";
};

struct Row {
    const char* network;
    AuthMethod method;
    GamePlatform platform;
    // The friends expected for PLAYING and for NOT_PLAYING. The second answer may include those
    // who play, as VK gives 11 and 22, or leave them out, as FB gives just 22.
    Ids playing, all;
    Asked invitation, post, purchase;
    bool hasAdverts = true;
};

// PrintToStringParamName builds the test's name from this, so a network must be unique among the
// rows and made of letters, digits or underscores.
void PrintTo(const Row& row, std::ostream* out) {
    *out << row.network;
}

// MB and MX share these three. The patterns are regular expressions, so the brackets and braces of
// the JSON are escaped.
const Asked wqInvitation = {"inviteFriends", R"("Game.wizqCall",\["inviteFriends",\{\}\])"};
const Asked wqPost = {"postFeed",
                      R"("body":"Look","media":\{"mediaType":"PNG","mediaUrl":"rose.png"\}.*HIGH)"};
const Asked wqPurchase = {"requestPayment", R"("skuQuantity":1,.*base_offer.png","skuUnitPrice":100\})"};

// clang-format off
const Row rows[] = {
    {"VK", AuthMethod::vk_key, GamePlatform::_VK_, {"11"}, {"11", "22"},
     {"VKWebAppShowInviteBox", R"("vk_call_method",\["VKWebAppShowInviteBox",\[\]\])"},
     {"wall.post", R"("vk_api_call",.*"owner_id":[0-9]+,"message":"Roses\\nLook","attachments":"photo")"},
     {"vk_payment_call_method", R"(\[\[\{"type":"item","item":"1"\}\]\])"}},
    {"FB", AuthMethod::fb_key, GamePlatform::_FB_, {"11"}, {"22"},
     {"apprequests", R"("Game.FBApiUICall2",\[\{"method":"apprequests","message":"Come)"},
     {"share_open_graph", R"("action_type":"og.shares".*og:title.":."Roses)"},
     {"pay", R"("purchaseitem","product":"https:.*wrenholt/\?og_request=1&og_object=payment&product_id=1&user_id=)"},
     false},
    {"YG", AuthMethod::yg_key, GamePlatform::_YG_, {}, {}, {}, {},
     {"yg_purchase", R"(\[\{"id":"wrenholt.cost1","developerPayload":"[0-9]+-[0-9]"\}\])"}},
    {"GD", AuthMethod::gd_key, GamePlatform::_GD_, {}, {}, {}, {}, {}},
    {"OD", AuthMethod::od_key, GamePlatform::_OD_, {"11"}, {"11", "22"},
     {"showInvite", R"("FApiUiCall",.*"text":"Come.*"args":"wall_type=invite_key)"}, {},
     {"showPayment", R"("description":"","code":"1","price":70\})"}},
    {"PLINGA", AuthMethod::pl_key, GamePlatform::_PL_, {"11"}, {},
     {"invite", R"("Game.PlApi",\["invite",\{"params":\{"inviter_id":"[0-9]+"\},"message":"Come)"},
     {"post", R"("target":"11",.*"body":"Look","pic":"rose.png")"},
     {"purchasePackage", R"(\{"packageId":"1"\})"}},
    {"DR", AuthMethod::dr_key, GamePlatform::_DR_, {"11"}, {"11", "22"},
     {"invite", R"("callUiDrApi",\["invite",\{"text":"Come.*"extra":""\})"},
     {"say", R"("text":"Look","picUrl":"rose.png",.*\?wall_type=bonus")"},
     {"infobox", R"("url":"https:.*"width":350,"height":400)"}, false},
    {"FD", AuthMethod::fd_key, GamePlatform::_FD_, {"11"}, {"11"}, {"FdScript.inviteFriends", R"(,\[\]\])"}, {},
     {"FdScript.purchaseProduct", R"(\[\{"productID":"wrenholt.cost1","developerPayload":"[0-9]+-[0-9]"\}\])"}},
    {"MB", AuthMethod::mbwg_key, GamePlatform::_MBWG_, {"11"}, {"22"}, wqInvitation, wqPost, wqPurchase, false},
    {"MX", AuthMethod::mxwg_key, GamePlatform::_MXWG_, {"11"}, {"22"}, wqInvitation, wqPost, wqPurchase, false},
};
// clang-format on

struct EachPortal : PortalGame, testing::WithParamInterface<Row> {
    static void expectAsked(const Asked& asked) {
        EXPECT_THAT(page().lastCall(asked.name).write(), ContainsRegex(asked.pattern));
    }
};
INSTANTIATE_TEST_SUITE_P(, EachPortal, testing::ValuesIn(rows), testing::PrintToStringParamName());

TEST_P(EachPortal, IsPlayedOn) {
    const Row& row = GetParam();
    start(row.network);
    EXPECT_EQ(GameContext::apiManager->currentCredentials->method, row.method);
    EXPECT_EQ(GameContext::apiManager->gamePlatform(), row.platform);
    EXPECT_EQ(player().profile().socialUID, social().viewerID());
    EXPECT_EQ(player().profile().firstName() == "Robin", row.platform != GamePlatform::_GD_);
    EXPECT_EQ(friends(FriendState::PLAYING), row.playing);
    EXPECT_EQ(friends(FriendState::NOT_PLAYING), row.all);
    const std::string& token = GameContext::apiManager->currentCredentials->token;
    // The token's first part, up to a | if there is one, is put into a report as an error might
    // carry it, and the log must show *** in its place.
    Analytics::trackClientException("refused " + token.substr(0, token.find('|')));
    EXPECT_THAT(log(), HasSubstr("refused ***"));

    if (row.invitation.name) {
        // The event comes from the page, and the invitation must reach it at once, before the game
        // runs on.
        page().raise("showInviteWindow");
        expectAsked(row.invitation);
        game.run(0.1);
        WindowsManager::instance().closeAllOfType(Windows::NeighboursWindow);
    }
    if (row.post.name) {
        std::string outcome;
        const auto post = [&] {
            social().wallPost(
                {"11", "Roses", "Look", "rose.png", "bonus", {}}, [&] { outcome += "sent "; },
                [&](const std::string&) { outcome += "failed "; });
        };
        // Troubles queue up by call: the first post fails and the second is answered twice. Both
        // must end once, so failed and sent stand there one time each.
        page().addTrouble(row.post.name, Trouble::fails);
        page().addTrouble(row.post.name, Trouble::twice);
        post();
        post();
        game.run(0.1);
        EXPECT_EQ(outcome, "failed sent ");
        expectAsked(row.post);
    }

    IAdProvider& video = *GameContext::apiManager->platform->ads().video;
    EXPECT_EQ(video.isSupported(), row.hasAdverts);
    std::optional<bool> isWatched;
    // Shown even where adverts are not supported, since show() must then end in failure and not
    // leave its caller waiting.
    video.show([&] { isWatched = true; }, [&](const std::string&) { isWatched = false; });
    game.runUntil([&] { return isWatched.has_value(); });
    // An empty optional equals neither true nor false, so having no end at all fails here as well.
    EXPECT_EQ(isWatched, row.hasAdverts);

    if (!row.purchase.name) return;
    const int64_t before = player().premium;
    // The first order fails and is told in a message. The second is answered twice and must pay
    // once: before + 20.
    page().addTrouble(row.purchase.name, Trouble::fails);
    order();
    waitUntilTold();
    page().addTrouble(row.purchase.name, Trouble::twice);
    order();
    expectGrantedOnce(before);
    expectAsked(row.purchase);
    expectBookedInItsPrices();
}

struct UnfinishedPurchase : PortalGame, testing::WithParamInterface<Row> {};
// Taken by position: rows 0, 2 and 7 are VK, YG and FD, so moving a row changes which networks are
// tried.
INSTANTIATE_TEST_SUITE_P(, UnfinishedPurchase, testing::Values(rows[0], rows[2], rows[7]),
                         testing::PrintToStringParamName());

TEST_P(UnfinishedPurchase, IsGrantedAtTheNextStartButGarbagePaysNothing) {
    const Row& row = GetParam();
    start(row.network);
    const int64_t before = player().premium;
    // An answer that can't be read is no proof of payment, so no window opens and nothing is
    // consumed.
    page().addTrouble(row.purchase.name, Trouble::garbage);
    order();
    game.run(0.5);
    EXPECT_FALSE(isOpen(Windows::VisitFriendBonusWindow));
    EXPECT_FALSE(page().lastCall("consume_purchase").exists());

    // Now it is paid, but the page never says so. The page keeps the purchase on YG and FD but not
    // on VK, where the next start has to learn of it in another way.
    page().addTrouble(row.purchase.name, Trouble::silent);
    order();
    game.run(0.3);
    EXPECT_EQ(page().keptPurchases().empty(), row.platform == GamePlatform::_VK_);
    game.kill();
    game.start();
    expectGrantedOnce(before);
}

TEST_F(PortalGame, APaymentThatThePageKeepsSilentAboutOutlastsTheNextTry) {
    start("YG");
    const int64_t before = player().premium;
    page().addTrouble("yg_purchase", Trouble::silent);
    order();
    game.run(0.3);
    // Ordered again while the page still keeps the first purchase without having answered.
    order();
    game.runUntil([&] {
        // Checked at each step of the wait, as a message could come and go in between.
        EXPECT_FALSE(isOpen(Windows::MessageWindow)) << "he has paid";
        if (isOpen(Windows::VisitFriendBonusWindow))
            WindowsManager::instance().closeAllOfType(Windows::VisitFriendBonusWindow);
        return player().premium >= before + 20;
    });
    // Two orders must come to one pack. The wait above stops at 20 or more, so the exact sum is
    // checked after an orderly restart, once the page has nothing left to hand over.
    game.end();
    game.start();
    game.runUntil([] { return page().keptPurchases().empty(); });
    EXPECT_FALSE(isOpen(Windows::VisitFriendBonusWindow));
    EXPECT_EQ(player().premium, before + 20);
}

TEST_F(PortalGame, AnAdvertThatIsNeverClosedDoesNotBlockTheNext) {
    start("VK", R"({"JXAds_showRewardedVideo": ["fails"]})");
    std::string outcome;
    const auto show = [&] {
        GameContext::apiManager->platform->ads().video->show(
            [&] { outcome += "watched"; }, [&](const std::string&) { outcome += "failed "; });
    };
    show();
    game.run(0.1);
    // Passes the limit both ways, by moving the clock and by letting the game run as long, so that
    // it is unpaused though the advert never reported its close.
    tessel::Clock::instance().jump(AdChannel::VIDEO_LIMIT_SECONDS);
    game.run(AdChannel::VIDEO_LIMIT_SECONDS);
    EXPECT_THAT(log(), HasSubstr("invoking onGameUnpaused()"));
    show();
    game.run(0.7);
    EXPECT_EQ(outcome, "failed watched");
}

TEST_F(PortalGame, RequestsGoOutInBatchesAndOneThatFailsCostsOnlyItsOwn) {
    start("FB");
    Ids ids, sent;
    for (int id = 101; id <= 160; id++)
        ids.push_back(std::to_string(id));
    // none lets the first batch through, so that the failure hits the second.
    page().addTrouble("apprequests", Trouble::none);
    page().addTrouble("apprequests", Trouble::fails);
    social().showRequestBox(ids, "Help", "", "", [&](const Ids& told) { sent = told; }, {});
    game.run(0.2);
    // 60 ids make batches of 25, 25 and 10. The second, 126 to 150, is taken out, which leaves 101
    // to 125 and 151 to 160 in their old order, 35 in all.
    ids.erase(ids.begin() + 25, ids.begin() + 50);
    EXPECT_EQ(sent, ids);
}

TEST_F(PortalGame, ATextThatCannotBeCheckedIsRefused) {
    start("MB");
    Ids answers;
    // All three are asked before the game runs. The doubled answer must count once, so three
    // answers come back and not four.
    for (const Trouble trouble : {Trouble::fails, Trouble::garbage, Trouble::twice}) {
        page().addTrouble("validateUserInput", trouble);
        social().checkProfanity("Rose", [&](const std::string& clean) { answers.push_back(clean); }, {});
    }
    game.run(0.1);
    EXPECT_EQ(answers, (Ids{"", "", "Rose"}));
}

TEST_F(PortalGame, TheStartOutlastsAPageThatFailsKeepsSilentAndTalksGarbage) {
    // The first two answers of api_vk_init are of no use, so the start depends on asking again.
    // The garbled users.get must still end in a filled profile.
    start("VK", R"({"Splash.show": ["fails"], "api_vk_init": ["fails", "silent", "late"],
                    "users.get": ["garbage"]})");
    EXPECT_THAT(log(), HasSubstr("calling api_vk_init failed. cant load the game"));
    EXPECT_EQ(player().profile().socialUID, social().viewerID());
    EXPECT_FALSE(player().profile().isEmpty());
    const int64_t before = player().premium;
    order();
    expectGrantedOnce(before);
}

TEST_F(PortalGame, LaunchParametersInvitationsAndThePagesMenu) {
    // Parameters lie inside parameters: dp holds an encoded query of its own, whose parts are
    // joined by an escaped ampersand. Both layers must be undone before userm can be read.
    const std::string hash =
        "u=tag&dp=d2FsbF90eXBlPWJvbnVzJmFtcDt1c2VybT1tMg==";  // wall_type=bonus&amp;userm=m2
    // With this referrer user_id counts as the inviter, given as a number and read back as the
    // text 5. TRUE in capitals must count as well.
    start("VK", "{}",
          Json::object({{"hash", hash}, {"referrer", "request"}, {"user_id", 5}, {"mob", "TRUE"}}));
    EXPECT_EQ(social().wallType(), "bonus");
    EXPECT_EQ(social().userWallMarker(), "m2");
    EXPECT_EQ(social().inviterID(), "5");
    EXPECT_EQ(static_cast<PortalSocialWrapper&>(social()).parameters()["unique_post_tag"].asText(), "tag");
    EXPECT_TRUE(GameContext::apiManager->isMobileVkWebGL());

    // The box for the second one is cancelled, and the first is not forgotten for that.
    std::string reported;
    tessel::Trackable here;
    GameContext::eventManager->onCommandAddedToQueue.add(&here, [&](ActionsQueue& queue) {
        // Used just to visit the queued actions: the filter returns false, so nothing is counted,
        // and it notes friends_ids on the way.
        queue.countCommandsInQueueByFilter([&](const GameAction& action) {
            if (action.urlVars.hasItem("friends_ids")) reported = action.urlVars["friends_ids"];
            return false;
        });
    });
    // The boxes go from the last id to the first: 33 is accepted, 32 fails, and 31 has to wait.
    page().addTrouble("showRequestBox", Trouble::none);
    page().addTrouble("showRequestBox", Trouble::fails);
    social().showInviteGameInterface({"31", "32", "33"}, "gift");
    game.run(0.2);
    EXPECT_THAT(page().lastCall("showRequestBox").write(),
                ContainsRegex(R"(\[32,"A gift.*"wall_type:bonus)"));
    // The cancel ends the box for 32 and lets the one for 31 follow, so the report joins 33 and
    // 31.
    page().raise("onRequestCancel");
    game.run(0.2);
    EXPECT_EQ(reported, "33,31");

    PlatformApiWrapper& platform = *GameContext::apiManager->platform;
    platform.openSupportCenter();
    EXPECT_THAT(log(), testing::Not(HasSubstr("not opened")));
    platform.redirectToUrl("file:///home");
    EXPECT_THAT(log(), HasSubstr("This link is not opened: file:///home"));

    const bool wasOn = page().lastCall("updateButtons")[1][0]["soundEnabled"].asBool();
    page().raise("toggleSound");
    // The page must be sent its buttons again at once, without a run of the game. [1][0] is the
    // first argument of the call.
    EXPECT_NE(page().lastCall("updateButtons")[1][0]["soundEnabled"].asBool(), wasOn);

    int turns = 0;
    GameContext::eventManager->onMouseWheel.add(&here, [&] { turns++; });
    // Three events, one of them 0 and with no frame between them, must come out as a single turn.
    for (int turn : {0, 120, 120})
        page().raise("onMouseWheelFromIFrame", turn);
    EXPECT_EQ(turns, 1);

    // An advert that has to be loaded first, and is closed twice without a reward.
    std::string outcome;
    page().addTrouble("JXAds_isInterstitialReady", Trouble::fails);
    page().addTrouble("JXAds_showInterstitial", Trouble::fails);
    GameContext::apiManager->platform->ads().interstitial->show(
        [&] { outcome += "watched"; }, [&](const std::string& reason) { outcome += reason; });
    game.run(0.2);
    page().raise("onInterstitialVideoAdShowFailed");
    page().raise("onInterstitialVideoAdClosed");
    game.run(0.6);
    // The reasons are appended, so a second end would make the text longer and fail here.
    EXPECT_EQ(outcome, "User has canceled viewing of interstitial video.");

    const VKRestApi rest("https://portal.example/api", "1", "7", "secret", "session");
    // The parameters are sorted by name and joined without a separator, between the 7 and the
    // secret given to the constructor. The session is not part of the text.
    EXPECT_EQ(rest.calculateSignature({{"v", "5.80"}, {"api_id", 1}}), tessel::md5("7api_id=1v=5.80secret"));
}

}  // namespace
}  // namespace wrenholt

// Adverts in the whole game, with its server, and with a network that does what a test tells it.

#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "core/startup/shortcuts.h"
#include "economy/rewards/windows/reward_window.h"
#include "economy/shop/game_shop_manager.h"
#include "economy/shop/shop_item.h"
#include "guidance/cheats/cheat_manager.h"
#include "platform/adverts/ad_network_settings.h"
#include "platform/adverts/rewarded_video_manager.h"
#include "platform/adverts/rv_monetization_manager.h"
#include "platform/login/api_manager.h"
#include "platform/users/game_user.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "support/running_game.h"
#include "ui/windows/ad_ui_window.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// Nothing ends by itself here: a video goes on until the test calls succeed or fail, and with
// answers off a query stays open until the test calls question.
struct Network : IRewardVideoProvider {
    bool isSupported() const override { return true; }
    // Like those of the phones it has room for one question.
    void queryIsReady(OnResponse onResponse) override {
        if (answers) return onResponse(true);
        // The new question takes the only slot before the older one hears its "no", so that "no"
        // reaches its asker while the newer question is already waiting.
        if (const OnResponse older = std::exchange(question, std::move(onResponse))) older(false);
    }
    void show(Action onSuccess, OnFail onFail) override {
        // Both callbacks stay callable after the video has ended, which lets a test send a result
        // too late or a second one. The next show() replaces them.
        succeed = std::move(onSuccess);
        fail = std::move(onFail);
    }

    bool answers = true;
    OnResponse question;
    Action succeed;
    OnFail fail;
};

// Each test plays in a running game with a server behind it. Callbacks count into successes and
// failures, and coins are compared with the amount noted at the end of the constructor.
struct Videos : testing::Test {
    // What one view brings for these triggers. The tests multiply them, as in 6 * 65 = 390 after
    // six level_up views.
    static constexpr int forLevelUp = 65, forShop = 45;  // coins

    Videos() {
        game.serverOptions.developer = true;
        game.start();
        settle();
        CheatManager::instance().performCustomCommand("setUserLevel", {"3"});
        settle();
        WindowsManager::instance().closeAll();
        settle();
        // Noted last, after the new level has settled and the windows are closed, so coins that
        // came with the setup don't count as gained.
        coins = player().game_coins;
    }
    // Holds for every test of the fixture: one the server refused something fails even if its own
    // expectations were met.
    ~Videos() override { EXPECT_FALSE(game.wasRefused()); }

    static RewardedVideoManager& videos() { return RewardedVideoManager::instance(); }
    static UIWindow* window(std::string_view name = Windows::AdmobCinemaWindow) {
        return WindowsManager::instance().getOpenedWindowInstance(name);
    }
    static bool shows(std::string_view name) {
        // A closed window gives null, so it is tested first and the answer is then false.
        return window() && window()->loadedView()->getChild(name)->active();
    }
    // Puts the test's network in place of the platform's provider. The platform owns it, so the
    // reference is good only until the provider is replaced or the platform goes.
    static Network& useNetwork() {
        auto& video = GameContext::apiManager->platform->ads().video;
        video = std::make_unique<Network>();
        return static_cast<Network&>(*video);
    }

    // Gives the game a little time of its own before waiting for it to come to rest, so that
    // delayed steps have begun by then.
    void settle() {
        game.run(1.2);
        game.settle();
    }
    // Waits for the window, so a test may call this right after ask(). A button that isn't active
    // is reported but clicked all the same. As it settles afterwards, expectations can follow
    // directly.
    void press(std::string_view name, std::string_view windowName = Windows::AdmobCinemaWindow) {
        game.runUntil([&] { return window(windowName); });
        const Ref<IJXObject> button = window(windowName)->loadedView()->getChild(name);
        EXPECT_TRUE(button->active()) << name;
        button->onMouseClick.raise(*button, 0, 0);
        settle();
    }
    // The callbacks may run long after this returns, even during a later press(), so they count
    // into the fixture and not into locals.
    void ask(std::string_view trigger) {
        videos().viewAd(
            trigger, [this] { successes++; }, [this] { failures++; });
    }
    // Starts the video. The same button name serves again afterwards, to take the reward or to
    // leave the message, which is why many tests press it once more after watch().
    void watch() { press("WatchTVButton"); }
    // Ends the game and loads it anew, so what gained() tells afterwards is what was really kept
    // and not just shown. The counters and coins belong to the fixture and survive.
    void restart() {
        game.end();
        game.start();
        settle();
    }
    int64_t gained() const { return player().game_coins - coins; }

    RunningGame game;
    int64_t coins = 0;
    int successes = 0, failures = 0;
};

TEST_F(Videos, payOnceAndTheFifthBringsMore) {
    const int64_t gold = player().premium;
    for (int view = 1; view <= 6; view++) {
        ask("level_up");
        watch();
        press("WatchTVButton");
        EXPECT_EQ(gained(), view * forLevelUp);
        // Views 1 to 4 leave the premium as it was, the fifth adds 2 and the sixth nothing more.
        EXPECT_EQ(player().premium, gold + (view < 5 ? 0 : 2));
    }
    EXPECT_EQ(successes, 6);
    restart();
    EXPECT_EQ(gained(), 6 * forLevelUp);
    // Six successes leave a counter of 1: it began again after the fifth, and the sixth is the
    // first of the next round.
    EXPECT_EQ(videos().rewardsController.successCounter, 1);
    EXPECT_FALSE(window());
}

TEST_F(Videos, keepARewardThatWasNotTakenOverARestart) {
    ask("level_up");
    watch();
    // The video was watched but its reward not taken. After the restart no coins have come, yet
    // the window must open again without ask(), or the press() below would wait in vain.
    restart();
    EXPECT_EQ(gained(), 0);
    press("WatchTVButton");
    restart();
    EXPECT_EQ(gained(), forLevelUp);
    // Once taken, the reward must be gone from the list too, or the next start would offer it
    // again.
    EXPECT_TRUE(videos().rewardsController.rewards().empty());
}

TEST_F(Videos, payNothingAndBlockNothingUnlessTheyAreWatched) {
    ask("shop");
    press("CloseButton");
    // Closing the window before a video began is no failure, so the two counted further down come
    // from the loop alone.
    EXPECT_EQ(failures, 0);

    Network& network = useNetwork();
    // The two ways a video can end badly: the network says so, or it says nothing until the time
    // limit has passed. Both must lead to the same message and one failure each.
    const std::function<void()> ends[] = {[&] { network.fail("cancelled"); },
                                          [&] { game.run(AdChannel::VIDEO_LIMIT_SECONDS); }};
    for (const auto& end : ends) {
        ask("shop");
        press("WatchTVButton");
        EXPECT_TRUE(videos().isRewardVideoOpened());
        end();
        settle();
        EXPECT_TRUE(shows("DuruzeFailed"));
        // The network reports success after the failure was already told. It must change nothing:
        // successes stay 0, and the window and the next view aren't blocked.
        network.succeed();  // too late
        press("WatchTVButton");
        EXPECT_FALSE(window());
        EXPECT_TRUE(videos().canViewAd());
    }
    EXPECT_EQ(failures, 2);
    EXPECT_EQ(successes, 0);
    restart();
    EXPECT_EQ(gained(), 0);
}

// Without a promised reward, the callback is called and no window opens. With one, the window must
// be gone through as for a video. That makes 2 + 2 successes but only two rewards, 130 coins.
TEST_F(Videos, ofOtherKindsPayOnlyWhereARewardWasPromised) {
    using enum RewardedVideoManager::WithReward;
    // Hands in one callback for both kinds, so a call too many from either shows in the sum.
    const auto count = [this] { successes++; };
    videos().viewInterstitialAd("level_up", no, count);
    videos().viewSurvey("level_up", no, count);
    settle();
    EXPECT_EQ(successes, 2);
    EXPECT_FALSE(window());

    videos().viewInterstitialAd("level_up", yes, count);
    watch();
    press("WatchTVButton");
    videos().viewSurvey("level_up", yes, count);
    watch();
    press("WatchTVButton");
    restart();
    EXPECT_EQ(successes, 4);
    EXPECT_EQ(gained(), 2 * forLevelUp);
}

TEST_F(Videos, comeBackAfterAQueryWithoutAnAnswer) {
    Network& network = useNetwork();
    // Silenced before the clock jumps, so whatever is asked from then on stays open and the limit
    // of the query runs out.
    network.answers = false;
    tessel::Clock::instance().jump(61);
    game.run(AdChannel::QUERY_LIMIT_SECONDS + 2);
    EXPECT_FALSE(videos().isAnyAdvAvailable());
    // This asks the network again, which has room for one question and so answers the older one
    // with "no". If that were taken for the answer to the new one, the request would be settled by
    // mistake.
    ask("shop");
    EXPECT_FALSE(window());  // the older question's "no" isn't the answer to this one
    // By now the slot holds the question of ask("shop"), so this "yes" must open the window and
    // let the video start.
    network.question(true);
    press("WatchTVButton");
    EXPECT_TRUE(videos().isRewardVideoOpened());
}

TEST_F(Videos, areOfferedAsSoonAsALateAnswerBringsOne) {
    Network& network = useNetwork();
    network.answers = false;
    tessel::Clock::instance().jump(61);
    game.run(AdChannel::QUERY_LIMIT_SECONDS + 2);
    int changes = 0;
    // Added only after the query has timed out, so changes counts what the late answer does and
    // nothing before it. Exactly one is expected, since listeners would otherwise redraw for
    // nothing or not at all.
    GameContext::eventManager->onAdsStateChanged.add(&videos(), [&] { changes++; });
    network.question(true);
    EXPECT_TRUE(videos().isAnyAdvAvailable());
    EXPECT_EQ(changes, 1);
}

TEST_F(Videos, areNotOfferedWhileTheyWouldNotCount) {
    ask("shop");
    watch();
    press("WatchTVButton");
    restart();
    // Checked after a restart, so the wait must have been kept and not just remembered by the
    // running game.
    EXPECT_FALSE(videos().canViewAd());
    ask("shop");
    // Asking during the wait still opens the window, but with the text instead of a video.
    game.runUntil([] { return window(); });
    EXPECT_TRUE(shows("CinemaDescriptionCenterText"));
    press("WatchTVButton");
    // Sends the command for a view directly, past the checks of the client. The coins must stay at
    // the 45 of the first view, so the wait has to hold beyond the window as well.
    GameActionProcessor::actionsQueue().enqueueAction(Command::REGISTER_AD_VIEW,
                                                      {{"trigger", "shop"}, {"success", 1}});
    press("WatchTVButton");
    EXPECT_EQ(gained(), forShop);
    // Just over five minutes later the wait is over.
    tessel::Clock::instance().jump(301);
    EXPECT_TRUE(videos().canViewAd());
}

TEST_F(Videos, paySubscribersWithoutBeingWatched) {
    const ShopItem& pass = *GameShopManager::instance().getShopItemByName("video_coins_offer");
    // The item's data is shared and const, so the cast changes it for the whole game of this test.
    // It has to happen before the pass is bought and asked about.
    tessel::Json& data = const_cast<ItemMeta&>(pass.meta()).data;
    data.set("isAdvertisingSubscription", true);
    data.set("advertisingSubscriptionTriggers", tessel::Json::parse(R"(["level_up", "rv_monetization"])"));
    pass.state().applyNewPseudoBuy(1);
    // With the pass, this trigger succeeds at once, without any window to press.
    ask("rv_monetization");
    EXPECT_EQ(successes, 1);
    ask("level_up");
    // One press is enough here, as there is no video to watch first: it takes the reward of 65
    // coins.
    press("WatchTVButton");
    EXPECT_EQ(successes, 2);
    EXPECT_EQ(gained(), forLevelUp);
}

// One may speed up an order, but not one after the other.
TEST_F(Videos, thatCanBeHadAtWillTakeTurnsWithAWait) {
    ask("time_essence");
    watch();
    press("WatchTVButton");
    // A different trigger, but it shares the wait that time_essence started, so it gets the text
    // and no success. The level_up view after it isn't held up and brings the second success.
    ask("combination_game_lives");
    game.runUntil([] { return window(); });
    EXPECT_TRUE(shows("CinemaDescriptionCenterText"));
    press("WatchTVButton");
    ask("level_up");
    watch();
    press("WatchTVButton");
    EXPECT_EQ(successes, 2);
    tessel::Clock::instance().jump(301);
    ask("time_essence");
    watch();
    // The success is already counted after watch(), before any reward is taken. After the jump of
    // 301 seconds time_essence is free again.
    EXPECT_EQ(successes, 3);
}

TEST_F(Videos, ofTheMidrollComeAfterAWarning) {
    // Has to be set before the call below, which reads nothing else of the test's making.
    GameContext::dynamicConfig->gameSettingsData.child("ads_settings").child("midroll").set("enabled", true);
    videos().viewMidrollAd();
    game.runUntil([] { return window(Windows::MidrollWindow); });
    int closed = 0;
    GameContext::eventManager->onMidrollClosed.add(&videos(), [&] { closed++; });
    // The warning must still stand after 8 seconds and have ended by 12, with one event. A closing
    // that came too early or twice would show in closed.
    game.run(8);
    EXPECT_EQ(closed, 0);
    game.run(4);
    EXPECT_EQ(closed, 1);
    EXPECT_TRUE(WindowsManager::instance().openedWindows().empty());
}

// Three views bring 5 coins each, 15 in all, but neither the callback nor the offer. Only the
// click after them completes it: 15 + 200 = 215 coins and one success.
TEST_F(Videos, buyAnOfferOnlyWhenAllAreWatched) {
    RVMonetizationManager& offers = RVMonetizationManager::instance();
    const ItemMeta& offer = *itemNamed("video_coins_offer");
    RVMonetizationManager::buy("garden_bed");
    for (int view = 0; view < 3; view++) {
        // Tries to buy before enough is watched, each time round. The 15 coins below show that
        // none of these attempts brought the offer.
        RVMonetizationManager::buy(offer.itemName);
        offers.onRVMonetizationButtonClick(offer, [this] { successes++; });
        watch();
        press("WatchTVButton");
    }
    EXPECT_EQ(gained(), 3 * 5);
    restart();
    // The manager and the item are looked up anew after the restart instead of using the
    // references from before it.
    RVMonetizationManager::instance().onRVMonetizationButtonClick(*itemNamed("video_coins_offer"),
                                                                  [this] { successes++; });
    settle();
    restart();
    EXPECT_EQ(successes, 1);
    EXPECT_EQ(gained(), 3 * 5 + 200);
    // The count starts again at 0, so the next purchase needs its views anew.
    EXPECT_EQ(
        RVMonetizationManager::instance().currentViewedAdQuantityForOffer(*itemNamed("video_coins_offer")),
        0);
}

// The handlers write into one string, so the order and any repeated call count too. Accepting
// calls no close handler, while the video choice calls its own handler first and then, by
// closeAfterVideo, the one for closing.
TEST_F(Videos, areOneChoiceOfTheRewardWindow) {
    const std::pair<const char*, const char*> ways[] = {
        {"AcceptButton2", "take "}, {"CloseButton", "close "}, {"VideoButton", "video close "}};
    for (const auto& [button, expected] : ways) {
        std::string calls;
        showRewardVideoDialogWindow({.rewards = {{"coins", 50}},
                                     .accept2Handler = [&] { calls += "take "; },
                                     .videoHandler = [&] { calls += "video "; },
                                     .closeAfterVideo = true,
                                     .closeHandler = [&](ParametersCollection) { calls += "close "; }});
        press(button, Windows::VisitFriendBonusWindow);
        EXPECT_EQ(calls, expected);
        EXPECT_TRUE(WindowsManager::instance().openedWindows().empty());
    }
}

TEST_F(Videos, failForADeveloperWhoSaysSoOrNothing) {
    // Leaves the question to the test, which would otherwise be answered for it.
    game.answersQuestions = false;
    // Cancel counts as a failure and accept as a success. The press after each answer leaves the
    // message or takes the reward.
    for (const char* answer : {"AskCancelButton", "AskAcceptButton"}) {
        ask("level_up");
        watch();
        press(answer, Windows::MessageWindow);
        press("WatchTVButton");
    }
    EXPECT_EQ(failures, 1);
    EXPECT_EQ(successes, 1);
    ask("level_up");
    watch();
    // Closes the question unanswered. That must count as a failure, or the one who asked would
    // wait for ever. The coins stay at the 65 of the accepted view.
    WindowsManager::instance().closeAll();
    settle();
    EXPECT_EQ(failures, 2);
    EXPECT_EQ(gained(), forLevelUp);
}

// Remembers only whether the last call was show or hide.
struct Banner : IBannerProvider {
    bool isSupported() const override { return true; }
    void show(const Size&, BannerPosition) override { isShown = true; }
    void hide() override { isShown = false; }

    bool isShown = false;
};

// Asks for both extras of the base class: the banner by its place and size, the bug button by the
// option.
struct BoardWindow : AdUIWindow {
    BoardWindow()
        : AdUIWindow({.resourcePath = "windows/QZMidrollWindow.json", .hasBugReportButton = true}) {}

    BannerPosition adBannerPosition() const override { return BannerPosition::BottomCenter; }
    Size adBannerSize() const override { return {360, 84}; }
};

TEST_F(Videos, aWindowHasItsBannerAndItsBugButtonWhileItIsOpen) {
    auto& provider = GameContext::apiManager->platform->ads().banner;
    provider = std::make_unique<Banner>();
    const Banner& banner = static_cast<Banner&>(*provider);
    // Searches the whole scene of the interface and not the window, so a button left behind after
    // closing is found.
    const auto hasButton = [] {
        return !!UIContext::instance().gameUIScene->findChildByName("BugReportButton");
    };
    WindowProvider::instance().add<BoardWindow>("BoardWindow");
    // Goes round twice, since a banner or button that isn't set up again would show only at the
    // second opening. The banner must go at once with the window, while the button may take until
    // the game has settled.
    for (int time = 0; time < 2; time++) {
        WindowProvider::showWindow("BoardWindow");
        game.runUntil(hasButton);
        EXPECT_TRUE(banner.isShown);
        WindowProvider::closeWindow("BoardWindow");
        EXPECT_FALSE(banner.isShown);
        settle();
        EXPECT_FALSE(hasButton());
    }
}

TEST(AdNetworks, areUnknownWhereTheBuildHasNoAccount) {
    const auto settings = tessel::Json::parse(R"({"advertise_settings": {"tapsell": {
        "app_key": "key", "cafebazaar": {"reward_video_unit_id": "zone"}}}})");
    // The key comes from the network's section and the zone from the part of the shop. The third
    // value isn't given and stays empty. Without a part for the platform the key alone isn't
    // enough, so the result is UNKNOWN.
    EXPECT_EQ(getTapsellSettings(settings, GamePlatform::_CB_), (TapsellSettings{"key", "zone", ""}));
    EXPECT_EQ(getTapsellSettings(settings, GamePlatform::_IP_), TapsellSettings::UNKNOWN());
    EXPECT_EQ(getPollfishSettings(settings, GamePlatform::_AN_), PollfishSettings::UNKNOWN());
}

}  // namespace
}  // namespace wrenholt

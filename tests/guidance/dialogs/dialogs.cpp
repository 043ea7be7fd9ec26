/*
 * Plays dialogs in the running game by tapping through their windows. Most tests start a dialog or
 * a few spoken lines, wait for its window with awaitDialog, count the taps with read and then look
 * at callbacks, coins or the state after a reload or restart. DueTogether adds reward and video
 * windows that compete for the same moment and checks that they take turns. The counts of taps and
 * coins depend on the two dialogs named by the constants.
 */
#include "core/commands/game_action_processor.h"
#include "core/config/dynamic_config.h"
#include "display/world/world_3d.h"
#include "economy/rewards/windows/reward_window.h"
#include "guidance/dialogs/dialog_manager.h"
#include "guidance/dialogs/windows/dialog_stage.h"
#include "platform/adverts/rewarded_video_rewards_controller.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "support/running_game.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

constexpr int village = 230100;    // seven bubbles
constexpr int goodStart = 230101;  // two large messages; it pays 50 coins, and waits for the server

struct Dialogs : testing::Test {
    Dialogs() { game.start(); }
    // Runs after each test, those of DueTogether too, so that none passes while the server refused
    // something.
    ~Dialogs() override { EXPECT_FALSE(game.wasRefused()); }

    static DialogManager& dialogs() { return DialogManager::instance(); }
    static UIWindow* window() {
        return WindowsManager::instance().getOpenedWindowInstance(Windows::AvatarMessageWindow);
    }
    static int64_t coins() { return UserManager::instance().player()->game_coins; }
    static std::string bigText() {
        return window()->loadedView()->getChild<TesselTextFieldJXObject>("MessageText")->text();
    }
    // Raises the button's event directly, without a pointer. A window must be open, as nothing
    // here checks for null.
    static void tap() {
        const Ref<IJXObject> button = window()->loadedView()->getChild("ContinueButton");
        button->onMouseClick.raise(*button, 0, 0);
    }
    // Successive dialogs share one kind of window, so the one that is closing is passed over and
    // the id compared. Lines shown without a dialog have the id 0.
    void awaitDialog(int dialogID) {
        game.runUntil([&] {
            return window() && !window()->isClosing() &&
                   window()->parameters().get("dialogID", -1) == dialogID;
        });
        settle();
    }
    void settle() { game.run(1.5); }
    // Gives the number of taps.
    int read(int dialogID) {
        awaitDialog(dialogID);
        int taps = 0;
        // Twenty taps are the limit, so a dialog that never ends fails the test instead of hanging
        // it. isClosing is asked right after the tap: once settled, window() could already be the
        // next dialog, and its taps would be counted too.
        for (bool isOver = false; !isOver && window() && taps < 20; taps++) {
            tap();
            isOver = window()->isClosing();
            settle();
        }
        game.settle();
        return taps;
    }
    // Checks that nothing is open or about to open and that what a window locks has been released.
    static void expectPlayableEstate() {
        EXPECT_TRUE(WindowsManager::instance().openedOrOpeningWindowNames().empty());
        EXPECT_TRUE(GameContext::world3D->controller.enabledWorld());
        EXPECT_TRUE(UIContext::instance().gui->enable());
        EXPECT_TRUE(UIContext::instance().tooltips->active());  // they come and go with the panels
    }

    RunningGame game;
};

TEST_F(Dialogs, aDialogIsReadTapByTapPaysOnceAndIsRemembered) {
    const int64_t before = coins();
    dialogs().startDialog(goodStart);
    // Neither the repeated start nor the unknown number may show or pay anything; the 50 coins at
    // the end would otherwise be more.
    dialogs().startDialog(goodStart);
    dialogs().startDialog(987654);
    awaitDialog(goodStart);
    const std::string first = bigText();
    tap();
    EXPECT_NE(bigText(), first);
    // One tap was spent above on turning the first of the two messages, so one is left.
    EXPECT_EQ(read(goodStart), 1);
    expectPlayableEstate();

    game.end();
    game.start();
    EXPECT_TRUE(dialogs().isDialogCompleted(goodStart));
    EXPECT_FALSE(dialogs().activeDialog());
    EXPECT_EQ(coins(), before + 50);
}

TEST_F(Dialogs, oneThatHasToWaitComesRightAfterTheOther) {
    dialogs().startDialog(village);
    dialogs().startDialog(goodStart);
    // Asked for twice while another dialog is showing, it must still wait just once: after its two
    // taps no window follows.
    dialogs().startDialog(goodStart);
    EXPECT_TRUE(dialogs().isWaitForStart(goodStart));
    EXPECT_EQ(read(village), 7);
    EXPECT_EQ(read(goodStart), 2);
    game.run(1);
    EXPECT_FALSE(window());
    EXPECT_FALSE(dialogs().isWaitForStart(goodStart));
}

TEST_F(Dialogs, anUnreadOneComesAgainAfterAReloadAndAfterARestart) {
    dialogs().startDialog(village);
    awaitDialog(village);
    // Nobody calls startDialog again, so the dialog has to return by itself, both here and after
    // the restart. It begins from the front: all seven taps are needed at the end.
    Game::instance().reloadGame();
    game.waitForEstate();
    game.run(2);
    awaitDialog(village);
    game.end();
    game.start();
    EXPECT_FALSE(dialogs().isDialogCompleted(village));
    EXPECT_EQ(read(village), 7);
    EXPECT_TRUE(WindowsManager::instance().openedWindows().empty());
}

TEST_F(Dialogs, nothingFollowsOnWordsThatAReloadCutsShort) {
    int followed = 0;
    WindowProvider::showVuzuvuDialogWindow(std::string("No way through there yet."), [&] { followed++; });
    game.runUntil([] { return window(); });
    // One line is showing and one is waiting when the reload comes. Neither was read, so neither
    // callback may run.
    WindowProvider::showVuzuvuDialogWindow(std::string("And this waits."), [&] { followed++; });
    Game::instance().reloadGame();
    game.waitForEstate();
    settle();
    EXPECT_EQ(followed, 0);
    expectPlayableEstate();
}

TEST_F(Dialogs, aDialogThatNobodyKnowsBlocksNothing) {
    GameAction answer;
    answer.xml = XmlDocument::fromText(R"(<answer><dialogs_data value='{"nrd": 5, "wfs": 1}'/></answer>)");
    // Loads the state straight into the manager. Whatever these numbers leave behind, a dialog
    // started afterwards must open and be read as usual.
    dialogs().loadState(answer);
    dialogs().startDialog(goodStart);
    EXPECT_EQ(read(goodStart), 2);
}

TEST_F(Dialogs, linesWaitForEachOtherAndLoseNoCallback) {
    std::string said;
    WindowProvider::showVuzuvuDialogWindow("One", [&] {
        said += "1";
        // Asked for from within the first callback, when two others are already waiting, so it has
        // to queue behind them and come last.
        WindowProvider::showCharacterDialogWindow(987654, "Four", [&] { said += "4"; });
    });
    // With nothing to say no window appears, but the callback still gets its turn, after "1" and
    // before "3".
    WindowProvider::showRurerodedDialogWindow(std::vector<std::string>(), [&] { said += "2"; });
    WindowProvider::showRurerodedDialogWindow({"Three", "and more"}, [&] { said += "3"; });
    // Three windows for four requests: one tap for "One", two for the pair and one for "Four".
    for (const int taps : {1, 2, 1})
        EXPECT_EQ(read(0), taps);
    EXPECT_EQ(said, "1234");
    EXPECT_TRUE(WindowsManager::instance().openedWindows().empty());
}

// A dialog, a reward and a video fall due in one frame.
struct DueTogether : Dialogs {
    enum class Way { button, backKey, closeAll };
    static constexpr std::array all = {Windows::AvatarMessageWindow, Windows::VisitFriendBonusWindow,
                                       Windows::AdmobCinemaWindow};

    DueTogether() {
        // Lets whatever the start brought close first, so that the windows under test don't queue
        // behind it.
        game.runUntil([] { return WindowsManager::instance().openedWindows().empty(); });
    }

    // They are asked for in the order of the list, from this one on.
    void fallDue(size_t first) {
        // Runs past the end and wraps around: from 1 the order is reward, video, dialog.
        for (size_t i = first; i < first + all.size(); i++) {
            const Windows::Name name = all[i % all.size()];
            if (name == Windows::AvatarMessageWindow)
                dialogs().startDialog(village);
            else if (name == Windows::VisitFriendBonusWindow)
                showRewardWindow(
                    {.rewards = {{"product_wheat", 3}}, .closeHandler = [this](auto) { rewardsClosed++; }});
            else
                videos.showPreviewRewardWindow(
                    "any", [] {}, [] {}, 0);
        }
    }
    void expectAlone(Windows::Name name) {
        game.runUntil([&] { return WindowsManager::instance().hasOpenedWindow(name); });
        settle();
        // The others must not even be opening, so the list is compared as a whole after some time
        // has passed.
        EXPECT_EQ(WindowsManager::instance().openedOrOpeningWindowNames(), std::vector{std::string(name)});
        EXPECT_FALSE(GameContext::world3D->controller.enabledWorld());
    }
    void close(Windows::Name name, Way way) {
        // One press of the back key has to end the whole dialog, though it has seven bubbles; with
        // the button all of them are read.
        if (way == Way::backKey)
            GameContext::apiManager->platform->handleBackButtonClick();
        else if (way == Way::closeAll)
            WindowsManager::instance().closeAll();
        else if (name == Windows::AvatarMessageWindow)
            read(village);
        else
            click("CloseButton");
    }
    static void click(const char* name) {
        const Ref<IJXObject> button = WindowsManager::instance().activeWindow()->loadedView()->getChild(name);
        button->onMouseClick.raise(*button, 0, 0);
    }

    RewardedVideoRewardsController videos;
    // Counts how often the reward's handler ran, which must be once for each time it fell due.
    int rewardsClosed = 0;
};

TEST_F(DueTogether, theyComeOneAfterTheOtherWhicheverWayEachIsClosed) {
    // Three ways and three orders make nine rounds in one running game, so each must leave nothing
    // behind for the next. The village dialog is started anew in each, though it was finished
    // before.
    for (const Way way : {Way::button, Way::backKey, Way::closeAll})
        for (size_t first = 0; first < all.size(); first++) {
            SCOPED_TRACE(fmt::format("way {}, first {}", static_cast<int>(way), all[first]));
            fallDue(first);
            for (size_t i = first; i < first + all.size(); i++) {
                expectAlone(all[i % all.size()]);
                // Stops at the first failure, since later rounds would wait for windows that can't
                // come.
                ASSERT_FALSE(HasFailure());
                close(all[i % all.size()], way);
            }
            settle();
            expectPlayableEstate();
            // Reads the count and sets it back to 0 for the next round.
            EXPECT_EQ(std::exchange(rewardsClosed, 0), 1);
            EXPECT_FALSE(dialogs().activeDialog());
        }
}

TEST_F(DueTogether, aReloadLeavesOnlyTheUnreadDialog) {
    for (size_t first = 0; first < all.size(); first++) {
        SCOPED_TRACE(all[first]);
        fallDue(first);
        expectAlone(all[first]);
        // Saves the started dialog before the reload, which is to bring it back.
        GameActionProcessor::actionsQueue().enqueueAction(Command::SAVE_GAME);
        settle();
        Game::instance().reloadGame();
        game.waitForEstate();
        game.run(2);
        expectAlone(Windows::AvatarMessageWindow);
        ASSERT_FALSE(HasFailure());
        EXPECT_EQ(read(village), 7);
        expectPlayableEstate();
        // Nobody closed the reward window, whether it was showing or still waiting, yet its
        // handler must have run exactly once.
        EXPECT_EQ(std::exchange(rewardsClosed, 0), 1);
    }
}

TEST_F(DueTogether, oneThatIsClosedWhileItLoadsHoldsNobodyUp) {
    fallDue(1);
    // Makes sure that the reward window is still loading, or closeAll would test an ordinary
    // closing. Its handler must run all the same and the video come next.
    ASSERT_TRUE(WindowsManager::instance().openedWindows().empty());
    WindowsManager::instance().closeAll();
    expectAlone(Windows::AdmobCinemaWindow);
    EXPECT_EQ(rewardsClosed, 1);
}

TEST_F(DueTogether, whatThePlayerAsksForInTheRewardWindowComesAtOnce) {
    showRewardVideoDialogWindow({.helpText = "Watch it"});
    // The reward window stays open from here on. The help and the notice that there is no video
    // come above it, where fallDue's windows would wait for it to close.
    expectAlone(Windows::VisitFriendBonusWindow);
    click("HelpButton");
    EXPECT_EQ(read(0), 1);
    videos.showNoVideoWindow();
    settle();
    EXPECT_EQ(WindowsManager::instance().activeWindow()->windowName(), Windows::AdmobCinemaWindow);
}

TEST_F(Dialogs, aBubbleThatMovesIsNotSkippedAndOneTooTallStays) {
    int taps = 0;
    const AvatarMessages messages = {
        {"Short", nullptr}, {std::string(60, '\n') + "Tall", nullptr}, {"Last", nullptr}};
    // Goes to the stage directly, past the manager, to show messages that no dialog contains.
    DialogStage::instance().show({{"dialogID", 0},
                                  {"messages", messages},
                                  {"continueCallback", std::function<void()>([&] { taps++; })}});
    awaitDialog(0);
    tap();
    // Comes while the second bubble is still moving in. It reaches the callback, so taps is 2, but
    // must not bring up "Last".
    tap();
    settle();
    std::vector<std::string> seen;
    for (const Ref<IJXObject>& bubble :
         window()->loadedView()->getChild("AvatarMessagesPanelRoot")->children())
        if (bubble->active())
            seen.push_back(bubble->getChild<TesselTextFieldJXObject>("FirstMessageText")->text());
    // "Short" has given way, while the bubble of sixty line breaks remains although it is higher
    // than its room.
    EXPECT_EQ(seen, std::vector{messages[1].text()});
    EXPECT_EQ(taps, 2);
}

}  // namespace
}  // namespace wrenholt

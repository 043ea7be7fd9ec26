/*
 * Drives the shared WindowsManager through requests by name and compares what it then holds as
 * open with what was asked for. The fixture registers small window types under several names, and
 * the tests open and close them through WindowProvider. A request only starts the work, so the
 * tests let frames pass, or run until a window is listed, before they look. Beside the list of
 * names the fixture keeps a balance of opening and closing events, which shows whether the windows
 * themselves agree with the manager.
 */
#include "ui/windows/windows_manager.h"

#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/window_event_args.h"
#include "support/interface_test.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

constexpr const char* layout = "windows/PopupNotifications.json";

// Shows what it is opened with, and has lost an element.
struct Sample : UIWindow {
    Sample() : UIWindow({.resourcePath = layout}) {}
    void initWindowResources() override {
        text = getTextField("TextField");
        // The result is used without a check, so the lookup has to give back something that can be
        // called even for a name that the layout lacks.
        getTextField("missing")->setText("nobody sees this");
        setupButton("missing too", &Sample::closeWindowHandler);
    }
    // The text comes with the request, so a test can tell by it which of several requests the
    // window ended up showing.
    void initBeforeShow() override { text->setText(parameters().get("text")); }
    Ref<TesselTextFieldJXObject> text;
};
// Its name is registered but its layout can't be loaded, so it counts as opening for a while and
// then drops out.
struct Broken : UIWindow {
    Broken() : UIWindow({.resourcePath = "windows/QZNoSuchWindow.json"}) {}
};
// Without forced display these windows wait until the manager is told to start, and the priority
// settles their order.
template <WindowsPriorities priority>
struct Waiting : UIWindow {
    Waiting()
        : UIWindow({.resourcePath = layout, .windowDisplayPriority = priority, .needForcedDisplay = false}) {}
};

struct WindowsManagerTest : InterfaceTest {
    WindowsManagerTest() {
        WindowProvider& provider = WindowProvider::instance();
        // One type under three names is enough, as the tests tell windows apart by name alone.
        for (const char* name : {"A", "B", "C"})
            provider.add<Sample>(name);
        provider.add<Broken>("Broken");
        provider.add<Waiting<WindowsPriorities::Default>>("usual");
        provider.add<Waiting<WindowsPriorities::Offers>>("offer");
        provider.add<Waiting<WindowsPriorities::RewardWindow>>("reward");
        // The count rises when an opening starts and falls when a window has closed, so an event
        // that is missing or comes twice leaves it off the number of open windows.
        GameContext::eventManager->OnWindowOpeningStarted.add(this, [this] { scenes++; });
        GameContext::eventManager->OnWindowClosed.add(this, [this] { scenes--; });
    }

    // Returns at once; loading and appearing take frames that the caller has to let pass.
    static void open(std::string_view name, const std::string& text = {}) {
        WindowProvider::showWindow(name, {{"text", text}});
    }
    void openAndWait(std::string_view name) {
        open(name);
        runUntil([&] { return manager.hasOpenedWindow(name); });
    }
    // Keeps the manager's order, so a comparison with a list of names checks the order too.
    std::vector<std::string> opened() const {
        std::vector<std::string> names;
        for (const UIWindow* window : manager.openedWindows())
            names.push_back(window->windowName());
        return names;
    }

    WindowsManager& manager = WindowsManager::instance();
    int scenes = 0;  // how many windows think that they are on the screen
};

using Names = std::vector<std::string>;

// The window is closed as soon as the manager lists it, and without a closing animation nothing
// holds the close back. Both events must still come, once each and in this order.
TEST_F(WindowsManagerTest, oneThatGoesAtOnceWhileItComesHasArrivedBefore) {
    struct Abrupt : UIWindow {
        Abrupt() : UIWindow({.resourcePath = layout, .ignoreCloseAnimation = true}) {}
    };
    WindowProvider::instance().add<Abrupt>("abrupt");
    std::string story;
    GameContext::eventManager->OnWindowOpened.add(this, [&] { story += "opened "; });
    GameContext::eventManager->OnWindowClosed.add(this, [&] { story += "closed "; });
    openAndWait("abrupt");
    manager.openedWindows().back()->closeWindow();
    frames(60);
    EXPECT_EQ(story, "opened closed ");
}

// Each letter is a request: o opens it, c closes it. Between two of them pass so many frames, so that they
// come while it loads, while it appears, while it goes, and when all is quiet.
TEST_F(WindowsManagerTest, endsInTheStateThatWasAskedForLast) {
    for (const int pause : {0, 2, 5, 20}) {
        for (const std::string_view requests : {"oc", "oco", "occo", "oocoo"}) {
            SCOPED_TRACE(fmt::format("{} with {} frames between", requests, pause));
            const std::string name =
                fmt::format("{}{}", requests, pause);  // a new window, with everything to load
            WindowProvider::instance().add<Sample>(name);
            for (size_t i = 0; i < requests.size(); i++) {
                // The index of the request goes along as the text: in "oocoo" the last request is
                // number 4, so the window must show "4" in the end.
                requests[i] == 'o' ? open(name, std::to_string(i)) : WindowProvider::closeWindow(name);
                frames(pause);
            }
            const bool shallBeOpen = requests.back() == 'o';
            // Loading may take any number of frames, so an expected window is awaited; the frames
            // after it would also bring out a window that opens or goes too late.
            if (shallBeOpen) runUntil([&] { return manager.hasOpenedWindow(name); });
            frames(60);
            ASSERT_EQ(opened(), shallBeOpen ? Names{name} : Names{});
            // There is a single window in each round, so the balance must be 1 or 0, which is what
            // the bool turns into.
            EXPECT_EQ(scenes, shallBeOpen);
            EXPECT_TRUE(UIContext::instance().gameUIScene->enable());
            if (!shallBeOpen) continue;
            const auto* window = dynamic_cast<Sample*>(manager.activeWindow());
            EXPECT_EQ(window->text->text(), std::to_string(requests.size() - 1));
            // An appearance that a close had interrupted must have run to its end, not stopped
            // half transparent.
            EXPECT_GE(window->view()->alpha(), 1);
            // The manager outlives the round, and the next one compares the whole list of open
            // windows, so nothing may stay behind.
            manager.closeAll();
            frames(60);
        }
    }
}

// A registered name is listed while its layout loads, an unknown one never gets into the list.
// Once the failed window has left, A must open as usual, so a failure doesn't block later
// requests.
TEST_F(WindowsManagerTest, leavesOutAWindowWithoutALayoutOrAName) {
    open("Broken");
    open("NoSuchWindow");
    frames(1);
    EXPECT_EQ(manager.openedOrOpeningWindowNames(), Names{"Broken"});
    runUntil([&] { return manager.openedOrOpeningWindowNames().empty(); });
    openAndWait("A");
    EXPECT_EQ(opened(), Names{"A"});
}

TEST_F(WindowsManagerTest, closesWhatIsStillLoading) {
    openAndWait("A");
    open("B");
    // The names given are those to spare. B is still loading, and the frames that follow would
    // show it if the close had missed it.
    manager.closeAll({"A"});
    frames(120);
    EXPECT_EQ(opened(), Names{"A"});
}

TEST_F(WindowsManagerTest, keepsTheWindowBelowTheTopmostUsable) {
    for (const char* name : {"A", "B", "C"})
        openAndWait(name);
    // With A, B and C open, B is active although C lies above it, and A is not; A becomes active
    // when the two above it have gone.
    const auto isActive = [&](const char* name) { return manager.getOpenedWindowInstance(name)->isActive(); };
    EXPECT_FALSE(isActive("A"));
    EXPECT_TRUE(isActive("B"));
    for (const char* name : {"C", "B"})
        WindowProvider::closeWindow(name);
    frames(60);
    EXPECT_TRUE(isActive("A"));
}

// The requests come in the order usual, offer, reward, offer, but the windows come by priority:
// reward, offer, usual. The offer asked for twice opens once, or the list at the end wouldn't be
// empty.
TEST_F(WindowsManagerTest, letsUrgentWindowsOpenOneAfterTheOther) {
    for (const char* name : {"usual", "offer", "reward", "offer"})
        open(name);
    frames(60);
    EXPECT_EQ(opened(), Names{}) << "the player's state isn't there";
    manager.startDisplayingWindows();
    for (const char* name : {"reward", "offer", "usual"}) {
        runUntil([&] { return manager.hasOpenedWindow(name); });
        // Gives the next window in line time to open wrongly beside this one.
        frames(60);
        EXPECT_EQ(opened(), Names{name});
        WindowProvider::closeWindow(name);
        frames(60);
    }
    EXPECT_EQ(opened(), Names{});
}

TEST_F(WindowsManagerTest, givesEachMessageABoxOfItsOwn) {
    std::string answers;
    // The callbacks run long after this returns: they keep the pointer to a literal, which stays
    // valid, and a reference to the string of the test.
    const auto ask = [&](const char* text) {
        MessageBoxUtil::showAsk(
            text, "yes", [&answers, text] { answers += text; }, "no", [&answers] { answers += "no"; });
    };
    ask("one");
    ask("two");
    runUntil([&] { return manager.openedWindows().size() == 2; });
    frames(60);
    const auto answer = [&](const char* button) {
        // The active window is looked up anew for each click, as it changes with the answer: first
        // the box of "two", which lies on top, then that of "one", whose refusal adds "no".
        click(manager.activeWindow()->loadedView()->getChild(button));
        frames(60);
    };
    answer("AskAcceptButton");
    EXPECT_EQ(answers, "two");
    answer("AskCancelButton");
    EXPECT_EQ(answers, "twono");
    EXPECT_EQ(opened(), Names{});
}

}  // namespace
}  // namespace wrenholt

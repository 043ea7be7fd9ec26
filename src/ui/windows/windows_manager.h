// Owns all windows. It makes each by its name when it is first asked for, keeps it for the next time, and
// knows which are open and in which order. Whoever wants a window opened or closed asks the WindowProvider;
// from here come answers:
//
//     if (WindowsManager::instance().hasOpenedWindow(Windows::ChatWindow)) ...
//     WindowsManager::instance().refreshOpened();        // something has changed that windows may show
//
// A window that the player has asked for opens at once. One with a priority of its own waits in the
// WindowsShowQueue, and so does one that nobody has asked for, as the gift of the day: how long, isThere()
// alone decides. Closing all windows leaves them waiting.
#pragma once

#include <functional>
#include <memory>

#include "core/startup/singleton.h"
#include "ui/windows/windows_show_queue.h"

namespace wrenholt {

struct WindowEventArgs;

class WindowsManager : public Singleton<WindowsManager>, public tessel::Trackable {
public:
    // Null if none of this name is open.
    UIWindow* getOpenedWindowInstance(std::string_view windowName) const;
    bool hasOpenedWindow(std::string_view windowName) const { return getOpenedWindowInstance(windowName); }
    // The lowest first. The last one is the active one.
    const std::vector<UIWindow*>& openedWindows() const { return openedWindows_; }
    UIWindow* activeWindow() const { return openedWindows_.empty() ? nullptr : openedWindows_.back(); }
    std::vector<std::string> openedOrOpeningWindowNames() const;
    bool needHideGui() const;
    // Of the lowest one.
    WindowsPriorities firstOpenedPriority() const;

    void refreshOpened();
    void updatePositions();
    // Those that no window above them hides any more. Not while a dialog waits for the server's answer.
    void showHiddenWindows();
    void closeAllOfType(std::string_view windowName);
    void closeAll(const std::vector<std::string>& exclusions = {});
    // What the player has asked for and doesn't see yet, as the camera is on its way or the layout is being
    // loaded. False if there is nothing.
    bool callOffOpening();
    // At once if it is open; else when a window that was asked for has come. Never if it is closed before.
    void doWhenOpened(std::string_view windowName, const tessel::Trackable* owner,
                      std::function<void()> callback);
    // At once if none is open.
    void doWhenAllWindowsClosed(const tessel::Trackable* owner, std::function<void()> callback);

    // Windows that wait may open from the moment when the player's state is there. Called after each answer,
    // as it may have brought him home.
    void startDisplayingWindows();
    void stopDisplayingWindows();
    // Whatever opens by itself comes through here.
    void showUnasked(UnaskedWindow window);
    enum class Drops { waitFor, ignore };
    void tryOpenWindowsFromWaitList(Drops drops = Drops::waitFor);

    // Loads the layouts of the catalogue's preloadingWindowNamesList ahead, while the bar of the loader shows
    // it.
    void preinitWindows(std::function<void()> onAllWindowsInited);
    // One of them. Null if it is there already, or unknown; else it tells by its onPreinitialized.
    UIWindow* preinitWindow(const std::string& windowName);
    // Those that aren't seen are made anew when they are opened again.
    void forgetClosed();

private:
    friend class Singleton<WindowsManager>;
    WindowsManager();

    void showWindow(const WindowEventArgs& request);
    UIWindow* getFreeWindow(std::string_view windowName) const;
    UIWindow* createWindow(const std::string& windowName);
    void tryOpenWindow(UIWindow& window, const ParametersCollection& parameters);
    void openWindow(UIWindow& window, const ParametersCollection& parameters);
    bool isThere(Quiet quiet, Drops drops = Drops::waitFor) const;
    void openWaitingWindows(Drops drops);
    void openUnasked();
    void onGameWakeUp(int64_t pauseLengthMs);

    void onWindowError(UIWindow& window);
    void onWindowAddedToScene(UIWindow& window);
    void onWindowRemovedFromScene(UIWindow& window);

    std::vector<UIWindow*> topmostFirst() const;
    void closeIf(const std::function<bool(const UIWindow&)>& test);

    std::vector<std::unique_ptr<UIWindow>> pool_;  // all that were ever made
    std::vector<UIWindow*> openedWindows_;
    WindowsShowQueue queue_;
};

}  // namespace wrenholt

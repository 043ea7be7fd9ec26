/*
 * Makes windows by name, keeps them in a pool and opens them, at once or by way of a queue. A
 * request comes as an event to showWindow(), which takes a window from the pool or makes one;
 * tryOpenWindow() then opens it or puts it into queue_. The windows tell by their own signals when
 * they have come to the scene or left it, and openedWindows_ changes just there, so one that is
 * still loading is in pool_ but not in that list. After such a signal the queue may be tried
 * again, and isThere() decides whether a waiting window opens.
 */
#include "ui/windows/windows_manager.h"

#include "core/commands/game_action_processor.h"
#include "core/data/log.h"
#include "core/localization/localization_manager.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/game_loading_state.h"
#include "core/startup/window_event_args.h"
#include "core/time/frame_sheduler.h"
#include "core/time/game_ready_manager.h"
#include "display/tools/user_action_base.h"
#include "display/world/world_3d.h"
#include "economy/drops/drop_manager.h"
#include "guidance/dialogs/dialog_manager.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/analytics/analytics.h"
#include "platform/users/user_manager.h"
#include "ui/windows/nearby_window.h"
#include "ui/windows/scene_game_progress_manager.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

void log(std::string_view what, std::string_view windowName) {
    Log::i(fmt::format("{}{}", what, windowName), LogTag::UI);
}

// Those named in the upper one's exclusions stay visible, and so does one of its own name. So a
// window never hides itself, and the callers may pass lists that contain it.
bool hides(const UIWindow& upper, const UIWindow& lower) {
    const std::vector<std::string>& exclusions = upper.settings().hideWindowsExclusionNames;
    return upper.settings().needHideOtherWindowsOnShow && lower.windowName() != upper.windowName() &&
           std::ranges::find(exclusions, lower.windowName()) == exclusions.end();
}

}  // namespace

WindowsManager::WindowsManager() {
    UIContext::instance();  // whose layers the windows need until their end
    GameContext::eventManager->OnOpenWindow.add(this, &WindowsManager::showWindow);
    GameContext::eventManager->OnWindowClose.add(
        this, [this](const WindowEventArgs& request) { closeAllOfType(request.windowName); });
    GameContext::eventManager->onGameWakeUp.add(this, &WindowsManager::onGameWakeUp);
}

// ---- What is open ----

UIWindow* WindowsManager::getOpenedWindowInstance(std::string_view windowName) const {
    const auto found = std::ranges::find(openedWindows_, windowName, &UIWindow::windowName);
    return found == openedWindows_.end() ? nullptr : *found;
}

// Opening ones are looked for in pool_, as they aren't in openedWindows_ before they reach the
// scene. isThere() takes an empty result as a free screen.
std::vector<std::string> WindowsManager::openedOrOpeningWindowNames() const {
    std::vector<std::string> names;
    const auto add = [&](const UIWindow& window) {
        if (std::ranges::find(names, window.windowName()) == names.end())
            names.push_back(window.windowName());
    };
    for (const auto& window : pool_)
        if (window->isOpening()) add(*window);
    for (const UIWindow* window : openedWindows_)
        add(*window);
    return names;
}

bool WindowsManager::needHideGui() const {
    return DialogManager::instance().currentDialogInProgress() ||
           std::ranges::any_of(openedWindows_,
                               [](auto* window) { return window->settings().needHideGuiOnShow; });
}

WindowsPriorities WindowsManager::firstOpenedPriority() const {
    if (openedWindows_.empty()) return WindowsPriorities::Undefined;
    return openedWindows_.front()->settings().windowDisplayPriority;
}

void WindowsManager::refreshOpened() {
    for (UIWindow* window : topmostFirst())
        window->refreshWindow();
}

void WindowsManager::updatePositions() {
    for (UIWindow* window : topmostFirst())
        window->alignWindowPosition();
}

// A list of its own, for windows may close and open meanwhile.
std::vector<UIWindow*> WindowsManager::topmostFirst() const {
    return {openedWindows_.rbegin(), openedWindows_.rend()};
}

// ---- Opening ----

void WindowsManager::showWindow(const WindowEventArgs& request) {
    const auto& [name, parameters] = request;
    if (GameContext::world3D && TutorManager::instance().isCompletedBaseTutor())
        GameContext::world3D->actionManager.setDefaultAction();
    // What getFreeWindow() gives needn't be free: a cacheable window comes back even when it is
    // open or loading. Such a one gets the new parameters in the last line, and no second copy is
    // made.
    UIWindow* window = getFreeWindow(name);
    if (!window) window = createWindow(name);
    if (!window) return;
    if (window->isFree()) return tryOpenWindow(*window, parameters);
    log(window->isOpened() ? "will not show, already is active:" : "window is loading now... :", name);
    window->showWindow(parameters);
}

// One that waits in the queue isn't free, as it is kept for another request. A window that isn't
// cacheable and is open isn't found either, so showWindow() makes a second one of the same name.
UIWindow* WindowsManager::getFreeWindow(std::string_view windowName) const {
    for (const auto& window : pool_) {
        const bool isFree = window->isFree() && !queue_.contains(*window);
        if (window->windowName() == windowName && (isFree || window->settings().cacheable))
            return window.get();
    }
    return nullptr;
}

// The queue holds plain pointers to windows of the pool, so one that waits has to stay, though it
// isn't shown.
void WindowsManager::forgetClosed() {
    std::erase_if(pool_,
                  [this](const auto& window) { return window->isFree() && !queue_.contains(*window); });
}

// The signals are joined before anyone can open the window, or its arrival on the scene would go
// unnoticed. The pool owns it; the pointer given back stays good when the pool grows, since only
// the unique_ptr moves.
UIWindow* WindowsManager::createWindow(const std::string& windowName) {
    std::unique_ptr<UIWindow> window = WindowProvider::instance().GetInstanceByName(windowName);
    // Names also come from definitions and servers, so this must not end anything.
    if (!window) {
        Log::e(
            fmt::format("Could not create window for window type {}. Please check that you have registered "
                        "window class in WindowProvider.",
                        windowName),
            LogTag::UI);
        return nullptr;
    }
    log("create new window ", windowName);
    window->onErrorOnOpening.add(this, &WindowsManager::onWindowError);
    window->onAddedToSceneHandler.add(this, &WindowsManager::onWindowAddedToScene);
    window->onRemoveFromSceneHandler.add(this, &WindowsManager::onWindowRemovedFromScene);
    return pool_.emplace_back(std::move(window)).get();
}

// A window that needs forced display, or any window during a loaded tutorial, goes past the queue
// and past isThere(). The others are queued even if they may open right away, so one order holds
// for them all.
void WindowsManager::tryOpenWindow(UIWindow& window, const ParametersCollection& parameters) {
    const TutorManager& tutor = TutorManager::instance();
    if (window.needForcedDisplay() || (tutor.tutorIsActive() && tutor.isLoaded()))
        return openWindow(window, parameters);
    // A window stands in the queue once at most: the parameters of the last request win, and it
    // goes behind those of the same priority.
    queue_.remove(window);
    queue_.push({&window, parameters});
    tryOpenWindowsFromWaitList();
}

// Progress shows only for a layout that isn't loaded yet. An error, the arrival on the scene or
// the removal from it takes it away again.
void WindowsManager::openWindow(UIWindow& window, const ParametersCollection& parameters) {
    if (!window.loadedView() && window.settings().showLoadingProgress)
        SceneGameProgressManager::instance().showProgress(window);
    Analytics::trackWindowOpen(window.windowName(), "open");
    window.showWindow(parameters);
}

void WindowsManager::onWindowError(UIWindow& window) {
    SceneGameProgressManager::instance().hideProgress(window);
}

// The window joins the list first, so it is the last one in the loops below. With four open,
// indices 0 and 1 are deactivated, 2 lies right below and 3 is the new one. For a single window i
// + 2 < size is simply false, where an unsigned size - 2 would wrap round.
void WindowsManager::onWindowAddedToScene(UIWindow& window) {
    SceneGameProgressManager::instance().hideProgress(window);
    openedWindows_.push_back(&window);
    // The one right below stays active: it may have a menu of its own open over it.
    if (window.settings().needDeactivateWindows)
        for (size_t i = 0; i + 2 < openedWindows_.size(); i++)
            openedWindows_[i]->deactivate(window);
    for (UIWindow* lower : openedWindows_)
        if (hides(window, *lower)) lower->changeVisibilityForWindowView(false);
    // Usual windows may open beside this one, so the queue goes on. After a more urgent one it is
    // tried again when that has left the scene.
    if (window.settings().windowDisplayPriority == WindowsPriorities::Default) tryOpenWindowsFromWaitList();
}

// A window may leave without being in the list; wasOpened keeps such a one from raising
// OnAllWindowsClosed or bringing back hidden ones. It is erased before the list is read, so
// activate() goes to the one that is on top now.
void WindowsManager::onWindowRemovedFromScene(UIWindow& window) {
    SceneGameProgressManager::instance().hideProgress(window);
    const bool wasOpened = std::erase(openedWindows_, &window) > 0;
    if (wasOpened && openedWindows_.empty()) GameContext::eventManager->OnAllWindowsClosed.raise();
    if (!openedWindows_.empty()) openedWindows_.back()->activate();
    if (wasOpened && window.settings().needHideOtherWindowsOnShow) showHiddenWindows();
    // Also for one that wasn't open yet, as a window that is still loading holds back the urgent
    // ones too.
    tryOpenWindowsFromWaitList();
}

// While AvatarMessageWindow is open, the hidden ones come back even during a dialog.
void WindowsManager::showHiddenWindows() {
    const bool waitsForDialog = DialogManager::instance().currentDialogInProgress();
    if (waitsForDialog && !hasOpenedWindow(Windows::AvatarMessageWindow)) return;
    // Looks from each window upwards. If B and C both hide A and B closes, A stays hidden on
    // account of C.
    for (auto lower = openedWindows_.begin(); lower != openedWindows_.end(); ++lower)
        if (std::none_of(lower, openedWindows_.end(), [&](auto* upper) { return hides(*upper, **lower); }))
            (*lower)->changeVisibilityForWindowView(true);
}

// ---- Closing ----

void WindowsManager::closeAllOfType(std::string_view windowName) {
    // The queue comes first: a window that closes makes onWindowRemovedFromScene() try the queue,
    // and one of this name that still waited could open right then.
    for (const auto& window : pool_)
        if (window->windowName() == windowName) queue_.remove(*window);
    closeIf([&](const UIWindow& window) { return window.windowName() == windowName; });
}

void WindowsManager::closeAll(const std::vector<std::string>& exclusions) {
    closeIf([&](const UIWindow& window) {
        return std::ranges::find(exclusions, window.windowName()) == exclusions.end();
    });
}

// Also those that would open a moment later.
void WindowsManager::closeIf(const std::function<bool(const UIWindow&)>& test) {
    // All are gathered before the first is closed, as closing changes openedWindows_, which a loop
    // over it wouldn't survive.
    std::vector<UIWindow*> windows = topmostFirst();
    for (const auto& window : pool_)
        if (window->isOpening()) windows.push_back(window.get());
    for (UIWindow* window : windows)
        if (test(*window)) window->closeWindow();
}

// The test given to closeIf() also notes whether it has found something. Windows that have
// finished opening fail it, and so do those that can't be hidden by Esc.
bool WindowsManager::callOffOpening() {
    bool isCalledOff = callOffNearbyWindow();
    closeIf([&](const UIWindow& window) {
        const bool isComing = window.isOpening() && window.settings().canHideOnEsp;
        isCalledOff |= isComing;
        return isComing;
    });
    return isCalledOff;
}

void WindowsManager::doWhenOpened(std::string_view windowName, const tessel::Trackable* owner,
                                  std::function<void()> callback) {
    if (hasOpenedWindow(windowName)) return callback();
    // If getFreeWindow() gives none, the callback is dropped without a call.
    UIWindow* window = getFreeWindow(windowName);
    if (!window) return;
    // Both subscriptions share the one callback. Windows are used again, so after a close the
    // subscription for showing could still be there at the next opening; emptying the shared
    // function makes it do nothing then.
    const auto kept = std::make_shared<std::function<void()>>(std::move(callback));
    window->onAddedToSceneHandlerAndCompeteShowAnimation.addOnce(owner, [kept](const UIWindow& shown) {
        const auto call = std::exchange(*kept, nullptr);
        if (call && !shown.isClosing()) call();
    });
    window->onRemoveFromSceneHandler.addOnce(owner, [kept] { *kept = nullptr; });
}

// Windows that are still opening or waiting don't count as open here.
void WindowsManager::doWhenAllWindowsClosed(const tessel::Trackable* owner, std::function<void()> callback) {
    if (openedWindows_.empty()) return callback();
    GameContext::eventManager->OnAllWindowsClosed.addOnce(owner, std::move(callback));
}

// ---- Waiting ----

void WindowsManager::startDisplayingWindows() {
    // A new start begins only if the queue was inactive. Otherwise each call would set the count
    // of windows at this start back to zero.
    if (!std::exchange(queue_.isActive, true)) queue_.beginStart();
    tryOpenWindowsFromWaitList();
}

void WindowsManager::stopDisplayingWindows() {
    // Windows that were asked for stay in the queue until displaying starts again; the others are
    // gone and must be pushed anew.
    queue_.isActive = false;
    queue_.forgetUnasked();
}

// Neither into a celebration nor into a lesson.
void WindowsManager::tryOpenWindowsFromWaitList(Drops drops) {
    if (!queue_.isEmpty())
        GameReadyManager::instance().tryProcessTask("open_waiting_windows", 2,
                                                    [this, drops] { openWaitingWindows(drops); });
}

// Usual windows open together. One that is more urgent has the screen for itself, and the next one waits
// until it has closed.
void WindowsManager::openWaitingWindows(Drops drops) {
    // Drops are ignored for the first window at most: exchange() hands out the caller's wish once
    // and leaves waitFor for the rest. quietForNext() needs a window in the queue, so isEmpty()
    // has to stand before it.
    while (!queue_.isEmpty() && isThere(queue_.quietForNext(), std::exchange(drops, Drops::waitFor))) {
        // Out of the queue before it opens, as its arrival on the scene leads back to the queue.
        const WindowQueueEntity next = queue_.pop();
        openWindow(*next.window, next.parameters);
        if (next.priority() != WindowsPriorities::Default) return;
    }
}

static bool isAtHome() {
    const GameUser* owner = UserManager::instance().sceneOwner();
    return !owner || owner->isPlayer();
}

static bool hasSomethingInHand() {
    const UserActionBase* tool =
        GameContext::world3D ? GameContext::world3D->actionManager.currentAction() : nullptr;
    return tool && tool->isInUse();
}

// Goes from the least demand to the greatest and stops at the one asked for. With Quiet::home an
// open window is no hindrance; with Quiet::screen the same window gives false.
bool WindowsManager::isThere(Quiet quiet, Drops drops) const {
    if (!queue_.isActive || !isAtHome()) return false;
    if (drops == Drops::waitFor && DropManager::instance().dropInProgress()) return false;
    if (quiet == Quiet::home) return true;
    if (!openedOrOpeningWindowNames().empty()) return false;
    if (quiet == Quiet::screen) return true;
    return Game::exists() && Game::instance().hasEstate() && GameReadyManager::instance().isGameReady() &&
           !GameActionProcessor::instance().actionInSync() && !hasSomethingInHand();
}

// ---- What nobody has asked for ----

void WindowsManager::showUnasked(UnaskedWindow window) {
    // A frame passes before the first look, so those that come together are sorted by urgency by
    // then.
    queue_.pushUnasked(std::move(window));
    FrameSheduler::instance().executeAfterFrames(this, &WindowsManager::openUnasked, 1);
}

// Looks again frame by frame as long as something waits. One window at most opens each time, and
// the next has to wait until isThere() finds the screen free again.
void WindowsManager::openUnasked() {
    if (isThere(Quiet::leisure)) queue_.openNextUnasked();
    if (queue_.hasUnasked())
        FrameSheduler::instance().executeAfterFrames(this, &WindowsManager::openUnasked, 1);
}

// After a long pause the player comes back as to a start.
void WindowsManager::onGameWakeUp(int64_t pauseLengthMs) {
    // An hour: a pause of 59 minutes changes nothing, one of 60 begins a new start.
    constexpr int64_t longPause = 3'600'000;
    if (pauseLengthMs >= longPause) queue_.beginStart();
}

// ---- Loading ahead ----

void WindowsManager::preinitWindows(std::function<void()> onAllWindowsInited) {
    const auto showProgress = [](float percent) {
        GameContext::eventManager->onGameLoadingState.raise(
            {GameContext::text->getPreloadWindowToMemoryString(), percent});
    };
    const std::vector<Windows::Name> names = WindowProvider::instance().preloadingWindowNamesList();
    // Each subscription gets a copy of this function, so the count is shared by pointer. With four
    // windows the bar shows 85, 90, 95 and 100, and the last one calls onAllWindowsInited.
    const auto onWindowDone = [=, done = std::make_shared<size_t>(0), total = names.size()] {
        ++*done;
        showProgress(80 + 20.0f * static_cast<float>(*done) / static_cast<float>(total));
        if (*done == total) onAllWindowsInited();
    };
    // A name that yields no window, being there already or unknown, counts as done at once; else
    // the total would never be reached.
    for (const Windows::Name name : names)
        if (UIWindow* window = preinitWindow(std::string(name)))
            window->onPreinitialized.addOnce(this, onWindowDone);
        else
            onWindowDone();
}

UIWindow* WindowsManager::preinitWindow(const std::string& windowName) {
    if (getFreeWindow(windowName)) return nullptr;
    UIWindow* window = createWindow(windowName);
    if (window) window->preInitWindow();
    return window;
}

}  // namespace wrenholt

// The base of every window. A window says in its constructor what it is, and fills in a few hooks, each
// called with everything in place that it needs:
//
//     class StorageWindow : public UIWindow {
//     public:
//         StorageWindow() : UIWindow({.resourcePath = "windows/QZStorageWindow.json"}) {}
//
//     private:
//         void initWindowResources() override {                               // once: find the elements
//             title_ = getTextField("TitleText");
//             setupButton("CloseButton", &StorageWindow::closeWindowHandler);
//         }
//         void initBeforeShow() override { name_ = parameters().get("itemName"); }  // what it is opened with
//         void onRefreshWindow() override { ... }                             // write what may have changed
//
//         Ref<TesselTextFieldJXObject> title_;
//         std::string name_;
//     };
//
// Nobody makes or shows a window himself: it stands in the catalogue (window_provider.cpp) under its name,
// and is opened and closed by it. The WindowsManager keeps it afterwards and shows it again.
//
// Whatever is asked of a window while its layout loads or while it goes away, it ends as it was asked last.
#pragma once

#include <optional>

#include "core/data/parameters_collection.h"
#include "core/sound/sounds.h"
#include "economy/drops/drop_params.h"
#include "ui/controls/image_item.h"
#include "ui/windows/input_lock.h"
#include "ui/windows/iparent_panel.h"

namespace wrenholt {

class BugReportButtonIcon;
class ObjectBase;
class PublisherButtonIcon;

// The lower opens first.
enum class WindowsPriorities {
    Undefined = -1,
    Loader = 1,
    ToolsHelpWindow = 2,
    RewardWindow = 3,
    MailNews = 4,
    Offers = 5,
    Default = 999
};

// What a window is. Most of it is the same for nearly all.
struct WindowSettings {
    std::string resourcePath;  // the layout, below the folder of the interface

    // One with a priority of its own waits for its turn, unless it forces its display.
    WindowsPriorities windowDisplayPriority = WindowsPriorities::Default;
    std::optional<bool> needForcedDisplay = {};  // unless said, whatever has no priority of its own does
    // There is one of it, which takes new parameters while it is open. Else a second one opens over it.
    bool cacheable = true;
    bool showLoadingProgress = true;

    // How it comes and goes
    bool withAnimation = true;
    bool ignoreCloseAnimation = false;
    Sounds::Name soundOpen = Sounds::windowOpen;
    Sounds::Name soundClose = Sounds::windowClose;
    bool needPlaySoundClose = true;  // when a button of its own closed it; otherwise it always goes silently
    float muteMusic = 0.8f;          // what is left of the music while it opens

    // What it does to everything behind it
    bool hasShadow = true;
    bool needCloseWindowOnShadowClick = false;
    bool needDisableFieldOnShow = true;  // the estate takes no input
    bool needDisableGuiOnShow = true;    // nor do the panels around it,
    bool needHideGuiOnShow = true;       // which slide away
    bool needDeactivateWindows = true;
    bool needHideOtherWindowsOnShow = false;
    std::vector<std::string> hideWindowsExclusionNames = {};  // but these

    bool canHideOnEsp = true;  // Escape and the device's back key close it
    bool hasBugReportButton = false;

    // One that speaks beside the game: it comes without a sound, and all behind it stays as it is.
    static WindowSettings aside(std::string resourcePath);
};

class UIWindow : public tessel::Trackable, public IParentPanel {
public:
    explicit UIWindow(WindowSettings settings);
    ~UIWindow() override;

    // The name that it is opened by.
    const std::string& windowName() const { return windowName_; }
    const WindowSettings& settings() const { return settings_; }
    bool needForcedDisplay() const;

    // ---- For the WindowsManager ----
    void setWindowName(std::string name) { windowName_ = std::move(name); }
    // Loads the layout ahead.
    void preInitWindow();
    // Shows it, or gives new parameters to the open window.
    void showWindow(ParametersCollection parameters);
    void refreshWindow();
    virtual void activate() { windowRoot_->setEnable(true); }
    virtual void deactivate(UIWindow& newActiveWindow) { windowRoot_->setEnable(false); }
    virtual void changeVisibilityForWindowView(bool visible) { windowRoot_->setActive(visible); }

    // The caller is the button that was clicked, if it was one.
    virtual void closeWindow(const Ref<IJXObject>& caller = nullptr);
    void closeWindowHandler(IJXObject& control) { closeWindow(control); }

    // ---- What it is doing ----
    bool isOpened() const { return isOpened_; }                 // until it has gone from the screen
    bool isClosing() const { return hideLock_.has_value(); }    // on its way
    bool isOpening() const { return isWanted_ && !isOpened_; }  // its layout is being loaded
    bool isFree() const { return !isWanted_ && !isOpened_; }
    bool isActive() const override { return windowRoot_ && windowRoot_->enable(); }
    bool isInitialized() const { return initialized_; }

    const ParametersCollection& parameters() const { return parameters_; }
    // What on the estate the window is about. Null if that is gone.
    ObjectBase* target() const;

    // The window's display objects: the root holds the shadow and the view, and the view the built layout.
    // The view is what animations move.
    const Ref<IJXObject>& windowRoot() const { return windowRoot_; }
    const Ref<IJXObject>& view() const { return view_; }
    const Ref<IJXObject>& loadedView() const { return loadedView_; }
    Ref<IJXObject> resourceView() const override { return loadedView_; }

    // When the screen has another size.
    virtual void alignWindowPosition();

    DropParams dropParams;  // of what flies out of it

    tessel::Event<UIWindow&> onErrorOnOpening;
    tessel::Event<UIWindow&> onAddedToSceneHandler;
    tessel::Event<UIWindow&> onAddedToSceneHandlerAndCompeteShowAnimation;
    tessel::Event<UIWindow&> onRemoveFromSceneHandler;
    tessel::Event<UIWindow&> onRefreshHandler;
    tessel::Event<> onPreinitialized;  // well or badly

protected:
    // ---- The hooks. Here they do nothing, so nobody needs to call them from his own ----
    // Once, when the layout is there, possibly long before the first show.
    virtual void preinitWindowResources() {}
    // Once, before the first show.
    virtual void initWindowResources() {}
    // Each time it is shown, and when the open window gets new parameters.
    virtual void initBeforeShow() {}
    // After that, and whenever something of the game has changed.
    virtual void onRefreshWindow() {}
    virtual void onWindowAddToScene() {}       // the animation is over
    virtual void onWindowRemoveFromScene() {}  // the player no longer sees it

    // Once, after initWindowResources(): adds the button that one publisher wants in every window.
    virtual void initPlatformDependecies();
    virtual void onShadowClickHandler();
    // Other animations end in these two.
    virtual void executeShowAnimation();
    virtual void executeHideAnimation();
    void onWindowShowComplete();
    void onWindowHideComplete();
    // What animations are given.
    virtual ParametersCollection showAnimationParameters() const;

    // May be changed by what depends on the moment.
    WindowSettings settings_;

private:
    void load();
    void onLoadWindowView(const Ref<IJXObject>& loadedView);
    void onErrorLoading();
    void addShadowBack();
    void loadBugReportButton();
    void coverForAMoment();
    void updateShowWindow();
    void processShowWindow();
    void playAnimation(int type, void (UIWindow::*whenOver)());

    std::string windowName_;
    ParametersCollection parameters_;
    bool hasNewParameters_ = false;
    tessel::Handle<tessel::Trackable> target_;

    Ref<IJXObject> windowRoot_;
    Ref<IJXObject> view_;
    Ref<IJXObject> loadedView_;
    ImageItem shadow_;
    std::unique_ptr<PublisherButtonIcon> publisherButton_;
    std::unique_ptr<BugReportButtonIcon> bugReportButton_;

    bool isLoading_ = false;
    bool isWanted_ = false;  // asked to be open, whatever it is doing now
    bool isOpened_ = false;
    bool isComing_ = false;              // until its animation is over
    std::optional<InputLock> hideLock_;  // while it goes away
    bool initialized_ = false;
};

}  // namespace wrenholt

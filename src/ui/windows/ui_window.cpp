/*
 * Takes a window from loading its layout through showing and refreshing to hiding, and back again
 * if somebody wants that. showWindow() and closeWindow() record the latest wish in isWanted_; if
 * the layout is loading or the window is going away, the step that ends this looks at the wish and
 * acts on it. isOpened_ holds from the moment the root joins the scene until
 * onWindowHideComplete(), isComing_ until the show is complete, and hideLock_ marks the way out.
 * Both animations end in the same two completion methods that a window without animation calls
 * directly.
 */
#include "ui/windows/ui_window.h"

#include "core/resources/resource_paths.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/window_event_args.h"
#include "display/objects/tessel_ui_jx_object.h"
#include "display/tweens/animation_factory.h"
#include "objects/model/object_base.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "tessel/ui/pointer.h"
#include "ui/windows/corner_buttons.h"
#include "ui/windows/gui_build_manager.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

// What isn't named here keeps its default. So withAnimation stays true: such a window comes with
// its animation but goes at once.
WindowSettings WindowSettings::aside(std::string resourcePath) {
    return {.resourcePath = std::move(resourcePath),
            .ignoreCloseAnimation = true,
            .soundOpen = Sounds::none,
            .soundClose = Sounds::none,
            .needPlaySoundClose = false,
            .hasShadow = false,
            .needDisableFieldOnShow = false,
            .needDisableGuiOnShow = false,
            .needHideGuiOnShow = false,
            .needDeactivateWindows = false};
}

UIWindow::UIWindow(WindowSettings settings) : settings_(std::move(settings)) {}

UIWindow::~UIWindow() {
    windowRoot_->destroy();
}

bool UIWindow::needForcedDisplay() const {
    const bool isUsual = settings_.windowDisplayPriority == WindowsPriorities::Default;
    return settings_.needForcedDisplay.value_or(isUsual);
}

// The handle knows only the base Trackable, so the cast leads back to ObjectBase. A null pointer
// stays null.
ObjectBase* UIWindow::target() const {
    return dynamic_cast<ObjectBase*>(target_.get());
}

// ---- The layout ----

void UIWindow::preInitWindow() {
    // With the layout there, the event comes at once; during a load it comes when that ends. After
    // a failed load both conditions let a new attempt through.
    if (loadedView_) return onPreinitialized.raise();
    if (!isLoading_) load();
}

void UIWindow::load() {
    // Set before the request, so that an answer within the call itself would still find it set and
    // clear it.
    isLoading_ = true;
    GuiBuildManager::instance().loadGuiView(
        windowName_, ResourcePaths::getGuiUrl(settings_.resourcePath),
        whileAlive(this, [this](const Ref<IJXObject>& view) { onLoadWindowView(view); }),
        whileAlive(this, [this](const std::string&) { onErrorLoading(); }));
}

void UIWindow::onLoadWindowView(const Ref<IJXObject>& loadedView) {
    isLoading_ = false;
    windowRoot_ = IJXObject::make<TesselUIJXObject>(windowName_ + "Root");
    // The shadow enters the root before the view, so that it lies behind it.
    if (settings_.hasShadow) addShadowBack();
    view_ = IJXObject::make<TesselUIJXObject>("LoadedViewRoot");
    loadedView_ = loadedView;
    view_->addChild(loadedView_);
    windowRoot_->addChild(view_);
    preinitWindowResources();
    onPreinitialized.raise();
    // A layout that was only loaded ahead, or whose window was closed meanwhile, stays ready and
    // hidden.
    if (isWanted_) processShowWindow();
}

void UIWindow::onErrorLoading() {
    isLoading_ = false;
    // Cleared before the events, so that a handler that asks for the window again isn't overruled
    // afterwards. Loading ahead that fails raises only onPreinitialized, as nobody was waiting to
    // see the window.
    const bool wasWanted = std::exchange(isWanted_, false);
    onPreinitialized.raise();
    if (wasWanted) onErrorOnOpening.raise(*this);
}

void UIWindow::addShadowBack() {
    shadow_.show(ResourcePaths::getGuiUrl("gui_loader_embedpack1/purple_bg_win_shadow.png"), windowRoot_);
    shadow_.view()->onMouseClick.add(this, &UIWindow::onShadowClickHandler);
}

void UIWindow::onShadowClickHandler() {
    // No caller is passed, so this way of closing makes no sound.
    if (settings_.needCloseWindowOnShadowClick) closeWindow();
}

void UIWindow::initPlatformDependecies() {
    const ApiManager* api = GameContext::apiManager;
    if (!api || !api->platform || api->platform->gamePlatform() != GamePlatform::_MB_) return;
    publisherButton_ = std::make_unique<PublisherButtonIcon>(*this);
    publisherButton_->loadIcon();
}

void UIWindow::loadBugReportButton() {
    if (!settings_.hasBugReportButton) return;
    // Made anew for each show, since closeWindow() drops it; the publisher's button is made once
    // and stays.
    bugReportButton_ = std::make_unique<BugReportButtonIcon>(*this);
    bugReportButton_->loadIcon();
}

// ---- It comes ----

void UIWindow::showWindow(ParametersCollection parameters) {
    // The old parameters count too: an open window that had some and now gets none must also be
    // set up anew. This has to be read before they are replaced.
    const bool hasParameters = !parameters.empty() || !parameters_.empty();
    parameters_ = std::move(parameters);
    // What it was about stays until somebody names something else.
    if (parameters_.contains("target")) target_ = parameters_.get<ObjectBase*>("target");

    isWanted_ = true;
    // The wish and the parameters are kept; onLoadWindowView() or onWindowHideComplete() shows the
    // window with them.
    if (isLoading_ || isClosing()) return;
    if (!loadedView_) return load();
    if (!isOpened_) return processShowWindow();
    if (hasParameters) initBeforeShow();
    refreshWindow();
}

void UIWindow::refreshWindow() {
    // The window comes first and its listeners, such as its parts, after it, so they find its data
    // up to date.
    onRefreshWindow();
    onRefreshHandler.raise(*this);
}

void UIWindow::processShowWindow() {
    GameContext::eventManager->OnWindowOpeningStarted.raise({windowName_}, *this);
    if (!std::exchange(initialized_, true)) {
        initWindowResources();
        initPlatformDependecies();
    }
    // Both hooks run before the root joins the scene, so the window is filled in when it appears.
    // A hook may call closeWindow(): as isOpened_ is still false, that only clears isWanted_, and
    // the check below then ends the show with the usual closing events.
    initBeforeShow();
    refreshWindow();
    // It may have found that there is nothing to show.
    if (!isWanted_) return onWindowHideComplete();

    UIContext::instance().window->addChildAtTop(windowRoot_);
    loadBugReportButton();
    alignWindowPosition();
    windowRoot_->showAndRemoveVirtualNullParent();
    coverForAMoment();
    activate();
    // Set before the handlers and the animation: closeWindow() ignores a window that isn't opened,
    // and onWindowShowComplete() does nothing unless it is coming.
    isOpened_ = isComing_ = true;
    GameContext::sound->playSound(settings_.soundOpen, {.muteMusic = settings_.muteMusic});
    onAddedToSceneHandler.raise(*this);
    if (settings_.withAnimation)
        executeShowAnimation();
    else
        onWindowShowComplete();
}

// Nobody has read it yet: whoever taps so soon means what was there before. One that stands aside is as if it
// had been there all the time.
void UIWindow::coverForAMoment() {
    if (!settings_.hasShadow) return;
    const auto cover = IJXObject::make<TesselImageJXObject>("Cover");
    cover->setAlpha(0);
    // Added after the window's root and therefore above it, invisible and as large as the screen.
    UIContext::instance().window->addChildAtTop(cover);
    UiLayoutHelper::stretchElementToScreenSize(cover);
    cover->delayDestroy(tessel::Pointer::tapPause);
    // A window that goes before the pause is over takes the cover along, so that it doesn't lie
    // over what was behind.
    onRemoveFromSceneHandler.addOnce(&*cover, [cover] { cover->destroy(); });
}

void UIWindow::alignWindowPosition() {
    windowRoot_->setPosition(0, 0);
    UiLayoutHelper::stretchElementToScreenSize(shadow_.view());
    if (publisherButton_) publisherButton_->align();
    if (bugReportButton_) bugReportButton_->align();
}

ParametersCollection UIWindow::showAnimationParameters() const {
    return {{"loadedView", view_}, {"shadow", shadow_.view()}};
}

void UIWindow::playAnimation(int type, void (UIWindow::*whenOver)()) {
    // It runs on view_, which is why closeWindow() can stop it by that object.
    GameContext::animationFactory->getAnimation(type, showAnimationParameters())
        ->start(view_, whileAlive(this, [this, whenOver] { (this->*whenOver)(); }));
}

void UIWindow::executeShowAnimation() {
    playAnimation(AnimationFactory::TYPE_WINDOW_SHOW, &UIWindow::onWindowShowComplete);
}

void UIWindow::onWindowShowComplete() {
    // Lets the rest run once for each show. closeWindow() relies on this when it calls here for a
    // window that arrived long ago.
    if (!std::exchange(isComing_, false)) return;
    GameContext::eventManager->OnWindowOpened.raise({windowName_}, *this);
    executeWhenAddToScene.raise();
    onWindowAddToScene();
    onAddedToSceneHandlerAndCompeteShowAnimation.raise(*this);
}

// ---- It goes ----

void UIWindow::closeWindow(const Ref<IJXObject>& caller) {
    isWanted_ = false;
    // A window still loading has nothing to hide, but whoever waits for its end hears of it here.
    // The load itself goes on.
    if (isLoading_) onRemoveFromSceneHandler.raise(*this);
    if (!isOpened_ || isClosing()) return;
    if (caller && settings_.needPlaySoundClose) GameContext::sound->playSound(settings_.soundClose);
    bugReportButton_.reset();
    // From here isClosing() is true: another closeWindow() does nothing, and showWindow() only
    // records its wish.
    hideLock_.emplace();
    if (settings_.withAnimation && !settings_.ignoreCloseAnimation) return executeHideAnimation();
    // One that is still coming arrives first, so that nobody hears of that after it has gone.
    if (isComing_) JXTween::killAllOf(view_);
    onWindowShowComplete();
    onWindowHideComplete();
}

void UIWindow::executeHideAnimation() {
    playAnimation(AnimationFactory::TYPE_WINDOW_HIDE, &UIWindow::onWindowHideComplete);
}

void UIWindow::onWindowHideComplete() {
    windowRoot_->hideAndUseVirtualNullParent();
    isOpened_ = false;
    // There is no lock yet when processShowWindow() found nothing to show. With it, a showWindow()
    // from the hooks below waits instead of starting in the middle of the hiding.
    if (!hideLock_) hideLock_.emplace();
    // Whoever wants it back in these two has it when it has gone altogether.
    executeWhenRemoveFromScene.raise();
    onWindowRemoveFromScene();
    // Released before the events, so that their handlers can show the window again at once.
    hideLock_.reset();
    onRemoveFromSceneHandler.raise(*this);
    GameContext::eventManager->OnWindowClosed.raise({windowName_}, *this);
    // Somebody wanted it back while it went, and nobody of the above has shown it yet.
    if (isWanted_ && !isOpened_) processShowWindow();
}

}  // namespace wrenholt

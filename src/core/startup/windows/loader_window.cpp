/*
 * Shows the loading screen and keeps it up to date while other code does the loading. The layout's
 * parts are looked up once in initWindowResources(); from initBeforeShow() until the window leaves
 * the scene it listens to onGameLoadingState, and each state sets the message, the bar and the
 * player's id. A timer changes the amusing line on its own, whether or not the loading moves on.
 * The community button comes later, when the social interface reports that it is ready.
 */
#include "core/startup/windows/loader_window.h"

#include "core/config/static_config.h"
#include "core/data/math_helper.h"
#include "core/localization/localization_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/game_loading_state.h"
#include "platform/login/api_manager.h"
#include "platform/users/user_manager.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "tessel/platform/device.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {
namespace {

// The measure in which the illustration is laid out before alignWindowPosition() scales it to the
// screen.
constexpr Size illustrationSize{1920, 1080};

// The one by which others find him, so there is none before the login.
std::string playersId() {
    // Asked of the manager and not through player(), which dereferences the pointer and so can't
    // be used before the login.
    const GameUser* player = UserManager::instance().player();
    return player ? player->shortID : "";
}

}  // namespace

LoaderWindow::LoaderWindow()
    : UIWindow({.resourcePath = "windows/QZLoaderWindow.json",
                .windowDisplayPriority = WindowsPriorities::Loader,
                .needForcedDisplay = true,
                .withAnimation = false,
                .soundOpen = Sounds::none,
                .soundClose = Sounds::none,
                .needPlaySoundClose = false,
                .canHideOnEsp = false}) {
    // Added once for the life of the window; the timer itself runs only from initBeforeShow() to
    // onWindowRemoveFromScene().
    motivationTimer_.onTick.add(this, &LoaderWindow::showMotivation);
}

void LoaderWindow::initWindowResources() {
    progress_ = getChild("progress");
    // Must be read before the first updateProgress(), which sets the width to 0; read after it,
    // full width would be 0 and the bar would never grow.
    startProgressWidth_ = progress_->width();
    progressText_ = getTextField("progressText");
    progressMessage_ = getTextField("progressMessage");
    motivationMessage_ = getTextField("MotivationMessage");
    yourIdMessage_ = getTextField("YourIdMessage");
    clickToCopyMessage_ = getTextField("ClickToCopyMessage");
    // The id and the hint beside it do the same, so a click on either copies.
    yourIdMessage_->onMouseClick.add(this, &LoaderWindow::copyId);
    clickToCopyMessage_->onMouseClick.add(this, &LoaderWindow::copyId);

    const auto version = getTextField("BuildVersionText");
    version->setNotTranslate(true);
    version->setText(GameContext::text->getVersionString(StaticConfig::MobBundleVersionCode));
    constexpr auto bottom = ElementVerticalPosition::BottomCorner;
    pins_.pin(version, loadedView(), ElementHorizontalPosition::LeftCorner, bottom);
    pins_.pin(getChild("IdMessageContainer"), loadedView(), ElementHorizontalPosition::RightCorner, bottom);

    const StaticConfig& config = StaticConfig::instance();
    const Ref<IJXObject> root = getChild("illustrationRoot");
    illustration_.show(ResourcePaths::getGuiUrl(config.loaderIllustrationPath), root, illustrationSize);
    if (config.activeBaseLogo) {
        logo_.show(ResourcePaths::getGuiUrl(config.logoImagePath), root, {646, 357});
        logo_.view()->setPosition(230, 269);
    }
    // The platform decides whether there is a button, so it is asked only after this event, and
    // once.
    GameContext::eventManager->onSocialApiIninited.addOnce(this, [this] { addCommunityButton(); });
    // Starts with no message, 0% and an empty bar, in place of what the layout holds.
    updateProgress({}, 0);
}

// What is added and started here is undone in onWindowRemoveFromScene(); the two must stay a pair,
// or a window shown again would listen twice.
void LoaderWindow::initBeforeShow() {
    GameContext::eventManager->onGameLoadingState.add(this, &LoaderWindow::onGameLoadingState);
    motivationTimer_.reset();
    motivationTimer_.start();

    showId();
}

// Runs before each showing and again with each loading state, because the login may happen while
// this window is up: the id then appears with the next state. Until then the container is hidden,
// so the texts set below it are not seen without an id.
void LoaderWindow::showId() {
    const std::string id = playersId();
    getChild("IdMessageContainer")->setActive(!id.empty());
    yourIdMessage_->setText(GameContext::text->getYourIDText() + " " + id);
    clickToCopyMessage_->setText("(" + GameContext::text->getClickToCopy() + ")");
}

void LoaderWindow::onWindowRemoveFromScene() {
    GameContext::eventManager->onGameLoadingState.remove(this, &LoaderWindow::onGameLoadingState);
    motivationTimer_.stop();
}

void LoaderWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    UiLayoutHelper::scaleToScreenSize(illustration_.view());
    // The pins place both elements at their corners first, and the shifts below then move them
    // inwards from there, the version to the right and the id to the left. Shifts made before this
    // would be lost.
    pins_.align();
    const Ref<IJXObject> version = getChild("BuildVersionText"), id = getChild("IdMessageContainer");
    version->setX(version->x() + static_cast<float>(UiLayoutHelper::leftSafeScreenShift()));
    id->setX(id->x() - static_cast<float>(UiLayoutHelper::rightSafeScreenShift()));
}

void LoaderWindow::onGameLoadingState(const GameLoadingState& state) {
    updateProgress(state.message, state.percent);
    showId();
}

void LoaderWindow::updateProgress(const std::string& message, float percent) {
    progressMessage_->setText(message);
    // Only the bar is held at its full width; the text shows the number as it comes. With a full
    // width of 400, 45 percent gives 180, while 120 percent gives 400 and the text "120%".
    progressText_->setText(fmt::format("{}%", MathHelper::RoundToInt(percent)));
    progress_->setWidth(startProgressWidth_ * std::min(1.0f, percent / 100));
}

void LoaderWindow::showMotivation() {
    motivationMessage_->setText(GameContext::text->getLoaderRandomFunString());
}

void LoaderWindow::addCommunityButton() {
    if (!GameContext::apiManager->platform->createCommunityButtonOnLoaderScreen()) return;
    logoSupport_.show(ResourcePaths::getGuiUrl("gui_loader_embedpack1/mobage_support.png"),
                      getChild("illustrationRoot"), {128, 128});
    UiLayoutHelper::alignElementPosition(logoSupport_.view(), ElementHorizontalPosition::LeftCorner,
                                         ElementVerticalPosition::TopCorner);
    ButtonHelper::setupButton(logoSupport_.view(), this, &LoaderWindow::openCommunityPage);
}

void LoaderWindow::openCommunityPage() {
    // Null on a platform without a social interface; the click then does nothing.
    if (auto* social = GameContext::apiManager->platform->social()) social->openCommunityPage();
}

void LoaderWindow::copyId() {
    const std::string id = playersId();
    // Without an id the clipboard keeps what it had, and no notice claims that something was
    // copied.
    if (id.empty()) return;
    tessel::Device::instance().setClipboard(id);
    UIContext::instance().showNotification(GameContext::text->getCopiedMessage(), 0xff0000);
}

}  // namespace wrenholt

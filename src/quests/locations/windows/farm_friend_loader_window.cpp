/*
 * Fades the loader in, lets a boat run along its way while the window is shown, and fades it out
 * again. The boat's tween belongs to the window and the fades to its view, so either can be killed
 * without the other. Once the window is in the scene the boat starts and the opener's callback is
 * called.
 */
#include "quests/locations/windows/farm_friend_loader_window.h"

#include "core/startup/shortcuts.h"
#include "display/tweens/jx_tween.h"

namespace wrenholt {
namespace {

constexpr float FADE_SECONDS = 0.25f;
constexpr float WAY_SECONDS = 1.3f;  // about as long as a trip takes

}  // namespace

FarmFriendLoaderWindow::FarmFriendLoaderWindow()
    : UIWindow({.resourcePath = "windows/FarmFriendLoaderWindow.json",
                .needPlaySoundClose = false,
                .hasShadow = false,
                .canHideOnEsp = false}) {}

void FarmFriendLoaderWindow::initWindowResources() {
    maskWay_ = getChild("MaskWay");
    boat_ = getChild("Boat");
    getTextField("WayText")->setText(localized("tripLoaderText"));
}

void FarmFriendLoaderWindow::initBeforeShow() {
    // A tween left from an earlier showing would go on moving the boat after it was put back to
    // the start.
    JXTween::killAllOf(this);
    showWay(0);
}

void FarmFriendLoaderWindow::onWindowAddToScene() {
    // A window that is already closing starts no boat and doesn't call its opener.
    if (isClosing()) return;
    JXTween::to(this, WAY_SECONDS).onUpdate([this](const JXTween& way) { showWay(way.getTweenValue(0, 1)); });
    using Callback = std::function<void(const ParametersCollection&)>;
    if (const auto onWindowShowed = parameters().get<Callback>("onWindowShowed"))
        onWindowShowed(parameters().get<ParametersCollection>("onWindowShowedParams"));
}

// The boat draws its wake behind it.
void FarmFriendLoaderWindow::showWay(float share) {
    maskWay_->setScaleX(share);
    // The boat keeps to the end of the uncovered way: with the mask at 100 and a width of 400, a
    // share of 0.25 puts it at 200.
    boat_->setX(maskWay_->x() + share * maskWay_->width());
}

void FarmFriendLoaderWindow::executeShowAnimation() {
    view()->setAlpha(0);
    JXTween::to(view(), FADE_SECONDS).alpha(0, 1).onComplete([this] { onWindowShowComplete(); });
}

void FarmFriendLoaderWindow::executeHideAnimation() {
    JXTween::killAllOf(view());
    // Closing may cut the fade-in short, and its killed tween no longer reports that the window is
    // shown. So that is reported here, before the hiding starts.
    onWindowShowComplete();
    JXTween::to(view(), FADE_SECONDS).alpha(1, 0).onComplete([this] { onWindowHideComplete(); });
}

}  // namespace wrenholt

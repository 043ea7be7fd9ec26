/*
 * Shows the platform's banner while the window is in use, and hides it when the window is
 * deactivated, hidden or closed. Both ways end in showAdBanner() or hideAdBanner(), which do
 * nothing where the platform has no banner. The callers of showAdBanner() check canShowAdBanner
 * and isClosing() first.
 */
#include "ui/windows/ad_ui_window.h"

#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"

namespace wrenholt {

void AdUIWindow::showAdBanner() const {
    if (const auto& banner = GameContext::apiManager->platform->ads().banner)
        banner->show(adBannerSize(), adBannerPosition());
}

void AdUIWindow::hideAdBanner() const {
    if (const auto& banner = GameContext::apiManager->platform->ads().banner) banner->hide();
}

void AdUIWindow::refreshAdBanner() const {
    if (!canShowAdBanner) return hideAdBanner();
    // An inactive window leaves the banner as it is, since one named in preserveBannerForWindows
    // may have opened over it.
    if (isActive() && !isClosing()) showAdBanner();
}

void AdUIWindow::activate() {
    UIWindow::activate();
    if (canShowAdBanner && !isClosing()) showAdBanner();
}

void AdUIWindow::deactivate(UIWindow& newActiveWindow) {
    UIWindow::deactivate(newActiveWindow);
    if (std::ranges::count(preserveBannerForWindows, newActiveWindow.windowName()) == 0) hideAdBanner();
}

void AdUIWindow::changeVisibilityForWindowView(bool visible) {
    if (visible && canShowAdBanner && !isClosing()) return showAdBanner();
    hideAdBanner();
}

void AdUIWindow::closeWindow(const Ref<IJXObject>& caller) {
    hideAdBanner();
    UIWindow::closeWindow(caller);
}

}  // namespace wrenholt

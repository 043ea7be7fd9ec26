/*
 * Sets up the frame shared by the chat's small windows: they appear without animation or shadow
 * and leave the field and the GUI as they are. After the base alignment, the background is fitted
 * to the screen's height and the view to its left safe edge.
 */
#include "social/chat/windows/chat_side_window.h"

#include "core/startup/game_context.h"
#include "core/startup/resolution_provider.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

ChatSideWindow::ChatSideWindow(std::string resourcePath)
    : UIWindow({.resourcePath = std::move(resourcePath),
                .withAnimation = false,
                .needPlaySoundClose = false,
                .hasShadow = false,
                .needDisableFieldOnShow = false,
                .needDisableGuiOnShow = false,
                .needHideGuiOnShow = false}) {}

void ChatSideWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    const auto height = static_cast<float>(GameContext::resolutionProvider->screenScaleHeight());
    constexpr float BACKGROUND_HEIGHT_BONUS = 37;
    getChild("ShadowBackground")->setHeight(height + BACKGROUND_HEIGHT_BONUS);
    const Ref<IJXObject> panel = getChild("Panel");
    // Positions count from the centre: for a panel 600 high on a screen of 1000, y is -200, so its
    // lower edge lies at -500, the screen's own.
    panel->setY((panel->height() - height) / 2);
    UiLayoutHelper::alignInSafeArea(loadedView(), ElementHorizontalPosition::LeftCorner,
                                    ElementVerticalPosition::Center, {});
}

}  // namespace wrenholt

/*
 * Puts two buttons into the lower right corner, one that leads to support and one that opens a
 * legal document. The first hangs in the scene of the game's interface and measures its place
 * against the window, while the second hangs in the window's own view and goes right into the
 * corner. Both get their click handlers and their first alignment in initResourcesIcon().
 */
#include "ui/windows/corner_buttons.h"

#include "core/localization/localization_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "platform/wrappers/social_api_wrapper.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

BugReportButtonIcon::BugReportButtonIcon(const UIWindow& window)
    : GameItemIconBase("windows/BugReportButtonIcon.json", "BugReportButtonIcon"), window_(window) {}

void BugReportButtonIcon::initResourcesIcon() {
    setupButton("BugReportButton", &BugReportButtonIcon::onBugReportClick);
    attachIcon(UIContext::instance().gameUIScene);
    // The position has to be set before pin(), which measures the distance to the window's corner
    // from where the button stands at that moment; align() then repeats that distance.
    loadedView()->setPosition(ICON_X, ICON_Y);
    place_.pin(loadedView(), window_.loadedView(), ElementHorizontalPosition::RightCorner,
               ElementVerticalPosition::BottomCorner);
    align();
}

void BugReportButtonIcon::onBugReportClick() {
    // The action holds the name and not the button, so it doesn't depend on the button still being
    // there when the player answers.
    const auto report = [name = window_.windowName()] {
        GameContext::apiManager->platform->openSupportCenterFromWindow(name, {});
    };
    MessageBoxUtil::showAsk(localized("descriptionBugReportBtn"), localized("btnOk"), report,
                            localized("btnCancel"));
}

PublisherButtonIcon::PublisherButtonIcon(const UIWindow& window)
    : GameItemIconBase("windows/PublisherButtonIcon.json", "PublisherButtonIcon") {
    attachIcon(window.view());
}

void PublisherButtonIcon::initResourcesIcon() {
    const bool hasTexts = !GameContext::text->loadedLocale().empty();  // the splash comes before them
    setupButton("PublisherButton", &PublisherButtonIcon::openDocument,
                hasTexts ? localized("btnPublisher") : "Publisher");
    align();
}

void PublisherButtonIcon::align() {
    UiLayoutHelper::alignElementPosition(loadedView(), ElementHorizontalPosition::RightCorner,
                                         ElementVerticalPosition::BottomCorner);
}

void PublisherButtonIcon::openDocument() {
    // Without a social wrapper a click does nothing.
    if (SocialApiWrapper* social = GameContext::apiManager->platform->social())
        social->openPublisherDocument("legal");
}

}  // namespace wrenholt

/*
 * Fills the help window from VipManager in three steps. The controls are tied to the layout once
 * it is there, the cards are listed and scrolled before each showing, and each refresh brings the
 * progress bar, the player's icon, the cards and the missing experience up to date.
 */
#include "economy/vip/windows/vip_help_window.h"

#include "core/localization/language_helper.h"
#include "core/startup/shortcuts.h"
#include "economy/vip/vip_manager.h"
#include "economy/vip/windows/vip_progress.h"
#include "objects/model/item_meta.h"
#include "platform/users/game_user.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

void VipHelpWindow::initWindowResources() {
    setupButton("CloseButton", &VipHelpWindow::closeWindowHandler);
    getTextField("vip_wnd_title")->setText(localized("vipHelpWIndowTitle"));
    getTextField("TextDescription")->setText(localized("vipHelpWindowDescription"));
    vipLevelPanel_.attachPanel(getChild("panel_anchor"));
    vipLevelPanel_.attachArrows(getChild("LeftArrow"), getChild("RightArrow"));
    // Made only now because it needs a child of the loaded layout, which is why the member is
    // optional.
    vipControl_.emplace(getChild("VipIconAnchor"), VipControl::Settings{.imageSize = {91, 91}});
}

void VipHelpWindow::initBeforeShow() {
    const VipManager& vip = VipManager::instance();
    vipLevelPanel_.show(vip.levelEntities());
    // The list starts at level 0 without gaps, so a level's number is also its index. It must be
    // filled before it can be scrolled.
    vipLevelPanel_.scrollAtDataIndex(static_cast<int>(vip.currentLevelEntity().level()));
}

void VipHelpWindow::onRefreshWindow() {
    const VipManager& vip = VipManager::instance();
    showVipProgress(loadedView(), VIP_PROGRESS_MOVIE_MAX_WIDTH, getTextField("TextProgress"));
    vipControl_->update(player().vipExp(), vip.currentLevelEntity().level());
    vipLevelPanel_.refreshPageContent();
    // Never negative, even if the experience has passed the threshold while the level hasn't risen
    // yet. With 1200 of 1500, 300 are missing.
    const int64_t missing = std::max<int64_t>(vip.vipExpToNextLevel() - player().vipExp(), 0);
    getTextField("TextToNextLevel")
        ->setText(localized(vip.isLevelReached() ? "vipMaxLevelReached" : "vipHelpWndNextLevelDesc"));
    // At the highest level vipExpToNextLevel() still gives a number from beyond the table, so the
    // count is left blank there.
    getTextField("TextToNextLevelCount")
        ->setText(vip.isLevelReached() ? ""
                                       : LanguageHelper::getObjectsPluralFormWithQuantity(
                                             ItemMeta::orNone(itemNamed("vip_exp")), missing));
}

void VipHelpWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    // The window may be aligned before its layout is loaded, when these children can't be found
    // yet.
    if (isInitialized())
        UiLayoutHelper::alignAtScreenEdges(getChild("CloseButton"), getChild("LeftArrow"),
                                           getChild("RightArrow"));
}

}  // namespace wrenholt

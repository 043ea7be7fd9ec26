#include "economy/vip/windows/vip_help_window.h"

#include "core/localization/language_helper.h"
#include "core/startup/shortcuts.h"
#include "economy/vip/vip_manager.h"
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
    vipControl_.emplace(getChild("VipIconAnchor"), VipControl::Settings{.imageSize = {91, 91}});
}

void VipHelpWindow::initBeforeShow() {
    const VipManager& vip = VipManager::instance();
    vipLevelPanel_.show(vip.levelEntities());
    vipLevelPanel_.scrollAtDataIndex(static_cast<int>(vip.currentLevelEntity().level()));
}

void VipHelpWindow::onRefreshWindow() {
    const VipManager& vip = VipManager::instance();
    updateProgress();
    vipLevelPanel_.refreshPageContent();
    const int64_t missing = std::max<int64_t>(vip.vipExpToNextLevel() - player().vipExp(), 0);
    getTextField("TextToNextLevel")
        ->setText(localized(vip.isLevelReached() ? "vipMaxLevelReached" : "vipHelpWndNextLevelDesc"));
    getTextField("TextToNextLevelCount")
        ->setText(vip.isLevelReached() ? ""
                                       : LanguageHelper::getObjectsPluralFormWithQuantity(
                                             ItemMeta::orNone(itemNamed("vip_exp")), missing));
}

void VipHelpWindow::updateProgress() {
    const VipManager& vip = VipManager::instance();
    const int64_t start = vip.currentLevelVipExp(), end = vip.vipExpToNextLevel();
    const int64_t shown = std::min<int64_t>(player().vipExp(), end);
    const float share = vip.isLevelReached() || end <= start ? 1 : float(shown - start) / float(end - start);
    getChild("purple_vip_indicator")
        ->setWidth(std::max(share, VIP_PROGRESS_MOVIE_MIN_WIDTH_MULT) * VIP_PROGRESS_MOVIE_MAX_WIDTH);
    getTextField("TextProgress")
        ->setText(vip.isLevelReached() ? std::to_string(shown) : fmt::format("{}/{}", shown, end));
    vipControl_->update(shown, vip.currentLevelEntity().level());
}

void VipHelpWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    if (isInitialized())
        UiLayoutHelper::alignAtScreenEdges(getChild("CloseButton"), getChild("LeftArrow"),
                                           getChild("RightArrow"));
}

}  // namespace wrenholt

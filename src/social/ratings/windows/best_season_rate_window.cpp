/*
 * Shows the top of one rating's best seasons with the player's own best above the question of
 * whether the list is empty. Each opening with a "rate_key" picks the item and starts a load;
 * onRefreshWindow then draws whatever rows the item holds, and runs again to show the new ones.
 */
#include "social/ratings/windows/best_season_rate_window.h"

#include "core/startup/shortcuts.h"
#include "social/ratings/rate_manager.h"
#include "tessel/data/format.h"

namespace wrenholt {

void BestSeasonRateWindow::initWindowResources() {
    frame_.attach(loadedView());
    getTextField("HeaderTitleLabel")->setText(localized("bestSeasonsResults"));
    getTextField("NotFoundText")->setText(localized("uiTopEmptyWord"));
    setupButton("CloseButton", &BestSeasonRateWindow::closeWindowHandler);
    topUsersList_.attachPanel(getChild("TopUsersListAnchor"));
    topUsersList_.attachArrows(getChild("TopUsersListTopArrow"), getChild("TopUsersListBottomArrow"));
}

void BestSeasonRateWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    frame_.align();
}

void BestSeasonRateWindow::initBeforeShow() {
    if (!parameters().contains(RateManager::paramRateKeyId)) return;
    // Null for a rating nobody has named; the window then shows no score and an empty list.
    rateItem_ = RateManager::instance().findBestSeasons(parameters().get(RateManager::paramRateKeyId));
    topUsersList_.resetPage();
    if (rateItem_) rateItem_->startLoadRate();
}

void BestSeasonRateWindow::onRefreshWindow() {
    getChild("UserScoreTextContainer")->setActive(rateItem_ != nullptr);
    if (rateItem_)
        getTextField("UserScoreText")
            ->setText(tessel::formatText(
                localized("rateWindowYourScore"),
                rateItem_->getCurrentUserScore(player(), nullptr, RateItem::BestSeason::yes)));
    topUsersList_.show(rateItem_ ? rateItem_->rateTopUsers() : std::vector<RateUserItem>());
    // Must follow show(), since it asks the list for the rows it has just been given.
    getChild("NotFoundContainer")->setActive(topUsersList_.itemsData().empty());
}

}  // namespace wrenholt

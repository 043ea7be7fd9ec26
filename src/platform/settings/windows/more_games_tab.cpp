/*
 * Shows one banner per promoted game and reacts to its button. Each refresh of the page passes the
 * manager's current list to the rows, and each row then decides whether its rewards are still on
 * offer.
 */
#include "platform/settings/windows/more_games_tab.h"

#include "core/startup/shortcuts.h"
#include "economy/rewards/windows/reward_window.h"
#include "platform/settings/windows/links.h"

namespace wrenholt {

void OtherGameItemIcon::initResourcesIcon() {
    setImageHolder(getChild("ImageAnchor"));
    setupButton("PlayButton", &OtherGameItemIcon::play, localized("uiWallPlayText"),
                {.externalAction = true});
    offerRewardsPanel_.attachPanel(getChild("RewardsListAnchor"));
    // The rewards are asked for without naming a game, so they are filled in once here; a refresh
    // only shows or hides the panel.
    offerRewardsPanel_.show(rewardLines(GamePromoManager::instance().getPromoRewards()));
}

void OtherGameItemIcon::onRefresh() {
    const GamePromoManager& promos = GamePromoManager::instance();
    loadImage(linkedPictureUrl(data().horizontalImageLink));
    offerRewardsPanel_.setActive(promos.IsPromoValid(data()) && !promos.isPromoRewardReceived(data()));
}

void OtherGameItemIcon::play() {
    openLink(data().appLink);
    GamePromoManager::instance().receivePromoReward(data());
}

// The games come from a server of their own, so maybe after the window.
void MoreGamesTab::onRefresh() {
    const std::vector<PromoData>& games = GamePromoManager::instance().allPromoDataList;
    const auto loading = getTextField("LoadingText");
    loading->setText(localized("uiLoadingGameData"));
    // An empty list counts as still loading.
    loading->setActive(games.empty());
    // showRows takes its vector by value, so the manager keeps its own list.
    showRows(games);
}

}  // namespace wrenholt

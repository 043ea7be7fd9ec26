/*
 * Announces a season in one of three ways. The model comes in as a parameter before the window
 * shows; a refresh picks the texts by the model's UI state and runs a countdown unless the season
 * has started or finished. The play button leads on to the season's window.
 */
#include "economy/season_pass/windows/season_pass_promo_window.h"

#include "core/data/log.h"
#include "economy/season_pass/season_pass_manager.h"

namespace wrenholt {

void SeasonPassPromoWindow::initBeforeShow() {
    seasonModel_ = parameters().get<SeasonModel*>("seasonModel");
    // Only logged here; onRefreshWindow closes the window when the model is missing.
    if (!seasonModel_) Log::w("Invalid format data passed to SeasonPassPromoWindow.");
    SeasonPassManager::onNewsSeen();
}

void SeasonPassPromoWindow::onRefreshWindow() {
    if (!seasonModel_) return closeWindow();
    const SeasonModel* season = seasonModel_.get();
    const bool isOver = season->currentUIState == SeasonModel::PROMO_UI_STATE_FINISHED;
    announce({season->titleKey(), season->descHeaderKey(),
              isOver ? season->descFailedKey() : season->descStartKey(), season->IllustrationPath(),
              season->taskDescriptionCharacterIcon()});

    // The state may have changed since the last refresh, so an old countdown must not write over
    // the new text.
    timer_.stop();
    if (isOver || season->currentUIState == SeasonModel::PROMO_UI_STATE_STARTED) return;
    timer_.start(season->tickEntity, [=, description = getTextField("DescriptionLabel")](int64_t seconds) {
        description->setWrapAndFitText(waitText(*season, seconds));
    });
}

void SeasonPassPromoWindow::onPlayButtonClick() {
    closeWindow();
    SeasonPassManager& pass = SeasonPassManager::instance();
    // The promo can outlast its season, so the track is checked at the click.
    if (pass.seasonCurrentModel()->hasOpenTrack()) pass.openWindow();
}

}  // namespace wrenholt

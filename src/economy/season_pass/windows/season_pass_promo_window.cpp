#include "economy/season_pass/windows/season_pass_promo_window.h"

#include "core/data/log.h"
#include "core/startup/shortcuts.h"
#include "economy/season_pass/season_pass_manager.h"

namespace wrenholt {

void SeasonPassPromoWindow::initWindowResources() {
    frame_.attach(loadedView());
    setupButton("CloseButton", &SeasonPassPromoWindow::closeWindowHandler, {}, {.sound = Sounds::none});
    setupButton("PlayButton", &SeasonPassPromoWindow::play, localized("btnGreat"));
}

void SeasonPassPromoWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    frame_.align();
}

void SeasonPassPromoWindow::initBeforeShow() {
    seasonModel_ = parameters().get<SeasonModel*>("seasonModel");
    if (!seasonModel_) Log::w("Invalid format data passed to SeasonPassPromoWindow.");
}

void SeasonPassPromoWindow::onRefreshWindow() {
    if (!seasonModel_) return closeWindow();
    const SeasonModel* season = seasonModel_.get();
    illustration_.show(season->IllustrationPath(), getChild("IllustrationAnchor"), {913, 629});
    character_.show(season->taskDescriptionCharacterIcon(), getChild("TaskCharacterAnchor"), {290, 628});
    getTextField("HeaderTitleLabel")->setText(season->titleKey());
    getTextField("DescriptionHeaderLabel")->setText(season->descHeaderKey());

    const auto description = getTextField("DescriptionLabel");
    timer_.stop();
    if (season->currentUIState == SeasonModel::PROMO_UI_STATE_STARTED)
        description->setWrapAndFitText(season->descStartKey());
    else if (season->currentUIState == SeasonModel::PROMO_UI_STATE_FINISHED)
        description->setWrapAndFitText(season->descFailedKey());
    else
        timer_.start(season->tickEntity,
                     [=](int64_t seconds) { description->setWrapAndFitText(waitText(*season, seconds)); });
}

void SeasonPassPromoWindow::play() {
    closeWindow();
    SeasonPassManager& pass = SeasonPassManager::instance();
    if (pass.seasonCurrentModel()->isSeasonActive()) pass.openWindow();
}

}  // namespace wrenholt

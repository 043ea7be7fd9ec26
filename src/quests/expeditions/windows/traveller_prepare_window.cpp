#include "quests/expeditions/windows/traveller_prepare_window.h"

#include "core/localization/language_helper.h"
#include "core/startup/resource_names.h"
#include "core/startup/shortcuts.h"
#include "objects/model/item_meta.h"
#include "quests/expeditions/traveller_expedition_base.h"
#include "quests/expeditions/windows/expedition_rating.h"
#include "tessel/data/format.h"
#include "ui/windows/season_decorations.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

static const ItemMeta& preparationPointsItem() {
    return ItemMeta::orNone(itemNamed(ResourceNames::EXPEDITION_PREPARATION_POINTS));
}

void TravellerPrepareWindow::initWindowResources() {
    progressBar_.emplace(getChild("ProgressBarView")).tryUpdateImage(preparationPointsItem(), {50, 50});

    setupButton("CloseButtonView", &TravellerPrepareWindow::closeWindowHandler);
    setupButton("MapButtonView", &TravellerPrepareWindow::closeWindowHandler, localized("map"));
    for (const char* name : {"ActiveStartButtonView", "DisableStartButtonView"})
        setupButton(name, &TravellerPrepareWindow::onStartClick, localized("btnStartExpedition"));
    setupExpeditionRateButton(loadedView(), this);

    for (const auto& [name, key] : {std::pair{"TitleTextView", "expedition"},
                                    {"ReadyProgressTitleTextView", "expedition_prepare_progress"},
                                    {"RewardTitleTextView", "expedition_reward"},
                                    {"TimerTitleTextView", "expedition_durration_text"}})
        getTextField(name)->setText(localized(key));
    getTextField("TravellerPopupTextView")->setWrapAndFitText(localized("expedition_description"));
    rewards_.attachTo(loadedView(), "RewardsAnchorView", 1);
    tasks_.attachPanel(getChild("TasksPanelAnchorView"));
}

void TravellerPrepareWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    alignSeasonDecorations(loadedView());
}

void TravellerPrepareWindow::initBeforeShow() {
    const TravellerExpeditionWindowData* before = data_.get();
    data_ = TravellerExpeditionWindowData::among(parameters());
    if (!data_) return;
    const TravellerExpeditionBase& expedition = data_->expeditionItem;
    getTextField("ExpeditionTitleTextView")->setText(data_->description());
    rewards_.show(expedition.getRewards());
    if (data_.get() != before) progressBar_->init(0, expedition.totalPreparationPoints());
}

void TravellerPrepareWindow::onRefreshWindow() {
    if (!data_) return;
    TravellerExpeditionBase& expedition = data_->expeditionItem;
    showExpeditionRateButton(loadedView());
    getChild("ActiveStartButtonView")->setActive(expedition.canStart());
    getChild("DisableStartButtonView")->setActive(!expedition.canStart());
    // The orders have timers of the same name.
    getChild("TimerBackWhiteView")
        ->getChild<TesselTextFieldJXObject>("TimerTextView")
        ->setText(Date::getFormattedTimeTickString(expedition.expeditionTotalTimeSec(),
                                                   DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY));
    progressBar_->updateProgress(expedition.currentPreparationPoints(), expedition.totalPreparationPoints());
    tasks_.show(expedition.ordersWindowData());
}

void TravellerPrepareWindow::onStartClick() {
    if (!data_) return;
    TravellerExpeditionBase& expedition = data_->expeditionItem;
    if (!expedition.canStart())
        return travellerSays(
            tessel::formatText(localized("not_enough_resource"),
                               LanguageHelper::getObjectsPluralForm(preparationPointsItem(), 10),
                               expedition.totalPreparationPoints() - expedition.currentPreparationPoints()));
    closeWindow();
    expedition.startExpedition();
}

RewardItem TravellerPrepareWindow::takePseudoTimeReward(int64_t travellerPreparePoints) const {
    return {.meta = &preparationPointsItem(),
            .dropParams = DropParams{.endPoint = getChild("ProgressBarView")->getWorldPosition(),
                                     .visualizeNegative = true,
                                     .notificationString = fmt::format("+{}", travellerPreparePoints),
                                     .needSplitDrop = false}};
}

}  // namespace wrenholt

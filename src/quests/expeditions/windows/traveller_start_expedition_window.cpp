#include "quests/expeditions/windows/traveller_start_expedition_window.h"

#include "core/data/date.h"
#include "core/startup/shortcuts.h"
#include "quests/expeditions/expedition_manager.h"

namespace wrenholt {

void CasualWindowPart::initResources() {
    complexity_.emplace(getChild("ComplexityInternalContainerView"), 2).setAlign(Align::MiddleLeft);
    duration_.emplace(getChild("DurationInternalContainerView"), 2).setAlign(Align::MiddleLeft);
    getTextField("TitleTextView")->setText(localized("expedition"));
    getTextField("RewardTitleTextView")->setText(localized("expedition_reward_text"));
    rewards_.attachTo(movie(), "RewardsAnchorView");
    ButtonHelper::setupButton(getChild("CloseButtonView"), &parent(), &UIWindow::closeWindowHandler);
    setupButton("StartButtonView", &CasualWindowPart::onStartClick);
}

void CasualWindowPart::onSetup(TravellerExpeditionWindowData& data) {
    data_ = data;
    getTextField("ExpeditionNameTextView")->setText(data.description());
    isle_.show(data.expeditionItem.pictureUrl(), getChild("IsleAnchor"));
    complexity_->setText({localized("expedition_difficulty_text"), localized(data.complexityKey())});
    if (const std::string color = data.complexityTextColor(); !color.empty())
        complexity_->part(2)->setColor(color);
    duration_->setText({localized("expedition_durration_text"),
                        Date::getFormattedTimeTickString(data.expeditionItem.expeditionTotalTimeSec(),
                                                         DateFormattedTimeType::MISS_SEC)});
    rewards_.show(data.expeditionItem.getRewards());
    rewards_.resetPage();
    refresh();
}

void CasualWindowPart::onRefresh() {
    const bool canStart = data_ && data_->expeditionItem.canStartPreparation();
    ButtonHelper::setupButtonLabel(getChild("StartButtonView"),
                                   localized(canStart ? "expedtion_start_preparation_text" : "btnClose"));
}

void CasualWindowPart::onStartClick() {
    if (data_ && data_->expeditionItem.canStartPreparation()) data_->expeditionItem.expeditionSelected();
    parent().closeWindow();
}

void GrandioseWindowPart::initResources() {
    CasualWindowPart::initResources();
    progressBar_.emplace(getChild("ProgressBarView")).init(0, 5);
    getTextField("ProgressBarHeaderTextView")->setText(localized("expedition_find_all_treasures_text"));
    setTooltip(progressBar_->resource(), localized("expeditions_progress_tool_tip"), {Align::UpperLeft, 0});
}

void GrandioseWindowPart::onRefresh() {
    const TravellerExpeditionProgressData progress = ExpeditionManager::instance().commonExpeditionProgress();
    progressBar_->updateProgress(progress.currentCount, progress.totalCount);
    CasualWindowPart::onRefresh();
}

void TravellerStartExpeditionWindow::initWindowResources() {
    casual_.emplace(*this, getChild("CasualWindowPart")).init();
    grandiose_.emplace(*this, getChild("GrandioseWindowPart")).init();
}

void TravellerStartExpeditionWindow::initBeforeShow() {
    TravellerExpeditionWindowData* data = TravellerExpeditionWindowData::among(parameters());
    const bool isGrand = data && data->expeditionItem.isGrand();
    casual_->setActive(!isGrand);
    grandiose_->setActive(isGrand);
    if (data) isGrand ? grandiose_->onSetup(*data) : casual_->onSetup(*data);
}

}  // namespace wrenholt

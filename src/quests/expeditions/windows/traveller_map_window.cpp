#include "quests/expeditions/windows/traveller_map_window.h"

#include "core/startup/seasons_manager.h"
#include "core/startup/shortcuts.h"
#include "objects/model/item_meta.h"
#include "quests/expeditions/expedition_manager.h"
#include "quests/expeditions/traveller_manager.h"
#include "quests/expeditions/windows/expedition_rating.h"
#include "tessel/data/format.h"
#include "ui/windows/season_decorations.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

void TravellerMapWindowPart::initResources() {
    ButtonHelper::setupButton(getChild("CloseButtonView"), &parent(), &UIWindow::closeWindowHandler);
    setupExpeditionRateButton(movie(), this);
    getTextField("TextHeaderTitleView")->setText(localized("map"));
    getTextField("TimerDescriptionTextView")->setText(tessel::formatText(localized("timeRemaining"), ""));
    getTextField("ReadyDesc1TextView")->setText(localized("expeditions_completed_top"));
    getTextField("MainRewardTitleText")->setText(localized("UIRewardTaskMap"));
    completedBinusesMultiPartText_.emplace(getChild("BonusInternalContainer"), 2);
    iconsContainer_.emplace(getChild("IconsAnchor"));

    timer_.attach(getChild("TimerContainerView"), "TimerTextView");
    constexpr auto bottom = ElementVerticalPosition::BottomCorner;
    pins_.pin(getChild("MainRewardPanel"), movie(), ElementHorizontalPosition::LeftCorner, bottom);
    pins_.pin(getChild("TimerContainerView"), movie(), ElementHorizontalPosition::RightCorner, bottom);
}

void TravellerMapWindowPart::align() const {
    using X = ElementHorizontalPosition;
    using Y = ElementVerticalPosition;
    const auto put = [this](std::string_view name, X x, Y y) {
        const Ref<IJXObject> element = movie()->findChildByName(name);
        UiLayoutHelper::alignElementPosition(element, x, y);
        return element;
    };
    UiLayoutHelper::stretchElementToScreenSize(getChild("BackView"));
    for (const auto& [name, x, y] : {std::tuple{"TopLeftBackgroundView", X::LeftCorner, Y::TopCorner},
                                     {"TopRightBackgroundView", X::RightCorner, Y::TopCorner},
                                     {"BottomLeftBackgroundView", X::LeftCorner, Y::BottomCorner},
                                     {"BottomRightBackgroundView", X::RightCorner, Y::BottomCorner}})
        UiLayoutHelper::stretchHorizontallyToParentCenter(put(name, x, y));
    put("FooterContainerView", X::NotChange, Y::BottomCorner);
    put("RightTopContainerView", X::RightCorner, Y::TopCorner);
    pins_.align();
    put("HeaderContainerView", X::NotChange, Y::TopCorner);
    alignSeasonDecorations(movie());
}

void TravellerMapWindowPart::onRefresh() {
    const ExpeditionManager& expeditions = ExpeditionManager::instance();
    showExpeditionRateButton(movie());
    showMainReward();
    iconsContainer_->setupAndRefreshIcons(expeditions.expeditionsMapData());
    timer_.start([] { return TravellerManager::instance().timeToFinishSeasonSec(); },
                 DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
    completedBinusesMultiPartText_->setText(
        {localized("expeditions_completed_bottom"),
         fmt::format(" {}", expeditions.completedBonusExpeditions().size())});
}

void TravellerMapWindowPart::showMainReward() {
    const TravellerManager& traveller = TravellerManager::instance();
    const ItemMeta* reward = traveller.isSeasonActive() ? traveller.mainRewardItemMeta() : nullptr;
    if (!reward) return;
    const Ref<IJXObject> anchor = getChild("MainRewardAnchor");
    mainRewardImageItem_.show(SeasonsManager::instance().giveCorrectIconPathFromMeta(*reward), anchor,
                              {100, 100});
    setItemTooltip(anchor, *reward, {Align::LowerRight});
}

void TravellerMapWindowPart::onTabSelected() {
    const ExpeditionManager& expeditions = ExpeditionManager::instance();
    if (TravellerExpeditionBase* current = expeditions.currentExpedition(); current && current->isSelected())
        current->windowData().openWindow();
}

void TravellerMapWindow::alignWindowPosition() {
    UIWindow::alignWindowPosition();
    if (page_) page_->align();
}

}  // namespace wrenholt

/*
 * Runs the purchase window of one buff from opening to closing. Before it shows, the buff and two
 * flags are read from the parameters and the rows are built; a refresh then fills in the texts and
 * starts the ticking. Each tick sets the timer panels and closes the window once an effect has run
 * out. After closing, the flags decide between dropping the buff's icon and opening the list.
 */
#include "economy/buffs/windows/buy_buff_window.h"

#include "core/data/date.h"
#include "core/data/log.h"
#include "core/startup/shortcuts.h"
#include "core/time/global_count_down_timer.h"
#include "economy/buffs/buff_manager.h"
#include "objects/model/item_meta.h"

namespace wrenholt {

void BuyBuffWindow::initWindowResources() {
    setupButton("CloseButton", &BuyBuffWindow::closeWindowHandler, {}, {.sound = Sounds::none});
    getTextField("WindowTitleText")->setText(localized("buffWndTitle"));
}

void BuyBuffWindow::initBeforeShow() {
    buffData_ = parameters().get<BuffItemBase*>("buff");
    if (!buffData_)
        Log::w(parameters().contains("buff") ? "Invalid buff data passed to BuyBuffWindow."
                                             : "No buff passed to BuyBuffWindow.");
    needShowInBuffsListAfterClose_ = parameters().get("needShowInListAfterClose", false);
    needDropBuffIconAfterClose_ = parameters().get("needDropBuffIconAfterClose", false);
    wasActive_ = false;
    buildOptions();
}

void BuyBuffWindow::buildOptions() {
    // The scrollbar goes before the rows, since it was built on their view.
    scroll_.reset();
    options_.reset();
    if (!buffData_) return;
    std::vector<BuyBuffIconData> rows = buffData_->getBuyBuffIconData();
    options_.emplace(*this, PanelSettings{.tableSize = {static_cast<int>(rows.size()), 1},
                                          .itemsCellSize = BUY_OPTION_SIZE});
    options_->attachPanel(getChild("BuyOptionsAnchor"));
    options_->reloadPanelData(std::move(rows));
    scroll_.emplace(options_->view(), getChild("BuyOptionsMask"), getChild("Scrollbar"), 8)
        .onContentUpdated();
    scroll_->setDefaultPosition(Align::UpperCenter);
}

void BuyBuffWindow::onRefreshWindow() {
    // Without a buff no rows were built, so leaving here keeps an empty options_ and a null
    // buffData_ from being used below and in the tick.
    if (!buffData_) return closeWindow();
    getTextField("BuffNameText")->setText(buffData_->typeMeta().description);
    getTextField("BuffDescriptionText")->setWrapAndFitText(buffData_->typeMeta().descriptionText);
    icon_.show(buffData_->getIconPath(), getChild("BuffIconAnchor"), BUFF_ICON_SIZE);
    for (const auto& row : options_->objectsIcons())
        row->refresh();
    // The callback captures the window, so onWindowRemoveFromScene() has to take it off under the
    // same key.
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { updateTimers(); });
    updateTimers();
}

void BuyBuffWindow::updateTimers() {
    const int64_t seconds = buffData_->getTimeToFinish();
    const bool isActive = buffData_->isActiveState() && seconds > 0;
    // The exchange stores the new state and hands back the old, so this catches the step from
    // active to inactive. An offer that runs out goes from false to false and passes by. The flag
    // is cleared first because closeWindow() reads it.
    if (std::exchange(wasActive_, isActive) && !isActive) {
        needShowInBuffsListAfterClose_ = false;
        closeWindow();
    }
    getChild("BuffTimerPanel")
        ->setActive(seconds > 0 && !buffData_->isInactiveState() && !buffData_->isOfferCallbackState());
    getChild("EffectTimerPanel")->setActive(isActive);
    getChild("OfferTimerPanel")->setActive(!isActive);
    getTextField("BuffTimerText")->setText(localized(isActive ? "effectOver" : "offerWork", ':'));
    getTextField(isActive ? "EffectTimerText" : "OfferTimerText")
        ->setText(
            Date::getFormattedTimeTickString(seconds, DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY));
}

void BuyBuffWindow::closeWindow(const Ref<IJXObject>& caller) {
    // Asked before the base class starts to close, so that a repeated call during closing drops no
    // second icon and opens no second list.
    const bool wasOpen = isOpened() && !isClosing();
    UIWindow::closeWindow(caller);
    if (!wasOpen || !buffData_) return;
    if (needDropBuffIconAfterClose_) return buffData_->dropBuffIconToBuffPanel();
    if (needShowInBuffsListAfterClose_) BuffManager::openBuffListWindow(buffData_->buffTypeName());
}

void BuyBuffWindow::onWindowRemoveFromScene() {
    GlobalCountDownTimer::instance().removeMeFromTick(this);
}

}  // namespace wrenholt

/*
 * Shows the running research with its picture, a bar, the time left and the price of ending it
 * now. A refresh fills in the fixed texts and registers a tick handler, which then keeps the bar,
 * time and price up to date until less than a second is left or the part leaves the scene.
 * onSetup() has to supply the factory first, or a refresh does nothing.
 */
#include "objects/draftsman/windows/draftsman_progress_wind_part.h"

#include "core/data/date.h"
#include "core/startup/shortcuts.h"
#include "core/time/global_count_down_timer.h"
#include "tessel/data/format.h"
#include "tessel/data/numbers.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

void DraftsmanProgressWindPart::initResources() {
    progressBar_.emplace(getChild("ProgressBar")).init(0, 100);
    setupButton("ButtonCompleteResearch", &DraftsmanProgressWindPart::onSpeedUpResearchButtonClick);
    ButtonHelper::setupButtonImage(getChild("ButtonCompleteResearch"),
                                   ResourcePaths::getUrlByResourceName("gold"));
}

void DraftsmanProgressWindPart::onRefresh() {
    // This also guards the lines below: a positive time means that factory_ is set and its slot is
    // crafting.
    if (secondsLeft() < 1) return;
    const FactorySlotItem& slot = *factory_->singleItem();
    itemImage_.show(slot.iconBundleUrl(), getChild("ImageAnchor"), {IMAGE_WIDTH, IMAGE_HEIGHT});
    getTextField("TitleText")->setText(slot.description());
    getTextField("DescriptionText")->setText(slot.descriptionText());
    getTextField("ProgressText")->setText(localized("researchProgress"));
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { onTickHandler(); });
    // Called once by hand, so that the bar and the price are right before the first tick comes.
    onTickHandler();
}

void DraftsmanProgressWindPart::onRemoveFromScene() {
    GlobalCountDownTimer::instance().removeMeFromTick(this);
}

void DraftsmanProgressWindPart::onCraftFinish() {
    onRemoveFromScene();
    parent().closeWindow();
}

int64_t DraftsmanProgressWindPart::secondsLeft() const {
    return factory_ && factory_->isSlotCrafting() ? factory_->singleItem()->finishStatusTime() : 0;
}

// Uses factory_ without a test, so callers first make sure that secondsLeft() is at least 1.
std::string DraftsmanProgressWindPart::speedUpPrice() const {
    return tessel::numberText(wholePieces(factory_->getSpeedUpCost(secondsLeft())));
}

// The bar is never quite empty.
void DraftsmanProgressWindPart::onTickHandler() {
    const int64_t left = secondsLeft();
    if (left < 1) return GlobalCountDownTimer::instance().removeMeFromTick(this);
    // The craft time is in milliseconds, while the time left is in seconds.
    const int64_t total = factory_->slotCraftableTime() / 1000;
    // With a total of 600 seconds, 200 left gives 400 of 600, and 598 left gives 5 instead of 2.
    progressBar_->init(std::max<int64_t>(total - left, 5), total);
    progressBar_->setText(Date::getFormattedTimeTickString(left, DateFormattedTimeType::DEFAULT));
    ButtonHelper::setupButtonLabel(getChild("ButtonCompleteResearch"), speedUpPrice());
}

void DraftsmanProgressWindPart::onSpeedUpResearchButtonClick() {
    if (secondsLeft() < 1) return;
    // The answer comes later, when the handle may have become empty, so factory_ is tested again.
    // The window closes only if the speed-up went through.
    const auto speedUp = [this] {
        if (factory_ && factory_->trySpeedUpSlot()) onCraftFinish();
    };
    MessageBoxUtil::showAsk(tessel::formatText(localized("msgSpeedForSimple"), speedUpPrice()),
                            localized("btnYes"), whileAlive(this, speedUp), localized("btnNo"));
}

}  // namespace wrenholt

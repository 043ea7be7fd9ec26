/*
 * Shows a running expedition: its picture, the progress bar, and the two ways to shorten it. A
 * refresh fills in the fixed parts and subscribes to the global timer, whose ticks update the bar
 * and the price until the time is up or the window leaves the scene. Hurrying sends its command
 * straight away, while the paid speed-up asks first and sends its command from the finish window.
 */
#include "quests/expeditions/windows/traveller_expedition_window.h"

#include "core/data/date.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/global_count_down_timer.h"
#include "economy/shop/game_shop_utils.h"
#include "quests/expeditions/traveller_expedition_base.h"
#include "quests/expeditions/traveller_manager.h"
#include "quests/expeditions/windows/expedition_rating.h"
#include "tessel/base/clock.h"
#include "tessel/data/format.h"
#include "tessel/data/random.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

void TravellerExpeditionWindow::initWindowResources() {
    progressBar_.emplace(getChild("ProgressBarView")).init(0, 100);
    line_ = getTextField("TravellerPopupTextView");
    // The empty text marks that nothing has been said yet, which onRefreshWindow tests.
    line_->setText("");
    getTextField("TitleTextView")->setText(localized("expedition"));
    getTextField("ProgressBarTitleTextView")->setText(localized("uiTransactionsBalanceTitle"));
    getTextField("SpeedUpTextView")->setText(localized("btnSpeeding"));
    // This window uses neither of the layout's video buttons.
    getChild("VideoButton")->setActive(false);
    getChild("SpeedUpForVideoButton")->setActive(false);

    setupButton("CloseButtonView", &TravellerExpeditionWindow::closeWindowHandler);
    setupButton("MapButtonView", &TravellerExpeditionWindow::closeWindowHandler, localized("map"));
    setupButton("HurryButtonView", &TravellerExpeditionWindow::onHurryUpClick, localized("to_hasten"));
    ButtonHelper::setupPremiumButton(getChild("SpeedUpButtonView"), this,
                                     &TravellerExpeditionWindow::onSpeedUpClickHandler, 0, {70, 70});
    setupExpeditionRateButton(loadedView(), this);
}

void TravellerExpeditionWindow::onRefreshWindow() {
    if (!data_ || !data_->isActive()) return;
    showExpeditionRateButton(loadedView());
    // Picked only once, so a refresh neither changes the greeting nor overwrites a radio answer.
    if (line_->text().empty()) say("expedition_in_progress_text_", 3);
    getTextField("ExpeditionTitleTextView")->setText(data_->description());
    isle_.show(data_->expeditionItem.pictureUrl(), getChild("IsleAnchor"));
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { onTimerUpdated(); });
    // Called at once, so the bar and the price don't wait for the first tick.
    onTimerUpdated();
}

void TravellerExpeditionWindow::onWindowRemoveFromScene() {
    GlobalCountDownTimer::instance().removeMeFromTick(this);
}

void TravellerExpeditionWindow::onTimerUpdated() {
    // Without an expedition the -1 leads into the completed branch, so data_ isn't dereferenced
    // below.
    const int64_t left = data_ ? data_->timeToFinishSec() : -1;
    getChild("SpeedUpButtonView")->setActive(left > 0);
    getChild("SpeedUpTextView")->setActive(left > 0);
    if (left < 1) {
        // Nothing changes after the end, so the ticks stop here; a refresh of an active expedition
        // subscribes again.
        GlobalCountDownTimer::instance().removeMeFromTick(this);
        progressBar_->init(100, 100);
        return progressBar_->setText(localized("completed"));
    }
    const int64_t total = data_->expeditionItem.expeditionTotalTimeSec();
    // A total of 0 would divide by zero; it counts as nothing left, which gives a full bar.
    const float shareLeft = total > 0 ? static_cast<float>(left) / static_cast<float>(total) : 0;
    // With 900 of 3600 seconds left the share is 0.25 and the bar stands at 75. The cast cuts
    // fractions off, so with less than one percent left the bar is already full while the text
    // still counts down.
    progressBar_->init(100 - static_cast<int>(shareLeft * 100), 100);
    progressBar_->setText(
        Date::getFormattedTimeTickString(left, DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY));
    ButtonHelper::setupButtonLabel(getChild("SpeedUpButtonView"),
                                   std::to_string(TravellerManager::speedUpPrice(left)));
}

void TravellerExpeditionWindow::say(std::string_view key, int count) {
    // The texts are numbered from 1, and the number is joined to the key, as in
    // "expedition_radio_answer_7". The count passed in has to match the localized texts.
    line_->setText(localized(fmt::format("{}{}", key, tessel::randomInt(1, count + 1))));
}

void TravellerExpeditionWindow::onHurryUpClick() {
    if (!data_) return;
    // Taken once, before the command is sent, so the sound below fits what was done even if the
    // command changes the answer.
    const bool canHurry = data_->expeditionItem.canSpeedUp();
    if (canHurry) {
        data_->expeditionItem.send(Command::SPEED_UP_EXPEDITION);
        const std::string saved = Date::getDurationString(0, data_->expeditionItem.secondsSavedByHurry(), 2);
        UIContext::instance().popup(getChild("ProgressBarView"), "-" + saved);
    } else {
        UIContext::instance().showNotification(localized("can_not_hasten"));
    }
    GameContext::sound->playSound(canHurry ? Sounds::travellerClickOff : Sounds::travellerLoop);

    const int64_t now = tessel::Clock::instance().utc();
    // This limits only the change of text, not the hurrying above. Clicks inside the delay don't
    // move the stored time, so steady tapping still brings a new answer each time the delay has
    // passed.
    if (now - lastHurryUpClickTimeMs_ <= HURRY_UP_CHANGE_TEXT_DELAY_MS) return;
    lastHurryUpClickTimeMs_ = now;
    say("expedition_radio_answer_", 11);
}

void TravellerExpeditionWindow::onSpeedUpClickHandler() {
    if (!data_) return;
    // The price is that of the moment of the click, and the question keeps showing it while the
    // time runs on.
    const int price = TravellerManager::speedUpPrice(data_->timeToFinishSec());
    if (GameShopUtils::isEnoughPremiumCurrency(price))
        MessageBoxUtil::askAreYouSure(tessel::formatText(localized("are_you_shure_spend_gold"), price),
                                      whileAlive(this, [this] { speedUp(); }));
}

// It may have come back by itself while the player thought it over.
void TravellerExpeditionWindow::speedUp() {
    if (!data_ || !data_->isActive()) return;
    TravellerExpeditionBase* expedition = &data_->expeditionItem;
    // The command goes out only when the finish window hands over the flights. The callback
    // captures the expedition and not this window, so it doesn't need the window to be still open.
    expedition->openFinishWindow([expedition](ParametersCollection flights) {
        expedition->speedUpFullExpedition({{"source", TravellerManager::SPEED_UP_BUTTON}},
                                          std::move(flights));
    });
}

}  // namespace wrenholt

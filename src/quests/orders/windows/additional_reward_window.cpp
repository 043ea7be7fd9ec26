/*
 * Fills the window when it opens, and lets a single tick drive both the countdown text and the
 * closing.
 */
#include "quests/orders/windows/additional_reward_window.h"

#include "core/startup/shortcuts.h"
#include "tessel/data/format.h"

namespace wrenholt {

void AdditionalRewardWindow::initWindowResources() {
    additionalRewardsList_.attachPanel(getChild("AdditionalRewardsListAnchor"));
    // The label's place for a time stays blank, since the time runs in a field of its own.
    getTextField("TimeLeftText")->setText(tessel::formatText(localized("timeRemaining"), ""));
    setupButton("OkButton", &AdditionalRewardWindow::closeWindowHandler, localized("btnGood"));
}

// Without any time left it still opens first, and closes a frame later.
void AdditionalRewardWindow::initBeforeShow() {
    additionalRewardTimer_.createTickFromNow(
        std::max<int64_t>(parameters().get<int64_t>("additionalRewardsTimerData"), 1));
    // Only writes the text, never below zero; the closing is left to the tick's own callback.
    additionalRewardTimer_.startCountDown([this](int64_t seconds) {
        getTextField("TimerText")
            ->setText(Date::getFormattedTimeTickString(std::max<int64_t>(seconds, 0),
                                                       DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY));
    });
}

void AdditionalRewardWindow::onRefreshWindow() {
    getTextField("WindowTitleText")->setText(localized("additionalRewardTitle"));
    getTextField("DescriptionText")->setWrapAndFitText(localized("additionalRewardDescription"));
    additionalRewardsList_.show(parameters().get<std::vector<OrderRewardsInfo>>("additionalRewards"));
}

// The tick calls this method too. It is reset first, so a window closed by hand isn't closed a
// second time when the time runs out.
void AdditionalRewardWindow::closeWindow(const Ref<IJXObject>& caller) {
    additionalRewardTimer_.reset();
    UIWindow::closeWindow(caller);
}

}  // namespace wrenholt

/*
 * Shows a remaining time, asked for anew on each tick of the shared timer, and hides and
 * unsubscribes once less than a second is left; attach() has to come before start().
 */
#include "ui/controls/countdown_text.h"

#include "core/time/global_count_down_timer.h"

namespace wrenholt {

void CountdownText::attach(const Ref<IJXObject>& view, std::string_view textName) {
    view_ = view;
    text_ = view->getChild<TesselTextFieldJXObject>(textName);
    stop();
}

void CountdownText::start(SecondsLeft secondsLeft, DateFormattedTimeType format) {
    secondsLeft_ = std::move(secondsLeft);
    format_ = format;
    // Subscribed before the first tick(), which may already find no time left and unsubscribe
    // through stop().
    GlobalCountDownTimer::instance().addMeOnTick(this, [this] { tick(); });
    tick();
}

void CountdownText::stop() {
    view_->setActive(false);
    if (std::exchange(secondsLeft_, nullptr)) GlobalCountDownTimer::instance().removeMeFromTick(this);
}

void CountdownText::tick() {
    const int64_t seconds = secondsLeft_();
    if (seconds < 1) return stop();
    view_->setActive(true);
    text_->setText(Date::getFormattedTimeTickString(seconds, format_));
}

}  // namespace wrenholt

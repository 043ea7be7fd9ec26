/*
 * Shows the manager's countdown without keeping time itself: run subscribes to it, and each tick
 * goes through show to the bar and the text. Call attach first, since the other steps use the bar
 * unchecked.
 */
#include "minigames/doubles/windows/doubles_timer.h"

#include "core/data/date.h"
#include "minigames/doubles/doubles_game_manager.h"

namespace wrenholt {

void DoublesTimer::attach(const Ref<IJXObject>& bar, const Ref<TesselTextFieldJXObject>& text) {
    bar_.emplace(bar);
    text_ = text;
}

void DoublesTimer::run() {
    DoublesGameManager& doubles = DoublesGameManager::instance();
    // At least 1, so a level time of 0 still leaves the bar a range.
    bar_->setRange(0, std::max(DoublesGameManager::timeForLevel(doubles.level()), 1));
    doubles.playTick().startCountDown(whileAlive(this, [this](int64_t seconds) { show(seconds); }));
}

void DoublesTimer::show(int64_t seconds) {
    bar_->setActive(seconds > 0);
    bar_->setProgress(seconds);
    text_->setText(Date::getFormattedTimeTickString(seconds));
}

void DoublesTimer::pause() {
    // The countdown is cleared first, or a later tick would write over the dashes.
    stop();
    bar_->setActive(true);
    bar_->setRange(0, 100);
    bar_->setProgress(100);
    text_->setText("--:--");
}

void DoublesTimer::stop() {
    DoublesGameManager::instance().playTick().clearCountDown();
}

}  // namespace wrenholt

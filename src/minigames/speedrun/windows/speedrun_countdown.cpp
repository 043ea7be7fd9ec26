/*
 * Writes a speedrun's remaining time into a text field with each tick of the global timer, and
 * takes itself off the timer when none is left.
 */
#include "minigames/speedrun/windows/speedrun_countdown.h"

#include "core/data/date.h"
#include "core/startup/shortcuts.h"
#include "core/time/global_count_down_timer.h"
#include "minigames/speedrun/speedrun_task.h"

namespace wrenholt {

void SpeedrunCountdown::start(SpeedrunTask& speedrun, const Ref<TesselTextFieldJXObject>& text) {
    const auto write = [this, text, running = tessel::Handle<SpeedrunTask>(&speedrun)] {
        // A speedrun that is gone counts as one that is over.
        const int64_t seconds = running ? running->secondsLeft() : 0;
        if (seconds > 0)
            return text->setText(Date::getFormattedTimeTickString(
                seconds, DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY));
        text->setText(localized("completed"));
        stop();
    };
    // Added before the first write, which may call stop() at once; the other way round it would
    // stay on the timer.
    GlobalCountDownTimer::instance().addMeOnTick(this, write);
    write();
}

void SpeedrunCountdown::stop() {
    GlobalCountDownTimer::instance().removeMeFromTick(this);
}

}  // namespace wrenholt

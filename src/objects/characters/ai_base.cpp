/*
 * Runs a mind by timer: a start delay, then ticks that each gather conditions, replace a finished
 * or interrupted schedule and execute the current one. The context carries signals and global data
 * from one tick to the next.
 */
#include "objects/characters/ai_base.h"

#include <algorithm>

#include "core/time/timer_helper.h"

namespace wrenholt {

void AiSchedule::addInterrupts(const std::vector<std::string>& conditions, Interrupt when) {
    std::vector<std::string>& interrupts = when == Interrupt::ifTrue ? interrupts_ : negInterrupts_;
    interrupts.insert(interrupts.end(), conditions.begin(), conditions.end());
}

bool AiSchedule::isCompleted(const AiContext& context) const {
    const auto holds = [&](const std::string& condition) {
        return std::ranges::count(context.conditions, condition) > 0;
    };
    // An empty negInterrupts_ interrupts nothing, as all_of is true for an empty list.
    return std::ranges::any_of(interrupts_, holds) || !std::ranges::all_of(negInterrupts_, holds) ||
           allFinished_;
}

void AiSchedule::execute(AiContext& context) {
    // Stops at the first unfinished task, so later ones wait. A schedule without tasks is finished
    // at once and replaced in the next tick.
    allFinished_ = std::ranges::all_of(tasks_, [&](const auto& task) { return task->execute(context); });
}

void AiBase::run(float interval, float startDelay) {
    isActive_ = true;
    if (startDelay >= 1) startDelay_ = startDelay;
    TimerHelper::clearTimeout(timeoutId_);
    const auto tick = whileAlive(this, [this] { execute(); });
    // Both timers use the same id in turn, so reset can stop either.
    timeoutId_ = TimerHelper::setTimeout(
        whileAlive(this, [=, this] { timeoutId_ = TimerHelper::setTimeout(tick, interval, 0); }),
        startDelay_);
}

void AiBase::reset() {
    currentSchedule_.reset();
    TimerHelper::clearTimeout(std::exchange(timeoutId_, {}));
    isActive_ = false;
}

// What is done in a tick may end this mind or its schedule.
void AiBase::execute() {
    const std::shared_ptr<AiBase> life = shared_from_this();
    // A signal given in tick 5 is a condition in tick 6 and gone in tick 7, unless given again.
    // Local data starts empty.
    context_ = {.conditions = std::move(context_.signals), .global = std::move(context_.global)};
    gatherConditions(context_);
    if (!currentSchedule_ || currentSchedule_->isCompleted(context_))
        currentSchedule_ = selectNewSchedule(context_);
    preScheduleThink(context_);
    if (const std::shared_ptr<AiSchedule> schedule = currentSchedule_) schedule->execute(context_);
    postScheduleThink(context_);
}

}  // namespace wrenholt

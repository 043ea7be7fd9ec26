// The mind of somebody who lives on the estate by himself. Several times a second it looks at what holds now,
// and goes on with its schedule: tasks that are done one after the other. When all are done, or when
// something comes up that interrupts them, it thinks of a new schedule:
//
//     std::shared_ptr<AiSchedule> HenAi::selectNewSchedule(AiContext& context) {
//         auto schedule = std::make_shared<AiSchedule>();
//         schedule->addInterrupts({"rain"});
//         schedule->add<AiTaskWander>(hen_, 3);
//         schedule->add<AiCharacterPlayAnimation>(hen_, CharacterAnimations::EATING);
//         return schedule;
//     }
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/data/parameters_collection.h"

namespace wrenholt {

// What is known in a tick.
struct AiContext {
    std::vector<std::string> conditions;  // what holds now
    std::vector<std::string> signals;     // what will hold in the next tick
    ParametersCollection global;          // kept from tick to tick
    ParametersCollection local;           // known in this tick only
};

class AiTask : public tessel::Trackable {
public:
    // Called tick by tick until the task is finished, and then again, as long as others aren't. True if it
    // is.
    virtual bool execute(AiContext& context) = 0;
};

// Goes on until something interrupts it.
class AiTaskWaitForInterrupt final : public AiTask {
public:
    bool execute(AiContext&) override { return false; }
};

class AiSchedule {
public:
    template <class Task, class... Args>
    Task& add(Args&&... args) {
        auto task = std::make_unique<Task>(std::forward<Args>(args)...);
        Task& added = *task;
        tasks_.push_back(std::move(task));
        return added;
    }
    // By a condition that holds, or by one that doesn't hold any more.
    enum class Interrupt { ifTrue, ifNotTrue };
    void addInterrupts(const std::vector<std::string>& conditions, Interrupt when = Interrupt::ifTrue);

    bool isCompleted(const AiContext& context) const;
    void execute(AiContext& context);

private:
    bool allFinished_ = false;
    std::vector<std::string> interrupts_, negInterrupts_;
    std::vector<std::unique_ptr<AiTask>> tasks_;
};

class AiBase : public tessel::Trackable, public std::enable_shared_from_this<AiBase> {
public:
    // Ticks every `interval` seconds. A start delay of less than a second is the one of last time, at first
    // a second.
    void run(float interval, float startDelay = 0);
    void reset();
    virtual void cleanUp() { reset(); }
    // A tick.
    virtual void execute();

    bool isActive() const { return isActive_; }
    const std::shared_ptr<AiSchedule>& currentSchedule() const { return currentSchedule_; }

protected:
    virtual std::shared_ptr<AiSchedule> selectNewSchedule(AiContext& context) = 0;
    virtual void gatherConditions(AiContext& context) {}
    virtual void preScheduleThink(AiContext& context) {}
    virtual void postScheduleThink(AiContext& context) {}

    float startDelay_ = 1;

private:
    std::shared_ptr<AiSchedule> currentSchedule_;
    AiContext context_;
    bool isActive_ = false;
    std::string timeoutId_;  // of the start, then of the ticks
};

}  // namespace wrenholt

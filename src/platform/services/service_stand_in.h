// A desktop has no store, no network of adverts and no phone around it. So each of these services is a small
// class that says what the game asks of it, and plays its part. It always answers, in a later frame and on
// the main thread, and nothing that it is told leaves the machine.
//
// All goes well unless the setting "standIns" plans something else for an operation's next calls:
//
//     "standIns": {"store": {"purchase": ["cancel", "fail", "late", "twice", "garbage"]}}
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "core/startup/singleton.h"
#include "tessel/base/handle.h"
#include "tessel/data/json.h"

namespace wrenholt {

// What is planned for the stand-ins, and what they were asked last. That includes keys: never log it.
struct StandInDesk : Singleton<StandInDesk> {
    struct Call {
        std::string service, operation;
        tessel::Json arguments;
    };

    StandInDesk();

    tessel::Json plans;
    std::deque<Call> calls;
};

class ServiceStandIn : public tessel::Trackable {
protected:
    enum class Outcome { works, late, twice, garbage, cancel, fail };

    explicit ServiceStandIn(std::string name) : name_(std::move(name)) {}

    const std::string& name() const { return name_; }
    tessel::Json setting(std::string_view key) const;
    // What outlasts the run.
    tessel::Json kept() const;
    void keep(const tessel::Json& state) const;

    // Notes the call, and gives what is planned for it.
    Outcome call(const std::string& operation, tessel::Json arguments = {}) const;
    // Runs the reply when and as often as the outcome says. Late and twice reach it as `works`.
    void reply(Outcome outcome, std::function<void(Outcome)> onAnswer) const;
    void answer(const std::string& operation, tessel::Json arguments,
                std::function<void(Outcome)> onAnswer) const {
        reply(call(operation, std::move(arguments)), std::move(onAnswer));
    }

private:
    std::string name_;
};

// For what a service is called back with: only its first answer counts, and only while the owner lives.
template <class Callable>
auto firstAnswer(const tessel::Trackable* owner, Callable callable) {
    return whileAlive(owner, [isAnswered = std::make_shared<bool>(), callable](auto&&... answer) {
        if (!std::exchange(*isAnswered, true)) callable(answer...);
    });
}

}  // namespace wrenholt

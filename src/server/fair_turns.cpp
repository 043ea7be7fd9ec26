#include "server/fair_turns.h"

#include <algorithm>
#include <cmath>

#include "tessel/base/clock.h"

namespace wrenholt {

static double secondsSince(std::chrono::steady_clock::time_point time) {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - time).count();
}

double FairTurns::Account::now() const {
    return had * std::exp2(-secondsSince(at) / 2);
}

void FairTurns::Account::add(double seconds) {
    had = now() + seconds;
    at = Clock::now();
}

void FairTurns::take(const std::string& key, const std::function<bool()>& step) {
    await(key);
    struct Turn {
        ~Turn() { turns.end(key, isKnown, secondsSince(start)); }

        FairTurns& turns;
        const std::string& key;
        bool isKnown = false;
        Clock::time_point start = Clock::now();
    } turn{*this, key};
    turn.isKnown = step();
}

void FairTurns::await(const std::string& key) {
    std::unique_lock lock(lock_);
    if (!std::exchange(isTaken_, true)) return;
    const auto place = waiting_.emplace(waiting_.end(), key);
    place->call.wait(lock, [&] { return place->isCalled; });
    waiting_.erase(place);
}

void FairTurns::end(const std::string& key, bool isKnown, double seconds) {
    const std::lock_guard lock(lock_);
    (isKnown ? accounts_[key] : strangers_).add(seconds);
    forgetTheIdle();
    callNext();
}

// Of those who have had the same, the first to come.
void FairTurns::callNext() {
    Waiting* next = nullptr;
    double least = 0;
    for (Waiting& waiting : waiting_) {
        const double had = hadBy(waiting.key);
        if (next && had >= least) continue;
        next = &waiting;
        least = had;
    }
    isTaken_ = next != nullptr;
    if (!next) return;
    next->isCalled = true;
    next->call.notify_one();
}

double FairTurns::hadBy(const std::string& key) const {
    const auto account = accounts_.find(key);
    return (account == accounts_.end() ? strangers_ : account->second).now();
}

// Whoever plays is heard more often than that.
void FairTurns::forgetTheIdle() {
    constexpr double tidyAfter = 60, idleAfter = 600;
    if (secondsSince(tidiedAt_) < tidyAfter) return;
    tidiedAt_ = Clock::now();
    std::erase_if(accounts_, [](const auto& account) { return secondsSince(account.second.at) > idleAfter; });
}

}  // namespace wrenholt

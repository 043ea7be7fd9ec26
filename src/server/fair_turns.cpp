/*
 * Plays queued steps one at a time on its own thread and keeps account of the time each farm has
 * used. add() queues a step, run() takes out the next by one of three orders, and play() runs it
 * without the lock, charges the account and queues it again if it goes on. Keys lead to farms and
 * farms to accounts; lock_ guards all of these.
 */
#include "server/fair_turns.h"

#include <algorithm>
#include <cmath>
#include <future>

#include "server/limits.h"
#include "tessel/base/log.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

static double secondsSince(std::chrono::steady_clock::time_point time) {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - time).count();
}

double FairTurns::Account::now() const {
    // 8 seconds held count as 4 after ten seconds, and as 2 after twenty.
    return held * std::exp2(-secondsSince(at) / 10);
}

void FairTurns::Account::add(double seconds) {
    // Reckoned before at is moved, as now() measures from the old at.
    held = now() + seconds;
    at = Clock::now();
}

double FairTurns::Waiting::held() const {
    return secondsSince(since) / 10;
}

// thread_ is the last member, so run() finds the others ready.
FairTurns::FairTurns() : thread_([this] { run(); }) {}

FairTurns::~FairTurns() {
    {
        const std::lock_guard lock(lock_);
        isEnding_ = true;
    }
    comes_.notify_one();
    thread_.join();
}

void FairTurns::add(std::string key, std::function<Step()> step, std::function<bool()> isGivenUp) {
    // Outlives the lock, so what they brought is destroyed without holding up others.
    Queue givenUp;  // to make room for him
    {
        const std::lock_guard lock(lock_);
        givenUp = takeGivenUp();
        waiting_.push_back({std::move(key), std::move(step), std::move(isGivenUp)});
    }
    comes_.notify_one();
}

void FairTurns::take(std::string key, const std::function<void()>& step) {
    const auto task = std::make_shared<std::packaged_task<void()>>(step);
    const auto play = [task] {
        (*task)();
        return Step::done;
    };
    // Never given up: if the task were dropped, get() would wait forever.
    add(std::move(key), play, [] { return false; });
    task->get_future().get();
}

void FairTurns::know(const std::string& key, const std::string& farm) {
    const std::lock_guard lock(lock_);
    Account& account = accounts_[farm];
    if (account.key == key) return;
    account.farm = tessel::readNumber<int64_t>(farm).value_or(none);
    // Adds nothing, but marks him as just here; a new account's at would put him behind others in
    // the second order.
    account.add(0);
    farms_.erase(std::exchange(account.key, key));
    farms_[key] = farm;
    if (accounts_.size() > limits::mostAccounts) forgetYoungest(farm);
}

// He is a stranger until he is known again. So a crowd of new farms makes room for itself.
void FairTurns::forgetYoungest(const std::string& butNot) {
    const auto age = [&](const auto& it) {
        return it.second.farm == none || it.first == butNot ? 0 : it.second.farm;
    };
    // Higher numbers are younger. If 120, 340 and the new 500 are one too many, 340 goes. Names
    // that aren't numbers count as 0.
    const auto youngest = std::ranges::max_element(accounts_, {}, age);
    farms_.erase(youngest->second.key);
    accounts_.erase(youngest);
}

std::string FairTurns::farmOf(const std::string& key) {
    const std::lock_guard lock(lock_);
    const auto farm = farms_.find(key);
    return farm == farms_.end() ? "" : farm->second;
}

void FairTurns::run() {
    std::unique_lock lock(lock_);
    while (true) {
        comes_.wait(lock, [this] { return !waiting_.empty() || isEnding_; });
        if (waiting_.empty()) return;
        Queue givenUp = takeGivenUp(), his = takeNext();
        lock.unlock();
        givenUp.clear();  // what they have brought may be much, and others can come meanwhile
        if (!his.empty()) play(std::move(his));
        lock.lock();
    }
}

void FairTurns::play(Queue his) {
    const std::string key = his.front().key;
    const double waited = his.front().held();
    const auto start = Clock::now();
    const Step step = his.front().step();
    const double seconds = secondsSince(start);
    // His earlier waiting is charged below, so it starts anew here.
    his.front().since = Clock::now();
    if (step == Step::done) his.clear();
    const std::lock_guard lock(lock_);
    // Looked up only after the step, which may itself have made the key known.
    accountOf(key).add(waited + seconds);
    waiting_.splice(waiting_.end(), his);
}

// Their waiting counts all the same: else nobody would be before those who ask for more than there is room
// for.
FairTurns::Queue FairTurns::takeGivenUp() {
    Queue givenUp;
    for (auto next = waiting_.begin(); next != waiting_.end();) {
        // next moves on first, because splicing takes the element into the other list. isGivenUp()
        // is called under the lock, so it must not call back into this object.
        const auto it = next++;
        if (!it->isGivenUp()) continue;
        accountOf(it->key).add(it->held());
        givenUp.splice(givenUp.end(), waiting_, it);
    }
    return givenUp;
}

FairTurns::Queue FairTurns::takeNext() {
    // The smallest value goes first, and among equals whoever stands in front.
    const auto place = [this, order = count_++ % 3](const Waiting& waiting) -> double {
        const Account& his = accountOf(waiting.key);
        if (order == 0) return his.now() + waiting.held();
        if (order == 2) return -secondsSince(waiting.since);
        // A step that goes on counts too, as its since is set just before at.
        const bool asksAgainAtOnce = waiting.since < his.at + std::chrono::milliseconds(10);
        return asksAgainAtOnce ? std::numeric_limits<double>::max() : secondsSince(his.at);
    };
    Queue next;
    if (!waiting_.empty()) next.splice(next.end(), waiting_, std::ranges::min_element(waiting_, {}, place));
    return next;
}

FairTurns::Account& FairTurns::accountOf(const std::string& key) {
    const auto farm = farms_.find(key);
    return accounts_[farm == farms_.end() ? "" : farm->second];
}

}  // namespace wrenholt

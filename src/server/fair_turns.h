// Lets one at a time have what they share. Next comes who has had the least of it of late, so nobody who
// plays waits for somebody who asks without end, but only for the one whose turn it is.
//
//     turns.take(key, [&] { ...; return isKeyOfSomebody; });
//
// All whose key isn't known to be somebody's are one stranger together: else a new key would always be first.
#pragma once

#include <chrono>
#include <condition_variable>
#include <functional>
#include <list>
#include <map>
#include <mutex>
#include <string>

namespace wrenholt {

class FairTurns {
public:
    // The step says whether the key is somebody's. Whatever it throws ends the turn, too.
    void take(const std::string& key, const std::function<bool()>& step);

private:
    using Clock = std::chrono::steady_clock;

    // What somebody has had, in seconds. After two of them half of it is forgotten.
    struct Account {
        double now() const;
        void add(double seconds);

        double had = 0;
        Clock::time_point at = Clock::now();
    };
    struct Waiting {
        const std::string& key;
        bool isCalled = false;
        std::condition_variable call{};
    };

    void await(const std::string& key);
    void end(const std::string& key, bool isKnown, double seconds);
    void callNext();
    double hadBy(const std::string& key) const;
    void forgetTheIdle();

    std::mutex lock_;
    bool isTaken_ = false;
    std::list<Waiting> waiting_;  // as they came
    std::map<std::string, Account> accounts_;
    Account strangers_;
    Clock::time_point tidiedAt_ = Clock::now();
};

}  // namespace wrenholt

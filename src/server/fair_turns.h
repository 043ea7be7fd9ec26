// Lets one after the other have what they share, on a thread of its own. However many ask at once, whoever
// plays waits for the one whose turn it is and for few others. For it goes by three orders in turns, and in
// one of them he is first:
//
// - who has held the least of late, before those who ask without end;
// - who was here last, before all that have been quiet until now. Whoever asks again at once is none of them;
// - who has waited the longest, so that nobody is forgotten.
//
//     turns.add(key, [&] { ...; return FairTurns::Step::done; });
//
// What somebody has held is the time of his turns, and a tenth of the time that he has waited for them: of a
// large crowd nobody gets much, but those who ask without end are always waiting. How old farms are doesn't
// count, as a crowd's may be older.
//
// All whose key isn't known to be somebody's are one stranger together: else a new key would always be first.
#pragma once

#include <chrono>
#include <condition_variable>
#include <functional>
#include <limits>
#include <list>
#include <map>
#include <mutex>
#include <string>
#include <thread>

namespace wrenholt {

class FairTurns {
public:
    enum class Step { done, goesOn };  // when it is his turn again

    FairTurns();
    // Once all have had their turns.
    ~FairTurns();

    // Returns at once. Whoever is given up while he waits gets no turn.
    void add(std::string key, std::function<Step()> step, std::function<bool()> isGivenUp);
    // Returns once he has had it, and throws what the step throws.
    void take(std::string key, const std::function<void()>& step);

    // From now on it is the key of this farm, and the one before isn't any more.
    void know(const std::string& key, const std::string& farm);
    // Whose key it is. Empty if it isn't known to be anybody's.
    std::string farmOf(const std::string& key);

private:
    using Clock = std::chrono::steady_clock;
    static constexpr int64_t none = std::numeric_limits<int64_t>::max();

    // What somebody has held, in seconds. After ten of them half of it is forgotten.
    struct Account {
        double now() const;
        void add(double seconds);

        std::string key;
        int64_t farm = none;
        double held = 0;
        Clock::time_point at{};  // of his last turn
    };
    struct Waiting {
        std::string key;
        std::function<Step()> step;
        std::function<bool()> isGivenUp;
        Clock::time_point since = Clock::now();

        double held() const;  // by waiting alone, so far
    };
    using Queue = std::list<Waiting>;

    void run();
    void play(Queue his);
    Queue takeGivenUp();
    Queue takeNext();
    Account& accountOf(const std::string& key);
    void forgetYoungest(const std::string& butNot);

    std::mutex lock_;
    std::condition_variable comes_;
    bool isEnding_ = false;
    int count_ = 0;                             // of all turns so far
    Queue waiting_;                             // as they came
    std::map<std::string, Account> accounts_;   // by farms. The strangers' has no name
    std::map<std::string, std::string> farms_;  // by keys
    std::thread thread_;
};

}  // namespace wrenholt

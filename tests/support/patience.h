// How a test waits for what frames, threads or other programs bring:
//
//     waitUntil([&] { return request->done(); }, [&] { web.update(); });
//
// It gives up only when much time has passed both in the game and in truth, so neither a slow machine nor a
// fast one fails it; or so much in truth that something must hang. Then the test ends there, and says which
// line has waited in vain.
#pragma once

#include <chrono>
#include <source_location>
#include <thread>

namespace tessel {

class Engine;

class Patience {
public:
    explicit Patience(const std::source_location& where) : where_(where) {}
    // Throws once it is over.
    void check() const;

private:
    static double gameTime();

    std::source_location where_;
    double inGame_ = gameTime();
    std::chrono::steady_clock::time_point inTruth_ = std::chrono::steady_clock::now();
};

template <class Test, class Meanwhile>
void waitUntil(Test test, Meanwhile meanwhile,
               const std::source_location& where = std::source_location::current()) {
    for (const Patience patience(where); !test(); patience.check())
        meanwhile();
}

// Nothing has to be done for it.
template <class Test>
void waitUntil(Test test, const std::source_location& where = std::source_location::current()) {
    waitUntil(
        test, [] { std::this_thread::sleep_for(std::chrono::milliseconds(1)); }, where);
}

// Until every server and every file has answered what the engine's game has asked.
void awaitAnswers(Engine& engine);

}  // namespace tessel

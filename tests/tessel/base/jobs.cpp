/*
 * Checks the two kinds of work that Jobs takes: routines, which belong to an owner and move on
 * only when stepRoutines is told how many seconds have passed, and functions whose results are
 * handed over by runPosted.
 */
#include "tessel/base/jobs.h"

#include <gtest/gtest.h>
#include <stdexcept>

#include "support/patience.h"

namespace tessel {
namespace {

Routine count(std::string& steps) {
    steps += "a";
    co_await pause(1);
    steps += "b";
    co_await nextFrame();
    steps += "c";
}

TEST(Routine, startsAtOnceAndGoesOnWhenItsWaitIsOver) {
    Jobs jobs;
    Trackable owner;
    std::string steps;
    jobs.start(owner, count(steps));
    EXPECT_EQ(steps, "a");
    // 0.6 falls short of the pause of one second; the second step brings the sum to 1.2 and ends
    // it.
    jobs.stepRoutines(0.6f);
    EXPECT_EQ(steps, "a");
    jobs.stepRoutines(0.6f);
    EXPECT_EQ(steps, "ab");
    // Steps of zero seconds do for nextFrame, which waits for a frame and not for time.
    jobs.stepRoutines(0);
    jobs.stepRoutines(0);
    EXPECT_EQ(steps, "abc");
}

TEST(Routine, endsWithItsOwner) {
    Jobs jobs;
    std::string steps;
    {
        Trackable owner;
        jobs.start(owner, count(steps));
    }
    jobs.stepRoutines(2);
    EXPECT_EQ(steps, "a");
}

TEST(Jobs, handResultsToTheMainThreadEvenWhenTheWorkThrows) {
    Jobs jobs;
    std::vector<int> results;
    jobs.run([] { return 7; }, [&](int result) { results.push_back(result); });
    jobs.run([]() -> int { throw std::runtime_error("no"); }, [&](int result) { results.push_back(result); });
    waitUntil([&] { return results.size() == 2; }, [&] { jobs.runPosted(); });
    // Either result may arrive first, so they are sorted. Work that throws still hands over a
    // result, the int 0.
    std::ranges::sort(results);
    EXPECT_EQ(results, (std::vector{0, 7}));
}

}  // namespace
}  // namespace tessel

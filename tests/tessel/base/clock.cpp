/*
 * Checks that a clock shows one UTC time in milliseconds from one startFrame to the next, however
 * much real time passes in between.
 */
#include "tessel/base/clock.h"

#include <gtest/gtest.h>
#include <thread>

namespace tessel {
namespace {

TEST(Clock, showsOneTimeForAWholeFrame) {
    Clock clock;
    clock.startFrame();
    const int64_t begin = clock.utc();
    EXPECT_NEAR(static_cast<double>(begin), static_cast<double>(systemUtc()), 60'000);

    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    EXPECT_EQ(clock.utc(), begin);
    clock.startFrame();
    // A lower bound only, as sleep_for may take longer than asked.
    EXPECT_GE(clock.utc(), begin + 20);
}

}  // namespace
}  // namespace tessel

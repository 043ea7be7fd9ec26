/*
 * Plays 600 seconds in which the answers name a moment already 10 seconds past, and checks that
 * growing pauses leave room for just 7 requests.
 */
#include "core/time/renewal_timer.h"

#include <gtest/gtest.h>

#include "core/time/time_manager.h"
#include "support/frames.h"

namespace wrenholt {
namespace {

TEST(RenewalTimer, asksEverMoreRarelyWhileTheAnswersTellADayThatIsOver) {
    Frames frames;
    int asked = 0;
    const auto justOver = [] { return TimeManager::instance().gameTime() - 10; };
    RenewalTimer timer([&] { asked++; }, "test");
    timer.await(justOver());
    EXPECT_EQ(asked, 0) << "not while the answer is read";
    for (int second = 0; second < 600; second++) {
        const int before = asked;
        frames.run(1);
        // Arms the timer again after the frame, outside its own callback.
        if (asked > before) timer.await(justOver());
    }
    EXPECT_EQ(asked, 7);
}

}  // namespace
}  // namespace wrenholt

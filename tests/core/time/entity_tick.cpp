/*
 * Checks that ticks fire once, in the order of their due times, and can be replaced, moved or
 * cancelled. A tick made by tickIn adds its ID to ticked when it fires, while frames.run moves the
 * time on.
 */
#include "core/time/entity_tick.h"

#include <gmock/gmock.h>

#include "core/time/game_ticker.h"
#include "support/frames.h"

namespace wrenholt {
namespace {

using testing::ElementsAre;

struct EntityTicks : testing::Test {
    // The caller must keep the result, as destroying it cancels the tick. Seconds become whole
    // milliseconds: 90.5 gives 90500.
    std::unique_ptr<EntityTick> tickIn(double seconds, const std::string& id) {
        auto tick = std::make_unique<EntityTick>([this, id] { ticked.push_back(id); }, id);
        tick->createTickFromNow(static_cast<int64_t>(seconds * 1000));
        return tick;
    }

    Frames frames;
    std::vector<std::string> ticked;
};

TEST_F(EntityTicks, comeInTheirOrderHoweverTheTimePasses) {
    const auto late = tickIn(5, "late"), early = tickIn(2, "early"), tomorrow = tickIn(86400, "tomorrow");
    frames.run(1);
    EXPECT_THAT(ticked, ElementsAre());
    EXPECT_FLOAT_EQ(GameTicker::instance().secondsToFinish(), 1);
    // This one frame passes both due times, 2 and 5, and the earlier still fires first.
    frames.run(4.5);
    EXPECT_THAT(ticked, ElementsAre("early", "late"));
    tessel::Clock::instance().jump(86400);
    frames.run(0.1);
    EXPECT_THAT(ticked, ElementsAre("early", "late", "tomorrow"));
    frames.run(100);
    EXPECT_EQ(ticked.size(), 3);
    EXPECT_EQ(GameTicker::instance().secondsToFinish(), 0);
}

TEST_F(EntityTicks, areReplacedMovedAndForgotten) {
    auto old = tickIn(1, "order"), gone = tickIn(1, "gone"), moved = tickIn(1, "moved"),
         off = tickIn(1, "off");
    // Takes over the ID of old, so "order" fires at 3 seconds and not at 1.
    const auto replacement = tickIn(3, "order");
    old.reset();  // which must not take the new one along
    gone.reset();
    moved->appendToCurrentTick(1000);
    off->reset();
    frames.run(1);
    EXPECT_THAT(ticked, ElementsAre());
    frames.run(1);
    EXPECT_THAT(ticked, ElementsAre("moved"));
    frames.run(1);
    EXPECT_THAT(ticked, ElementsAre("moved", "order"));
}

TEST_F(EntityTicks, countDownByTheClock) {
    const auto offer = tickIn(90.5, "offer");
    std::vector<int64_t> seconds;
    offer->startCountDown([&](int64_t left) { seconds.push_back(left); });
    frames.run(1, 2);
    frames.run(30);
    // Seconds left are cut to whole ones, from 90.5 to 90, and the 30-second frame reports once.
    EXPECT_THAT(seconds, ElementsAre(90, 89, 88, 58));
    frames.run(58.5);
    frames.run(10);
    EXPECT_EQ(ticked.size(), 1);
    EXPECT_LE(seconds.size(), 5) << "it ends with its time";
}

}  // namespace
}  // namespace wrenholt

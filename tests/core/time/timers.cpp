/*
 * Checks repeating frame timers, timeouts known by an ID, actions put off by frames and a tick per
 * second shared by many owners. The tests set up callbacks, let frames.run(seconds, number of
 * frames) pass the time and compare how often they were called. Callbacks may stop, destroy or add
 * others while a frame is worked off, and those tied to an owner fall silent once it is destroyed.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/time/frame_sheduler.h"
#include "core/time/global_count_down_timer.h"
#include "core/time/timer_helper.h"
#include "support/frames.h"

namespace wrenholt {
namespace {

struct Timers : testing::Test {
    Frames frames;
    int count = 0;
    std::function<void()> counting = [this] { count++; };
};

TEST_F(Timers, tickOnceAFrameAndCatchUpWithASlowOne) {
    GameFrameTimer timer(0.25);
    timer.onTick.add([&](GameFrameTimer&) { count++; });
    timer.start();
    // Two intervals of 0.25 have passed, yet a frame gives one tick at most. The second follows in
    // the next frame, at 0.6875, which leaves 0.0625 until 0.75. These fractions are exact in
    // binary, so they can be compared with ==.
    frames.run(0.625);
    EXPECT_EQ(count, 1);
    frames.run(0.0625);
    EXPECT_EQ(count, 2);
    EXPECT_EQ(timer.secondsToFinish(), 0.0625);
    frames.run(0.03125);
    EXPECT_EQ(count, 2);
}

TEST_F(Timers, stopAfterTheirLastTickAndStartAnew) {
    GameFrameTimer timer(1, 2);
    std::vector<bool> running;
    // During its last tick the timer already counts as stopped, which is why each round of two
    // ticks gives true, then false.
    timer.onTick.add([&](GameFrameTimer& ticking) { running.push_back(ticking.isRunning()); });
    for (int round = 0; round < 2; round++) {
        timer.start();
        frames.run(0.75, 8);
    }
    EXPECT_EQ(running, std::vector({true, false, true, false}));
}

TEST_F(Timers, countTheTimeThatTheMachineSlept) {
    GameFrameTimer hour(3600, 1);
    hour.onTick.add([&](GameFrameTimer&) { count++; });
    hour.start();
    int seconds = 0;
    GameFrameTimer second(1);
    second.onTick.add([&](GameFrameTimer&) { seconds++; });
    second.start();

    // The long frame gives the one-second timer a single tick. Its next is due at 3600, together
    // with that of the hour.
    frames.run(3599.5);
    EXPECT_EQ(count, 0);
    EXPECT_EQ(seconds, 1);
    frames.run(0.25);
    EXPECT_EQ(seconds, 1) << "ticks that were slept through are not made up for";
    frames.run(0.25);
    EXPECT_EQ(count, 1);
    EXPECT_EQ(seconds, 2);
}

TEST_F(Timers, areSilentFromTheMomentTheyAreStopped) {
    GameFrameTimer first(1), second(1);
    auto destroyed = std::make_unique<GameFrameTimer>(1);
    // All three are due in the same frame. Those that are stopped or destroyed here must not be
    // called any more, although their time has come.
    first.onTick.add([&](GameFrameTimer&) {
        second.stop();
        destroyed.reset();
    });
    second.onTick.add([&](GameFrameTimer&) { count++; });
    destroyed->onTick.add([&](GameFrameTimer&) { count++; });
    first.start();
    second.start();
    destroyed->start();
    frames.run(1);
    EXPECT_EQ(count, 0);
}

TEST_F(Timers, runTimeoutsAsOftenAsAsked) {
    int times[3] = {};
    TimerHelper::setTimeout([&] { times[0]++; }, 1);
    TimerHelper::setTimeout([&] { times[1]++; }, 1, 3);
    // Declared before the call, as the callback captures it by reference and needs the ID that the
    // call has yet to return.
    std::string endless;
    endless = TimerHelper::setTimeout(
        [&] {
            if (++times[2] == 5) TimerHelper::clearTimeout(endless);
        },
        1, 0);
    // These 10 seconds have room for ten runs. One is the default, 3 gives three, and 0 goes on
    // until it is cleared, here by the callback itself at its fifth run.
    frames.run(0.5, 20);
    EXPECT_THAT(times, testing::ElementsAre(1, 3, 5));
    TimerHelper::clearTimeout(endless);
    TimerHelper::clearTimeout("");
}

// An owner of callbacks; being Trackable lets its destruction be noticed.
struct Tooltip : tessel::Trackable {
    void detach() { detached++; }
    int detached = 0;
};

TEST_F(Timers, runActionsAfterSomeFrames) {
    std::string order;
    auto& sheduler = FrameSheduler::instance();
    sheduler.executeAfterFrames([&] { order += "2"; }, 2);
    sheduler.executeAfterFrames(
        [&] {
            order += "1";
            // Added while a frame is worked off, so even with 0 it waits for a later one: "later"
            // is still missing after the first frame.
            sheduler.executeAfterFrames([&] { order += "later"; }, 0);
        },
        0);
    frames.run(0.1);
    EXPECT_EQ(order, "1");
    frames.run(0.1, 3);
    EXPECT_EQ(order, "12later");
}

TEST_F(Timers, startTheCountOfTheSameMethodAnew) {
    Tooltip tooltip;
    auto other = std::make_unique<Tooltip>();
    auto& sheduler = FrameSheduler::instance();
    sheduler.executeAfterFrames(&tooltip, &Tooltip::detach, 3);
    sheduler.executeAfterFrames(other.get(), &Tooltip::detach, 3);
    other.reset();
    frames.run(0.1);
    // The same owner and method are already waiting, so their count begins again. Three frames
    // have passed at the first check without a call, and in the end there is one call, not two.
    sheduler.executeAfterFrames(&tooltip, &Tooltip::detach, 3);
    frames.run(0.1, 2);
    EXPECT_EQ(tooltip.detached, 0);
    frames.run(0.1, 3);
    EXPECT_EQ(tooltip.detached, 1);
}

TEST_F(Timers, loseNoActionWhenOneThrows) {
    auto& sheduler = FrameSheduler::instance();
    sheduler.executeAfterFrames([] { throw std::runtime_error("no"); }, 1);
    sheduler.executeAfterFrames(counting, 1);
    // The exception leaves run, but the other action due in that frame must stay in the queue for
    // a later one.
    EXPECT_THROW(frames.run(0.1), std::runtime_error);
    frames.run(0.1, 2);
    EXPECT_EQ(count, 1);
}

TEST_F(Timers, spreadACrowdOverSomeFrames) {
    constexpr int crowd = 20;
    const Tooltip owner;
    auto gone = std::make_unique<Tooltip>();
    // The first 20 belong to the owner that is destroyed, the next 20 to the living one. The first
    // frame must already reach the living one's, but run fewer than 10; in the end exactly 20 have
    // run.
    for (int i = 0; i < 2 * crowd; i++)
        FrameSheduler::instance().executeInTurn(i < crowd ? gone.get() : &owner, counting);
    gone.reset();
    frames.run(0.1);
    EXPECT_GT(count, 0);
    EXPECT_LT(count, crowd / 2);
    frames.run(0.1, crowd);
    EXPECT_EQ(count, crowd);
}

TEST_F(Timers, shareOneTickASecondAmongTheirOwners) {
    auto& countdown = GlobalCountDownTimer::instance();
    Tooltip first;
    auto second = std::make_unique<Tooltip>();
    countdown.addMeOnTick(&first, counting);
    // An owner is held once however often it is added, so a second brings 2 calls here, not 3.
    countdown.addMeOnTick(&first, counting);
    countdown.addMeOnTick(second.get(), counting);
    frames.run(0.5, 2);
    EXPECT_EQ(count, 2);
    second.reset();
    frames.run(0.5, 3);
    EXPECT_EQ(count, 3);

    // Without anybody it forgets the half second that has gone by.
    countdown.removeMeFromTick(&first);
    countdown.addMeOnTick(&first, counting);
    frames.run(0.5);
    EXPECT_EQ(count, 3);
    frames.run(0.5);
    EXPECT_EQ(count, 4);
}

// As a countdown that ends may refresh its window, which stops others.
TEST_F(Timers, callNobodyWhoWasRemovedInTheSameSecond) {
    auto& countdown = GlobalCountDownTimer::instance();
    Tooltip first, second;
    countdown.addMeOnTick(&first, [&] { countdown.removeMeFromTick(&second); });
    countdown.addMeOnTick(&second, counting);
    frames.run(0.5, 2);
    EXPECT_EQ(count, 0);
}

}  // namespace
}  // namespace wrenholt

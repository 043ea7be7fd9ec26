/*
 * Checks how tweens move an object over frames of chosen length and how they end: by time, by a
 * kill, by a thrown error or with their target. Callbacks write words into heard, so its text
 * shows the order of the calls and also that unwanted ones did not come.
 */
#include "display/tweens/jx_tween.h"

#include "display/objects/display_test.h"

namespace wrenholt {
namespace {

struct TweenTest : DisplayTest {
    Ref<IJXObject> cart = addPicture("cart", root, {0, 0}, {10, 10});
    std::string heard;

    std::function<void()> say(std::string word) {
        return [this, word = std::move(word)] { heard += word + " "; };
    }
};

TEST_F(TweenTest, goesFromStartToEndAndReports) {
    JXTween::to(cart, 1)
        .x(100, 200)
        .alpha(0, 1, EaseType::easeInQuad)
        .onUpdate([this](const JXTween& tween) { heard += fmt::format("{} ", tween.getTweenValue(0, 8)); })
        .onComplete(say("done"));
    EXPECT_TRUE(JXTween::isTweening(cart));
    // Nothing is written before the first frame, not even the start value 100.
    EXPECT_EQ(cart->x(), 0);

    frames.run(0.5);
    EXPECT_EQ(cart->x(), 150);
    EXPECT_EQ(cart->alpha(), 0.25f);
    // 1.25 s in all: progress stops at 1, and the last update comes before the report.
    frames.run(0.75);
    EXPECT_EQ(cart->x(), 200);
    EXPECT_EQ(heard, "4 8 done ");
    EXPECT_FALSE(JXTween::isTweening(cart));
    cart->setX(0);
    frames.run(0.5);
    EXPECT_EQ(cart->x(), 0);
}

TEST_F(TweenTest, spendsWhatADelayLeavesOfTheFrame) {
    JXTween::to(cart, 1).delay(0.25f).x(0, 100);
    JXTween::to(cart, 0).y(0, 7);
    frames.run(0.125);
    EXPECT_EQ(cart->x(), 0);
    EXPECT_EQ(cart->y(), 7);
    // 0.75 s less the delay of 0.25 s is half of the tween. The delay ends within this frame, and
    // the rest of the frame already counts.
    frames.run(0.625);
    EXPECT_EQ(cart->x(), 50);
}

TEST_F(TweenTest, isKilledWithItsTargetsOthers) {
    Ref<IJXObject> other = addPicture("other", root, {0, 0}, {10, 10});
    JXTween::to(cart, 1).x(0, 100).onComplete(say("wrong")).onCancel(say("cancelled"));
    JXTween::to(cart, 1).delay(5).y(0, 100).finishWhenKilled().onComplete(say("finished"));
    JXTween::to(other, 1).x(0, 100).onComplete(say("other"));
    frames.run(0.5);
    JXTween::killAllOf(cart);
    EXPECT_EQ(heard, "cancelled finished ");
    // The first tween stops where it is, at 50. The second jumps to its end, 100, although its
    // delay of 5 s is not over.
    EXPECT_EQ(cart->getPosition(), Vec3(50, 100, 0));
    EXPECT_FALSE(JXTween::isTweening(cart));
    frames.run(1);
    EXPECT_EQ(heard, "cancelled finished other ");
    EXPECT_EQ(cart->getPosition(), Vec3(50, 100, 0));
}

TEST_F(TweenTest, endsOnceThoughItIsKilledAsItCompletes) {
    JXTween::to(cart, 1).onCancel(say("cancelled")).onComplete([this] {
        heard += "done ";
        // This also meets the tween that is just completing, which must not be cancelled on top.
        JXTween::killAllOf(cart);
        JXTween::to(cart, 1).x(0, 100);
    });
    frames.run(1);
    // The new tween waits for the next frame; had it shared this one, x would be 100.
    EXPECT_EQ(cart->x(), 0);
    EXPECT_TRUE(JXTween::isTweening(cart));
    frames.run(0.5);
    EXPECT_EQ(cart->x(), 50);
    EXPECT_EQ(heard, "done ");
}

// What a tween still holds keeps `held` from being the only owner.
TEST_F(TweenTest, leavesNothingBehindWhenItsTargetIsDestroyed) {
    const auto held = std::make_shared<int>();
    const auto makeAll = [&] {
        JXTween::to(cart, 1).x(0, 1).onComplete([this, held] { heard += "wrong "; });
        JXTween::to(cart, 0.5f)
            .onUpdate([this, held](const JXTween&) { cart->destroy(); })
            .onComplete(say("wrong"));
        JXTween::to(cart, 0.5f).onCancel([this, held] { heard += "wrong "; });
    };
    makeAll();
    // Both short tweens would end in this frame, but an update destroys the cart, so neither a
    // report nor a cancel follows.
    frames.run(0.5);
    EXPECT_FALSE(cart);
    EXPECT_EQ(held.use_count(), 1);

    // The target is already gone here, and the next frame drops the tweens without calling them.
    makeAll();
    frames.run(0.1);
    EXPECT_EQ(held.use_count(), 1);

    cart = addPicture("cart", root, {0, 0}, {10, 10});
    JXTween::to(cart, 1).onCancel([this, held] { cart->destroy(); });
    JXTween::to(cart, 1).onCancel([this, held] { heard += "wrong "; });
    // The first cancel destroys the cart while the kill goes on, and the second is then left out.
    JXTween::killAllOf(cart);
    frames.run(0.1);
    EXPECT_EQ(held.use_count(), 1);
    EXPECT_EQ(heard, "");
}

TEST_F(TweenTest, failsAlone) {
    LogLines log;
    JXTween::to(cart, 1).onUpdate([](const JXTween&) { throw tessel::ArgumentError("no wheel"); });
    JXTween::to(cart, 1).x(0, 100);
    // Two frames but one line: the failure is not logged again with each frame.
    frames.run(0.25, 2);
    EXPECT_EQ(cart->x(), 50);
    EXPECT_EQ(log.lines.size(), 1u);
}

}  // namespace
}  // namespace wrenholt

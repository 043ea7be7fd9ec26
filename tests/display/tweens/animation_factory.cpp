/*
 * Plays the animations that the factory hands out by number on one picture and checks where they
 * leave it and how often they report. Tests step time by hand with frames.run(), whose second
 * argument repeats the frame, and then read the view and the count in reports. An animation has to
 * report once, whether it ends by time, by stop() or by the start of another one.
 */
#include "display/objects/display_test.h"
#include "display/tweens/complex_animation.h"
#include "display/tweens/effect_animations.h"
#include "display/tweens/wrenholt_animation_factory.h"

namespace wrenholt {
namespace {

using Game = WrenholtAnimationFactory;

struct AnimationTest : DisplayTest {
    Ref<IJXObject> view = addPicture("view", root, {10, 20}, {100, 50});
    Ref<IJXObject> shadow = addPicture("shadow", root, {0, 0}, {1000, 500});
    int reports = 0;

    std::shared_ptr<IAnimation> start(int type, const ParametersCollection& parameters = {}) {
        auto animation = Game::instance().getAnimation(type, parameters);
        animation->start(view, [this] { reports++; });
        return animation;
    }
};

// How an animation leaves the view, whether it plays to its end or is stopped on the way.
TEST_F(AnimationTest, reportsOnceAndLeavesItsEnd) {
    // The defaults match what the loop sets before each run, so a case names only what its
    // animation leaves changed.
    struct Case {
        int type;
        ParametersCollection parameters;
        Vec3 position{10, 20, 0};
        float scale = 1;
        float alpha = 1;
        float height = 50;
    };
    const ParametersCollection window{{"loadedView", view}, {"shadow", shadow}};
    const Case cases[] = {
        {.type = Game::TYPE_WINDOW_SHOW, .parameters = window, .alpha = 1.2f},
        {.type = Game::TYPE_WINDOW_HIDE, .parameters = window},
        {.type = Game::TYPE_CHAT_WINDOW_SHOW, .parameters = window},
        {.type = Game::TYPE_CHAT_WINDOW_HIDE, .parameters = window, .alpha = 0},
        {.type = Game::TYPE_TIP_SHOW},
        {.type = Game::TYPE_FADE_APPEAR_ANIMATION},
        {.type = Game::TYPE_FADE_DISAPPEAR_ANIMATION, .alpha = 0},
        {.type = Game::TYPE_UNFOLD_DISAPPEAR_ANIMATION, .scale = 0},
        {.type = Game::TYPE_RISE_ANIMATION},
        {.type = Game::TYPE_FALL_ANIMATION, .height = 0},
        {.type = Game::TYPE_BUBBLE_APPEAR_ANIMATION},
        {.type = Game::TAB_JUMP_ANIMATION, .parameters = {{"delay", 0.2f}}},
        {.type = Game::TYPE_WINDOW_ICON_SHOW_EFFECT, .parameters = {{"delay", 0.2f}}},
    };
    for (const Case& expected : cases)
        for (const bool stopped : {false, true}) {
            SCOPED_TRACE(fmt::format("{} {}", expected.type, stopped ? "stopped" : "to the end"));
            // All runs share the view, and some leave it with scale, alpha or height 0, so it is
            // put back first.
            view->setPosition(10, 20);
            view->setScale(1, 1, 1);
            view->setAlpha(1);
            view->setHeight(50);
            reports = 0;
            const auto animation = start(expected.type, expected.parameters);
            frames.run(0.1);
            EXPECT_EQ(reports, 0);
            if (stopped) animation->stop();
            // 2 s in all, enough for those not stopped to end, a delay of 0.2 s included. The
            // stop() after it finds an animation that has already reported and must not add to the
            // count.
            frames.run(0.5, 4);
            animation->stop();
            EXPECT_EQ(reports, 1);
            EXPECT_EQ(view->getPosition(), expected.position);
            EXPECT_EQ(view->getScale(), Vec3(expected.scale, expected.scale, 1));
            EXPECT_EQ(view->alpha(), expected.alpha);
            EXPECT_EQ(view->height(), expected.height);
        }
}

TEST_F(AnimationTest, endsTheOneBeforeIt) {
    start(Game::TYPE_FADE_APPEAR_ANIMATION);
    frames.run(0.1);
    // The fade is only 0.1 s old. A new animation on the same view ends it first, so it reports
    // and leaves alpha at its end, 1.
    start(Game::TYPE_MOVE_ANIMATION, {{"shiftX", 100}, {"shiftY", 0.0f}});
    EXPECT_EQ(reports, 1);
    EXPECT_EQ(view->alpha(), 1);
    frames.run(0.75);
    EXPECT_EQ(view->x(), 60);
    start(Game::TYPE_TIP_SHOW);
    frames.run(0.25);
    EXPECT_EQ(view->scaleX(), 1);
    JXTween::killAllOf(view);
    EXPECT_EQ(view->x(), 10);
    EXPECT_EQ(reports, 2);

    start(Game::TYPE_FADE_APPEAR_ANIMATION);
    // An animation whose view is destroyed ends silently, so the count stays at 2.
    view->destroy();
    frames.run(0.5, 3);
    EXPECT_EQ(reports, 2);
}

TEST_F(AnimationTest, jumpsAndRests) {
    // Samples fall every 0.6 s. A round of 3.6 s begins with the delay of 1.2 s and has the view
    // up at 1.8 and 3.0 s; the second round has it up at 5.4 and 6.6 s and is over at 7.2 s, with
    // the last sample.
    const auto jumps =
        start(Game::TYPE_JUMP_SCALE_JUMP_ANIMATION, {{"delay", 1.2f}, {"maxCountFullAnimation", 2}});
    std::string seen;
    for (int i = 0; i < 12; i++) {
        frames.run(0.6);
        seen += view->y() > 30 ? '^' : '_';
    }
    EXPECT_EQ(seen, "__^_^___^_^_");
    EXPECT_EQ(view->getPosition(), Vec3(10, 20, 0));
    EXPECT_EQ(reports, 1);
    // Its two rounds are used up, so the same object sets nothing moving again.
    jumps->start(view);
    EXPECT_FALSE(JXTween::isTweening(view));
}

TEST_F(AnimationTest, countsToTheLastCoin) {
    const auto text = IJXObject::make<TesselTextFieldJXObject>("text");
    view = text;
    // This name hides the fixture's start(), hence the `this->` below. The end is 2^53 - 1, which
    // a float could not hold exactly. Halfway lies (1 + 9007199254740991) / 2 = 4503599627370496.
    const int64_t start = 1, end = 9007199254740991;
    this->start(Game::COUNTER_TEXT_ANIMATION, {{"msg", "{0}/9"}, {"countStart", start}, {"countEnd", end}});
    frames.run(0.25);
    EXPECT_EQ(text->text(), "4503599627370496/9");
    frames.run(0.25);
    EXPECT_EQ(text->text(), "9007199254740991/9");
}

TEST_F(AnimationTest, refusesWhatIsIncomplete) {
    EXPECT_THROW(Game::instance().getAnimation(60), tessel::ArgumentError);
    EXPECT_THROW(Game::instance().getAnimation(Game::TYPE_MOVE_ANIMATION, {{"shiftX", 1}}),
                 tessel::ArgumentError);
    EXPECT_THROW(Game::instance().getAnimation(Game::SUN_ROTATE_ANIMATION, {{"direction", 1}, {"speed", 5}}),
                 tessel::ArgumentError);
}

TEST_F(AnimationTest, stopsNothingOnceItHasReported) {
    const auto ended = start(Game::TYPE_FADE_APPEAR_ANIMATION);
    frames.run(0.5, 2);
    // A tween from elsewhere on the same view. Killing all of the view's tweens in stop() would
    // take it down too.
    JXTween::to(view, 1).x(0, 100);
    ended->stop();
    EXPECT_TRUE(JXTween::isTweening(view));
}

TEST_F(AnimationTest, severalReportTogetherAfterTheLast) {
    auto* const before = std::exchange(GameContext::animationFactory, &Game::instance());
    ClickTooltipShowAnimation both(view, {shadow, nullptr}, [this] { reports++; });
    GameContext::animationFactory = before;
    // The callback comes once for all the objects, between 0.42 and 0.52 s after the start, and
    // the null among them does no harm. The second run shows that the object can be started again.
    for (const int run : {1, 2}) {
        both.start();
        frames.run(0.42);
        EXPECT_EQ(reports, run - 1);
        frames.run(0.1);
        EXPECT_EQ(reports, run);
    }
}

}  // namespace
}  // namespace wrenholt

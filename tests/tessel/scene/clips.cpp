/*
 * Plays clips on a small tree, cow over leg over foot, and checks the poses and the events that
 * come out. Time passes through run(), which hands it to the scene in equal frames; the player
 * then moves the parts and calls handlers, which the receiver on the cow writes down. heard()
 * takes that record and empties it, so each check sees what came since the last one.
 */
#include "tessel/scene/clips.h"

#include <gtest/gtest.h>

#include "support/near.h"
#include "tessel/scene/scene.h"

namespace tessel {
namespace {

using Moves = ClipTrack::Moves;

// Calls back on every event of a clip.
class Receiver : public Component {
public:
    std::function<void(std::string_view handler)> on;
    std::string heard;

    std::shared_ptr<Component> copy() const override { return std::make_shared<Receiver>(*this); }

protected:
    void called(std::string_view handler, std::string_view text) override {
        // Written down before the callback runs, because the callback may stop the player or
        // destroy the object.
        heard += std::string(handler) + std::string(text) + " ";
        if (on) on(handler);
    }
};

class ClipsTest : public testing::Test {
protected:
    Scene scene_;
    Object& cow_ = Object::make("cow");
    Object& leg_ = addPart(cow_, "leg");
    Object& foot_ = addPart(leg_, "foot/left");
    Receiver& receiver_ = cow_.add<Receiver>();

    static Object& addPart(Object& parent, std::string name) {
        Object& part = Object::make(std::move(name));
        parent.addChild(part);
        return part;
    }
    static std::shared_ptr<Clip> clip(std::string name, float length, std::vector<ClipEvent> events = {}) {
        auto clip = std::make_shared<Clip>();
        clip->name = std::move(name);
        clip->length = length;
        // The leg goes from x = 0 to x = length in length seconds, so its x can be read as the
        // time of the clip.
        clip->tracks = {{"leg", Moves::position, false, {0, length}, {Vec4(0), Vec4(length, 0, 0, 0)}}};
        clip->events = std::move(events);
        return clip;
    }
    void run(float seconds, int frames = 1) {
        for (int i = 0; i < frames; i++)
            scene_.moveClips(seconds / float(frames));
    }
    std::string heard() { return std::exchange(receiver_.heard, {}); }
};

TEST_F(ClipsTest, moveDescendantsByTheirPathAndSkipMissingOnes) {
    const float half = std::sqrt(0.5f);
    auto walk = clip("walk", 2);
    walk->tracks = {
        {"leg", Moves::position, false, {0, 1, 2}, {Vec4(0), Vec4(4, 2, 0, 0), Vec4(0)}},
        {"leg", Moves::scale, true, {0, 1}, {Vec4(1), Vec4(2)}},
        {"leg/foot/left", Moves::turn, false, {0, 2}, {{0, 0, 0, 1}, {0, -half, 0, -half}}},
        {"tail", Moves::position, false, {0}, {Vec4(0)}},
        {"", Moves::angles, false, {0, 2}, {Vec4(0), Vec4(0, 720, 0, 0)}},
        {"leg/foot/left", Moves::active, true, {0, 1.5f}, {Vec4(1), Vec4(0)}},
        {"leg", Moves::angles, false, {0, 1}, {}},  // damaged
    };
    ClipPlayer& player = cow_.add<ClipPlayer>(std::vector{walk});
    ClipState& state = *player.find("walk");
    player.setTime(state, 1.5f);
    // Halfway between the keys at 1 and 2, so half of (4, 2, 0).
    EXPECT_TRUE(near(leg_.transform().position(), {2, 1, 0}));
    EXPECT_TRUE(near(leg_.transform().scale(), Vec3(2)));
    // The second key is the negated quaternion of 90 degrees about y, which is the same turn.
    // Blending must take the short way at an even pace: 0.75 * 90 = 67.5.
    EXPECT_TRUE(near(foot_.transform().rotation(), {0, 67.5f, 0}, 1e-3f));
    // 0.75 * 720 = 540, which is 180 after a whole turn.
    EXPECT_TRUE(near(cow_.transform().rotation(), {0, 180, 0}));
    EXPECT_FALSE(foot_.active());

    // Parts vanish both before and during playing; the tracks that still have a target must go on.
    foot_.destroy();
    EXPECT_TRUE(player.play("walk"));
    EXPECT_FALSE(player.play("fly"));
    leg_.destroy();
    run(0.25f);
    // Playing went on from 1.5, and the failed call for "fly" did not disturb it: 1.75 / 2 * 720 =
    // 630, less 360.
    EXPECT_TRUE(near(cow_.transform().rotation(), {0, 270, 0}));
    run(1);
    EXPECT_FALSE(player.playing());
    EXPECT_EQ(player.current(), &state);
}

TEST_F(ClipsTest, callEachEventOncePerPassAtAnyFrameRate) {
    // Deliberately out of order, and one lies beyond the length of 1. Calls must come sorted by
    // time, with the late one at the end of the pass.
    const std::vector<ClipEvent> events = {
        {1, "end", ""}, {0.5f, "half", ""}, {0, "begin", ""}, {0.25f, "quarter", "!"}, {7, "late", ""}};
    struct Case {
        ClipWrap wrap;
        float seconds;
        std::string heard;
    };
    // For pingPong, the way there and back is one pass: "end" and "late" wait until the return is
    // over, and "begin" is not called again.
    const std::string there = "begin quarter! half ", end = "end late ";
    const Case cases[] = {
        {ClipWrap::once, 3.01f, there + end},
        {ClipWrap::loop, 2.01f, there + end + there + end + "begin "},
        {ClipWrap::pingPong, 3.01f, there + "half quarter! " + end},
    };
    ClipPlayer& player = cow_.add<ClipPlayer>(std::vector{clip("idle", 1, events)});
    ClipState& state = *player.find("idle");
    for (const Case& each : cases)
        for (int frames : {1, 7, 100, 1000}) {
            state.wrap = each.wrap;
            player.setTime(state, 0);
            player.play("idle");
            // The extra hundredth of a second lets many small frames reach the end in spite of
            // rounding.
            run(each.seconds, frames);
            EXPECT_EQ(heard(), each.heard) << "in " << frames << " frames";
        }
}

TEST_F(ClipsTest, letHandlersStopAndStartClips) {
    auto once = clip("once", 1, {{1, "end", ""}});
    ClipPlayer& player = cow_.add<ClipPlayer>(std::vector{once, clip("next", 5)});
    int passes = 0;
    receiver_.on = [&](std::string_view handler) {
        if (handler != "end") return;
        EXPECT_TRUE(player.playing());
        EXPECT_TRUE(near(leg_.transform().position(), {1, 0, 0}));  // exactly the last pose
        player.stop();
        // Changes the list of events while one of them is being called. The new event must count
        // from the next pass on, though it stands behind a later one.
        if (passes == 0) once->events.push_back({0.5f, "step", ""});
        player.play(++passes < 3 ? "once" : "next");
    };
    player.play("once");
    // A single frame covers three passes of one second, each restarted from within the handler,
    // and the remaining 0.5 goes to "next".
    run(3.5f);
    EXPECT_EQ(heard(), "end step end step end ");
    EXPECT_EQ(player.current()->name(), "next");
    EXPECT_NEAR(player.current()->time(), 0.5f, 1e-5f);

    receiver_.on = [&](std::string_view) { cow_.destroy(); };
    // Starts behind "step" at 0.5, so that "end" is the one event left, and its handler destroys
    // the player's own object.
    player.setTime(*player.find("once"), 0.9f);
    player.play("once");
    run(1);
    EXPECT_EQ(heard(), "end ");
}

TEST_F(ClipsTest, goOnWhereTheyWereStopped) {
    ClipPlayer& player = cow_.add<ClipPlayer>(std::vector{clip("open", 2, {{0.5f, "squeak", ""}})});
    ClipState& state = *player.find("open");
    state.speed = 2;
    player.play("open");
    // At speed 2 half a second moves the clip to 1, past the event at 0.5.
    run(0.5f);
    player.stop();
    run(1);
    EXPECT_EQ(heard(), "squeak ");
    EXPECT_TRUE(near(leg_.transform().position(), {1, 0, 0}));
    player.play("open");
    run(0.25f);
    EXPECT_EQ(state.time(), 1.5f);

    player.setTime(state, 2);  // shows the last frame, says nothing
    EXPECT_TRUE(near(leg_.transform().position(), {2, 0, 0}));
    player.play("open");
    // Playing a clip that stands at its end begins anew, while one stopped midway goes on.
    EXPECT_EQ(state.time(), 0);
    EXPECT_EQ(heard(), "");

    // A copy takes over the speed and shares the same clip, but does not start by itself.
    ClipPlayer& copy = *cow_.copy().get<ClipPlayer>();
    EXPECT_FALSE(copy.playing());
    EXPECT_EQ(copy.find("open")->speed, 2);
    EXPECT_EQ(&copy.find("open")->clip(), &state.clip());
}

TEST_F(ClipsTest, neverHangWithoutLength) {
    ClipPlayer& player = cow_.add<ClipPlayer>(std::vector{clip("still", 0, {{0, "end", ""}})});
    // A looping pass that takes no time would never use up the frame, so the player has to leave
    // the loop after one call.
    player.find("still")->wrap = ClipWrap::loop;
    player.play("still");
    run(1);
    EXPECT_EQ(heard(), "end ");
}

}  // namespace
}  // namespace tessel

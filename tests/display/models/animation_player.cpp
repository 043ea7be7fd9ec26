/*
 * Checks how often clips play, when their end is told and how parts of one model play together.
 * Animation settings are given as JSON before the model is loaded and shown, and play(seconds)
 * then moves the time on. The height of "body" tells how far a clip has come, as "peck" lifts it
 * from 0 to 1 within a second.
 */
#include "display/models/animation_player.h"

#include "display/models/model_test.h"

namespace wrenholt {
namespace {

struct AnimationTest : ModelTest {
    std::string told;
    std::shared_ptr<ObjectBaseModel> model;

    AnimationPlayer::OnComplete tell() {
        return [this](const std::string& name) { told += name + " "; };
    }
    AnimationPlayer& playerWith(const char* animations) {
        describe(tessel::Json::object({{"animations", tessel::Json::parse(animations)}}));
        load(url);
        model = show(hen, url);
        return model->animationPlayer();
    }
    static float height(const AnimationPlayer& player) {
        return player.object().findChild("body")->transform().position().y;
    }
};

TEST_F(AnimationTest, playsAsOftenAsItIsTold) {
    AnimationPlayer& player = playerWith(R"({"peck": {"repeat": 2, "speed": 2}, "missing": {}})");
    player.play("peck", AnimationPlayer::TAKE_FROM_CONFIG, tell());
    // At double speed 0.25 seconds reach the middle of the clip. After 0.75 the second round is at
    // its middle, and after one second both rounds are over.
    play(0.25);
    EXPECT_NEAR(height(player), 0.5f, 0.01f);
    play(0.5);
    EXPECT_NEAR(height(player), 0.5f, 0.01f);
    EXPECT_TRUE(player.isPlaying("peck"));
    EXPECT_EQ(told, "");
    play(0.3);
    EXPECT_EQ(told, "peck ");
    EXPECT_FALSE(player.isPlaying());

    player.loop("peck");
    play(7.2);
    EXPECT_TRUE(player.isPlaying("peck"));
    // A clip that cannot be played still stops the loop, but its callback is not called.
    player.play("missing", 1, tell());
    EXPECT_FALSE(player.isPlaying());
    player.play("unknown", 1, tell());
    play(2);
    EXPECT_EQ(told, "peck ");
}

TEST_F(AnimationTest, tellsOnlyOfWhatEndedByItself) {
    AnimationPlayer& player = playerWith(R"({"peck": {"reset": true}})");
    player.play("peck", 1, tell());
    play(0.5);
    // Starting the same clip again drops the first callback. Neither it nor the second may be
    // called, as stop() comes before the end.
    player.play("peck", 1, tell());
    play(0.75);
    EXPECT_EQ(told, "");
    player.stop();
    EXPECT_EQ(height(player), 0);
    play(2);
    EXPECT_EQ(told, "");
    // Jumps to the end of the clip and tells of it at once, without a frame.
    player.goTo("peck", tell());
    EXPECT_EQ(told, "peck ");
    EXPECT_EQ(height(player), 1);
}

TEST_F(AnimationTest, goesOnWithTheNextClip) {
    AnimationPlayer& player = playerWith(R"({"peck": {"next": "peck", "pingPong": true}})");
    player.play("peck", 1, tell());
    // There and back takes two seconds, so at 1.5 the body is halfway down again. The end is told
    // at 2, and the next clip is already running at 2.5.
    play(1.5);
    EXPECT_NEAR(height(player), 0.5f, 0.01f);
    EXPECT_EQ(told, "");
    play(1);
    EXPECT_EQ(told, "peck ");
    EXPECT_TRUE(player.isPlaying("peck"));
}

TEST_F(AnimationTest, playsSeveralInAnyOrderWithAllParts) {
    AnimationPlayer& player = playerWith(R"({"idle": {}, "peck": {}, "peck_twice": {}})");
    // Finds the clips by the beginning of their names.
    EXPECT_THAT(player.getAnimations("peck"), testing::ElementsAre("peck", "peck_twice"));
    player.playRandom({"idle", "unknown"}, 0, tell());
    EXPECT_EQ(told, "");
    player.playRandomWithPattern("", 0, tell());
    EXPECT_NE(std::exchange(told, ""), "");

    // A second part with the same clip: both must end, and it is told once.
    const auto chick = ObjectBaseModel::CreateNewOrGetFromPool(url, hen);
    player.object().get<IJXObject>()->addChild(chick->view());
    chick->show();
    player.playRandom({"peck", "peck"}, 3, tell());
    // Three rounds of one second: nothing is told at 2.5, and at 3.5 the name comes once, though
    // the clip was listed twice and two parts played it.
    play(2.5);
    EXPECT_EQ(told, "");
    EXPECT_GT(height(chick->animationPlayer()), 0);
    play(1);
    EXPECT_EQ(told, "peck ");
}

}  // namespace
}  // namespace wrenholt

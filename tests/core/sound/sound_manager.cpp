/*
 * Plays music and sounds through the real manager into a listener and compares the level that
 * comes out. The served sounds have a steady level, so each expected number is a sum of level
 * times volume. Loading and playing are kept apart: load waits for files while the clock stands
 * still, and pass moves the clock in small steps. A test that checks a level therefore calls load
 * first, or its times would include the download.
 */
#include "core/sound/sound_manager.h"

#include "core/resources/resources_test.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/game_settings.h"
#include "core/storage/local_storage_provider.h"
#include "objects/model/object_base.h"
#include "platform/login/api_manager.h"
#include "platform/wrappers/tessel_local_platform_wrapper.h"
#include "support/listener.h"
#include "support/offscreen_screen.h"
#include "tessel/scene/camera.h"
#include "tessel/scene/scene.h"
#include "tessel/storage/preferences.h"
#include "tessel/storage/secrets.h"

namespace wrenholt {
namespace {

// The game with a device to listen to. On the server are sounds of a steady level, in percents.
struct Sound : ResourcesTest {
    // Storage and events have to be in place before the first singleton is used, and the sounds
    // before init. With the music at a half, the song of 40 is heard at 20 and the tune of 20 at
    // 10.
    Sound() {
        GameContext::localStorageProvider = &storage;
        GameContext::eventManager = &GameEventManager::instance();
        add("song", 10, 40);
        add("tune", 10, 20);
        add("bell", 2, 10);
        add("gong", 2, 5);
        settings().setMusicVolume(0.5f);
        sound().init();
    }
    ~Sound() override {
        // The singletons go first, while the storage and event manager that they were given are
        // still set.
        endSingletons();
        GameContext::eventManager = nullptr;
        GameContext::localStorageProvider = nullptr;
    }

    static SoundManager& sound() { return SoundManager::instance(); }
    static GameSettings& settings() { return GameSettings::instance(); }

    void add(const std::string& name, float seconds, int level) {
        answers.insert_or_assign(
            "/tilvane/sounds/" + name + ".mp3",
            tessel::HttpAnswer(tessel::steadySound(seconds, static_cast<float>(level) / 100)));
    }
    // Everything that was asked for has come, or is known to be missing. The clock stands still.
    void load() {
        // Starts what was just asked for; before this the web may not be busy yet. The frames
        // after the loop hand over what came, as callbacks run in frames.
        frame(0);
        while (web.busy() || tessel::Jobs::instance().busy()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            frame(0);
        }
        frame(0);
        frame(0);
    }
    void pass(double seconds) {
        constexpr double step = 0.1;
        // 0.25 seconds become 0.1, 0.1 and 0.05, so fades and ends happen in steps as in play.
        for (; seconds > step; seconds -= step)
            frame(step);
        frame(seconds);
        load();
    }
    int level() { return listener.level(); }

    tessel::TemporaryFolder folder;
    tessel::Preferences preferences{folder / "preferences"};
    tessel::Secrets secrets{folder / "key"};
    LocalStorageProvider storage;
    tessel::Listener listener;
    // It asks the listener for its context, so it must be declared after it and be destroyed
    // before it.
    tessel::Speaker speaker{[this] { return listener.context(); }};
};

TEST_F(Sound, musicGoesRoundTheListAndPassesOverWhatIsMissing) {
    sound().playMusicPlayList({"missing", "song", "tune"});
    runUntil([] { return sound().isMusicPlaying(); }, 0.1);
    EXPECT_EQ(level(), 0);
    pass(2.5);
    EXPECT_EQ(level(), 10);  // it begins softly
    pass(2.5);
    EXPECT_EQ(level(), 20);
    // The song lasts ten seconds. At about 15 the tune is past its five seconds of fading in and
    // is heard at 20 * 0.5 = 10. At about 25 the song is back, as the missing one is passed over
    // again.
    pass(5.1);
    pass(5.1);
    EXPECT_EQ(level(), 10);  // the next one
    pass(5);
    pass(5.1);
    EXPECT_EQ(level(), 20);

    sound().playMusicPlayList({"missing", "lost"});
    pass(2);
    EXPECT_EQ(level(), 20);  // there is nothing better
    sound().stopMusic();
    pass(20);
    EXPECT_EQ(level(), 0);
}

TEST_F(Sound, musicSinksAfterAWhileUntilASoundEnds) {
    sound().playMusicPlayList({"song"});
    load();
    pass(39);
    EXPECT_EQ(level(), 20);
    pass(22);
    // 0.26 * 40 is 10.4. It is a ceiling and not a factor: with the volume at 0.1 below, the level
    // stays at 0.1 * 40 = 4.
    EXPECT_EQ(level(), 10);  // 0.26 of 40
    sound().playSound("bell");
    load();
    // The bell rings for two seconds, then the music needs about three to rise again.
    pass(2.1);
    pass(3.1);
    EXPECT_EQ(level(), 20);

    // Never louder than the player wants it.
    settings().setMusicVolume(0.1f);
    sound().playMusicPlayList({"song"});
    load();
    pass(41);
    pass(21);
    EXPECT_EQ(level(), 4);
}

TEST_F(Sound, nothingSinksWhileTheNextTrackIsStillOnItsWay) {
    answers.insert({"/tilvane/sounds/slow.mp3", tessel::HttpAnswer::silence()});
    sound().playMusicPlayList({"song", "slow"});
    load();
    for (int second = 0; second < 45; second++) {
        frame(1);
        level();
    }
    EXPECT_FALSE(sound().isMusicPlaying());
}

TEST_F(Sound, musicMakesRoomForASound) {
    sound().playMusic("song", {.times = TesselSoundSource::ENDLESS});
    load();
    EXPECT_EQ(level(), 20);
    sound().playSound("bell", {.muteMusic = 0.5f});
    load();
    // 20 * 0.5 + 10. At the end of the test the same 20 is the music alone.
    EXPECT_EQ(level(), 20);  // half of the music, and the bell
    sound().playSound("gong");
    load();
    sound().stopSound("gong");
    pass(1);
    EXPECT_EQ(level(), 20);  // another sound's end changes nothing
    pass(1.1);
    pass(3.1);
    EXPECT_EQ(level(), 20);
}

TEST_F(Sound, whatWasStoppedBeforeItCameIsNeverHeard) {
    sound().setAmbientList({"bell"});
    sound().playMusicPlayList({"song"});
    sound().playSound("gong");
    sound().stopAll();
    load();
    pass(6);
    EXPECT_EQ(level(), 0);
}

TEST_F(Sound, playsAsLoudAsThePlayerWantsAndAsItWasAskedFor) {
    add("car_honk", 2, 50);
    sound().loopSound("car_honk", 2, {.volume = 0.5f});
    load();
    // 50 * 0.5 * 0.6 = 15, and with the player's 0.4 it is 6. Two rounds of two seconds end at
    // four, between the 3.9 and 4.1 checked below.
    EXPECT_EQ(level(), 15);  // this one's usual volume is 0.6
    settings().setSoundVolume(0.4f);
    EXPECT_EQ(level(), 6);
    pass(3.9);
    EXPECT_EQ(level(), 6);
    pass(0.2);
    EXPECT_EQ(level(), 0);

    // Whole rounds are played: two of two seconds fit into five, so it ends after four.
    sound().playSoundForDuration("bell", 5);
    load();
    pass(3.9);
    EXPECT_EQ(level(), 4);
    pass(0.2);
    EXPECT_EQ(level(), 0);

    sound().playSound("bell", {.fadeInTime = 1});
    load();
    pass(0.5);
    EXPECT_EQ(level(), 2);
}

TEST_F(Sound, canBeTurnedOffAndOn) {
    sound().setAmbientList({"bell", "gong"});
    sound().playMusicPlayList({"song"});
    load();
    pass(5);
    EXPECT_EQ(level(), 30);
    sound().toggleMusic();
    EXPECT_EQ(level(), 10);
    sound().toggleSound();
    EXPECT_EQ(level(), 0);
    // Asked for while sounds are off, so it isn't made up for later: the 23 below are 13 of music
    // and 10 of the ambient bell.
    sound().playSound("gong");
    sound().toggleMusic();
    load();
    EXPECT_EQ(level(), 13);  // 0.32 of 40
    sound().toggleSound();
    load();
    EXPECT_EQ(level(), 23);

    sound().stopAll();
    sound().setMusicEnabled(false);
    sound().setSoundEnabled(false);
    // Both lists are set while everything is off and have to be remembered. 0.32 * 20 and the
    // gong's 5 make 11.4.
    sound().setAmbientList({"gong"});
    sound().playMusicPlayList({"tune"});
    sound().setMusicEnabled(true);
    sound().setSoundEnabled(true);
    load();
    pass(5);
    EXPECT_EQ(level(), 11);
}

TEST_F(Sound, aPlaceThatIsReachedInSilenceHasItsOwnMusic) {
    sound().playMusicPlayList({"song"});
    load();
    sound().setMusicEnabled(false);
    sound().playMusicPlayList({"tune"});
    sound().setMusicEnabled(true);
    load();
    pass(5);
    const int tune = level();
    // The song is the louder of the two, so a rise proves that it was the tune that played before.
    sound().playMusicPlayList({"song"});
    load();
    pass(5);
    EXPECT_GT(level(), tune);
}

TEST_F(Sound, ofAnObjectDependsOnItsPlaceOnTheScreen) {
    tessel::OffscreenScreen screen(200, 100);
    tessel::Scene scene;
    const Ref<IJXObject> hen = IJXObject::make<IJXObject>("hen");
    // The levels fit a straight fall from the middle of the screen to nothing at one width or
    // height away, where the lower share counts. For {100, -30} that is 80 of 100 in height, so a
    // fifth of 10 is left.
    const struct {
        Vec2 pixel;
        int level;
    } cases[] = {{{100, 50}, 10}, {{200, 50}, 5}, {{150, 100}, 5},
                 {{100, -30}, 2}, {{300, 50}, 0}, {{100, 900}, 0}};
    for (const auto& [pixel, expected] : cases) {
        hen->setWorldPosition(pixel.x, pixel.y);
        sound().playSoundOnObject(*hen, "bell", 0, hen);  // in place of its last one
        load();
        EXPECT_EQ(level(), expected) << pixel.x << ' ' << pixel.y;
    }
}

struct Hen : ObjectBase {
    bool hasAmbientSounds() const override { return true; }
    float soundAmbientChance() const override { return 1; }
    std::string soundAmbient() const override { return "bell"; }
};

TEST_F(Sound, animalsAreHeardEveryNinetySeconds) {
    Hen hen;
    hen.isInWorld = true;
    {
        // Registered and then destroyed, so the manager must not hold on to it.
        Hen gone;
        gone.isInWorld = true;
        sound().registerObject(gone);
    }
    sound().registerObject(hen);
    std::string heard;
    for (int i = 0; i < 10; i++) {
        // Each step ends just after a multiple of 30 seconds, while a bell that has begun still
        // rings. Every third step makes the ninety.
        pass(30.01);
        heard += level() > 0 ? '*' : '.';
    }
    EXPECT_EQ(heard, "*..*..*..*");
}

TEST_F(Sound, emittersAreHeardAroundTheirRegion) {
    tessel::OffscreenScreen screen(200, 100);
    tessel::Scene scene;
    tessel::Transform& eye = tessel::Object::make("eye").add<tessel::Camera>().object().transform();
    eye.setRotation({90, 0, 0});
    sound().setSoundEmitters({{"bell", {0, 0, 10, 10}, 16}, {"bell", {200, 0, 10, 10}, 16}});
    // 5 and 202 lie within the two regions. 18 is 8 beyond the edge at 10, half of the reach of
    // 16, so half of the bell is left.
    const std::pair<float, int> cases[] = {{5, 10}, {18, 5}, {25, 0}, {202, 10}};
    for (const auto& [x, expected] : cases) {
        eye.setPosition({x, 20, 5});
        pass(1);
        EXPECT_EQ(level(), expected) << x;
    }
    sound().setSoundEmitters({});
    EXPECT_EQ(level(), 0);
}

TEST_F(Sound, portalsAreSilentWhileNobodyLooks) {
    struct Portal : TesselLocalPlatformWrapper {
        std::string deviceID() const override { return "device"; }
        GamePlatform gamePlatform() const override { return name; }
        GamePlatform name = GamePlatform::_AN_;
    } portal;
    ApiManager api;
    api.platform = &portal;
    GameContext::apiManager = &api;
    sound().loopSound("bell");
    sound().playMusicPlayList({"song"});
    load();
    pass(5);
    sound().changeOnFocusStatus(false);
    EXPECT_EQ(level(), 30);

    // On this platform the call for ads silences everything. Neither the focus coming back nor a
    // new list may break that, just the call that takes it back.
    portal.name = GamePlatform::_YG_;
    sound().adsSoundChangeCall(true);
    EXPECT_EQ(level(), 0);
    sound().changeOnFocusStatus(true);
    sound().playMusicPlayList({"song"});
    load();
    EXPECT_EQ(level(), 0);
    sound().adsSoundChangeCall(false);
    load();
    pass(5);
    EXPECT_EQ(level(), 30);
    // portal and api are locals of this test, so the global pointer must not outlive them.
    GameContext::apiManager = nullptr;
}

}  // namespace
}  // namespace wrenholt

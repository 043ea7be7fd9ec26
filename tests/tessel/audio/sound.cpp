/*
 * Plays steady tones into a listener that stands in for the sound device, and checks the loudness
 * that arrives. A tone of strength 0.4 is heard as 40, and tones that sound together add up, so
 * each level tells which plays are running and how loud. Delayed starts move only with
 * stepRoutines(), and a change of device is noticed in the speaker's update().
 */
#include <dlfcn.h>
#include <gtest/gtest.h>

#include "support/listener.h"
#include "tessel/audio/sound_source.h"
#include "tessel/base/clock.h"
#include "tessel/base/jobs.h"

// Devices that only a test listens to never go away by themselves.
static bool isUnplugged = false;
// Defined in the test program, this is found before OpenAL's own function, so the speaker's
// question whether its device is still connected comes here. The real function is looked up once
// and answers everything else.
void alcGetIntegerv(ALCdevice* device, ALCenum what, ALCsizei size, ALCint* values) {
    static const auto ask = reinterpret_cast<decltype(&alcGetIntegerv)>(dlsym(RTLD_NEXT, "alcGetIntegerv"));
    ask(device, what, size, values);
    if (what == ALC_CONNECTED && isUnplugged) *values = ALC_FALSE;
}

namespace tessel {
namespace {

TEST(Sound, readsFilesOfTheirExactLength) {
    const int formats[] = {SF_FORMAT_WAV | SF_FORMAT_PCM_16, SF_FORMAT_OGG | SF_FORMAT_VORBIS,
                           SF_FORMAT_FLAC | SF_FORMAT_PCM_16, SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III};
    for (int format : formats) {
        auto clip = SoundClip::read("bell", steadySound(1.5f, 0.1f, format));
        ASSERT_TRUE(clip) << std::hex << format;
        EXPECT_EQ(clip->name(), "bell");
        EXPECT_FLOAT_EQ(clip->length(), 1.5f) << std::hex << format;
    }
}

TEST(Sound, reportsDamagedFiles) {
    const std::string whole = steadySound(1);
    for (const std::string& damaged : {std::string(), std::string("no sound at all"), whole.substr(0, 30),
                                       steadySound(0.1f, 0.1f, SF_FORMAT_WAV | SF_FORMAT_PCM_16, 6)})
        EXPECT_FALSE(SoundClip::read("damaged", damaged));
    // A WAV file that ends early is kept as far as it goes: after the header of 44 bytes, 88200
    // bytes last half a second, as a whole one takes 176400.
    EXPECT_FLOAT_EQ(SoundClip::read("cut off", whole.substr(0, 44 + 44100 * 2))->length(), 0.5f);
}

TEST(Sound, mixesPlaysThatCanBeEndedAlone) {
    Clock clock;
    Jobs jobs;
    Listener listener;
    Speaker speaker([&] { return listener.context(); });
    SoundSource hum(SoundClip::read("hum", steadySound(0.03f, 0.4f)));
    SoundSource ring(SoundClip::read("ring", steadySound(9, 0.2f)));
    hum.setLoops(true);
    hum.play();
    EXPECT_EQ(listener.level(), 40);
    // The id stands for this play alone, so that it can be stopped while others of the same source
    // go on.
    const PlayId once = ring.playOnce();
    EXPECT_EQ(listener.level(), 60);
    ring.playOnce(0.5f);
    EXPECT_EQ(listener.level(), 70);
    ring.setVolume(0.5f);
    // The volume of a source also changes what it already plays: 40 + (20 + 10) / 2 = 55.
    EXPECT_EQ(listener.level(), 55);
    ring.stop(once);
    // The full play took 10 with it, which leaves 40 of the hum and 5 of the softer play.
    EXPECT_EQ(listener.level(), 45);
    hum.setVolume(7);  // no louder than 1
    ring.stop();
    EXPECT_EQ(listener.level(), 40);
    hum.setLoops(false);
    hum.play();
    EXPECT_EQ(listener.level(), 0);
}

TEST(Sound, startsLaterUnlessItIsStoppedBefore) {
    Clock clock;
    Jobs jobs;
    Listener listener;
    Speaker speaker([&] { return listener.context(); });
    SoundSource ring(SoundClip::read("ring", steadySound(9, 0.2f)));
    // Here the number is a delay in seconds, but for playOnce() it is a volume. So only 20 * 0.5 =
    // 10 is heard at first, and 30 after the delay.
    ring.play(0.5f);
    ring.playOnce(0.5f);
    EXPECT_EQ(listener.level(), 10);
    jobs.stepRoutines(0.6f);
    EXPECT_EQ(listener.level(), 30);
    // Starting again ends the source's main play at once, though the new one is still to come. The
    // play from playOnce() isn't touched.
    ring.play(0.5f);
    EXPECT_EQ(listener.level(), 10);
    // This also calls off the start that is still waiting, or the level would be 20 after the next
    // step.
    ring.stop();
    jobs.stepRoutines(0.6f);
    EXPECT_EQ(listener.level(), 0);
}

TEST(Sound, goesOnWhenADeviceComes) {
    Clock clock;
    clock.startFrame(0);
    Jobs jobs;
    std::optional<Listener> listener;
    // There is no device at first, and both sources are played all the same, so the speaker has to
    // remember them.
    Speaker speaker([&] { return listener ? listener->context() : nullptr; });
    SoundSource music(SoundClip::read("music", steadySound(9, 0.4f)));
    SoundSource click(SoundClip::read("click", steadySound(0.1f, 0.2f)));
    music.setLoops(true);
    music.play();
    click.playOnce();
    listener.emplace();
    clock.startFrame(10);
    speaker.update();
    EXPECT_EQ(listener->level(), 40) << "the click is long over";

    // The old device now counts as gone, which makes update() ask for a context again and move the
    // music to the new listener. It is taken back afterwards, so that the new device counts as
    // connected.
    isUnplugged = true;
    listener.emplace();
    clock.startFrame(10);
    speaker.update();
    isUnplugged = false;
    EXPECT_EQ(listener->level(), 40);
    click.playOnce();
    EXPECT_EQ(listener->level(), 60);
}

TEST(Sound, staysSilentWithoutADevice) {
    Speaker speaker(Speaker::Output::none);
    SoundSource ring(SoundClip::read("ring", steadySound(2)));
    EXPECT_FLOAT_EQ(ring.clip().length(), 2);
    // Even without a device, play() returns an id that stop() accepts, so callers need not ask
    // whether there is sound.
    ring.stop(ring.play());
    ring.playOnce();
    ring.setVolume(0.5f);
}

}  // namespace
}  // namespace tessel

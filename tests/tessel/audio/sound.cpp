#define AL_ALEXT_PROTOTYPES
#include <alext.h>
#include <fstream>
#include <gtest/gtest.h>
#include <sndfile.h>

#include "support/temporary_folder.h"
#include "tessel/audio/sound_source.h"
#include "tessel/base/jobs.h"

namespace tessel {
namespace {

constexpr int rate = 44100;

class SoundTest : public testing::Test {
protected:
    TemporaryFolder folder_;

    // A sound that is nothing but a steady level.
    std::string file(int format, float seconds, float level = 0.1f, int channels = 2) {
        const std::string path = folder_ / "sound";
        SF_INFO info = {0, rate, channels, format, 0, 0};
        SNDFILE* sound = sf_open(path.c_str(), SFM_WRITE, &info);
        const std::vector<float> samples(size_t(seconds * rate) * channels, level);
        sf_writef_float(sound, samples.data(), sf_count_t(samples.size() / channels));
        sf_close(sound);
        std::ifstream stream(path, std::ios::binary);
        return {std::istreambuf_iterator<char>(stream), {}};
    }
};

TEST_F(SoundTest, readsFilesOfTheirExactLength) {
    const int formats[] = {SF_FORMAT_WAV | SF_FORMAT_PCM_16, SF_FORMAT_OGG | SF_FORMAT_VORBIS,
                           SF_FORMAT_FLAC | SF_FORMAT_PCM_16, SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III};
    for (int format : formats) {
        auto clip = SoundClip::read("bell", file(format, 1.5f));
        ASSERT_TRUE(clip) << std::hex << format;
        EXPECT_EQ(clip->name(), "bell");
        EXPECT_FLOAT_EQ(clip->length(), 1.5f) << std::hex << format;
    }
}

TEST_F(SoundTest, reportsDamagedFiles) {
    const std::string whole = file(SF_FORMAT_WAV | SF_FORMAT_PCM_16, 1);
    for (const std::string& damaged : {std::string(), std::string("no sound at all"), whole.substr(0, 30),
                                       file(SF_FORMAT_WAV | SF_FORMAT_PCM_16, 0.1f, 0.1f, 6)})
        EXPECT_FALSE(SoundClip::read("damaged", damaged));
    EXPECT_FLOAT_EQ(SoundClip::read("cut off", whole.substr(0, 44 + rate * 2))->length(), 0.5f);
}

// A device that plays nothing until somebody asks for it.
class Listener {
public:
    ALCcontext* context() {
        constexpr ALCint settings[] = {ALC_FORMAT_CHANNELS_SOFT,
                                       ALC_STEREO_SOFT,
                                       ALC_FORMAT_TYPE_SOFT,
                                       ALC_FLOAT_SOFT,
                                       ALC_FREQUENCY,
                                       rate,
                                       0};
        return alcCreateContext(device_, settings);
    }
    // Listens for a tenth of a second and gives the level at its end in percents.
    int level() {
        std::vector<float> samples(rate / 10 * 2);
        alcRenderSamplesSOFT(device_, samples.data(), rate / 10);
        return int(std::lround(samples.back() * 100));
    }

private:
    ALCdevice* device_ = alcLoopbackOpenDeviceSOFT(nullptr);
};

TEST_F(SoundTest, mixesPlaysThatCanBeEndedAlone) {
    Jobs jobs;
    Listener listener;
    Speaker speaker(listener.context());
    SoundSource hum(SoundClip::read("hum", file(SF_FORMAT_WAV | SF_FORMAT_PCM_16, 0.03f, 0.4f)));
    SoundSource ring(SoundClip::read("ring", file(SF_FORMAT_WAV | SF_FORMAT_PCM_16, 9, 0.2f)));
    hum.setLoops(true);
    hum.play();
    EXPECT_EQ(listener.level(), 40);
    const PlayId once = ring.playOnce();
    EXPECT_EQ(listener.level(), 60);
    ring.playOnce(0.5f);
    EXPECT_EQ(listener.level(), 70);
    ring.setVolume(0.5f);
    EXPECT_EQ(listener.level(), 55);
    ring.stop(once);
    EXPECT_EQ(listener.level(), 45);
    hum.setVolume(7);  // no louder than 1
    ring.stop();
    EXPECT_EQ(listener.level(), 40);
    hum.setLoops(false);
    hum.play();
    EXPECT_EQ(listener.level(), 0);
}

TEST_F(SoundTest, startsLaterUnlessItIsStoppedBefore) {
    Jobs jobs;
    Listener listener;
    Speaker speaker(listener.context());
    SoundSource ring(SoundClip::read("ring", file(SF_FORMAT_WAV | SF_FORMAT_PCM_16, 9, 0.2f)));
    ring.play(0.5f);
    ring.playOnce(0.5f);
    EXPECT_EQ(listener.level(), 10);
    jobs.stepRoutines(0.6f);
    EXPECT_EQ(listener.level(), 30);
    ring.play(0.5f);
    EXPECT_EQ(listener.level(), 10);
    ring.stop();
    jobs.stepRoutines(0.6f);
    EXPECT_EQ(listener.level(), 0);
}

TEST_F(SoundTest, staysSilentWithoutADevice) {
    Speaker speaker(nullptr);
    SoundSource ring(SoundClip::read("ring", file(SF_FORMAT_WAV | SF_FORMAT_PCM_16, 2)));
    EXPECT_FLOAT_EQ(ring.clip().length(), 2);
    ring.stop(ring.play());
    ring.playOnce();
    ring.setVolume(0.5f);
}

}  // namespace
}  // namespace tessel

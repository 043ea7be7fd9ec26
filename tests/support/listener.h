// A sound device that plays nothing until somebody listens, and sounds of a steady level for it:
//
//     Listener listener;
//     Speaker speaker(listener.context());
//     ... play steadySound(9, 0.2f) at half its volume ...
//     EXPECT_EQ(listener.level(), 10);
#pragma once

#define AL_ALEXT_PROTOTYPES
#include <alext.h>
#include <cmath>
#include <fstream>
#include <sndfile.h>

#include "support/temporary_folder.h"

namespace tessel {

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
    static constexpr int rate = 44100;

    ALCdevice* device_ = alcLoopbackOpenDeviceSOFT(nullptr);
};

// A file of any format that libsndfile writes.
inline std::string steadySound(float seconds, float level = 0.1f,
                               int format = SF_FORMAT_WAV | SF_FORMAT_PCM_16, int channels = 2) {
    constexpr int rate = 44100;
    const TemporaryFolder folder;
    const std::string path = folder / "sound";
    SF_INFO info = {0, rate, channels, format, 0, 0};
    SNDFILE* sound = sf_open(path.c_str(), SFM_WRITE, &info);
    const std::vector<float> samples(size_t(seconds * rate) * channels, level);
    sf_writef_float(sound, samples.data(), sf_count_t(samples.size() / channels));
    sf_close(sound);
    std::ifstream stream(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

}  // namespace tessel

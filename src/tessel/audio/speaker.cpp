#include "tessel/audio/speaker.h"

#include <al.h>
#include <alc.h>

#include "tessel/base/log.h"

namespace tessel {
namespace {

bool hasEnded(unsigned source) {
    ALint state = AL_STOPPED;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    return state != AL_PLAYING;
}

ALCcontext* openDevice() {
    ALCdevice* device = alcOpenDevice(nullptr);
    ALCcontext* context = device ? alcCreateContext(device, nullptr) : nullptr;
    if (context) return context;
    if (device) alcCloseDevice(device);
    logInfo("There is no sound device, so everything stays silent");
    return nullptr;
}

}  // namespace

Speaker::Speaker(Output output) : Speaker(output == Output::device ? openDevice() : nullptr) {}

Speaker::Speaker(ALCcontext* context) : context_(context) {
    alcMakeContextCurrent(context_);
}

Speaker::~Speaker() {
    if (!context_) return;
    for (const Voice& voice : voices_)
        alDeleteSources(1, &voice.source);
    ALCdevice* device = alcGetContextsDevice(context_);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context_);
    alcCloseDevice(device);
}

void Speaker::start(PlayId play, const SoundClip& clip, float volume, bool loops) {
    Voice* voice = context_ ? freeVoice() : nullptr;
    if (!voice) return;
    voice->play = play;
    alSourcei(voice->source, AL_BUFFER, ALint(clip.buffer_));
    alSourcei(voice->source, AL_LOOPING, loops);
    setVolume(play, volume);
    alSourcePlay(voice->source);
}

void Speaker::setVolume(PlayId play, float volume) {
    if (const Voice* voice = find(play)) alSourcef(voice->source, AL_GAIN, std::clamp(volume, 0.0f, 1.0f));
}

void Speaker::stop(PlayId play) {
    const Voice* voice = find(play);
    if (!voice) return;
    alSourceStop(voice->source);
    alSourcei(voice->source, AL_BUFFER, 0);  // or the clip could never be freed
}

bool Speaker::playing(PlayId play) const {
    const Voice* voice = find(play);
    return voice && !hasEnded(voice->source);
}

const Speaker::Voice* Speaker::find(PlayId play) const {
    auto found = std::ranges::find(voices_, play, &Voice::play);
    return found == voices_.end() ? nullptr : &*found;
}

// Null when the device can't play any more at once.
Speaker::Voice* Speaker::freeVoice() {
    for (Voice& voice : voices_)
        if (hasEnded(voice.source)) return &voice;
    Voice voice;
    alGetError();
    alGenSources(1, &voice.source);
    return alGetError() == AL_NO_ERROR ? &voices_.emplace_back(voice) : nullptr;
}

}  // namespace tessel

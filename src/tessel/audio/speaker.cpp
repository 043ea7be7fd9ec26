#include "tessel/audio/speaker.h"

#include <al.h>
#include <alc.h>
#include <alext.h>

#include "tessel/base/clock.h"
#include "tessel/base/log.h"

namespace tessel {
namespace {

ALCcontext* openDevice() {
    ALCdevice* device = alcOpenDevice(nullptr);
    ALCcontext* context = device ? alcCreateContext(device, nullptr) : nullptr;
    if (device && !context) alcCloseDevice(device);
    return context;
}

void closeDevice(ALCcontext* context) {
    ALCdevice* device = alcGetContextsDevice(context);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
}

double secondsSince(double start) {
    return Clock::instance().seconds() - start;
}

}  // namespace

Speaker::Speaker(Output output) : Speaker(output == Output::device ? Open(openDevice) : Open()) {}

Speaker::Speaker(Open open) : open_(std::move(open)) {
    if (!open_) return;
    this->open();
    if (!context_) logInfo("There is no sound device, so everything stays silent until there is one");
}

Speaker::~Speaker() = default;

// ---- The device ----

// The longer there is none, the less often it is looked for: the system complains in the terminal each time.
void Speaker::update() {
    constexpr double shortest = 2, longest = 60;
    if (!open_ || secondsSince(lookedAt_) < pause_) return;
    lookedAt_ = Clock::instance().seconds();
    if (isConnected()) return;
    if (context_) logInfo("The sound device is gone");
    open();
    pause_ = context_ ? shortest : std::min(pause_ * 2, longest);
}

bool Speaker::isConnected() const {
    if (!context_) return false;
    ALCint connected = ALC_TRUE;
    alcGetIntegerv(alcGetContextsDevice(context_.get()), ALC_CONNECTED, 1, &connected);
    return connected;
}

void Speaker::open() {
    context_.reset();
    for (Voice& voice : voices_)
        voice.source = 0;
    ALCcontext* context = open_();
    if (!context) return;
    context_ = {context, closeDevice};
    alcMakeContextCurrent(context);
    for (Voice& voice : voices_)
        if (!hasEnded(voice)) sound(voice);
}

// ---- What plays on it ----

void Speaker::start(PlayId play, const SoundClip& clip, float volume, bool loops) {
    if (!open_) return;
    auto voice = std::ranges::find_if(voices_, hasEnded);
    if (voice == voices_.end()) voice = voices_.emplace(voice);
    *voice = {play, &clip, volume, loops, Clock::instance().seconds(), voice->source};
    if (context_) sound(*voice);
}

// From where it would be by now. It stays silent when the device can't play any more at once.
void Speaker::sound(Voice& voice) {
    if (!voice.source) alGenSources(1, &voice.source);
    if (!voice.source) return;
    const float passed = static_cast<float>(secondsSince(voice.startedAt));
    alSourceStop(voice.source);  // over by the clock, it may still play the end of the last one
    alSourcei(voice.source, AL_BUFFER, ALint(voice.clip->bufferOn(context_)));
    alSourcei(voice.source, AL_LOOPING, voice.loops);
    alSourcef(voice.source, AL_SEC_OFFSET, std::fmod(passed, voice.clip->length()));
    setVolume(voice.play, voice.volume);
    alSourcePlay(voice.source);
}

void Speaker::setVolume(PlayId play, float volume) {
    Voice* voice = find(play);
    if (!voice) return;
    voice->volume = std::clamp(volume, 0.0f, 1.0f);
    if (voice->source) alSourcef(voice->source, AL_GAIN, voice->volume);
}

void Speaker::stop(PlayId play) {
    Voice* voice = find(play);
    if (!voice) return;
    voice->clip = nullptr;
    if (!voice->source) return;
    alSourceStop(voice->source);
    alSourcei(voice->source, AL_BUFFER, 0);  // or the clip could never be freed
}

bool Speaker::playing(PlayId play) const {
    const auto voice = std::ranges::find(voices_, play, &Voice::play);
    return voice != voices_.end() && !hasEnded(*voice);
}

// By the clock, as a device that goes away ends everything.
bool Speaker::hasEnded(const Voice& voice) {
    return !voice.clip || (!voice.loops && secondsSince(voice.startedAt) >= voice.clip->length());
}

Speaker::Voice* Speaker::find(PlayId play) {
    const auto found = std::ranges::find(voices_, play, &Voice::play);
    return found == voices_.end() ? nullptr : &*found;
}

}  // namespace tessel

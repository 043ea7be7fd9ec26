// The sound device and everything that plays on it. Without a device all is silent and nothing else changes.
// Must be there before the first clip is read and outlive the last, also those that the pool still reads.
#pragma once

#include <cstdint>
#include <vector>

#include "tessel/audio/sound_clip.h"
#include "tessel/base/service.h"

struct ALCcontext_struct;

namespace tessel {

// One play of one clip. No two ever have the same, and what has ended can be named without harm.
using PlayId = uint64_t;

class Speaker : public Service<Speaker> {
public:
    enum class Output { device, none };
    explicit Speaker(Output output);
    // Plays into this context and closes it with its device at the end. For tests, which listen to it.
    explicit Speaker(ALCcontext_struct* context);
    ~Speaker();

    PlayId newPlay() { return ++lastPlay_; }
    void start(PlayId play, const SoundClip& clip, float volume, bool loops);
    void setVolume(PlayId play, float volume);  // above 1 counts as 1
    void stop(PlayId play);
    bool playing(PlayId play) const;

private:
    // Used again for another play once this one has ended.
    struct Voice {
        unsigned source = 0;
        PlayId play = 0;
    };

    const Voice* find(PlayId play) const;
    Voice* freeVoice();

    ALCcontext_struct* context_;  // null without a device
    std::vector<Voice> voices_;
    PlayId lastPlay_ = 0;
};

}  // namespace tessel

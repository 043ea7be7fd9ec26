// The sound device and everything that plays on it. Without a device all is silent and nothing else changes.
// It may come later, go away and come back: then all that would be playing by now is heard from where it
// would be. Must be there before the first clip is read and outlive the last, also those that the pool still
// reads.
#pragma once

#include <alc.h>
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "tessel/audio/sound_clip.h"
#include "tessel/base/service.h"

namespace tessel {

// One play of one clip. No two ever have the same, and what has ended can be named without harm.
using PlayId = uint64_t;

class Speaker : public Service<Speaker> {
public:
    enum class Output { device, none };
    explicit Speaker(Output output);
    // Plays into what this opens, and closes it with its device at the end. For tests, which listen to it.
    using Open = std::function<ALCcontext*()>;
    explicit Speaker(Open open);
    ~Speaker();

    // Whether anything will ever be heard. From any thread.
    bool mayBeHeard() const { return open_ != nullptr; }

    PlayId newPlay() { return ++lastPlay_; }
    // The clip must stay until the play is stopped.
    void start(PlayId play, const SoundClip& clip, float volume, bool loops);
    void setVolume(PlayId play, float volume);  // above 1 counts as 1
    void stop(PlayId play);
    bool playing(PlayId play) const;

    // Called by the engine once a frame: looks now and then whether the device is still there.
    void update();

private:
    // Used again for another play once this one has ended.
    struct Voice {
        PlayId play = 0;
        const SoundClip* clip = nullptr;  // null once it was stopped
        float volume = 0;
        bool loops = false;
        double startedAt = 0;
        unsigned source = 0;  // none without a device
    };

    void open();
    bool isConnected() const;
    void sound(Voice& voice);
    static bool hasEnded(const Voice& voice);
    Voice* find(PlayId play);

    Open open_;
    std::shared_ptr<ALCcontext> context_;  // null without a device
    double lookedAt_ = 0;
    double pause_ = 2;  // in seconds, until the next look
    std::vector<Voice> voices_;
    PlayId lastPlay_ = 0;
};

}  // namespace tessel

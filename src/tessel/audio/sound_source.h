// Plays one clip: one long play, which may loop, and any number of short ones on top.
//
//     SoundSource click(clip);
//     click.setVolume(0.7f);
//     click.playOnce();
#pragma once

#include "tessel/audio/speaker.h"
#include "tessel/base/handle.h"
#include "tessel/base/routine.h"

namespace tessel {

class SoundSource : public Trackable {
public:
    explicit SoundSource(std::shared_ptr<const SoundClip> clip) : clip_(std::move(clip)) {}
    ~SoundSource() override { stop(); }
    SoundSource(const SoundSource&) = delete;

    const SoundClip& clip() const { return *clip_; }
    float volume() const { return volume_; }
    void setVolume(float volume);                  // reaches all that plays, at once
    void setLoops(bool loops) { loops_ = loops; }  // counts from the next play()

    // From the beginning, after a delay in seconds. Ends the play() before, but no short ones.
    PlayId play(float delay = 0);
    // Its volume is that of the source times this factor.
    PlayId playOnce(float factor = 1);
    void stop();  // all of it
    void stop(PlayId play);

private:
    struct Play {
        PlayId id;
        float factor = 1;
        bool waiting = false;
    };

    Routine playLater(PlayId id, float delay);
    void start(const Play& play, bool loops);
    void forgetEnded();

    std::shared_ptr<const SoundClip> clip_;
    float volume_ = 1;
    bool loops_ = false;
    PlayId long_ = 0;
    std::vector<Play> plays_;
};

}  // namespace tessel

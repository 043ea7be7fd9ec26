// One play of a sound, from the request on: it fetches the sound, plays it and tells when it has ended.
// Destroyed, it falls silent and calls nobody any more. It keeps time by the game's clock, so it ends in time
// also where nothing can be heard.
#pragma once

#include <limits>
#include <optional>

#include "core/time/game_frame_timer.h"
#include "tessel/audio/sound_source.h"

namespace wrenholt {

class TesselSoundSource : public tessel::Trackable {
public:
    static constexpr int ENDLESS = std::numeric_limits<int>::max();

    explicit TesselSoundSource(std::string_view name) : name_(name) {}

    const std::string& name() const { return name_; }

    // Calls one of the two in a later frame. Either may destroy this play.
    void load(std::function<void()> onLoaded, std::function<void()> onFailed);
    bool isLoaded() const { return source_.has_value(); }
    float length() const { return source_ ? source_->clip().length() : 0; }  // of one time, in seconds

    // Once it is loaded: so many times, one after the other.
    void play(int times = 1);
    // It has played to its end. A handler may destroy this play.
    tessel::Event<> onSoundStop;

    // Counts from the start, also if it is set before.
    float volume() const { return volume_; }
    void setVolume(float volume);
    void fadeVolume(float volume, float seconds);
    void setMuted(bool isMuted);

private:
    void applyVolume(float volume);

    std::string name_;
    std::optional<tessel::SoundSource> source_;
    GameFrameTimer end_{0, 1};
    float volume_ = 1;
    bool isMuted_ = false;
};

}  // namespace wrenholt

/*
 * Keeps a list of one clip's plays and passes each to the speaker by its id. Before a new play is
 * added, those that have ended are swept out. A delayed play enters the list at once, and a
 * routine starts it later if it is still there.
 */
#include "tessel/audio/sound_source.h"

#include "tessel/base/jobs.h"

namespace tessel {

void SoundSource::setVolume(float volume) {
    volume_ = volume;
    // The speaker ignores a play that still waits; start() gives it the volume of that moment.
    for (const Play& play : plays_)
        Speaker::instance().setVolume(play.id, volume_ * play.factor);
}

PlayId SoundSource::play(float delay) {
    stop(long_);
    forgetEnded();
    long_ = Speaker::instance().newPlay();
    // Marked as waiting, or forgetEnded() would drop it, as the speaker doesn't play it yet.
    plays_.push_back({long_, 1, delay > 0});
    if (delay > 0)
        Jobs::instance().start(*this, playLater(long_, delay));
    else
        start(plays_.back(), loops_);
    return long_;
}

Routine SoundSource::playLater(PlayId id, float delay) {
    co_await pause(delay);
    // Searched anew, since the list may have changed during the pause.
    auto play = std::ranges::find(plays_, id, &Play::id);
    if (play == plays_.end()) co_return;  // stopped meanwhile
    play->waiting = false;
    start(*play, loops_);
}

PlayId SoundSource::playOnce(float factor) {
    forgetEnded();
    plays_.push_back({Speaker::instance().newPlay(), factor});
    start(plays_.back(), false);
    return plays_.back().id;
}

void SoundSource::start(const Play& play, bool loops) {
    Speaker::instance().start(play.id, *clip_, volume_ * play.factor, loops);
}

void SoundSource::stop() {
    // The engine may have ended already.
    if (Speaker::running())
        for (const Play& play : plays_)
            Speaker::instance().stop(play.id);
    plays_.clear();
}

void SoundSource::stop(PlayId id) {
    Speaker::instance().stop(id);
    std::erase_if(plays_, [id](const Play& play) { return play.id == id; });
}

void SoundSource::forgetEnded() {
    // Backwards, because stop() erases the entry and moves only those already checked.
    for (size_t i = plays_.size(); i-- > 0;)
        if (!plays_[i].waiting && !Speaker::instance().playing(plays_[i].id)) stop(plays_[i].id);
}

}  // namespace tessel

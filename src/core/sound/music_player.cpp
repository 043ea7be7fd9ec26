/*
 * Plays tracks through two places: nextMusic_ holds the one being loaded and backgroundMusic_ the
 * one being heard. When loading succeeds, begin moves the track from the first to the second; when
 * a track ends, musicComplete asks the list for another; when loading fails, passOver does. The
 * volume comes from GameSettings, and a volume of zero is what counts as music turned off.
 */
#include "core/sound/music_player.h"

#include "core/data/log.h"
#include "core/data/math_helper.h"
#include "core/startup/game_settings.h"
#include "tessel/data/random.h"

namespace wrenholt {
namespace {

float chosenVolume() {
    return GameSettings::instance().musicVolume();
}

}  // namespace

MusicPlayer::MusicPlayer() {
    tuneDownTimer_.onTick.add(this, &MusicPlayer::tuneDown);
}

// ---- The list ----

void MusicPlayer::playMusicPlayList(std::vector<std::string> playList, Order order) {
    playList_ = std::move(playList);
    order_ = order;
    // The index is raised before use, so -1 makes the first listed track number 0.
    currentPlayListIndex_ = -1;
    passedOver_ = 0;
    if (!musicEnabled()) stopMusic();  // or the old list's track would be heard once it is turned on again
    playNextMusicOnPlayList();
}

void MusicPlayer::playNextMusicOnPlayList() {
    if (playList_.empty()) return;
    const int count = static_cast<int>(playList_.size());
    // In order, three tracks run 0, 1, 2 and then 0 again. At random, the same track may come
    // twice in a row.
    currentPlayListIndex_ =
        order_ == Order::random ? tessel::randomInt(0, count) : (currentPlayListIndex_ + 1) % count;
    playMusic(
        playList_[currentPlayListIndex_],
        {.times = count == 1 ? TesselSoundSource::ENDLESS : 1, .fadeInTime = 5, .tuneDownOverTime = true});
}

void MusicPlayer::playNextMusicIfNotPlaying() {
    if (!isMusicPlaying()) playNextMusicOnPlayList();
}

// ---- A track ----

void MusicPlayer::playMusic(const std::string& sound, const Start& start) {
    if (!musicEnabled() || isSilenced_) return;
    // Replaces a track that is still loading, so the latest request wins.
    nextMusic_ = std::make_unique<TesselSoundSource>(sound);
    nextMusic_->load([this, start] { begin(start); }, [this] { passOver(); });
}

void MusicPlayer::begin(const Start& start) {
    passedOver_ = 0;
    backgroundMusic_ = std::move(nextMusic_);
    backgroundMusic_->onSoundStop.add(this, &MusicPlayer::musicComplete);
    // Set before play, or a track that fades in would first be heard at full volume.
    backgroundMusic_->setVolume(start.fadeInTime > 0 ? 0 : chosenVolume());
    backgroundMusic_->play(start.times);
    if (start.fadeInTime > 0) fadeInBackgroundMusicVolume(start.fadeInTime);
    // Ends the count begun for the previous track, which would otherwise turn down the new one too
    // early.
    tuneDownTimer_.reset();
    if (start.tuneDownOverTime) tuneDownTimer_.start();
}

void MusicPlayer::musicComplete() {
    tuneDownTimer_.reset();
    backgroundMusic_.reset();
    // A track that is already loading will begin by itself; asking the list as well would replace
    // it.
    if (!nextMusic_) playNextMusicOnPlayList();
}

// The next one has its turn, but not for ever: perhaps none can be played.
void MusicPlayer::passOver() {
    nextMusic_.reset();
    // With three tracks, the first and second failure in a row each try another, and the third
    // gives up. A track that begins sets the count back to 0.
    if (++passedOver_ < playList_.size()) playNextMusicOnPlayList();
}

void MusicPlayer::stopMusic() {
    nextMusic_.reset();
    backgroundMusic_.reset();
    tuneDownTimer_.reset();
}

// ---- Its volume ----

bool MusicPlayer::musicEnabled() const {
    return !MathHelper::AlmostEqual(chosenVolume(), 0);
}

void MusicPlayer::setMusicEnabled(bool enabled) {
    Log::i(enabled ? "SoundManager -> music enabled" : "SoundManager -> music disabled", LogTag::SOUND);
    // Turning it on brings the default volume, not the one chosen before it was turned off.
    GameSettings::instance().setMusicVolume(enabled ? GameSettings::DEFAULT_MUSIC_VOLUME : 0);
}

void MusicPlayer::changeMusicVolume(float volume, float previousVolume) {
    // The new volume is read from the settings, so they must hold it before this is called.
    muteMusic(1);
    if (musicEnabled() && MathHelper::AlmostEqual(previousVolume, 0)) playNextMusicIfNotPlaying();
}

void MusicPlayer::muteMusic(float factor) {
    if (!isMusicPlaying()) return;
    // The timer isn't started again, so a track that has been muted and restored no longer sinks
    // by itself.
    tuneDownTimer_.reset();
    backgroundMusic_->setVolume(chosenVolume() * factor);
}

void MusicPlayer::fadeOutBackgroundMusicVolume(float seconds) {
    if (isMusicPlaying()) backgroundMusic_->fadeVolume(0, seconds);
}

void MusicPlayer::fadeInBackgroundMusicVolume(float seconds) {
    if (isMusicPlaying()) backgroundMusic_->fadeVolume(chosenVolume(), seconds);
}

// Never louder than the player wants it.
void MusicPlayer::tuneDown() {
    // The track needs no check because the timer is reset wherever the track is dropped. A chosen
    // volume of 0.8 sinks to 0.26, while 0.1 stays 0.1.
    backgroundMusic_->fadeVolume(std::min(MUSIC_TUNE_DOWN_VOLUME, chosenVolume()), 20);
}

}  // namespace wrenholt

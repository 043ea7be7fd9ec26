// The music: one track at a time, out of a list that goes round. A track that can't be played is passed over.
//
// A track begins softly, and after a while it sinks to the background. Others may turn it down for a moment.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/sound/tessel_sound_source.h"

namespace wrenholt {

class MusicPlayer : public tessel::Trackable {
public:
    static constexpr float MUSIC_TUNE_DOWN_VOLUME = 0.26f;
    enum class Order { asListed, random };

    // Begins with the first track. The only one of a list is repeated for ever.
    void playMusicPlayList(std::vector<std::string> playList, Order order = Order::asListed);
    void playNextMusicOnPlayList();
    void playNextMusicIfNotPlaying();

    // What plays already goes on until the new track is there. Nothing happens while the music is off.
    struct Start {
        int times = 1;
        float fadeInTime = 0;
        bool tuneDownOverTime = false;
    };
    void playMusic(const std::string& sound, const Start& start);
    void stopMusic();
    bool isMusicPlaying() const { return backgroundMusic_ != nullptr; }

    // The player's own setting. Turned off, the track goes on without a sound.
    bool musicEnabled() const;
    void setMusicEnabled(bool enabled);
    void toggleMusic() { setMusicEnabled(!musicEnabled()); }

    // Of the volume that the player chose, at once.
    void muteMusic(float factor);
    void fadeOutBackgroundMusicVolume(float seconds);
    // Back to what the player chose.
    void fadeInBackgroundMusicVolume(float seconds);

protected:
    MusicPlayer();

    void changeMusicVolume(float volume, float previousVolume);

    // Nothing may be heard now, whatever the player's settings are.
    bool isSilenced_ = false;

private:
    void begin(const Start& start);
    void musicComplete();
    void passOver();
    void tuneDown();

    std::vector<std::string> playList_;
    Order order_ = Order::asListed;
    int currentPlayListIndex_ = -1;
    size_t passedOver_ = 0;  // one after the other

    std::unique_ptr<TesselSoundSource> backgroundMusic_;
    std::unique_ptr<TesselSoundSource> nextMusic_;  // while it is being loaded
    GameFrameTimer tuneDownTimer_{40, 1};
};

}  // namespace wrenholt

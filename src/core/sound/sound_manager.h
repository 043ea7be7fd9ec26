// Everything that the player hears: the music, the air of the estate, and the sounds of what happens.
//
//     GameContext::sound->playSound(Sounds::windowOpen);
//     GameContext::sound->playSound(Sounds::levelUpSound, {.muteMusic = 0.3f});
//     GameContext::sound->playSoundOnObject(*this, Sounds::objectPut, 0, view);
//
// A sound that is missing or broken stays silent, and so does an empty name. While the player has sounds off,
// none begins.
#pragma once

#include <list>
#include <optional>

#include "core/data/geometry.h"
#include "core/sound/music_player.h"
#include "core/sound/sounds.h"
#include "core/startup/singleton.h"
#include "display/objects/ref.h"
#include "platform/wrappers/game_platform.h"

namespace wrenholt {

class IJXObject;
class ObjectBase;

// How a sound is played.
struct SoundEffect {
    float volume = 0;                // of what is usual for the sound; 0 is as usual
    std::optional<float> muteMusic;  // how much is left of the music meanwhile
    float fadeInTime = 0;
};

// A stretch of the estate that sounds, and so do its surroundings, ever softer.
struct SoundEmitter {
    std::string sound;
    Rectangle region;  // x and z in the world
    float radius = 0;
};

class SoundManager : public Singleton<SoundManager>, public MusicPlayer {
public:
    // Once there are settings and events.
    void init();

    void playSound(Sounds::Name sound, const SoundEffect& effect = {});
    void loopSound(Sounds::Name sound, int repeat = TesselSoundSource::ENDLESS,
                   const SoundEffect& effect = {});
    // As many whole times as there is time for, in seconds, but once at least.
    void playSoundForDuration(Sounds::Name sound, float duration, const SoundEffect& effect = {});
    void stopSound(Sounds::Name sound);
    void stopPlayingSounds();

    // An object makes one sound at a time. With a view it is heard from there: at an edge of the screen half
    // as loud as in the middle, and half a screen farther away not at all.
    void playSoundOnObject(const tessel::Trackable& object, Sounds::Name sound, float volume = 0,
                           const Ref<IJXObject>& view = nullptr);
    void stopObjectSounds(const tessel::Trackable& object);

    // What is always heard: the first sound of the list, over and over.
    void setAmbientList(std::vector<std::string> sounds);
    void stopAmbient();
    // One of these is heard now and then, if none of the objects is.
    void setAmbientRandomList(std::vector<std::string> sounds) { ambientRandomList_ = std::move(sounds); }
    void registerObject(ObjectBase& object);
    void unRegisterObject(const ObjectBase& object);
    // In place of those of the last location.
    void setSoundEmitters(std::vector<SoundEmitter> emitters);

    bool soundEnabled() const;
    void setSoundEnabled(bool enabled);
    void toggleSound() { setSoundEnabled(!soundEnabled()); }

    // The music of the place where the player is, and the sounds of its regions.
    void setupWorldMusic();
    std::vector<std::string> getCorrectPlayList() const;

    // Before the game is loaded anew.
    void stopAll();

    // On some portals the game is silent while nobody looks at its page or an advert plays.
    static bool isSoundEditable(GamePlatform platform);
    void changeOnFocusStatus(bool isOnFocus);
    void adsSoundChangeCall(bool isAdsPlaying);
    // There they also switch sounds and music off, and those on again that were.
    void allSoundsOff();
    void allSoundsOn();

private:
    struct Playing {
        Playing(Sounds::Name sound, const SoundEffect& effect) : source(sound), effect(effect) {}

        float volume() const;

        TesselSoundSource source;
        SoundEffect effect;
        int times = 1;
        float duration = 0;   // if it counts instead, in seconds
        uint64_t object = 0;  // whose sound it is, by its id
    };

    // Null if nothing will be heard.
    Playing* play(Sounds::Name sound, const SoundEffect& effect);
    static void start(Playing& playing);
    void stopIf(const std::function<bool(const Playing&)>& test);

    void changeSoundVolume(float volume, float previousVolume);
    void playAmbientList();
    void onSoundTimer();
    void playRandomAmbient();
    void onEnterFrame();
    void adjustSoundVolume(Sounds::Name sound, float newVolume);
    void followPage();

    std::list<Playing> soundPlaying_;

    std::vector<std::string> ambientList_;
    std::vector<std::string> ambientRandomList_;
    std::vector<tessel::Handle<ObjectBase>> ambientObjects_;
    GameFrameTimer ambientSoundTimer_{30};
    int ambientSoundTimerCounter_ = 0;

    std::vector<SoundEmitter> emitterSounds_;
    unsigned frameCount_ = 0;

    bool isOnFocus_ = true;
    bool isAdsPlaying_ = false;
    bool prevSoundStatus_ = false;
    bool prevMusicStatus_ = false;
};

}  // namespace wrenholt

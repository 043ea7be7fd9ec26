/*
 * Starts, adjusts and ends sounds, and keeps each running one as an entry of soundPlaying_. Each
 * start goes through play(), which adds the entry and loads its clip; start() then sets it going.
 * stopIf() is the one way out of the list, whether the sound has ended, failed to load or was
 * stopped. The frame listener follows the middle of the screen for regions that sound, and a timer
 * lets an object or the random list be heard.
 */
#include "core/sound/sound_manager.h"

#include "core/data/log.h"
#include "core/data/math_helper.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/game_settings.h"
#include "objects/model/object_base.h"
#include "platform/login/api_manager.h"
#include "quests/locations/location_manager.h"
#include "tessel/data/random.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"

namespace wrenholt {
namespace {

const std::string& anyOf(const std::vector<std::string>& sounds) {
    return sounds[tessel::randomInt(0, static_cast<int>(sounds.size()))];
}

// From 1 in the middle of the screen to 0 half a screen beyond its edge.
float nearness(const Vec2& pixel) {
    const Vec2 screen = tessel::Screen::instance().size();
    // The axis that is farther off decides, as a share of the screen. On a screen 1000 wide, x =
    // 1250 is 750 from the middle: 0.75 away, so 0.25 near. More than a whole screen from the
    // middle the result is negative.
    const Vec2 away = glm::abs(screen * 0.5f - pixel) / screen;
    return 1 - std::max(away.x, away.y);
}

// The point of the ground that is seen in the middle of the screen.
std::optional<Vec2> groundInTheMiddle() {
    const tessel::Camera* camera = tessel::Camera::main();
    if (!camera) return {};
    const tessel::Ray ray = camera->rayThrough(tessel::Screen::instance().size() * 0.5f);
    if (ray.direction.y >= 0) return {};
    // Solves origin.y + t * direction.y = 0: from a height of 20 with a direction.y of -0.5, t is
    // 40. A camera that looks level or upwards has been turned away above, which also rules out a
    // division by 0.
    const Vec3 ground = ray.at(-ray.origin.y / ray.direction.y);
    return Vec2(ground.x, ground.z);
}

// 1 inside the region, falling evenly to 0 at the radius and below 0 beyond it. With a radius of
// 16, a listener 4 outside the region gets 0.75. The radius must not be 0.
float loudness(const SoundEmitter& emitter, const Vec2& listener) {
    const Rectangle& region = emitter.region;
    const Vec2 nearest =
        glm::clamp(listener, Vec2(region.left(), region.top()), Vec2(region.right(), region.bottom()));
    return 1 - glm::distance(listener, nearest) / emitter.radius;
}

}  // namespace

void SoundManager::init() {
    GameContext::eventManager->onSoundVolumeChanged.add(this, &SoundManager::changeSoundVolume);
    GameContext::eventManager->onMusicVolumeChanged.add(this, &SoundManager::changeMusicVolume);
    GameContext::framesListener->add(this, &SoundManager::onEnterFrame);
    ambientSoundTimer_.onTick.add(this, &SoundManager::onSoundTimer);
    ambientSoundTimer_.start();
}

// ---- Sounds of what happens ----

void SoundManager::playSound(Sounds::Name sound, const SoundEffect& effect) {
    play(sound, effect);
}

// The count is set after play() has returned and still counts, because the clip is loaded in a
// later frame and start() reads it only then.
void SoundManager::loopSound(Sounds::Name sound, int repeat, const SoundEffect& effect) {
    if (Playing* playing = play(sound, effect)) playing->times = repeat;
}

void SoundManager::playSoundForDuration(Sounds::Name sound, float duration, const SoundEffect& effect) {
    if (Playing* playing = play(sound, effect)) playing->duration = duration;
}

SoundManager::Playing* SoundManager::play(Sounds::Name sound, const SoundEffect& effect) {
    if (!soundEnabled() || sound.empty()) return nullptr;
    // A list leaves its entries in place while others come and go, so the references in the
    // callbacks and the returned pointer stay good until this very entry is removed.
    Playing& playing = soundPlaying_.emplace_back(sound, effect);
    if (effect.muteMusic) muteMusic(*effect.muteMusic);

    // Finds the play by address, as the same sound may run several times at once. A failed load
    // uses it too, so that the entry goes and muted music comes back.
    const auto end = [this, &playing] { stopIf([&](const Playing& other) { return &other == &playing; }); };
    playing.source.onSoundStop.add(this, end);
    playing.source.setMuted(isSilenced_);
    playing.source.load([&playing] { start(playing); }, end);
    return &playing;
}

void SoundManager::start(Playing& playing) {
    TesselSoundSource& source = playing.source;
    const float fadeInTime = playing.effect.fadeInTime;
    source.setVolume(fadeInTime > 0 ? 0 : playing.volume());
    // How many whole times fit: 10 seconds of a 3 second clip give 3. For 2 seconds the result is
    // 0, which TesselSoundSource::play() takes as once. length() is 0 until the clip is loaded, so
    // this can't be worked out earlier.
    source.play(playing.duration > 0 ? static_cast<int>(playing.duration / source.length()) : playing.times);
    if (fadeInTime > 0) source.fadeVolume(playing.volume(), fadeInTime);
}

// What the player chose, times what is usual for the sound, times what was asked for.
float SoundManager::Playing::volume() const {
    // An effect.volume of 0 stands for 1. A carHonk at a chosen volume of 0.5 gives 0.5 * 0.6 * 1
    // = 0.3.
    return GameSettings::instance().soundVolume() * Sounds::volumeOf(source.name()) *
           (effect.volume > 0 ? effect.volume : 1);
}

// The music comes back, unless it still has to make room for another sound.
void SoundManager::stopIf(const std::function<bool(const Playing&)>& test) {
    if (soundPlaying_.remove_if(test) == 0) return;
    const bool musicIsMuted = std::ranges::any_of(
        soundPlaying_, [](const Playing& playing) { return playing.effect.muteMusic.has_value(); });
    if (!musicIsMuted) fadeInBackgroundMusicVolume(3);
}

void SoundManager::stopSound(Sounds::Name sound) {
    stopIf([sound](const Playing& playing) { return playing.source.name() == sound; });
}

void SoundManager::stopPlayingSounds() {
    stopIf([](const Playing&) { return true; });
}

void SoundManager::playSoundOnObject(const tessel::Trackable& object, Sounds::Name sound, float volume,
                                     const Ref<IJXObject>& view) {
    if (!soundEnabled()) return;
    stopObjectSounds(object);
    if (view) volume = (volume > 0 ? volume : 1) * std::min(1.0f, nearness(view->getScreenCoords()));
    // A volume of 0 would mean the usual loudness to play(), so a sound out of hearing has to end
    // here.
    if (view && volume <= 0) return;
    if (Playing* playing = play(sound, {.volume = volume})) playing->object = object.id();
}

void SoundManager::stopObjectSounds(const tessel::Trackable& object) {
    stopIf([&object](const Playing& playing) { return playing.object == object.id(); });
}

// ---- The player's settings ----

bool SoundManager::soundEnabled() const {
    return !MathHelper::AlmostEqual(GameSettings::instance().soundVolume(), 0);
}

void SoundManager::setSoundEnabled(bool enabled) {
    Log::i(enabled ? "SoundManager -> sound enabled" : "SoundManager -> sound disabled", LogTag::SOUND);
    GameSettings::instance().setSoundVolume(enabled ? GameSettings::DEFAULT_SOUND_VOLUME : 0);
}

void SoundManager::changeSoundVolume(float, float previousVolume) {
    // A sound turned down to 0 keeps its entry and runs on, to be heard again if the volume rises
    // before it ends. Setting the volume also cuts a fade short.
    for (Playing& playing : soundPlaying_)
        playing.source.setVolume(playing.volume());
    if (soundEnabled() && MathHelper::AlmostEqual(previousVolume, 0)) playAmbientList();
}

// ---- What is heard all the time ----

void SoundManager::setAmbientList(std::vector<std::string> sounds) {
    // Goes first, because stopAmbient() finds what to end by the front of the old list.
    stopAmbient();
    ambientList_ = std::move(sounds);
    playAmbientList();
}

void SoundManager::playAmbientList() {
    if (ambientList_.empty()) return;
    // Keeps the loop from running twice when the volume comes back from 0 while the old play is
    // still there.
    stopSound(ambientList_.front());
    loopSound(ambientList_.front());
}

void SoundManager::stopAmbient() {
    if (!ambientList_.empty()) stopSound(ambientList_.front());
    ambientList_.clear();
}

void SoundManager::setSoundEmitters(std::vector<SoundEmitter> emitters) {
    stopObjectSounds(*this);
    emitterSounds_ = std::move(emitters);
}

void SoundManager::onEnterFrame() {
    if (emitterSounds_.empty() || ++frameCount_ % 8 != 0 || !soundEnabled()) return;
    const std::optional<Vec2> listener = groundInTheMiddle();
    if (!listener) return;
    std::map<Sounds::Name, float> volumes;
    for (const SoundEmitter& emitter : emitterSounds_) {
        // A new entry starts at 0, so a region out of reach gives 0 and not less. Of several
        // regions with the same sound the loudest counts.
        float& volume = volumes[emitter.sound];
        volume = std::max(volume, loudness(emitter, *listener));
    }
    for (const auto& [sound, volume] : volumes)
        adjustSoundVolume(sound, volume);
}

// The sounds of emitters belong to the manager itself.
void SoundManager::adjustSoundVolume(Sounds::Name sound, float newVolume) {
    const auto isIt = [this, sound](const Playing& playing) {
        return playing.object == id() && playing.source.name() == sound;
    };
    // Ends the play instead of keeping it barely audible. With a radius of 16 that happens from
    // 14.4 outside the region.
    if (newVolume <= 0.1f) return stopIf(isIt);
    const auto found = std::ranges::find_if(soundPlaying_, isIt);
    if (found != soundPlaying_.end()) {
        // Kept in the effect too, so that a clip still loading starts with it and a later change
        // of the settings reckons with it.
        found->effect.volume = newVolume;
        found->source.setVolume(found->volume());
    } else if (Playing* playing = play(sound, {.volume = newVolume})) {
        playing->times = TesselSoundSource::ENDLESS;
        playing->object = id();
    }
}

// ---- What is heard now and then ----

void SoundManager::registerObject(ObjectBase& object) {
    if (object.hasAmbientSounds() && std::ranges::count(ambientObjects_, &object) == 0)
        ambientObjects_.emplace_back(object);
}

void SoundManager::unRegisterObject(const ObjectBase& object) {
    std::erase(ambientObjects_, &object);
}

// Every third time, the first one too.
void SoundManager::onSoundTimer() {
    if (soundEnabled() && ambientSoundTimerCounter_++ % 3 == 0) playRandomAmbient();
}

void SoundManager::playRandomAmbient() {
    // Goes before the draw, which needs live objects. One that has left the world is dropped and
    // must be registered again to be heard.
    std::erase_if(ambientObjects_, [](const auto& object) { return !object || !object->isInWorld; });
    if (!ambientObjects_.empty()) {
        ObjectBase& object = *ambientObjects_[tessel::randomInt(0, static_cast<int>(ambientObjects_.size()))];
        const std::string sound = object.soundAmbient();
        // An object that gets its turn keeps the random list out, even if it is too far away to be
        // heard.
        if (!sound.empty() && tessel::randomShare() <= object.soundAmbientChance())
            return playSoundOnObject(object, sound, 0, object.view);
    }
    if (!ambientRandomList_.empty() && tessel::randomShare() < 0.3f) playSound(anyOf(ambientRandomList_));
}

// ---- The place, the reload, the page ----

void SoundManager::setupWorldMusic() {
    constexpr float radius = 16;
    std::vector<SoundEmitter> emitters;
    for (const WorldMapRegion& region : LocationManager::instance().currentLocation().regions)
        if (!region.sound.empty()) emitters.push_back({region.sound, region.rect, radius});
    setSoundEmitters(std::move(emitters));
    playMusicPlayList(getCorrectPlayList());
}

std::vector<std::string> SoundManager::getCorrectPlayList() const {
    const std::vector<std::string> own = LocationManager::instance().currentLocation().playList();
    return own.empty() ? std::vector<std::string>{std::string(Sounds::qzLowMusic)} : own;
}

void SoundManager::stopAll() {
    playMusicPlayList({});
    stopMusic();
    // No stopAmbient() is needed, as stopPlayingSounds() below ends whatever plays. The random
    // list and the registered objects are kept.
    ambientList_.clear();
    emitterSounds_.clear();
    stopPlayingSounds();
}

bool SoundManager::isSoundEditable(GamePlatform platform) {
    using enum GamePlatform;
    return platform == _VK_ || platform == _OD_ || platform == _GD_ || platform == _YG_;
}

void SoundManager::changeOnFocusStatus(bool isOnFocus) {
    isOnFocus_ = isOnFocus;
    followPage();
}

void SoundManager::adsSoundChangeCall(bool isAdsPlaying) {
    isAdsPlaying_ = isAdsPlaying;
    followPage();
}

void SoundManager::allSoundsOff() {
    if (!isSoundEditable(GameContext::apiManager->platform->gamePlatform())) return;
    // Adds to what is remembered: a second call finds sounds already off and must not forget that
    // they were on.
    prevSoundStatus_ |= soundEnabled();
    prevMusicStatus_ |= musicEnabled();
    setSoundEnabled(false);
    setMusicEnabled(false);
}

void SoundManager::allSoundsOn() {
    // Forgets as it restores, so a second call changes nothing. Sounds come back at the default
    // volume, not at the former one.
    if (std::exchange(prevSoundStatus_, false)) setSoundEnabled(true);
    if (std::exchange(prevMusicStatus_, false)) setMusicEnabled(true);
}

void SoundManager::followPage() {
    if (!isSoundEditable(GameContext::apiManager->platform->gamePlatform())) return;
    // If the player returns to the page during an advert, it stays silent. Muted sounds run on and
    // end in time, while the music is stopped.
    isSilenced_ = !isOnFocus_ || isAdsPlaying_;
    for (Playing& playing : soundPlaying_)
        playing.source.setMuted(isSilenced_);
    if (isSilenced_)
        stopMusic();
    else
        playNextMusicIfNotPlaying();
}

}  // namespace wrenholt

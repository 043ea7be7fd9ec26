/*
 * Fetches a clip, plays it and raises onSoundStop by a game timer. Changes of volume end in
 * applyVolume(), which remembers the level even before the clip is there, so that play() can apply
 * it. An endless play sets no timer and never raises the event.
 */
#include "core/sound/tessel_sound_source.h"

#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "display/tweens/jx_tween.h"

namespace wrenholt {

void TesselSoundSource::load(std::function<void()> onLoaded, std::function<void()> onFailed) {
    LoadItem& item = GameContext::resourceManager->loadSound(
        ResourcePaths::getSoundUrl(name_ + ".mp3"), this,
        [this, onLoaded = std::move(onLoaded)](const std::shared_ptr<const tessel::SoundClip>& clip) {
            source_.emplace(clip);
            onLoaded();
        });
    item.onError.add(this, [onFailed = std::move(onFailed)] { onFailed(); });
}

void TesselSoundSource::play(int times) {
    applyVolume(volume_);
    source_->setLoops(times > 1);
    source_->play();
    if (times == ENDLESS) return;
    // Fewer than one count as one: a clip of 3 seconds ends after 3 for 0 times, and after 12 for
    // 4.
    end_.init(length() * std::max(times, 1), 1);
    end_.onTick.add(this, [this] { onSoundStop.raise(); });
    end_.start();
}

void TesselSoundSource::setVolume(float volume) {
    JXTween::killAllOf(this);
    applyVolume(volume);
}

void TesselSoundSource::fadeVolume(float volume, float seconds) {
    JXTween::killAllOf(this);
    JXTween::to(this, seconds).onUpdate([this, start = volume_, volume](const JXTween& tween) {
        applyVolume(tween.getTweenValue(start, volume));
    });
}

void TesselSoundSource::setMuted(bool isMuted) {
    isMuted_ = isMuted;
    applyVolume(volume_);
}

void TesselSoundSource::applyVolume(float volume) {
    volume_ = volume;
    // Muting leaves volume_ as it is, so unmuting brings the same level back.
    if (source_) source_->setVolume(isMuted_ ? 0 : volume);
}

}  // namespace wrenholt

#include "display/models/tessel_animation_entity.h"

#include "display/models/animation_sounds.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr std::string_view onAnimationCompleteOnce = "onAnimationCompleteOnce";

}  // namespace

void TesselAnimationEntity::added() {
    clips_ = object().get<ClipPlayer>();
    clips_->stop();
    for (const ClipState& state : clips_->states()) {
        Clip& clip = state.clip();
        if (std::ranges::count(clip.events, onAnimationCompleteOnce, &ClipEvent::handler) == 0)
            clip.events.push_back({clip.length, std::string(onAnimationCompleteOnce), ""});
    }
}

void TesselAnimationEntity::play(const AnimationMeta& animation, int repeat, Heard heard, OnEnd onEnd) {
    end(AnimationStopReason::interrupted);
    playing_ = animation;
    repeat_ = repeat;
    heard_ = heard;
    onEnd_ = std::move(onEnd);

    ClipState& state = *clips_->find(animation.name);
    state.speed = animation.speed;
    state.wrap = animation.pingPong ? ClipWrap::pingPong : ClipWrap::once;
    if (heard == Heard::yes) registerFrameSounds(animation, state.clip());
    playClip();
}

void TesselAnimationEntity::playClip() {
    clips_->play(playing_->name);
    if (heard_ == Heard::yes) playOpeningSound(*playing_, object().get<IJXObject>());
}

void TesselAnimationEntity::stop() {
    end(AnimationStopReason::interrupted);
}

void TesselAnimationEntity::end(AnimationStopReason reason) {
    if (!playing_) return;
    clips_->stop();
    if (playing_->reset) reset(playing_->name);
    playing_ = std::nullopt;
    std::exchange(onEnd_, nullptr)(reason);
}

void TesselAnimationEntity::reset(std::string_view clip) {
    if (ClipState* state = clips_->find(clip)) clips_->setTime(*state, 0);
}

void TesselAnimationEntity::toLastFrame(std::string_view clip) {
    if (ClipState* state = clips_->find(clip)) clips_->setTime(*state, state->clip().length);
}

void TesselAnimationEntity::called(std::string_view handler, std::string_view text) {
    if (!playing_) return;
    if (handler == onAnimationCompleteOnce) onPlayOnceComplete();
    if (handler == onSoundFrameEnter) playFrameSound(text, object().get<IJXObject>());
}

void TesselAnimationEntity::onPlayOnceComplete() {
    if (--repeat_ > 0)
        playClip();
    else
        end(AnimationStopReason::finished);
}

}  // namespace wrenholt

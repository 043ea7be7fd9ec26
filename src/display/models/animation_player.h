// Moves a model: plays its clips by name, with all parts of the model that know the clip, in the way that the
// model's description says.
//
//     AnimationPlayer& player = model->animationPlayer();
//     player.loop("walk");
//     player.play("eat", 3, [this](const std::string&) { goToSleep(); });
//     player.playRandomWithPattern("idle", AnimationPlayer::REPEAT_INFINITE);
//
// A callback gets the name of the clip. It is called when the clip has ended by itself, and not when
// something else took its place or the model has no such clip. Until the model is initialized, nothing moves.
#pragma once

#include "display/models/tessel_animation_entity.h"
#include "display/objects/ref.h"

namespace wrenholt {

class AnimationPlayer final : public tessel::Component {
public:
    static constexpr int REPEAT_INFINITE = -1;
    static constexpr int TAKE_FROM_CONFIG = -2;  // as often as the description says
    using OnComplete = std::function<void(const std::string& name)>;

    // With the "animations" of the model's description.
    void init(const tessel::Json& allAnimationsMeta);
    bool isEnabled() const { return enabled_; }

    void play(std::string_view name, int repeat = TAKE_FROM_CONFIG, OnComplete onComplete = {});
    void loop(std::string_view name) { play(name, REPEAT_INFINITE); }
    // Shows the end of the clip at once.
    void goTo(std::string_view name, OnComplete onComplete = {});
    // One after the other, each chosen anew.
    void playRandom(std::vector<std::string> names, int repeat, OnComplete onComplete = {});
    // Among all whose names begin like this.
    void playRandomWithPattern(std::string_view pattern, int repeat, OnComplete onComplete = {}) {
        playRandom(getAnimations(pattern), repeat, std::move(onComplete));
    }
    void stop();
    void reset();  // to the beginning of what plays

    std::vector<std::string> getAnimations(std::string_view pattern = {}) const;
    bool hasAnimation(std::string_view name) const { return find(name) != nullptr; }
    bool isPlaying() const { return partsInProgress_ > 0; }
    bool isPlaying(std::string_view name) const { return isPlaying() && currentAnimation_ == name; }
    const std::string& currentAnimation() const { return currentAnimation_; }  // empty if there is none

    // A copy is a new model's, and has to be initialized.
    std::shared_ptr<Component> copy() const override { return std::make_shared<AnimationPlayer>(); }

private:
    using Parts = std::vector<tessel::Handle<TesselAnimationEntity>>;

    const AnimationMeta* find(std::string_view name) const;
    const AnimationMeta& chooseOne(const std::vector<const AnimationMeta*>& animations) const;
    Parts partsWith(std::string_view name) const;
    void playParts(const AnimationMeta& animation, int repeat, std::function<void()> onFinished);
    void stopParts();
    void complete(const AnimationMeta& animation);

    std::vector<AnimationMeta> animations_;
    bool enabled_ = false;
    std::string currentAnimation_;
    Parts parts_;  // that play it
    int partsInProgress_ = 0;
    uint32_t run_ = 0;  // changes with everything that is played
    OnComplete onComplete_;
};

}  // namespace wrenholt

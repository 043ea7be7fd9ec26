// The clips of one part of a model. A model may be put together from parts that come with clips of their own,
// such as a person and a tool.
#pragma once

#include <functional>

#include "display/models/animation_meta.h"
#include "tessel/scene/clips.h"

namespace wrenholt {

enum class AnimationStopReason { finished, interrupted };

class TesselAnimationEntity final : public tessel::Component {
public:
    using OnEnd = std::function<void(AnimationStopReason)>;
    // Several parts play a clip together, but only one makes its sounds.
    enum class Heard { no, yes };

    bool has(std::string_view clip) const { return clips_->find(clip) != nullptr; }
    bool isPlaying() const { return clips_->playing(); }
    // Goes on where the clip stands.
    void play(const AnimationMeta& animation, int repeat, Heard heard, OnEnd onEnd);
    void stop();
    void reset(std::string_view clip);
    void toLastFrame(std::string_view clip);

    std::shared_ptr<Component> copy() const override { return std::make_shared<TesselAnimationEntity>(); }

private:
    void added() override;
    void called(std::string_view handler, std::string_view text) override;
    void playClip();
    void onPlayOnceComplete();
    void end(AnimationStopReason reason);

    tessel::ClipPlayer* clips_ = nullptr;
    std::optional<AnimationMeta> playing_;
    int repeat_ = 0;  // how often it is still played, this time included
    Heard heard_ = Heard::no;
    OnEnd onEnd_;
};

}  // namespace wrenholt

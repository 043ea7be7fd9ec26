// What is heard of a clip, as its description says:
//
//     "sound": "cow_moo",                                                  when it begins
//     "sound": {"chance": 0.3, "name": "cow_moo,cow_bell", "volume": 0.5}  sometimes, one of these
//     "sound_frame": {"frames": "4,16", "names": "step_1,step_2"}          at these frames, one of these
#pragma once

#include "display/models/animation_meta.h"
#include "display/objects/ijx_object.h"
#include "tessel/scene/clips.h"

namespace wrenholt {

// The name of the events that the frames' sounds become in a clip.
inline constexpr std::string_view onSoundFrameEnter = "onSoundFrameEnter";

void playOpeningSound(const AnimationMeta& animation, const Ref<IJXObject>& view);
// Once for each clip, which all copies of a model share.
void registerFrameSounds(const AnimationMeta& animation, tessel::Clip& clip);
void playFrameSound(std::string_view frameInfo, const Ref<IJXObject>& view);

}  // namespace wrenholt

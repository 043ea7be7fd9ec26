/*
 * Turns the sound entries of a clip's description into sounds on the model's object. An opening
 * sound is decided and played at once, while frame sounds are first written into the clip as
 * events, whose text playFrameSound later takes apart. Both end in playOneOf, which draws one name
 * from a list with commas.
 */
#include "display/models/animation_sounds.h"

#include "core/data/array_helper.h"
#include "core/data/log.h"
#include "core/sound/sound_manager.h"
#include "core/startup/game_context.h"
#include "tessel/data/random.h"

namespace wrenholt {

using tessel::Json;

namespace {

// For "a,b,c" there are two commas, so 0 to 2 names are skipped; skipping one leaves "b,c", from
// which "b" is taken. Without a sound manager nothing is heard.
void playOneOf(std::string_view names, const Ref<IJXObject>& view, float volume) {
    const auto count = static_cast<int>(std::ranges::count(names, ','));
    for (int skipped = tessel::randomInt(0, count + 1); skipped > 0; skipped--)
        names.remove_prefix(names.find(',') + 1);
    const std::string_view name = names.substr(0, names.find(','));
    if (GameContext::sound) GameContext::sound->playSoundOnObject(*view, name, volume, view);
}

void warn(const AnimationMeta& animation, std::string_view fault) {
    Log::w(fmt::format("Animation '{}': {} property is specified for 'sound' property so it will never play.",
                       animation.name, fault));
}

}  // namespace

void playOpeningSound(const AnimationMeta& animation, const Ref<IJXObject>& view) {
    const Json sound = animation.meta["sound"];
    if (!sound.exists()) return;
    if (sound.isText()) return playOneOf(sound.asText(), view, 0);
    if (!sound.isObject())
        return Log::w(fmt::format(
            "Unable to play sound for animation '{}': unknown format of 'sound' property.", animation.name));
    if (!sound["chance"].exists()) return warn(animation, "no 'chance'");
    if (!sound["name"].exists()) return warn(animation, "no 'name'");
    // A new draw for each call: a chance of 0.3 plays in about 3 of 10, and 0 never does.
    if (tessel::randomShare() < sound["chance"].asFloat())
        playOneOf(sound["name"].asText(), view, sound["volume"].asFloat());
}

void registerFrameSounds(const AnimationMeta& animation, tessel::Clip& clip) {
    const Json sounds = animation.meta["sound_frame"];
    for (const float frame : ArrayHelper::numberArrayFromString(sounds["frames"].asText())) {
        const std::string text = fmt::format("{}#{}", frame, sounds["names"].asText());
        // Copies of a model share the clip, so a second registration must not add the event again.
        // The frame number is part of the text, which keeps equal names at different frames apart.
        // At 8 frames a second, frame 4 falls at 0.5 seconds.
        if (std::ranges::count(clip.events, text, &tessel::ClipEvent::text) == 0)
            clip.events.push_back({frame / clip.frameRate, std::string(onSoundFrameEnter), text});
    }
}

void playFrameSound(std::string_view frameInfo, const Ref<IJXObject>& view) {
    // Splits at the first separator; a text without one stays silent. The name is drawn anew each
    // time the event comes.
    const size_t separator = frameInfo.find('#');
    if (separator != frameInfo.npos) playOneOf(frameInfo.substr(separator + 1), view, 1);
}

}  // namespace wrenholt

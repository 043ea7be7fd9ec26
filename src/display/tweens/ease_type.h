// How something goes from its start to its end: ever faster (in), ever slower (out) or both. Definitions name
// the first ones, up to pingPong, by their numbers.
#pragma once

namespace wrenholt {

enum class EaseType {
    linear,
    yoyo,  // trembles around the middle; `mult` is how strongly
    easeOutBack,
    easeInOutBack,
    easeInBack,
    easeOutQuad,
    easeInQuad,
    easeInOutQuad,
    easeInSine,
    easeInExpo,
    easeOutExpo,
    easeInQuart,
    easeOutQuart,
    easeOutBounce,
    easeInBounce,
    easeInOutSine,
    pingPong,  // to the end and back; `mult` is how often

    easeInCubic,
    easeOutCubic,
    easeInOutCubic,
    easeInOutQuart,
    easeInQuint,
    easeOutQuint,
    easeInOutQuint,
    easeOutSine,
    easeInOutExpo,
    easeInCirc,
    easeOutCirc,
    easeInOutCirc,
    easeInOutBounce,
    easeInElastic,
    easeOutElastic,
    easeInOutElastic,
    spring,
    punch,  // swings around the start and comes to rest; `mult` is how strongly
    clerp,  // of angles in degrees: evenly, the shorter way round
};

// The value at a share of the way: from 1 on the end itself, whatever the ease.
float ease(float start, float end, float share, EaseType type, float mult = 1);

}  // namespace wrenholt

/*
 * Turns a type number and a set of named parameters into a new animation that isn't started yet.
 * The parameters are read through AnimationParameters before the object is made, so a missing one
 * throws here and not when the animation begins. The caller then gives the result its target with
 * start(). Optional values have their defaults in the cases below.
 */
#include "display/tweens/animation_factory.h"

#include "display/tweens/animation_parameters.h"
#include "display/tweens/effect_animations.h"
#include "display/tweens/pop_up_animations.h"
#include "display/tweens/window_animations.h"

namespace wrenholt {

// An override with further numbers has to handle them itself, as they end in the exception here.
std::shared_ptr<IAnimation> AnimationFactory::getAnimation(int type, const ParametersCollection& parameters) {
    const AnimationParameters given(parameters);
    switch (type) {
        case TYPE_WINDOW_SHOW:
            // Both names have to be there, even if the shadow is null: view() throws for a name
            // that it doesn't find.
            return std::make_shared<WindowShowAnimation>(given.view("loadedView"), given.view("shadow"));
        case TYPE_WINDOW_HIDE:
            return std::make_shared<WindowHideAnimation>(given.view("loadedView"), given.view("shadow"));
        case TYPE_CHAT_WINDOW_SHOW:
            return std::make_shared<ChatWindowShowAnimation>(given.view("loadedView"), nullptr);
        case TYPE_CHAT_WINDOW_HIDE:
            return std::make_shared<ChatWindowHideAnimation>(given.view("loadedView"), nullptr);
        case TYPE_TIP_SHOW:
            return std::make_shared<TipAnimation>();
        case TYPE_FADE_APPEAR_ANIMATION:
            // A missing "time" gives the default, but one that is there must be an int or a float,
            // or number() throws.
            return std::make_shared<FadeAnimation>(Appearance::appears, given.number("time", 0.5f));
        case TYPE_FADE_DISAPPEAR_ANIMATION:
            return std::make_shared<FadeAnimation>(Appearance::disappears, given.number("time", 0.5f));
        case TYPE_UNFOLD_APPEAR_ANIMATION:
            return std::make_shared<BubbleAnimation>(Appearance::appears, given.number("time", 0.45f), 0);
        case TYPE_UNFOLD_DISAPPEAR_ANIMATION:
            return std::make_shared<BubbleAnimation>(Appearance::disappears, given.number("time", 0.45f), 0);
        case TYPE_RISE_ANIMATION:
            return std::make_shared<RiseAnimation>(Appearance::appears, given.number("time", 0.45f));
        case TYPE_FALL_ANIMATION:
            return std::make_shared<RiseAnimation>(Appearance::disappears, given.number("time", 0.45f));
        case TYPE_MOVE_ANIMATION:
            return std::make_shared<MoveAnimation>(given.number("shiftX"), given.number("shiftY"),
                                                   given.number("time", 1.5f));
        case TYPE_JUMP_SCALE_JUMP_ANIMATION:
            // The jumps are held at 1 or more, because land() takes a remainder by them: a given 0
            // becomes 1. Series below 0 go on without end.
            return std::make_shared<JumpScaleJumpAnimation>(JumpScaleJumpAnimation::Settings{
                .seconds = given.number("time", 1.2f),
                .delay = given.number("delay", 4),
                .jumps = std::max(parameters.get("maxCountJumpAnimation", 2), 1),
                .series = parameters.get("maxCountFullAnimation", -1),
            });
        case TYPE_OPEN_CHEST_ANIMATION:
            return std::make_shared<OpenChestAnimation>(given.number("jumpAnimationTime", 1),
                                                        given.number("yoyoAnimationTime", 1.3f),
                                                        given.number("yoyoAnimationForce", 0.05f));
        case TYPE_RECOUNT_QUANTITY_ANIMATION:
            return std::make_shared<CounterTextAnimation>("{0}", given.value<int64_t>("startQuantity"),
                                                          given.value<int64_t>("endQuantity"),
                                                          given.number("time", 0.5f), EaseType::easeOutQuad);
        case COUNTER_TEXT_ANIMATION:
            // Unlike the recount, this doesn't read "time" and lasts half a second. The number
            // appears where "msg" has its {0}.
            return std::make_shared<CounterTextAnimation>(
                given.value<std::string>("msg"), given.value<int64_t>("countStart"),
                given.value<int64_t>("countEnd"), 0.5f, EaseType::easeInOutSine);
        case SUN_ROTATE_ANIMATION:
            // A larger "speed" turns more slowly: 6 seconds for a turn are 60 degrees a second.
            // There is no default, so leaving it out throws.
            return std::make_shared<SunRotateAnimation>(given.value<RotateDirection>("direction"),
                                                        given.number("speed"));
        default:
            throw tessel::ArgumentError(fmt::format("Effect not found:{}", type));
    }
}

}  // namespace wrenholt

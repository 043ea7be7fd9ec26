/*
 * Makes the animation for a type number and reads its settings from the parameters by name. Types
 * the switch doesn't know go on to the base factory, so only what the game adds or does its own
 * way stands here. Each case makes a new object, because an animation keeps the state of its run.
 */
#include "display/tweens/wrenholt_animation_factory.h"

#include "display/tweens/animation_parameters.h"
#include "display/tweens/effect_animations.h"
#include "display/tweens/pop_up_animations.h"
#include "display/tweens/window_animations.h"

namespace wrenholt {

std::shared_ptr<IAnimation> WrenholtAnimationFactory::getAnimation(int type,
                                                                   const ParametersCollection& parameters) {
    const AnimationParameters given(parameters);
    switch (type) {
        // Has to be caught here, or the default would leave windows to the base factory.
        case TYPE_WINDOW_SHOW:
            return std::make_shared<QZWindowShowAnimation>(given.view("loadedView"), given.view("shadow"));
        case TYPE_WINDOW_HIDE:
            return std::make_shared<QZWindowHideAnimation>(given.view("loadedView"), given.view("shadow"));
        case TYPE_BUBBLE_ICON_SHOW:
            return std::make_shared<BubbleIconShowAnimation>(
                given.value<DialogMessageIconOrientation>("orientation"), 0.7f);
        case TYPE_BUBBLE_APPEAR_ANIMATION:
            // Takes 0.4 seconds unless "time" is given. The smallest scale keeps its default, so
            // the bubble grows from 0.2 to 1.
            return std::make_shared<BubbleAnimation>(Appearance::appears, given.number("time", 0.4f));
        case TYPE_BUBBLE_DISAPPEAR_ANIMATION:
            return std::make_shared<BubbleAnimation>(Appearance::disappears, given.number("time", 0.4f));
        case TYPE_MINI_GAME_BUBBLES:
            return std::make_shared<MiniGameBubblesAnimation>(parameters.get("isComboPart", false));
        case TAB_JUMP_ANIMATION:
            return std::make_shared<SmallJumpEffect>(given.number("delay"));
        case TYPE_WINDOW_TOP_DOWN_ANIMATION:
            return std::make_shared<QZWindowTopToDownAnimation>(given.view("loadedView"),
                                                                given.view("shadow"));
        case TYPE_WINDOW_ICON_SHOW_EFFECT:
            // The delay staggers a row: icons given 0, 0.1 and 0.2 start a tenth of a second
            // apart.
            return std::make_shared<QZWindowIconShowEffect>(given.number("delay"));
        default:
            return AnimationFactory::getAnimation(type, parameters);
    }
}

}  // namespace wrenholt

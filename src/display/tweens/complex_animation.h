// Several animations at once, each on an object of its own, with one report when the last has ended.
#pragma once

#include "core/startup/game_context.h"
#include "display/tweens/ianimation.h"
#include "display/tweens/wrenholt_animation_factory.h"

namespace wrenholt {

class ComplexAnimation {
public:
    explicit ComplexAnimation(std::function<void()> onComplete) : onComplete_(std::move(onComplete)) {}

    void add(int type, const Ref<IJXObject>& target) {
        animations_.emplace_back(GameContext::animationFactory->getAnimation(type), target);
    }
    void start() {
        const auto running = std::make_shared<size_t>(animations_.size());
        for (const auto& [animation, target] : animations_)
            animation->start(target, [running, report = onComplete_] {
                if (--*running == 0 && report) report();
            });
    }
    void kill() {
        for (const auto& [animation, target] : animations_)
            animation->stop();
    }

private:
    std::function<void()> onComplete_;
    std::vector<std::pair<std::shared_ptr<IAnimation>, Ref<IJXObject>>> animations_;
};

// A click tooltip's indicator unfolds, and those of its actions that are active come as bubbles; or they go.
template <Appearance appearance>
class ClickTooltipAnimation final : public ComplexAnimation {
public:
    ClickTooltipAnimation(const Ref<IJXObject>& indicatorRoot, const std::vector<Ref<IJXObject>>& actions,
                          std::function<void()> onComplete)
        : ComplexAnimation(std::move(onComplete)) {
        using Types = WrenholtAnimationFactory;
        constexpr bool appears = appearance == Appearance::appears;
        add(appears ? Types::TYPE_UNFOLD_APPEAR_ANIMATION : Types::TYPE_UNFOLD_DISAPPEAR_ANIMATION,
            indicatorRoot);
        for (const Ref<IJXObject>& action : actions)
            if (action && action->active())
                add(appears ? Types::TYPE_BUBBLE_APPEAR_ANIMATION : Types::TYPE_BUBBLE_DISAPPEAR_ANIMATION,
                    action);
    }
};
using ClickTooltipShowAnimation = ClickTooltipAnimation<Appearance::appears>;
using ClickTooltipHideAnimation = ClickTooltipAnimation<Appearance::disappears>;

}  // namespace wrenholt

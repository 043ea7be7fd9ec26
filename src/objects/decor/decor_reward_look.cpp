// How a chest opens, and what it tells the player.

#include "core/commands/game_actions.h"
#include "core/sound/sounds.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "core/time/timer_helper.h"
#include "display/effects/visual_effects.h"
#include "display/models/animation_names.h"
#include "display/models/animation_player.h"
#include "display/models/object_base_model.h"
#include "display/tweens/animation_factory.h"
#include "display/tweens/ianimation.h"
#include "display/world/world.h"
#include "economy/drops/drop_manager.h"
#include "economy/rewards/resource_requirements.h"
#include "minigames/hidden_decor/hidden_decor_game_manager.h"
#include "objects/decor/decor_object_base.h"
#include "objects/decor/decor_reward_base.h"
#include "objects/decor/decor_tooltips.h"

namespace wrenholt {

// ---- It opens ----

void DecorRewardBase::onEndProcessAction(GameAction& action) {
    // Runs after the base has handled the command, and goes on only for a PICK that wasn't skipped
    // while isAnimated_ is set. It then starts the opening, and onFinishOpenAnimation does the
    // rest when that ends.
    BuildingBase::onEndProcessAction(action);
    if (action.name() != Command::PICK || action.shouldSkipRequest() || !isAnimated_) return;
    // The successor already stands in the world by now, so it is switched off here and on again in
    // vanish. It is empty when inheritObjectInfo wasn't called, as when nothing takes the chest's
    // place.
    if (successor_) successor_->setActive(false);
    showIconsWhile(false, *this);
    playPickAnimation(action, whileAlive(this, [this] { onFinishOpenAnimation(); }));
}

// Opens the chest in one of two ways: a tween of the whole view, or the model's own clip when the
// type is "open". Without needOpenAnimation it returns at once and onComplete isn't called.
void DecorRewardBase::playPickAnimation(GameAction&, std::function<void()> onComplete) {
    if (!meta().needOpenAnimation()) return;
    playSound(Sounds::objectHarvest);
    // onComplete is moved away only inside this returning branch, so the code below can still use
    // it.
    if (meta().typeOpenAnimation() != "open")
        return GameContext::animationFactory
            ->getAnimation(AnimationFactory::TYPE_OPEN_CHEST_ANIMATION,
                           {{"jumpAnimationTime", static_cast<float>(meta().jumpAnimationTime())},
                            {"yoyoAnimationTime", meta().yoyoAnimationTime()},
                            {"yoyoAnimationForce", meta().yoyoAnimationForce()}})
            ->start(view, std::move(onComplete));

    playObjectEffect(VisualEffectNames::OPEN);
    // Without a model, or with a player that is off or lacks the clip, onComplete is called at
    // once. The rewards and the successor wait for that call and would otherwise stay hidden.
    AnimationPlayer* player = model ? &model->animationPlayer() : nullptr;
    // A clip that isn't played never ends.
    if (!player || !player->isEnabled() || !player->hasAnimation(AnimationNames::OPEN)) return onComplete();
    player->play(AnimationNames::OPEN, AnimationPlayer::TAKE_FROM_CONFIG,
                 [onComplete](const std::string&) { onComplete(); });
}

// It stands open for a moment, while its rewards leap out.
void DecorRewardBase::onFinishOpenAnimation() {
    // A fresh PICK that isn't sent: it only carries the held rewards and the chest as their target
    // to the DropManager.
    const std::shared_ptr<GameAction> shown = GameActions::instance().getAction(Command::PICK);
    shown->setTarget(this);
    // The exchange leaves rewards_ empty, so the same rewards can't be shown twice.
    shown->rewards = std::exchange(rewards_, {});
    DropManager::instance().loadState(*shown);
    // The removal comes last, since the effect before it is still played on this object.
    const auto vanish = [this] {
        if (successor_) successor_->setActive(true);
        playObjectEffect(VisualEffectNames::REMOVE);
        GameContext::world->removeObject(*this);
    };
    // The chest may be gone before the time is up, hence the guard around a callback that uses
    // this.
    TimerHelper::setTimeout(whileAlive(this, vanish), removeFadeoutTime());
}

void DecorRewardBase::playCurrentStateAnimation() {
    // While the chest opens, an idle clip must not take the place of the opening one.
    if (isAnimated_) return;
    if (!meta().needOpenAnimation() || !model) return BuildingBase::playCurrentStateAnimation();
    model->animationPlayer().playRandomWithPattern(AnimationNames::IDLE, AnimationPlayer::TAKE_FROM_CONFIG);
}

std::string DecorRewardBase::soundOpenChest() const {
    return soundOf("open", Sounds::chestOpen);
}

// ---- The avatar. One that opens by itself doesn't need him ----

bool DecorRewardBase::isMoveCommandForObject(const GameAction& action) const {
    return !meta().needOpenAnimation() && BuildingBase::isMoveCommandForObject(action);
}

std::optional<CharacterAnimations> DecorRewardBase::getAvatarAnimation(const GameAction& action) const {
    return meta().needOpenAnimation() ? std::nullopt : BuildingBase::getAvatarAnimation(action);
}

float DecorRewardBase::getAvatarTimeForAction(const GameAction& action) const {
    return action.name() == Command::PICK ? 1 : BuildingBase::getAvatarTimeForAction(action);
}

// ---- What it tells ----

void DecorRewardBase::updateUI() {
    // Without dontHideTooltip nothing is refreshed here, not even by ObjectBase.
    if (!meta().dontHideTooltip()) return;
    showIconsWhile(!decorOpened_, *this);
    ObjectBase::updateUI();
}

ObjectBasePopupDescriptor DecorRewardBase::getPopupDescriptor() const {
    return {description(), localized("clickForOpen")};
}

std::optional<ObjectBaseTooltipIconsDescriptor> DecorRewardBase::getTooltipIconsDescriptor() {
    if (!isOnOwnEstate() || meta().needPickCursor() || decorOpened_) return {};
    // Only the first cost gets an icon: with a price of 1 key and 5 coins, in that order, the key
    // is shown. A chest that costs nothing falls through to the icons of the base.
    if (const auto costs = pickRequirements().getNegativeRewardsArray(); !costs.empty())
        return iconOver(*this, costs.front().meta, ObjectBaseIconsTooltipType::Ask);
    return BuildingBase::getTooltipIconsDescriptor();
}

ObjectBaseTooltipType DecorRewardBase::clickTooltipType() const {
    // The tooltip is left out only when both hold: the chest has an opening animation and needs no
    // pick cursor. In the other three cases a click shows the tool.
    const bool opensAtOnce = meta().needOpenAnimation() && !meta().needPickCursor();
    return opensAtOnce ? ObjectBaseTooltipType::None : ObjectBaseTooltipType::ClickTooltip;
}

std::optional<ObjectBaseClickTooltipDescriptor> DecorRewardBase::getClickTooltipDescriptor() {
    // On an estate that isn't the player's own, the hidden decor game decides what a click shows.
    if (!isOnOwnEstate()) return HiddenDecorGameManager::instance().getDecorClickTooltipDescriptor(*this);
    return toolThatTaps(actionCursor(), 1);
}

}  // namespace wrenholt

// How a fruit tree is seen and heard, and what it tells the player.

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/data/date.h"
#include "core/sound/sounds.h"
#include "core/startup/shortcuts.h"
#include "display/models/object_base_model.h"
#include "objects/farm/fruit_tree_base.h"
#include "objects/selection/game_object_ui.h"
#include "platform/users/user_manager.h"
#include "tessel/data/format.h"
#include "ui/controls/predefined_action_cursors.h"

namespace wrenholt {

// ---- What the avatar does ----

bool FruitTreeBase::isMoveCommandForObject(const GameAction& action) const {
    return action.name() == Command::PICK && isWizened();
}

std::optional<CharacterAnimations> FruitTreeBase::getAvatarAnimation(const GameAction& action) const {
    if (!isMoveCommandForObject(action)) return {};
    return CharacterAnimations{CharacterAnimations::HACK, CharacterAnimations::AX};
}

float FruitTreeBase::getAvatarTimeForAction(const GameAction& action) const {
    // Looks at the command's name alone, so watering and harvesting get this time as well as
    // felling.
    return action.name() == Command::PICK ? 2 : 0;
}

std::string FruitTreeBase::getAvatarSound(const GameAction& action) const {
    if (action.name() != Command::PICK) return {};
    // Goes by the state at the moment of the call, so callers ask before they change it. Felling
    // would get Sounds::none, but processLocalPick() has returned by then.
    return std::string(isCompleted() ? Sounds::objectHarvest
                       : isWaiting() ? Sounds::objectWater
                                     : Sounds::none);
}

// ---- Models ----

std::string FruitTreeBase::model3dName() const {
    // All young trees share one model. Later the state is part of the name: a base name "apple"
    // gives "apple_03" when ripe.
    return isPreparing() ? "seedling" : fmt::format("{}_0{}", ObjectBase::model3dName(), state());
}

std::string FruitTreeBase::model3dPath() const {
    // The folder carries no state, so the models of all later states lie together, as in
    // "fruit_trees/apple/". The seedling has a folder of its own, and this choice must match the
    // one in model3dName().
    return "fruit_trees/" + (isPreparing() ? "seedling" : ObjectBase::model3dName()) + "/";
}

void FruitTreeBase::playCurrentStateAnimation() {
    ObjectBase::playCurrentStateAnimation();
    // There may be no model yet. The time shift is drawn once per tree and is the same in both
    // animations, so a tree keeps its own offset when it changes between them.
    if (model) model->shake(1.75f, outOfSyncTimeshift_, IJXObject::Sway::always);
}

void FruitTreeBase::playOverAnimation() {
    ObjectBase::playOverAnimation();
    if (model) model->shake(100, outOfSyncTimeshift_, IJXObject::Sway::always);
}

// ---- What it tells ----

void FruitTreeBase::updateUI() {
    // Icons are brought up here for watering and harvesting, not for a withered tree, and only
    // once the tree stands in the world and has a UI.
    if ((isWaiting() || isCompleted()) && isInWorld && objectUI()) objectUI()->showIconsTooltip();
    ObjectBase::updateUI();
}

std::string FruitTreeBase::actionCursor() const {
    if (isWaiting()) return PredefinedActionCursors::WATER;
    if (isCompleted()) return PredefinedActionCursors::BUCKET;
    // Felling uses the cursor that the item names; a growing tree has none.
    return isWizened() ? meta().pickCursor() : "";
}

ObjectBasePopupDescriptor FruitTreeBase::getPopupDescriptor() const {
    const std::string timeLeft = Date::getFormattedTimeTickString(timerForNextTick.evalSecondsToFinish());
    const std::string made =
        tessel::formatText(localized("madeHarvestsText"), madeHarvests(), needHarvests());
    // A seedling has borne nothing yet, so its text leaves out the count of harvests that the
    // later states show.
    if (isPreparing()) return {description(), localized("grow_in", ':') + " " + timeLeft};
    if (isProcessing())
        return {description(), fmt::format("{} {}\n{}", localized("in_process", ':'), timeLeft, made)};
    // A withered tree shows its name alone, without a hint to click.
    if (!isWaiting() && !isCompleted()) return {description(), ""};
    const std::string deed = localized(isWaiting() ? "do_watering" : "do_harvesting");
    return {description(), tessel::formatText(localized("clickFor"), deed) + "\n" + made};
}

ObjectBaseTooltipType FruitTreeBase::clickTooltipType() const {
    // The range check matters because isPreparing() also accepts negative states: such a tree is
    // treated as a seedling elsewhere, but gets no click tooltip.
    const bool isKnown = state() >= STATE_PREPARING && state() <= STATE_WIZENED;
    return isKnown ? ObjectBaseTooltipType::ClickTooltip : ObjectBaseTooltipType::None;
}

std::optional<ObjectBaseClickTooltipDescriptor> FruitTreeBase::getClickTooltipDescriptor() {
    const int64_t seconds = timeForCurrentState() / 1000;
    if (isPreparing()) return getSpeedUpClickTooltipDescriptor(seconds, &meta());
    if (isProcessing()) {
        // A tree whose harvest is no product is shown with "exp" instead, and orNone() covers the
        // case that this item is missing, too. The title reads like "Apple (2/5)".
        const ItemMeta& fruit = ItemMeta::orNone(craftReward() ? craftReward() : itemNamed("exp"));
        const std::string title =
            fmt::format("{} ({}/{})", fruit.description, madeHarvests(), needHarvests());
        return getSpeedUpClickTooltipDescriptor(seconds, title, fruit.iconName);
    }
    // The growing states have returned above, so this stops just states beyond the five known
    // ones.
    if (!isReadyForAction()) return {};
    // The label is shown for watering and felling and left out for harvesting. The action gets the
    // tree as its argument and captures nothing, so it holds no pointer to this one.
    const ObjectBaseClickTooltipItemInfo pickUp{
        {.showLabel = !isCompleted(), .iconCursorName = actionCursor()},
        [](ObjectBase& tree) { tree.executeSmartAction(); }};
    return ObjectBaseClickTooltipDescriptor{{pickUp}};
}

std::optional<ObjectBaseTooltipIconsDescriptor> FruitTreeBase::getTooltipIconsDescriptor() {
    if (!isReadyForAction() || !UserManager::instance().sceneOwner()->isPlayer()) return {};
    // Water is what the tree asks for, while the other two are what it gives; the type below
    // follows the same split.
    const ItemMeta* item = itemNamed(isWaiting()     ? "water"
                                     : isCompleted() ? meta().shopProduct
                                                     : "product_wood");
    // A name that the definitions lack, such as an unset shopProduct, means no icon.
    if (!item) return {};
    return ObjectBaseTooltipIconsDescriptor{
        .items = {{.itemMeta = item, .relatedObject = *this, .index = -1}},
        .isFrozen = !isWizened(),
        .type = isWaiting() ? ObjectBaseIconsTooltipType::Ask : ObjectBaseIconsTooltipType::Reward};
}

}  // namespace wrenholt

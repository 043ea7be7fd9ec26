// How a factory is seen at work, what hangs over it, and what a tap on it does.

#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "display/effects/visual_effects.h"
#include "display/models/animation_names.h"
#include "display/models/object_base_model.h"
#include "display/world/world_3d.h"
#include "objects/factories/factory_base.h"
#include "objects/selection/game_object_ui.h"
#include "platform/users/user_manager.h"
#include "tessel/data/numbers.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// ---- A tap ----

void FactoryBase::executeSmartAction(const ParametersCollection& parameters) {
    const std::string excuse = meta().emptyFactoryDesc();
    if (excuse.empty() || !factoryCraftItemsData().empty()) return openFactoryWindow(parameters);
    WindowProvider::showVuzuvuDialogWindow(localized(excuse));
}

// A camera that is on another way doesn't keep the window shut.
void FactoryBase::openFactoryWindow(ParametersCollection parameters) {
    if (!GameContext::world3D) return;
    Tessel3DCameraManager& camera = GameContext::world3D->camera;
    parameters.set("target", this);
    parameters.set("lastCameraZoomIndex", camera.stepIndex());
    const std::function<void()> open =
        whileAlive(this, [this, parameters] { WindowProvider::showWindow(openingWindowName(), parameters); });
    if (!camera.centerCameraOnObject(*this, {.whenDrag = CameraDragStrategy::IgnoreDrag, .onComplete = open}))
        open();
}

// ---- At work ----

std::string FactoryBase::model3dPath() const {
    const std::string name = model3dName();
    return name.empty() ? "" : "factories/" + name + "/";
}

// Work that goes on isn't begun again: sails would jump, and the smoke would break off.
void FactoryBase::playCurrentStateAnimation() {
    if (!model) return;
    AnimationPlayer& player = model->animationPlayer();
    if (!hasSlotInProgress() && UserManager::instance().sceneOwner()->isPlayer()) return player.stop();
    if (!player.isPlaying() || !player.currentAnimation().starts_with(AnimationNames::WORK))
        player.playRandomWithPattern(AnimationNames::WORK, AnimationPlayer::REPEAT_INFINITE);
}

void FactoryBase::addCurrentStateEffects() {
    if (!hasSlotInProgress()) {
        workingModel_.reset();
        removeEffect(VisualEffectNames::WORK);
    } else if (std::exchange(workingModel_, model).lock() != model) {
        playObjectEffect(VisualEffectNames::WORK);
    }
}

// ---- The bubble with what is ready ----

// Also with an empty line, so that the bubble goes with the last product.
void FactoryBase::updateUI() {
    if (GameObjectUI* ui = objectUI(); ui && (!items_.empty() || ui->iconsTooltipView()))
        ui->showIconsTooltip();
    ObjectBase::updateUI();
}

std::optional<ObjectBaseTooltipIconsDescriptor> FactoryBase::getTooltipIconsDescriptor() {
    if (!UserManager::instance().sceneOwner()->isPlayer()) return {};
    ObjectBaseTooltipIconsDescriptor bubble{
        .items = {}, .isFrozen = true, .type = ObjectBaseIconsTooltipType::Reward};
    for (const auto& slot : items_) {
        if (!slot->isFinished()) continue;
        const int quantity = slot->quantity();
        bubble.items.push_back({.itemMeta = slot->itemMeta,
                                .text = quantity > 1 ? tessel::numberText(quantity) : "",
                                .relatedObject = *this,
                                .index = indexOf(*slot)});
    }
    if (bubble.items.empty()) return {};
    return bubble;
}

void FactoryBase::executeTooltipAction(const TooltipItemInfo& item) {
    const int index = item.itemMeta ? item.index : static_cast<int>(items_.size()) - 1;
    if (index >= 0 && index < std::ssize(items_)) collectProduct(*items_[index]);
}

DropParams FactoryBase::getTooltipVisualParams(Income income) {
    GameObjectUI* ui = objectUI();
    if (!ui) return {};
    if (!ui->iconsTooltipView()) ui->showIconsTooltip();
    const auto flat = [](const Vec3& point) { return Vec3(point.x, point.y, 0); };
    const Vec3 bubble = flat(ui->iconsTooltipView()->getWorldPosition());
    DropParams way{
        .startPoint = bubble, .startSize = Size{50, 50}, .endSize = Size{50, 50}, .duration = 1.1f};
    if (income == Income::yes) {
        way.startPoint = flat(view->getScreenCoords());
        way.endPoint = bubble;
        way.visualizeNegative = way.screenDrop = true;
    }
    return way;
}

}  // namespace wrenholt

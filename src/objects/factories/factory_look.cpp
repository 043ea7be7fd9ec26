// How a factory is seen at work, what hangs over it, and what a tap on it does.

#include "core/startup/shortcuts.h"
#include "display/effects/visual_effects.h"
#include "objects/factories/factory_base.h"
#include "objects/selection/game_object_ui.h"
#include "platform/users/user_manager.h"
#include "tessel/data/numbers.h"
#include "ui/windows/nearby_window.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// ---- A tap ----

void FactoryBase::executeSmartAction(const ParametersCollection& parameters) {
    // The excuse is shown only when there is nothing to make. Without a text for it the window
    // opens even with an empty list, and the list isn't built just to find that out.
    const std::string excuse = meta().emptyFactoryDesc();
    if (excuse.empty() || !factoryCraftItemsData().empty()) return openFactoryWindow(parameters);
    WindowProvider::showVuzuvuDialogWindow(localized(excuse));
}

void FactoryBase::openFactoryWindow(ParametersCollection parameters) {
    openFromNearby(*this, openingWindowName(), std::move(parameters));
}

// ---- At work ----

std::string FactoryBase::model3dPath() const {
    const std::string name = model3dName();
    // Without a name there is no folder either, instead of a path with a gap in it.
    return name.empty() ? "" : "factories/" + name + "/";
}

void FactoryBase::playCurrentStateAnimation() {
    // In the scene of another player the factory is shown at work whatever its slots say.
    showWorkAnimation(hasSlotInProgress() || !UserManager::instance().sceneOwner()->isPlayer());
}

void FactoryBase::addCurrentStateEffects() {
    if (!hasSlotInProgress()) {
        // Forgotten, so that the next work starts the effect again even on the same model.
        workingModel_.reset();
        removeEffect(VisualEffectNames::WORK);
    } else if (std::exchange(workingModel_, model).lock() != model) {
        // The exchange has stored the current model and returned the one before. Repeated calls
        // therefore don't restart the effect, while a replaced model gets its own.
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
    // Only the owner can collect, so elsewhere no bubble appears.
    if (!UserManager::instance().sceneOwner()->isPlayer()) return {};
    ObjectBaseTooltipIconsDescriptor bubble{
        .items = {}, .isFrozen = true, .type = ObjectBaseIconsTooltipType::Reward};
    for (const auto& slot : items_) {
        if (!slot->isFinished()) continue;
        const int quantity = slot->quantity();
        // The index is the place in the line, not in the bubble: if slots 0 and 2 are finished,
        // the two icons carry 0 and 2. executeTooltipAction relies on this.
        bubble.items.push_back({.itemMeta = slot->itemMeta,
                                .text = quantity > 1 ? tessel::numberText(quantity) : "",
                                .relatedObject = *this,
                                .index = indexOf(*slot)});
    }
    if (bubble.items.empty()) return {};
    return bubble;
}

void FactoryBase::executeTooltipAction(const TooltipItemInfo& item) {
    // A tap that names no item means the last slot. In an empty line that is -1, which the next
    // check drops, and collectProduct ignores a slot that isn't finished.
    const int index = item.itemMeta ? item.index : static_cast<int>(items_.size()) - 1;
    if (index >= 0 && index < std::ssize(items_)) collectProduct(*items_[index]);
}

DropParams FactoryBase::getTooltipVisualParams(Income income) {
    GameObjectUI* ui = objectUI();
    if (!ui) return {};
    // The bubble is opened first, because its place is asked for just below.
    if (!ui->iconsTooltipView()) ui->showIconsTooltip();
    const auto flat = [](const Vec3& point) { return Vec3(point.x, point.y, 0); };
    const Vec3 bubble = flat(ui->iconsTooltipPlace());
    DropParams way{
        .startPoint = bubble, .startSize = Size{50, 50}, .endSize = Size{50, 50}, .duration = 1.1f};
    // Income turns the way round: it begins at the factory and ends at the bubble, where other
    // pictures begin.
    if (income == Income::yes) {
        way.startPoint = flat(view->getScreenCoords());
        way.endPoint = bubble;
        way.visualizeNegative = way.screenDrop = true;
    }
    return way;
}

}  // namespace wrenholt

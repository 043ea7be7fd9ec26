// How a helper is seen at work, what hangs over his hut, and what a tap on it does.

#include "core/commands/game_action_processor.h"
#include "core/startup/shortcuts.h"
#include "display/effects/visual_effects.h"
#include "objects/farm/wild_object_base.h"
#include "objects/helpers/factory_helper_base.h"
#include "objects/model/object_commands.h"
#include "objects/selection/game_object_ui.h"
#include "platform/users/user_manager.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/nearby_window.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// He waits while he is asked. Gives what lets him go on.
static std::function<void()> holdStrikes(WildObjectBase& wild) {
    // The strikes are copied before the queue is cleared, because removeCommandsForObject takes
    // out the very commands that the loop reads.
    ActionsQueue& queue = GameActionProcessor::actionsQueue();
    std::vector<URLVariables> strikes;
    for (const GameAction* strike : queue.getCommandsWithObject(&wild, Command::PICK))
        strikes.push_back(strike->urlVars);
    queue.removeCommandsForObject(&wild, ActionsQueue::StopAnimation::yes);
    // Only a plain reference to the wild object is held here, so the answer, which may come much
    // later, depends on whileAlive. The strikes are sent again in their old order, each with its
    // own variables; if this is never called, they stay out of the queue.
    return whileAlive(&wild, [&wild, strikes] {
        for (const URLVariables& strike : strikes)
            sendCommand(Command::PICK, wild, strike);
    });
}

// ---- A tap ----

// The question comes after the window, so that it lies on top.
void FactoryHelperBase::executeSmartActionInner(const ParametersCollection& parameters) {
    // Without a "target", or with one that isn't a wild object, the cast gives null and the tap
    // merely opens the window.
    const tessel::Handle<WildObjectBase> target =
        dynamic_cast<WildObjectBase*>(parameters.get<ObjectBase*>("target"));
    if (!target) return openFactoryHelperWindowWithZoom();
    // Run at once or by the second button of the question. The object may go while the question is
    // open, so the handle is tested again inside.
    const std::function<void()> start = whileAlive(this, [this, target] {
        if (target) startRemoveWildObject(*target);
    });
    // Read before start() sends anything, so that a command sent there can't bring up the
    // question.
    const bool isPlayerAtIt = GameActionProcessor::actionsQueue().objectInQueue(target.get());
    if (!isPlayerAtIt) start();
    openFactoryHelperWindow();
    if (isPlayerAtIt)
        MessageBoxUtil::showAsk(localized("continueChopOrAskHelp"), localized("btnContinue"),
                                holdStrikes(*target), localized("btnSendToFactory"), start);
}

void FactoryHelperBase::openFactoryHelperWindow() {
    WindowProvider::showWindow(openingWindowName(), {{"target", this}});
}

void FactoryHelperBase::openFactoryHelperWindowWithZoom() {
    openFromNearby(*this, openingWindowName());
}

// ---- At work ----

void FactoryHelperBase::playCurrentStateAnimation() {
    showWorkAnimation(isWorking());
}

void FactoryHelperBase::addCurrentStateEffects() {
    // Null ends an effect. If the object has gone while he still counts as working, the hut keeps
    // its effect and only the object's ends.
    showWorkOn(isWorking() ? this : nullptr, hut_);
    showWorkOn(isWorking() ? removingObject() : nullptr, object_);
}

// An effect that goes on isn't begun again.
void FactoryHelperBase::showWorkOn(ObjectBase* object, Workplace& shown) {
    // The model is compared too: the same object with a new model has the effect begun afresh.
    if (object && shown.object == object && shown.model.lock() == object->model) return;
    // Must come before "shown" is overwritten, as that is the only record of where the effect was
    // put.
    if (shown.object) shown.object->removeEffect(VisualEffectNames::WORK);
    shown = {object, object ? object->model : nullptr};
    if (object) object->playObjectEffect(VisualEffectNames::WORK);
}

// ---- The bubble with what is in the barn ----

// Also with an empty barn, so that the bubble goes with the last piece.
void FactoryHelperBase::updateUI() {
    if (GameObjectUI* ui = objectUI(); ui && (!barnItems_.empty() || ui->iconsTooltipView()))
        ui->showIconsTooltip();
    ObjectBase::updateUI();
}

std::optional<ObjectBaseTooltipIconsDescriptor> FactoryHelperBase::getTooltipIconsDescriptor() {
    if (barnItems_.empty() || !UserManager::instance().sceneOwner()->isPlayer()) return {};
    constexpr size_t mostKinds = 4;
    std::vector<TooltipItemInfo> kinds;
    for (const int itemId : barnItems_) {
        const ItemMeta* item = itemWithId(itemId);
        // Kinds stand in the order of their oldest piece, and a fifth kind gets no entry. A barn
        // of 5, 5, 7, 5 gives two entries, "x3" and "x1".
        if (kinds.size() == mostKinds || std::ranges::count(kinds, item, &TooltipItemInfo::itemMeta) > 0)
            continue;
        kinds.push_back({.itemMeta = item,
                         .text = fmt::format("x{}", std::ranges::count(barnItems_, itemId)),
                         .relatedObject = *this,
                         .index = -1});
    }
    return ObjectBaseTooltipIconsDescriptor{
        .items = std::move(kinds), .isFrozen = true, .type = ObjectBaseIconsTooltipType::Reward};
}

void FactoryHelperBase::executeTooltipAction(const TooltipItemInfo& item) {
    // An entry stands for a whole kind, so a tap takes all pieces of it; its index of -1 names no
    // place in the barn.
    if (item.itemMeta) takeAllOfType(item.itemMeta->id, getTooltipVisualParams(Income::no));
}

DropParams FactoryHelperBase::getTooltipVisualParams(Income income) {
    GameObjectUI* ui = objectUI();
    if (!ui) return {};
    // Without a bubble the status is updated first, before its place is asked for below.
    if (!ui->iconsTooltipView()) updateStatus();
    DropParams way{
        .startSize = BARN_DROP_ICON_START_SIZE, .endSize = BARN_DROP_ICON_END_SIZE, .duration = 1.1f};
    // Only income gets both ends here, from the hut to the bubble. On the way out the points are
    // left unset, and just sizes and duration are given.
    if (income == Income::yes) {
        way.startPoint = view->getScreenCoords();
        way.endPoint = ui->iconsTooltipPlace();
        way.screenDrop = way.visualizeNegative = true;
    }
    return way;
}

}  // namespace wrenholt

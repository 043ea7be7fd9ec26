/*
 * Keeps the goal card on the HUD in step with the shared goal data. setupData() stores the pointer
 * and, outside the tutorial, leads to refreshState(), which hides the card or picks one of its
 * looks by the data's state. The toggled, collapsed and completed looks end in showOnly(), which
 * switches the parts and writes the texts; after that the card is aligned and slid in or out. A
 * change of the user's action takes the same path, so picking up or putting down a tool hides the
 * card or brings it back. Clicks go on to the data object.
 */
#include "ui/hud/task_help_hud_panel.h"

#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/resolution_provider.h"
#include "core/startup/scene.h"
#include "core/startup/shortcuts.h"
#include "display/tools/user_action_base.h"
#include "display/world/world_3d.h"
#include "economy/drops/drop_targets.h"
#include "guidance/tutorial/tutor_manager.h"
#include "platform/users/user_manager.h"
#include "quests/help/task_help_controller.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {

// The way to put down a tool is shown in the card's place.
static bool holdsTool() {
    // Without a world there is no current action, so this counts as holding nothing.
    const UserActionBase* tool =
        GameContext::world3D ? GameContext::world3D->actionManager.currentAction() : nullptr;
    return tool && tool->needShowCancelMovie();
}

void TaskHelpHudPanel::initPanel() {
    // The field can be made once the layout has its container; showOnly() relies on it after
    // asking isInitialized().
    quantityTextField_.emplace(getChild("QuantityInternalContainerView"), 2);
    getTextField("TextTitle")->setText(localized("UIHelpTitle"));
    setupButton("ButtonHelpView", &TaskHelpHudPanel::onHelpClickHandler);
    setupButton("ButtonCompleteView", &TaskHelpHudPanel::onCompleteClickHandler, localized("btnComplete"));
    slide_.add(resourceView(), {0, -400});
    GameContext::eventManager->onUserActionChanged.add(this, &TaskHelpHudPanel::updateGuiPanelsOnAction);
    // setupData() may have stored its pointer before the layout was there, so the look is settled
    // here.
    refreshState();
}

void TaskHelpHudPanel::updateGuiPanelsOnAction() {
    setupData(TaskHelpController::getTaskHelpHudPanelData());
}

void TaskHelpHudPanel::setupData(const TaskHelpHudPanelData* data) {
    data_ = data;
    // During the tutorial the pointer is taken over but the look stays as it was, until the next
    // refreshState().
    if (!TutorManager::instance().tutorIsActive()) refreshState();
}

void TaskHelpHudPanel::refreshState() {
    // One failed condition is enough to hide the card, and the data must be tested here because
    // the switch below reads it. The scene's owner counts too: when it isn't the player, the goal
    // isn't shown.
    if (!isInitialized() || !data_ || !UserManager::instance().sceneOwner()->isPlayer() || holdsTool())
        return setEmptyState();
    switch (data_->state) {
        case TaskHelpHudPanelState::STATE_TOGGLED:
            setToggledState();
            break;
        case TaskHelpHudPanelState::STATE_COLLAPSED:
            setCollapsedState();
            break;
        case TaskHelpHudPanelState::STATE_COMPLETED:
            setCompletedState();
            break;
        case TaskHelpHudPanelState::STATE_EMPTY:
            setEmptyState();
            break;
    }
    setAlign();
    // Being active and being slid in are separate things: a card that has just got its look must
    // still stay out if the scene hides its panels.
    animateGuiOnWindowsChanges(Scene::hidesPanels());
}

void TaskHelpHudPanel::onHelpClickHandler() {
    if (data_) data_->processHelp();
}

void TaskHelpHudPanel::onCompleteClickHandler() {
    if (data_) data_->processComplete();
}

// ---- Where it stands ----

void TaskHelpHudPanel::animateGuiOnWindowsChanges(bool windowOpened) {
    slide_.moveTo(windowOpened ? HudSlide::Place::out : HudSlide::Place::in);
}

void TaskHelpHudPanel::setAlign() {
    if (!isInitialized() || !data_) return;
    // Measured from the middle of the screen: with a height of 1080 and a card of 240, y is 160 -
    // 540 = -380, two thirds of a card above the lower edge.
    if (data_->align == TaskHelpHudPanelAlign::ALIGN_BOTTOM_CENTER) {
        const int halfScreen = GameContext::resolutionProvider->screenScaleHeight() / 2;
        return view()->setY(2 * resourceView()->height() / 3 - static_cast<float>(halfScreen));
    }
    if (const auto* top = dynamic_cast<ITopPanelResourceDropTarget*>(UIContext::instance().currentTopHUD))
        showOnToDisplayElement(top->energyMovie(), data_->align);
}

void TaskHelpHudPanel::showOnToDisplayElement(const Ref<IJXObject>& element, TaskHelpHudPanelAlign align) {
    if (!element || !isInitialized()) return;
    const float y = UIContext::instance().staticsGui->globalToLocal(element->getUIScreenCoords()).y;
    // The offers are asked for in the top alignment alone, so currentTopHUD isn't touched for the
    // other one.
    const bool isUnderOffers =
        align == TaskHelpHudPanelAlign::ALIGN_TOP_CENTER &&
        !UIContext::instance().currentTopHUD->itemsData(OfferPanelType::TopPanel).empty();
    // Half of the card is added because its position is that of its middle. An element of 60 and a
    // card of 200 give 60 + 100 + 15 = 175, or 290 when offers need room.
    const float distance =
        element->height() + resourceView()->height() / 2 + (isUnderOffers ? 130.0f : 15.0f);
    view()->setPosition(0, align == TaskHelpHudPanelAlign::ALIGN_TOP_CENTER ? y - distance : y + distance);
}

// ---- Its looks ----

void TaskHelpHudPanel::setToggledState() {
    showOnly({"ToggledBackView", "CollapsedBackView", "QuantityExternalContainerView", "ButtonHelpView",
              "DescriptionTextView"},
             80);
}

void TaskHelpHudPanel::setCollapsedState() {
    showOnly({"CollapsedBackView", "QuantityExternalContainerView"}, 100);
}

void TaskHelpHudPanel::setCompletedState() {
    showOnly({"ToggledBackView", "ButtonCompleteView", "DoneIconView"}, 100);
}

void TaskHelpHudPanel::showOnly(std::initializer_list<std::string_view> parts, float pictureSize) {
    if (!isInitialized() || !data_) return;
    view()->setActive(true);
    // This list has to name each part that a look can ask for. Parts missing from the look are
    // switched off, so no look needs to undo the one before it.
    for (const std::string_view part :
         {"ToggledBackView", "CollapsedBackView", "QuantityExternalContainerView", "DescriptionTextView",
          "ButtonHelpView", "ButtonCompleteView", "DoneIconView"})
        getChild(part)->setActive(std::ranges::find(parts, part) != parts.end());
    // The data caps the current amount at the required one: 7 of 5 reads "5/5".
    quantityTextField_->setText(
        {std::to_string(data_->currentQuantity()), fmt::format("/{}", data_->requiredQuantity())});
    getTextField("DescriptionTextView")->setText(data_->description());
    image_.show(data_->iconPath(), getChild("ImageAnchorView"), {pictureSize, pictureSize});
}

}  // namespace wrenholt

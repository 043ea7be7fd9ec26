/*
 * Drives the bar for the places that are neither home nor a friend's estate. Setup builds both
 * halves before subscribing to the game's events, so that the handlers find their views ready.
 * Changes of place and player actions refresh the name, the picture, the combo and the chat
 * button. The countdown follows the event the location requires, and the stop button follows the
 * avatar's queued actions.
 */
#include "ui/hud/bottom/gui_bottom_panel_location.h"

#include "core/commands/actions_queue.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/shortcuts.h"
#include "minigames/combinations/combinations_game_manager.h"
#include "objects/characters/avatar_manager.h"
#include "quests/campaigns/task_event_manager.h"
#include "quests/locations/location_manager.h"
#include "ui/windows/ui_layout_helper.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// The tap does not travel by itself: it opens a window that is given the home location. While
// checkGameSpecialInactive says no, the tap has no effect.
void onBackHomeButtonBackgroundClickHandler() {
    if (CombinationsGameManager::instance().checkGameSpecialInactive())
        WindowProvider::showWindow(Windows::LocationWindowGoHome,
                                   {{"location", &GameLocations::instance().HOME}});
}

// In an undefined location the current one is not asked for its text, and the popup gets an empty
// string.
std::string getLocationImagePopupText() {
    const LocationManager& locations = LocationManager::instance();
    return locations.inUndefinedLocation() ? std::string() : locations.currentLocation().descriptionText();
}

bool isAtOtherLocation() {
    const LocationManager& locations = LocationManager::instance();
    return !locations.inHomeLocation() && !locations.inUndefinedLocation();
}

}  // namespace

void GuiBottomPanelLocation::initPanel() {
    initHalves("NewMessageNotificationPanel", -480);
    initLeftPanel();
    initRightPanel();

    GameEventManager& events = *GameContext::eventManager;
    events.taskEventBaseUpdated.add(this, &GuiBottomPanelLocation::updateTickTime);
    // Three events share one handler, which works from the present state of the queue and not from
    // what changed, so their order and number do not matter.
    events.onCommandAddedToQueue.add(this, &GuiBottomPanelLocation::updateStopActionsButton);
    events.onCommandRemovedFromQueue.add(this, &GuiBottomPanelLocation::updateStopActionsButton);
    events.onUserActionChanged.add(this, &GuiBottomPanelLocation::updateStopActionsButton);
    // The subscription covers later updates, so the countdown for the present location is started
    // by hand.
    updateTickTime();
    enter();
}

void GuiBottomPanelLocation::initLeftPanel() {
    initPublisherButton(-653);
    ButtonHelper::setupButtonLabel(
        addButton("BackHomeButtonBackground", onBackHomeButtonBackgroundClickHandler), localized("btnHome"));
    locationNameText_ = getTextField("LocationNameText");
    locationImageAnchor_ = getChild("LocationImageAnchor");
    // The popup is given a function instead of a fixed text because the place can change after the
    // popup is made.
    locationPopup_.emplace(
        locationImageAnchor_, "", [] { return getLocationImagePopupText(); },
        HintSettings{Align::UpperRight});
    eventTimer_.attach(getChild("TimerPanel"));

    addToSlide("LocationInfoPanel", -578);
    addToSlide("BackHomeButtonBackground", -775);
}

void GuiBottomPanelLocation::initRightPanel() {
    combo_.emplace(getChild("ComboPanel"));
    initStorageButton();
    initShopButton("ShopButton");
    // The layout's sale sign is switched off at setup, and this class does not switch it on again.
    getChild("SaleNotificationIcon")->setActive(false);

    addToSlide("ComboPanel", 1150);
    addToSlide("StorageButtonBackground", 720);
    addToSlide("ShopButtonBackground", 520);
}

// This replaces the base layout without calling it: each half goes to its own bottom corner of the
// safe area, with no extra offset.
void GuiBottomPanelLocation::rearrangeGuiPanel() {
    constexpr auto bottom = ElementVerticalPosition::BottomCorner;
    UiLayoutHelper::alignInSafeArea(pnlLeft_, ElementHorizontalPosition::LeftCorner, bottom, Vec2(0));
    UiLayoutHelper::alignInSafeArea(pnlRight_, ElementHorizontalPosition::RightCorner, bottom, Vec2(0));
}

void GuiBottomPanelLocation::updateGuiOnChangeLocation() {
    // At home or in an undefined location the bar keeps its last contents. The check for
    // initialization matters here too, since updateTickTime makes none of its own.
    if (!isInitialized() || !isAtOtherLocation()) return;
    updateGuiPanelsOnAction();
    updateTickTime();
}

void GuiBottomPanelLocation::updateGuiPanelsOnAction() {
    if (!isInitialized()) return;
    updateChatButton();
    updateLocationInfo();
    combo_->setupCombo();
}

void GuiBottomPanelLocation::updateLocationInfo() {
    // With no defined place to describe, the name and picture of the last one stay.
    if (LocationManager::instance().inUndefinedLocation()) return;
    const Location& location = LocationManager::instance().currentLocation();
    locationNameText_->setText(location.description());
    locImage_.show(ResourcePaths::getItemBundleSpecificUrl(location.iconName()), locationImageAnchor_,
                   LOCATION_IMAGE_SIZE);
}

void GuiBottomPanelLocation::updateTickTime() {
    const std::string event = LocationManager::instance().currentLocation().requiredEvent();
    if (event.empty()) return eventTimer_.stop();
    // The event's name is captured by value, as the timer goes on asking for the remaining seconds
    // after this method has returned. A location that requires no event has its countdown stopped
    // above.
    eventTimer_.start([event] { return TaskEventManager::instance().secondsToFinish(event); },
                      DateFormattedTimeType::MISS_MIN_AND_SEC_IF_MORE_DAY);
}

void GuiBottomPanelLocation::updateStopActionsButton() {
    stopActionsButton_->setActive(AvatarManager::instance().hasAvatarActionInQueue());
}

}  // namespace wrenholt

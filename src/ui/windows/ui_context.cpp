#include "ui/windows/ui_context.h"

#include "display/objects/tessel_context.h"
#include "display/objects/tessel_ui_jx_object.h"
#include "platform/users/user_manager.h"
#include "quests/locations/location_manager.h"
#include "tessel/platform/input.h"
#include "tessel/platform/screen.h"
#include "ui/hud/bottom/gui_bottom_panel_friend.h"
#include "ui/hud/bottom/gui_bottom_panel_home.h"
#include "ui/hud/bottom/gui_bottom_panel_location.h"
#include "ui/hud/gui_left_panel.h"
#include "ui/hud/gui_right_panel.h"
#include "ui/hud/gui_top_panel.h"
#include "ui/hud/task_help_hud_panel.h"
#include "ui/windows/input_lock.h"
#include "ui/windows/message_box_util.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

InputLock::InputLock() {
    UIContext::instance().countInputLocks(1);
}
InputLock::~InputLock() {
    UIContext::instance().countInputLocks(-1);
}

void UIContext::countInputLocks(int change) {
    inputLocks_ += change;
    gameUIScene->setEnable(inputLocks_ == 0);
}

// ---- The layers ----

UIContext::UIContext()
    : top(std::make_unique<GuiTopPanel>()),
      home(std::make_unique<GuiBottomPanelHome>()),
      friendPanel(std::make_unique<GuiBottomPanelFriend>()),
      location(std::make_unique<GuiBottomPanelLocation>()),
      right(std::make_unique<GuiRightPanel>()),
      left(std::make_unique<GuiLeftPanel>()),
      taskHelpHudPanel(std::make_unique<TaskHelpHudPanel>()) {
    for (const Ref<IJXObject>& layer : {staticsScene, staticsGui})
        layer->setEnable(false);
}

Ref<IJXObject> UIContext::addLayer(const std::string& name, const Ref<IJXObject>& parent) {
    const auto layer = IJXObject::make<TesselUIJXObject>(name);
    (parent ? parent : TesselContext::canvasRoot())->addChild(layer);
    return layer;
}

// ---- The panels ----

void UIContext::initHUDPanels() {
    for (HUDPanel* panel : allPanels()) {
        gui->addChild(panel->view());
        panel->load();
    }
    for (HUDPanel* panel : {&*home, &*friendPanel, &*location, &*taskHelpHudPanel})
        panel->view()->setActive(false);
}

std::array<HUDPanel*, 7> UIContext::allPanels() const {
    return {&*top, &*home, &*friendPanel, &*location, &*right, &*left, &*taskHelpHudPanel};
}
std::array<HUDPanel*, 5> UIContext::currentPanels() const {
    return {currentBottomHUD, currentTopHUD, currentRightPanel, currentLeftPanel, &*taskHelpHudPanel};
}

// Whoever changes the place shows the new panels when it is time for them.
void UIContext::updateGuiOnChangeLocation(const GameUser& user) {
    currentBottomHUD->view()->setActive(false);
    currentTopHUD->view()->setActive(false);
    HUDPanel& onEstate = &user == UserManager::instance().player() ? *home : *friendPanel;
    currentBottomHUD = LocationManager::instance().inHomeLocation() ? &onEstate : &*location;
    for (HUDPanel* panel : currentPanels()) {
        panel->load();
        panel->updateGuiOnChangeLocation();
    }
    rearrangeGuiPanel();
}

void UIContext::updateGuiPanelsOnAction() {
    for (HUDPanel* panel : currentPanels())
        panel->updateGuiPanelsOnAction();
}

void UIContext::resetPanelsOnReload() {
    for (HUDPanel* panel : allPanels())
        panel->resetOnReload();
}

void UIContext::rearrangeGuiPanel() {
    for (HUDPanel* panel : currentPanels())
        panel->rearrangeGuiPanel();
}

// Of the bottom bars only the one at home has offers. It hears of them while the player is away, too: the
// state of his estate is read before the bar is the current one again.
void UIContext::refreshOffersPanels() {
    for (HUDPanel* panel : {currentRightPanel, currentTopHUD, &*home})
        panel->refreshOffersPanel();
}

void UIContext::addDataSourceInPanels(const IWindowLinkedObject& source) {
    for (HUDPanel* panel : {currentRightPanel, currentTopHUD, &*home})
        panel->addDataSource(source);
}

void UIContext::disableEnableHud() {
    hudDisable_ = !hudDisable_;
    for (HUDPanel* panel : allPanels())
        panel->view()->setAlpha(hudDisable_ ? 0.0f : 1.0f);
}

// ---- Notifications ----

void UIContext::showNotification(const std::string& text, uint32_t color, float seconds, Repeated repeated) {
    showNotificationAt(Vec3(tessel::Input::instance().pointer(), 0), text, color, seconds, repeated);
}

void UIContext::popup(const Ref<IJXObject>& view, const std::string& text, uint32_t color) {
    showNotificationAt(view->getScreenCoords(), text, color);
}

Ref<IJXObject> UIContext::showGuiDif(const Vec3& globalPos, int64_t old, int64_t val) {
    // Beside a counter that has slid out for a window, nobody would know what the number means.
    const bool isInSight = globalPos.x >= 0 && globalPos.x <= tessel::Screen::instance().size().x;
    if (val == old || !isInSight) return nullptr;
    return showNotificationAt(globalPos, fmt::format("{} {}", val > old ? '+' : '-', std::abs(val - old)));
}

Ref<IJXObject> UIContext::showNotificationAt(const Vec3& globalPos, const std::string& text, uint32_t color,
                                             float seconds, Repeated repeated) {
    // Nothing of it must be cut off, so it keeps away from the sides of the screen, by about half its length,
    // and from the upper edge, to which it rises.
    const Ref<IJXObject>& screen = TesselContext::canvasRoot();
    const float length = std::min(18.0f * static_cast<float>(text.size()), 900.0f);
    const float room = std::max(0.0f, screen->width() - length) / 2;
    Vec2 place(staticsGui->globalToLocal(globalPos));
    place.x = std::clamp(place.x, -room, room);
    place.y = std::min(place.y, screen->height() / 2 - 100);
    return PopupNotifications::CreateAndShow(text, place, staticsGui, color, seconds, repeated);
}

void UIContext::showErrorMessage(const Ref<IJXObject>& view, const std::string& text) {
    if (view->parent() && WindowsManager::instance().openedWindows().empty()) return popup(view, text);
    MessageBoxUtil::showMessage(text);
}

}  // namespace wrenholt

// The layers of the interface, each over those before it, the panels around the estate, and the short ways to
// tell the player something:
//
//     UIContext::instance().showNotification(GameContext::text->get("no_room"));   // at the pointer
//     UIContext::instance().popup(barn.view, "+ 5");                               // at an object
//
// For messages with buttons see MessageBoxUtil.
#pragma once

#include <memory>

#include "core/startup/singleton.h"
#include "ui/controls/popup_notifications.h"
#include "ui/panels/hud_panel.h"

namespace wrenholt {

class GameUser;

class UIContext : public Singleton<UIContext>, public tessel::Trackable {
public:
    // What follows the estate without taking input, such as arrows over objects.
    const Ref<IJXObject> staticsScene = addLayer("staticsScene");
    // Everything of the running game
    const Ref<IJXObject> gameUIScene = addLayer("gameUIScene");
    const Ref<IJXObject> tooltips = addLayer("tooltips", gameUIScene);
    const Ref<IJXObject> staticsTooltips = addLayer("staticsTooltips", tooltips);
    const Ref<IJXObject> actionTooltips = addLayer("actionTooltips", tooltips);
    const Ref<IJXObject> gui = addLayer("gui", gameUIScene);  // the panels
    const Ref<IJXObject> drop2d = addLayer("drop2d", gameUIScene);
    const Ref<IJXObject> window = addLayer("window", gameUIScene);
    const Ref<IJXObject> popups = addLayer("popups", gameUIScene);
    const Ref<IJXObject> staticsGui = addLayer("staticsGui");  // notifications; takes no input
    const Ref<IJXObject> splashRoot = addLayer("splashRoot");
    const Ref<IJXObject> progress = addLayer("progress");  // the spinner

    // The panels. They are there from the start, but empty until initHUDPanels().
    std::unique_ptr<HUDPanel> top;
    std::unique_ptr<HUDPanel> home;
    std::unique_ptr<HUDPanel> friendPanel;
    std::unique_ptr<HUDPanel> location;
    std::unique_ptr<HUDPanel> right;
    std::unique_ptr<HUDPanel> left;
    std::unique_ptr<HUDPanel> taskHelpHudPanel;
    // Those for the place where the player is
    HUDPanel* currentTopHUD = &*top;
    HUDPanel* currentBottomHUD = &*home;
    HUDPanel* currentRightPanel = &*right;
    HUDPanel* currentLeftPanel = &*left;

    void initHUDPanels();
    // The player has come to a place that belongs to this user.
    void updateGuiOnChangeLocation(const GameUser& user);
    void updateGuiPanelsOnAction();
    void resetPanelsOnReload();
    void rearrangeGuiPanel();
    void refreshOffersPanels();
    void addDataSourceInPanels(const IWindowLinkedObject& source);
    // Hides all panels, or shows them again.
    void disableEnableHud();
    bool hudDisable() const { return hudDisable_; }

    // A text that rises and fades, at the pointer.
    using Repeated = PopupNotifications::Repeated;
    void showNotification(const std::string& text, uint32_t color = 0, float seconds = 2,
                          Repeated repeated = Repeated::shown);
    // The same at something of the interface or the estate.
    void popup(const Ref<IJXObject>& view, const std::string& text, uint32_t color = 0);
    // The same at a point in pixels, from the lower left. Gives its view, which may be destroyed early.
    Ref<IJXObject> showNotificationAt(const Vec3& globalPos, const std::string& text, uint32_t color = 0,
                                      float seconds = 2, Repeated repeated = Repeated::shown);
    // What a counter has gained or lost: "+ 3".
    Ref<IJXObject> showGuiDif(const Vec3& globalPos, int64_t old, int64_t val);
    // At the view, or in a box if there are windows over it.
    void showErrorMessage(const Ref<IJXObject>& view, const std::string& text);

private:
    friend class Singleton<UIContext>;
    friend class InputLock;
    UIContext();

    static Ref<IJXObject> addLayer(const std::string& name, const Ref<IJXObject>& parent = nullptr);
    std::array<HUDPanel*, 7> allPanels() const;
    std::array<HUDPanel*, 5> currentPanels() const;
    void countInputLocks(int change);

    bool hudDisable_ = false;
    int inputLocks_ = 0;
};

}  // namespace wrenholt

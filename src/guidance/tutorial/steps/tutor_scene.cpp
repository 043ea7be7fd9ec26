/*
 * Sets the HUD panels, the taps that the estate accepts and the camera's freedom while a tutorial
 * runs. It keeps no state of its own: each setting is written to UIContext or to
 * GameContext::world3D and holds until another call changes it.
 */
#include "guidance/tutorial/steps/tutor_scene.h"

#include "core/startup/game_context.h"
#include "display/world/world_3d.h"
#include "objects/model/object_base.h"
#include "ui/hud/gui_top_panel.h"
#include "ui/windows/ui_context.h"

namespace wrenholt {
namespace {

GuiTopPanel& topPanel() {
    return static_cast<GuiTopPanel&>(*UIContext::instance().currentTopHUD);
}

}  // namespace

void TutorScene::showPanels(const Panels& panels) {
    UIContext& ui = UIContext::instance();
    ui.currentBottomHUD->view()->setActive(panels.bottom);
    ui.left->view()->setActive(panels.left);
    ui.currentRightPanel->view()->setActive(panels.right);
    GuiTopPanel& top = topPanel();
    // The experience bar belongs to the top panel, so either flag needs that view active. If both
    // are set, experience wins: input is off, and the bar is shown after the rest is hidden.
    top.view()->setActive(panels.top || panels.experience);
    top.view()->setEnable(!panels.experience);
    if (!panels.experience) return top.showAllPanels();
    top.hideAllPanels();
    top.showExpPanel();
}

bool TutorScene::isGameReadyToStartTutor() {
    const UIContext& ui = UIContext::instance();
    return ui.currentBottomHUD->isInitialized() && ui.top->isInitialized() &&
           ui.currentRightPanel->isInitialized();
}

void TutorScene::acceptClicksOn(ObjectBase* object) {
    TesselUserInputProvider::Objects objects;
    if (object) objects.push_back(object);
    GameContext::world3D->controller.addAcceptableObjects(std::move(objects));
}

void TutorScene::holdCamera() {
    WorldController& controller = GameContext::world3D->controller;
    controller.setDragEnabled(WorldController::Enabled::no);
    controller.enabledWheel = false;
}

void TutorScene::release() {
    // With experience left false, the top panel gets its input back too.
    showPanels({.bottom = true, .top = true, .left = true, .right = true});
    World3D& world = *GameContext::world3D;
    world.controller.setDragEnabled(WorldController::Enabled::yes);
    world.controller.enabledWheel = true;
    world.controller.resetAcceptableObjects();
    world.camera.snapCameraToObject(nullptr);
}

}  // namespace wrenholt

/*
 * Places the strip of offers in the upper right corner and shows it by whose estate the scene is.
 * Visibility and sliding are apart: one switches the view on or off, the other moves it.
 */
#include "ui/hud/gui_right_panel.h"

#include "core/startup/scene.h"
#include "core/startup/shortcuts.h"
#include "platform/users/game_user.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

void GuiRightPanel::initPanel() {
    offerPanelView_ = getChild("offer_panel");
    offers_.attach(offerPanelView_);
    rearrangeGuiPanel();
    resetPanelVisibilities();
    animateGuiOnWindowsChanges(Scene::hidesPanels());
}

void GuiRightPanel::rearrangeGuiPanel() {
    if (!offerPanelView_) return;
    UiLayoutHelper::alignInSafeArea(offerPanelView_, ElementHorizontalPosition::RightCorner,
                                    ElementVerticalPosition::TopCorner, {OFFER_PANEL_X, OFFER_PANEL_Y});
    // Has to follow the alignment, because the slide takes the present position as home.
    slide_.add(offerPanelView_, {480, 0});
}

void GuiRightPanel::updateGuiOnChangeLocation() {
    offerPanelVisible_ = player().isSceneOwner();
    resetPanelVisibilities();
}

}  // namespace wrenholt

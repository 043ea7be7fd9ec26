/*
 * Shows the barn while goods fly to it and hands each quantity above zero to the list over it.
 * Setup hides the barn and starts a fade that runs on the frames listener; from then on the fade
 * alone sets its alpha, by the drops under way and the list's own alpha.
 */
#include "ui/hud/gui_bottom_panel_home.h"

#include "core/startup/game_context.h"
#include "economy/drops/drop_manager.h"
#include "ui/windows/ui_layout_helper.h"

namespace wrenholt {

void GuiBottomPanelHome::initPanel() {
    pnlRight_ = getChild("RightPanel");
    pnlRight_->setEnable(false);
    storageButtonTarget_ = getChild("StorageButtonTarget");
    storageButtonBack_ = getChild("StorageButtonBack");
    storageButtonBack_->setAlpha(0);
    // Must come before the listener below, as fadeBarn reads the collector without asking whether
    // it is there.
    dropCollector_.emplace(getTextField("StorageDropCollector"));
    GameContext::framesListener->add(this, &GuiBottomPanelHome::fadeBarn);
    rearrangeGuiPanel();
}

void GuiBottomPanelHome::rearrangeGuiPanel() {
    UiLayoutHelper::alignInSafeArea(pnlRight_, ElementHorizontalPosition::RightCorner,
                                    ElementVerticalPosition::BottomCorner, {6, 1});
}

void GuiBottomPanelHome::resetOnReload() {
    if (dropCollector_) dropCollector_->reset();
}

void GuiBottomPanelHome::collectStorageDrop(const std::string& itemName, int64_t quantity) {
    if (dropCollector_ && quantity > 0) dropCollector_->collect(itemName, quantity);
}

// It is whole for as long as the list can be read.
void GuiBottomPanelHome::fadeBarn(float frameTime) {
    const bool isNeeded = DropManager::instance().areGoodsOnTheirWay() || dropCollector_->alpha() > 0.1f;
    const float step = frameTime / 0.3f;
    // A frame time of 0.03 is a step of 0.1, so 0.95 ends at 1 and not at 1.05.
    const float alpha = std::clamp(storageButtonBack_->alpha() + (isNeeded ? step : -step), 0.0f, 1.0f);
    if (alpha != storageButtonBack_->alpha()) storageButtonBack_->setAlpha(alpha);
}

}  // namespace wrenholt

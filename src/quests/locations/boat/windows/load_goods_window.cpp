/*
 * Shows hold and pier as two scrolling lists with a bar for the weight aboard, and offers to empty
 * or fill the hold in one go. Every refresh reads both sides again, so the buttons merely pass
 * orders to the BoatManager and leave the lists alone. Emptying asks for confirmation whenever
 * something is aboard; filling asks only if the hold already has goods in it.
 */
#include "quests/locations/boat/windows/load_goods_window.h"

#include "core/startup/shortcuts.h"
#include "quests/locations/boat/boat_manager.h"
#include "ui/windows/message_box_util.h"

namespace wrenholt {

void LoadGoodsWindow::initWindowResources() {
    getTextField("HoldTitle")->setText(localized("landingPierCargoHoldTitle"));
    getTextField("PierTitle")->setText(localized("pierTitle"));
    getTextField("HoldEmptyText")->setText(localized("uiHoldIsEmpty"));
    getTextField("PierEmptyText")->setText(localized("uiPierIsEmpty"));
    holdProgressBar_.emplace(getChild("ProgressBarHold")).init(100, 200);
    setTooltip(holdProgressBar_->resource(), localized("lw_progressCargoTip"), {Align::UpperLeft, 0});

    const std::string& unload = localized("lplw_buttonUnloadText");
    // This button gets its words as a tooltip alone, whereas the fill button below has them as its
    // label too.
    setTooltip(setupButton("HoldUnloadButton", &LoadGoodsWindow::onOutHold), unload);
    const std::string& fill = localized("fillHoldText");
    setTooltip(setupButton("PierLoadButton", &LoadGoodsWindow::onOutPier, fill), fill);
    setupButton("CloseButton", &LoadGoodsWindow::closeWindowHandler);

    holdItemsPanel_.attachPanel(getChild("HoldGoodsAnchor"));
    holdItemsPanel_.attachArrows(getChild("ArrowHoldUp"), getChild("ArrowHoldDown"));
    pierItemsPanel_.attachPanel(getChild("PierGoodsAnchor"));
    pierItemsPanel_.attachArrows(getChild("ArrowPierUp"), getChild("ArrowPierDown"));
}

void LoadGoodsWindow::onRefreshWindow() {
    holdItemsPanel_.show(getBoatItemsData());
    pierItemsPanel_.show(getStorageItemsData());
    // The panels must have their new lines before this, since the "empty" texts depend on what
    // they now hold.
    getChild("HoldEmptyText")->setActive(holdItemsPanel_.itemsData().empty());
    getChild("PierEmptyText")->setActive(pierItemsPanel_.itemsData().empty());
    const BoatManager& boat = BoatManager::instance();
    holdProgressBar_->updateProgress(boat.storageCurrentWeight(), boat.storageMaxCapacity());
}

void LoadGoodsWindow::unloadEverything() {
    // With nothing aboard there is no question to ask.
    if (getBoatItemsData().empty()) return;
    // The answer may come later, so the lambda captures nothing of the window and unloads what is
    // aboard at that time.
    MessageBoxUtil::askAreYouSure(localized("msgUnloadBoatAllLoc"),
                                  [] { BoatManager::instance().removeAllItems(); });
}

// Who has chosen goods himself may take the button for the one that confirms them.
void LoadGoodsWindow::onOutPier() {
    // What fits is worked out when this runs, not when the question is put, so the load matches
    // the barn and the free room at the moment of the answer.
    const auto fill = [] {
        BoatManager& boat = BoatManager::instance();
        boat.addItemsToBoat(boat.everythingThatFits());
    };
    if (getBoatItemsData().empty()) return fill();
    MessageBoxUtil::askAreYouSure(localized("msgFillHold"), fill);
}

}  // namespace wrenholt

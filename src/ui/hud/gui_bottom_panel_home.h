// The bar along the bottom of the player's own estate. Goods fly into the barn at its right end, and are
// listed over it.
//
// TODO(ui/hud): all its buttons, badges and strips, and sliding away under windows. Until the barn is the
// button that opens the storage, it is only seen while goods arrive.
#pragma once

#include "economy/drops/drop_targets.h"
#include "ui/hud/storage_drop_collector.h"
#include "ui/panels/hud_panel.h"

namespace wrenholt {

class GuiBottomPanelHome final : public HUDPanel, public IBottomPanelResourceDropTarget {
public:
    GuiBottomPanelHome() : HUDPanel("GuiBottomPanelHome", "windows/QZGuiPanelBottomHome.json") {}

    void rearrangeGuiPanel() override;
    void resetOnReload() override;
    void collectStorageDrop(const std::string& itemName, int64_t quantity) override;
    Ref<IJXObject> storageMovie() const override { return storageButtonTarget_; }

private:
    void initPanel() override;
    void fadeBarn(float frameTime);

    Ref<IJXObject> pnlRight_, storageButtonBack_, storageButtonTarget_;
    std::optional<StorageDropCollector> dropCollector_;
};

}  // namespace wrenholt

// Where the player runs a factory: its recipes above, its line below. It changes nothing by itself, and only
// tells the factory how things shall fly. It is opened with
//
//     "target"                 the factory
//     "lastCameraZoomIndex"    the step that the camera returns to afterwards
//     "executedForClass"       the name of a product to point at
//     "opened_for_relic", "opened_for_relic_alternative"    an item whose parts it lists, or one such part
#pragma once

#include "objects/factories/factory_base.h"
#include "objects/factories/windows/factory_craft_icon.h"
#include "objects/factories/windows/factory_queue_item_icon.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/nearby_window.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class FactoryWindow : public UIWindow {
public:
    FactoryWindow();

    // Null unless it is open.
    static FactoryWindow* opened();

    // ---- For its icons ----
    void create(const FactoryCraftIcon& card);
    void collect(const FactoryQueueItemIcon& icon);
    void cancel(const FactoryQueueItemIcon& icon);

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override;
    void onWindowRemoveFromScene() override;

    void showQueue();
    void pointAtProduct();
    void customize();
    // Turns the line's page to where the next product will stand.
    const FactoryQueueItemIcon& showFreePlace();
    // Null unless it is in sight.
    FactoryCraftIcon* cardOf(const FactorySlotItem& slot) const;

    tessel::Handle<FactoryBase> factory_;
    const ItemMeta* openedForRelic_ = nullptr;
    const ItemMeta* openedForRelicAlternative_ = nullptr;
    const ItemMeta* executedForClass_ = nullptr;
    int slotCount_ = 0;
    CameraWayBack wayBack_;
    bool hasArrived_ = false;  // its animation is over

    InfiniteScrollablePanel<FactoryCraftIcon> panelRecipes_{
        *this, {.tableSize = {2, 1}, .itemsCellSize = {1218, 310}}};
    ScrollablePanel<FactoryQueueItemIcon> panelQueue_{
        *this, {.tableSize = {1, 4}, .itemsCellSize = {153, 195}, .panelCorrection = {-231, -29}}};
};

}  // namespace wrenholt

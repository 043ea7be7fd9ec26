// Where the player gives a helper something to clear, sees how far he has got and empties his barn. It is
// opened with
//
//     "target"                 the helper
//     "lastCameraZoomIndex"    the step that the camera returns to afterwards
#pragma once

#include "objects/helpers/factory_helper_base.h"
#include "ui/controls/countdown_text.h"
#include "ui/panels/scrollable_panel.h"
#include "ui/windows/nearby_window.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

// A piece in the barn. A tap takes it.
class FactoryHelperProductItem : public GameItemIcon<FactoryHelperBase::BarnData> {
public:
    FactoryHelperProductItem()
        : GameItemIcon("windows/QZFactoryHelperProductItem.json", "FactoryHelperProductItem") {}

    int indexAtBarn() const { return data().indexAtBarn; }

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override;
};

class FactoryHelperWindow : public UIWindow {
public:
    FactoryHelperWindow();

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void onWindowAddToScene() override { aimDrops(); }
    void onWindowRemoveFromScene() override;

    void showBarn();
    void showWork(const WildObjectBase& object);
    void aimDrops();

    void onStartChooseObject();
    void cancelWork();
    void takeAll();
    void improve();
    void customize();
    void goToObject();

    tessel::Handle<FactoryHelperBase> factory_;
    CameraWayBack wayBack_;

    ImageItem buildingImage_, objectImage_, productImage_;
    CountdownText nextStrike_;
    ScrollablePanel<FactoryHelperProductItem> barnPanel_{*this,
                                                         {.tableSize = {3, 3},
                                                          .itemsCellSize = {135, 135},
                                                          .panelCorrection = {-130.7f, 108.5f},
                                                          .scrollItemsCount = 1}};
};

}  // namespace wrenholt

// Moves a chosen number of one kind of goods, its "itemMeta", into the hold or out of it. It shows how things
// would stand, and gives no command until the player confirms.
#pragma once

#include "ui/controls/plus_minus_hold_control.h"
#include "ui/controls/progress_bar_base.h"
#include "ui/windows/ui_window.h"

namespace wrenholt {

class LocationProductLoadWindow : public UIWindow {
public:
    LocationProductLoadWindow()
        : UIWindow({.resourcePath = "windows/LocationProductLoadWindow.json", .needPlaySoundClose = false}) {}

private:
    void initWindowResources() override;
    void initBeforeShow() override;
    void onRefreshWindow() override;
    void updateStorageView();

    // ---- How things would stand ----
    int64_t remainAtStorageQuantity() const;
    int64_t remainAtBoatQuantity() const;
    int64_t boatCurrentCapacityWithOurChanges() const;
    int64_t remainBoatWeight() const;

    bool canIncreaseValue() const;
    bool canDecreaseValue() const { return remainAtBoatQuantity() > 0; }
    void onValueChanged(int step);
    void onLoadProduct();
    void onUnloadProduct();

    std::optional<ProgressBarBase> progressBarCargo_;
    std::optional<PlusMinusHoldControl> plusMinusControl_;
    ImageItem productImage_;
    const ItemMeta* openedForItem_ =
        nullptr;                  // from the first show on; without one, that of which there is none
    int quantityDifference_ = 0;  // above 0 into the boat
};

}  // namespace wrenholt

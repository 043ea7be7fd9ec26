/*
 * Lets the player pick how many pieces of one item to move between barn and boat. All figures on
 * display derive from a single signed number, quantityDifference_, added to what the managers
 * report at that moment: plus means into the boat, minus out of it. The plus and minus control
 * changes that number within the limits of stock and hold, and updateStorageView() redraws after
 * each change. Only confirming sends a command to BoatManager, after which the window closes.
 */
#include "quests/locations/boat/windows/location_product_load_window.h"

#include "core/startup/shortcuts.h"
#include "economy/storage/shed_manager.h"
#include "economy/storage/storage_manager.h"
#include "quests/locations/boat/boat_manager.h"
#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

void LocationProductLoadWindow::initWindowResources() {
    using Window = LocationProductLoadWindow;
    getTextField("TextTitleView")->setText(localized("lplw_titleText"));
    getTextField("TextBoatView")->setText(localized("lplw_boatQuantity"));
    getTextField("TextStorageView")->setText(localized("lplw_storageQuantity"));
    getTextField("TextBoatWeightView")->setText(localized("lplw_boatWeight"));
    setupButton("ButtonGreenLoadView", &Window::onLoadProduct, localized("lplw_buttonLoadText"));
    // The grey and the green button share a handler. The grey one shows while the difference is 0,
    // and onLoadProduct() then returns without doing anything.
    setupButton("ButtonGreyLoadView", &Window::onLoadProduct, localized("lplw_buttonLoadText"));
    setupButton("ButtonRedUnloadView", &Window::onUnloadProduct, localized("lplw_buttonUnloadText"));
    setupButton("ButtonCloseView", &Window::closeWindowHandler);
    getTextField("NothingChosenView")->setText("0");
    progressBarCargo_.emplace(getChild("ProgressBarCargoView")).init(0, 100);

    // Keeps the pointer valid before the first show, since the callbacks set up below read the
    // item through it.
    openedForItem_ = &ItemMeta::none();
    plusMinusControl_.emplace(getChild("ButtonPlusActiveView"), getChild("ButtonMinusActiveView"),
                              getChild("ButtonPlusDisabledView"), getChild("ButtonMinusDisabledView"));
    plusMinusControl_->setupCallbacks([this] { return canIncreaseValue(); },
                                      [this] { return canDecreaseValue(); },
                                      [this](int step) { onValueChanged(step); });
}

void LocationProductLoadWindow::initBeforeShow() {
    // A missing parameter gives the empty meta, so the code after this needs no null checks.
    openedForItem_ = &ItemMeta::orNone(parameters().get<const ItemMeta*>("itemMeta"));
    // Closing without confirming leaves the difference as it was, so it has to start from zero at
    // each show.
    quantityDifference_ = 0;
    getTextField("TextItemNameView")->setText(openedForItem_->description);
    getTextField("TextWeight")->setText(std::to_string(openedForItem_->weight()));
    productImage_.show(GameItemIconBaseDataEntity(*openedForItem_).iconBundleUrl(),
                       getChild("ImageAnchorView"), {100, 100});
}

void LocationProductLoadWindow::onRefreshWindow() {
    // Refreshes the buttons' state as well as the figures, because stock or hold may have changed
    // while the window was open.
    plusMinusControl_->onRefresh();
    updateStorageView();
}

void LocationProductLoadWindow::updateStorageView() {
    getTextField("TextStorageCountView")->setText(std::to_string(remainAtStorageQuantity()));
    getTextField("TextBoatCountView")->setText(std::to_string(remainAtBoatQuantity()));
    getTextField("TextBoatWeightCountView")
        ->setText(std::to_string(remainAtBoatQuantity() * openedForItem_->weight()));
    // Shows the weight as it would be after the move, not the present one. With 40 aboard, a
    // weight of 5 and a difference of -2, the bar stands at 30.
    progressBarCargo_->updateProgress(boatCurrentCapacityWithOurChanges(),
                                      BoatManager::instance().storageMaxCapacity());
    // The three conditions exclude each other, so exactly one of the buttons is visible.
    getChild("ButtonGreyLoadView")->setActive(quantityDifference_ == 0);
    getChild("ButtonGreenLoadView")->setActive(quantityDifference_ > 0);
    getChild("ButtonRedUnloadView")->setActive(quantityDifference_ < 0);
    // The format always writes the sign: 3 becomes "+3" and -2 stays "-2". At zero this text gives
    // way to the fixed "0" of NothingChosenView.
    getTextField("TextLoadTotalCountView")->setText(fmt::format("{:+}", quantityDifference_));
    getChild("TextLoadTotalCountView")->setActive(quantityDifference_ != 0);
    getChild("NothingChosenView")->setActive(quantityDifference_ == 0);
}

// ---- How things would stand ----

int64_t LocationProductLoadWindow::remainAtStorageQuantity() const {
    // The shed counts only when the barn has none; the two are never added up. With none in the
    // barn, 4 in the shed and a difference of 3, one remains.
    const int64_t inBarn = StorageManager::instance().getItemQuantity(openedForItem_->id);
    return (inBarn > 0 ? inBarn : ShedManager::instance().countObjectInShed(openedForItem_->id)) -
           quantityDifference_;
}

int64_t LocationProductLoadWindow::remainAtBoatQuantity() const {
    return BoatManager::instance().getItemQuantity(openedForItem_->id) + quantityDifference_;
}

int64_t LocationProductLoadWindow::boatCurrentCapacityWithOurChanges() const {
    // Widened before multiplying, so that the product is not computed in int.
    return BoatManager::instance().storageCurrentWeight() +
           int64_t{openedForItem_->weight()} * quantityDifference_;
}

int64_t LocationProductLoadWindow::remainBoatWeight() const {
    return BoatManager::instance().storageMaxCapacity() - boatCurrentCapacityWithOurChanges();
}

// ---- What the player does ----

bool LocationProductLoadWindow::canIncreaseValue() const {
    // Asks whether one more piece fits. With a weight of 5 and a hold of 100 that would carry 95,
    // one more is allowed; at 100 it is refused. An equal remainder is enough.
    return remainAtStorageQuantity() > 0 && remainBoatWeight() >= openedForItem_->weight();
}

void LocationProductLoadWindow::onValueChanged(int step) {
    // The sign of the step selects the limit that applies, so unloading stays possible when the
    // hold is full.
    if ((step > 0 && !canIncreaseValue()) || (step < 0 && !canDecreaseValue())) return;
    quantityDifference_ += step;
    updateStorageView();
}

// The command refreshes the window, which must not count the difference once more.
void LocationProductLoadWindow::onLoadProduct() {
    if (quantityDifference_ <= 0) return;
    BoatManager::instance().addItemsToBoat({{openedForItem_->id, std::exchange(quantityDifference_, 0)}});
    closeWindow();
}

void LocationProductLoadWindow::onUnloadProduct() {
    if (quantityDifference_ >= 0) return;
    // The difference is negative here, and the command takes a positive count: -3 removes 3. The
    // minus applies to the old value that the exchange returns, while the member is already 0.
    BoatManager::instance().removeItemsFromBoat(
        {{openedForItem_->id, -std::exchange(quantityDifference_, 0)}});
    closeWindow();
}

}  // namespace wrenholt

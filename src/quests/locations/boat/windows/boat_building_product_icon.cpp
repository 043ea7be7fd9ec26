/*
 * Draws one building material as a row and lets a stepper plan how much of it to ship. A refresh
 * fills in picture and name and then calls the virtual updateStorageView(), where each kind of row
 * adds its own numbers after the shared ones. A press on plus or minus goes through
 * onValueChanged() into the stash, then redraws this row, then tells the owner through the data's
 * callback. No goods move here: the stash becomes commands elsewhere.
 */
#include "quests/locations/boat/windows/boat_building_product_icon.h"

#include "core/startup/shortcuts.h"
#include "quests/locations/boat/boat_manager.h"
#include "ui/popups/wish_help_post_gift_control.h"

namespace wrenholt {

void BoatMaterialIcon::initResourcesIcon() {
    setImageHolder(getChild("ProductImageAnchorView"));
    setMouseOverObject(imageHolder());
    getChild("ButtonBuyGoldView")->setActive(false);
}

void BoatMaterialIcon::onRefresh() {
    loadImage(data().iconBundleUrl(), {100, 100});
    setTooltip(imageHolder(), data().descriptionText(), {Align::LowerLeft, 1});
    getTextField("ItemNameTextView")->setText(data().description());
    updateStorageView();
}

void BoatMaterialIcon::onMouseClick() {
    WishHelpPostGiftControl::Create(*data().itemMeta, data().iconBundleUrl(),
                                    imageHolder()->getWorldPosition());
}

// Both texts get the number, but the test on zero leaves just one of the two views visible: white
// while the barn has some left, red at 0 or below.
void BoatMaterialIcon::updateStorageView() {
    const int64_t stored = data().storageQuantity();
    getChild("WhiteStorageView")->setActive(stored > 0);
    getChild("RedStorageView")->setActive(stored <= 0);
    showCount("WhiteStorageTextView", stored);
    showCount("RedStorageTextView", stored);
}

// Counts below zero are shown as 0, so a toTransport() of -2, two pieces more than needed, reads
// as nothing left to bring.
void BoatMaterialIcon::showCount(std::string_view view, int64_t count) const {
    getTextField(view)->setText(std::to_string(std::max<int64_t>(count, 0)));
}

// ---- With a stepper ----

void BoatBuildingProductIcon::initResourcesIcon() {
    BoatMaterialIcon::initResourcesIcon();
    getTextField("TextTransportedView")->setText(localized("lpw_transportedMaterial"));
    getTextField("TextToTransportView")->setText(localized("lpw_toTransportMaterial"));
    plusMinusControl_.emplace(getChild("ButtonPlusActiveView"), getChild("ButtonMinusActiveView"),
                              getChild("ButtonPlusDisabledView"), getChild("ButtonMinusDisabledView"));
    // The two checks also test hasData(), so the control may ask them while the row has no data.
    plusMinusControl_->setupCallbacks([this] { return canIncreaseValue(); },
                                      [this] { return canDecreaseValue(); },
                                      [this](int difference) { onValueChanged(difference); });
}

void BoatBuildingProductIcon::updateStorageView() {
    BoatMaterialIcon::updateStorageView();
    // The control is made in initResourcesIcon(), which must therefore have run before the first
    // refresh.
    plusMinusControl_->onRefresh();
    showCount("CargoWeightTextView", data().itemMeta->weight());
    showCount("CountTextView", data().boatQuantity());
    getChild("ButtonsPlusMinusBackView")->setActive(data().boatQuantity() > 0);
    getChild("NothingLoadedView")->setActive(data().boatQuantity() < 1);
    // Aboard means hold plus stash: with 5 in the hold and -5 stashed the row already counts as
    // not loaded, though nothing has left yet.
    getTextField("CountTextView")->setColor(data().boatQuantity() > 0 ? "#f0dfbe" : "#6b2712");
    showCount("TextTransportedCountView", data().transported());
    showCount("TextToTransportCountView", data().toTransport());
}

// Another row may have taken the room since this one was last refreshed.
void BoatBuildingProductIcon::onValueChanged(int difference) {
    if (!(difference > 0 ? canIncreaseValue() : canDecreaseValue())) return;
    // The stash comes first because the redraw reads it: from 8 in the barn and 2 aboard, a
    // difference of 1 gives 7 and 3.
    BoatManager::instance().addToStash(data().itemMeta->id, difference);
    updateStorageView();
    // A copy is called, so the function stays alive even if the callback gives this row other
    // data.
    if (const auto tell = data().onChangeValueCallback) tell();
}

// ---- Without one ----

void BoatBuildingProductNoLoadIcon::initResourcesIcon() {
    BoatMaterialIcon::initResourcesIcon();
    getTextField("TextRequiredView")->setText(localized("requiredText"));
}

void BoatBuildingProductNoLoadIcon::updateStorageView() {
    BoatMaterialIcon::updateStorageView();
    showCount("TextRequiredCountView", data().toTransport());
}

}  // namespace wrenholt

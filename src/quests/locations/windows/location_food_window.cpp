/*
 * Lets the player pack food for a trip, one kind at a time or by auto load. The rows keep no
 * amounts of their own but ask StorageManager and LocationManager whenever they are drawn. A step
 * on a row goes to LocationManager first, then through the row's callback to the window, which
 * tells its opener and builds all rows anew. The location has to be known before the first
 * refresh, as every row refers to it.
 */
#include "quests/locations/windows/location_food_window.h"

#include "core/config/dynamic_config.h"
#include "core/startup/game_context.h"
#include "core/startup/shortcuts.h"
#include "economy/storage/storage_manager.h"
#include "quests/locations/location_manager.h"
#include "ui/popups/wish_help_post_gift_control.h"

namespace wrenholt {

int64_t LocationFoodWindowData::storageQuantity() const {
    return StorageManager::instance().getItemQuantity(itemMeta->id);
}

int LocationFoodWindowData::boatQuantity() const {
    return LocationManager::instance().itemQuantityInFoodSet(itemMeta->id);
}

// ---- One kind of food ----

void LocationFoodWindowIcon::initResourcesIcon() {
    setImageHolder(getChild("ProductImageAnchorView"));
    setMouseOverObject(imageHolder());
    // The stepper needs the button views, so it can't be made before the layout is loaded.
    stepper_.emplace(getChild("ButtonPlusActiveView"), getChild("ButtonMinusActiveView"),
                     getChild("ButtonPlusDisabledView"), getChild("ButtonMinusDisabledView"));
    // The first two callbacks say whether plus and minus can be used, the third carries out a
    // step. The first two may be asked while the icon has no data, hence their hasData().
    stepper_->setupCallbacks(
        [this] {
            // Plus needs food that isn't packed yet and a trip that still lacks some. With 5 in
            // storage and 5 packed the balance is 0, and plus is off even if the trip needs more.
            return hasData() && data().balanceAfterTrip() > 0 &&
                   !LocationManager::instance().isEnoughFoodToTrip(*data().openedForLocation);
        },
        [this] { return hasData() && data().boatQuantity() > 0; },
        [this](int step) { onValueChanged(step); });
}

void LocationFoodWindowIcon::onRefresh() {
    stepper_->onRefresh();
    updateStorageView();
    getTextField("ItemNameTextView")->setText(data().description());
    setTooltip(imageHolder(), data().descriptionText(), {Align::LowerLeft, 1});
    loadImage(data().iconBundleUrl(), {100, 100});
}

void LocationFoodWindowIcon::updateStorageView() {
    const int64_t stock = data().storageQuantity();
    // One of the two backgrounds is on at a time. The number goes into the text fields of both, so
    // the visible one is right.
    getChild("WhiteStorageView")->setActive(stock > 0);
    getChild("RedStorageView")->setActive(stock <= 0);
    for (const char* name : {"WhiteStorageTextView", "RedStorageTextView"})
        getTextField(name)->setText(std::to_string(stock));
    getTextField("FoodWeightTextView")->setText(std::to_string(data().calories()));

    const int packed = data().boatQuantity();
    getTextField("CountTextView")->setText(std::to_string(packed));
    // The weight is that of all packed pieces: 3 pieces of 120 calories show 360.
    getTextField("WeightTextView")
        ->setText(fmt::format("{} {}", localized("uiCalories"), packed * data().calories()));
    getChild("BackLoadView")->setActive(packed > 0);
    getChild("NothingPackedView")->setActive(packed < 1);
    for (const char* name : {"CountTextView", "WeightTextView"})
        getTextField(name)->setColor(packed > 0 ? "#f0dfbe" : "#6b2712");
}

void LocationFoodWindowIcon::onValueChanged(int difference) {
    LocationManager::instance().changeFoodQuantity(data().itemMeta->id, difference,
                                                   *data().openedForLocation);
    // Brings this row up to date at once, without waiting for the window's refresh.
    updateStorageView();
    // The copy keeps the function alive while it runs, since the refresh replaces the data that
    // holds the original.
    const auto onChange = data().onChangeValueCallback;  // it gives this icon its data anew
    onChange();
}

void LocationFoodWindowIcon::onMouseClick() {
    WishHelpPostGiftControl::Create(*data().itemMeta, data().iconBundleUrl(),
                                    imageHolder()->getWorldPosition());
}

// ---- The window ----

void LocationFoodWindow::initWindowResources() {
    getTextField("TitleTextView")->setText(localized("lfw_foodTitle"));
    getTextField("DescriptionTextView")->setText(localized("lfw_description"));
    setupButton("ButtonAutoLoadView", &LocationFoodWindow::onAutoLoadClick, localized("lfw_autoLoad"));
    setupButton("ButtonReadyView", &LocationFoodWindow::closeWindowHandler, localized("btnReady"));
    setupButton("ButtonCloseView", &LocationFoodWindow::closeWindowHandler);
    progressBarFood_.emplace(getChild("ProgressBarFoodView"));
    setTooltip(getChild("ProgressBarFoodView"), localized("lw_notEnoughFoodTip"));
    itemsPanel_.attachPanel(getChild("ItemsPanelAnchorView"));
    itemsPanel_.attachArrows(getChild("ArrowTopView"), getChild("ArrowDownView"));
}

void LocationFoodWindow::initBeforeShow() {
    openedForLocation_ = parameters().get<Location*>("location");
    // Without a location there is nothing to pack for. A refresh may still come while the window
    // closes, so onRefreshWindow() checks again.
    if (!openedForLocation_) closeWindow();
}

void LocationFoodWindow::onRefreshWindow() {
    if (!openedForLocation_) return;
    progressBarFood_->init(LocationManager::instance().currentLoad(), openedForLocation_->needCalories());
    std::vector<LocationFoodWindowData> rows;
    // Every food in the config gets a row, even with none in storage; such a row shows the red
    // background. The callback holds the window itself, so the rows mustn't outlive it.
    for (const auto& [id, item] : GameContext::dynamicConfig->allItemsById)
        if (item->isFood()) rows.emplace_back(*item, *openedForLocation_, [this] { onChangeItemValue(); });
    itemsPanel_.show(std::move(rows));
}

// All rows change with one: no plus can be used once there is enough, and all again when there no longer is.
void LocationFoodWindow::onChangeItemValue() {
    // The opener is told before the rows are rebuilt and may have left the callback out.
    if (const auto onFoodProgress = parameters().get<std::function<void()>>("onFoodProgress"))
        onFoodProgress();
    refreshWindow();
}

void LocationFoodWindow::onAutoLoadClick() {
    // Relies on a location being set; initBeforeShow() closes the window when there is none.
    LocationManager::instance().autoChooseFood(*openedForLocation_);
    onChangeItemValue();
}

}  // namespace wrenholt

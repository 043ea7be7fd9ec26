/*
 * Turns the contents of the hold and of the barn into lines of one shared interface, and draws
 * such a line. An icon never needs to know which side it shows: the line supplies the count, the
 * weight and the direction, and moves itself when asked. The base class does the common drawing
 * with view names handed over by its subclasses, whose layouts differ. The choose button opens a
 * window for the item, while the arrow of LoadGoodIcon moves the whole kind at once.
 */
#include "quests/locations/boat/windows/cargo_line_icons.h"

#include "core/startup/shortcuts.h"
#include "economy/storage/storage_item_data.h"
#include "economy/storage/storage_manager.h"
#include "quests/locations/boat/boat_manager.h"
#include "ui/popups/wish_help_post_gift_control.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {

// Pieces whose id has no known item get no line. The quantity isn't copied into the line, which
// looks it up when drawn.
std::vector<CargoLine> getBoatItemsData() {
    std::vector<CargoLine> lines;
    for (const auto& [id, quantity] : BoatManager::instance().itemsStored())
        if (const ItemMeta* item = itemWithId(id))
            lines.push_back(std::make_shared<LoadedProductItemData>(*item));
    return lines;
}

std::vector<CargoLine> getStorageItemsData() {
    std::vector<CargoLine> lines;
    for (const auto& [id, quantity] : StorageManager::instance().itemsStored())
        if (ItemMeta::orNone(itemWithId(id)).canTrip())
            lines.push_back(std::make_shared<StorageItemData>(id, 0));
    return lines;
}

void CargoLineIcon::initResourcesIcon() {
    setImageHolder(getChild(views_.image));
    setupButton(views_.chooseButton, &CargoLineIcon::onLoadGood);
}

void CargoLineIcon::onRefresh() {
    loadImage(data()->iconBundleUrl(), {100, 100});
    setTooltip(imageHolder(), data()->descriptionText(), {Align::LowerLeft, 1});
    getTextField(views_.name)->setText(data()->description());
    // Count and weight are read at this moment and stay on screen until the next refresh: 6 pieces
    // of weight 5 show as 6 and 30.
    getTextField(views_.count)->setText(std::to_string(data()->currentQuantity()));
    getTextField(views_.weight)->setText(std::to_string(data()->totalWeight()));
}

void CargoLineIcon::onLoadGood() {
    // Just the item is passed on, not the side of the line that was clicked.
    WindowProvider::showWindow(Windows::LocationProductLoadWindow, {{"itemMeta", data()->itemMeta}});
}

// ---- In the boat's own window ----

LoadedProductIcon::LoadedProductIcon()
    : CargoLineIcon("LoadedProductIcon", {"ImageAnchorView", "TextItemNameView", "TextCountView",
                                          "TextWeightView", "ButtonLoadUnloadView"}) {}

void LoadedProductIcon::initResourcesIcon() {
    CargoLineIcon::initResourcesIcon();
    setMouseOverObject(imageHolder());
}

void LoadedProductIcon::onMouseClick() {
    WishHelpPostGiftControl::Create(*data()->itemMeta, data()->iconBundleUrl(), imageGlobalPos(),
                                    {.gift = false});
}

// ---- In the LoadGoodsWindow ----

LoadGoodIcon::LoadGoodIcon()
    : CargoLineIcon("LoadGoodIcon",
                    {"ImageAnchor", "NameGood", "TextCount", "TextWeight", "LoadGoodButton"}) {}

void LoadGoodIcon::initResourcesIcon() {
    CargoLineIcon::initResourcesIcon();
    setupButton("LoadAllGoodsButton", &LoadGoodIcon::onLoadAllGoods);
}

void LoadGoodIcon::onRefresh() {
    CargoLineIcon::onRefresh();
    // One arrow picture serves both sides: a scale of -1 mirrors it for lines that leave the boat.
    getChild("ArrowLeft")->setScale({data()->direction() == IStoredItemData::outOfBoat ? -1 : 1, 1, 1});
}

// The command refreshes the list, which may take this line from the icon.
void LoadGoodIcon::onLoadAllGoods() {
    // The copied pointer keeps the line alive until loadAllItems() returns.
    CargoLine(data())->loadAllItems();
}

}  // namespace wrenholt

// A kind of goods in a list of cargo: its picture, how many there are, and what they weigh together.
#pragma once

#include "quests/locations/boat/stored_item_data.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

using CargoLine = std::shared_ptr<const IStoredItemData>;

// One for each kind that is aboard, and one for each kind in the barn that may travel.
std::vector<CargoLine> getBoatItemsData();
std::vector<CargoLine> getStorageItemsData();

class CargoLineIcon : public GameItemIcon<CargoLine> {
protected:
    // What its layout calls them.
    struct Views {
        const char *image, *name, *count, *weight, *chooseButton;
    };
    CargoLineIcon(const std::string& name, const Views& views)
        : GameItemIcon("windows/" + name + ".json", name), views_(views) {}

    void initResourcesIcon() override;
    void onRefresh() override;

private:
    void onLoadGood();

    Views views_;
};

// In the boat's own window.
class LoadedProductIcon : public CargoLineIcon {
public:
    LoadedProductIcon();

private:
    void initResourcesIcon() override;
    void onMouseClick() override;
};

// On either side of the LoadGoodsWindow. Its arrow moves the whole kind across.
class LoadGoodIcon : public CargoLineIcon {
public:
    LoadGoodIcon();

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onLoadAllGoods();
};

}  // namespace wrenholt

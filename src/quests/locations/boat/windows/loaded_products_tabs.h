// The two pages of the boat's window.
#pragma once

#include "quests/locations/boat/windows/boat_building_product_icon.h"
#include "quests/locations/boat/windows/cargo_line_icons.h"
#include "ui/panels/infinite_scrollable_panel.h"
#include "ui/windows/window_part.h"

namespace wrenholt {

// All that is aboard.
class LoadedProductsAllTab : public WindowPart {
public:
    using WindowPart::WindowPart;

private:
    void initResources() override;
    void onRefresh() override;
    void load();
    void unload();
    void upgrade();

    InfiniteScrollablePanel<LoadedProductIcon> itemsPanel_{
        *this, {.tableSize = {2, 3}, .itemsCellSize = {184, 181}, .scrollItemsCount = 3}};
};

// A building that waits for materials.
struct LoadedProductsBuildingData : GameItemIconBaseDataEntity {
    using GameItemIconBaseDataEntity::GameItemIconBaseDataEntity;

    // Those that wait for materials there.
    static std::vector<LoadedProductsBuildingData> allAt(int locationID);

    std::string descriptionText() const override;  // with its step
    std::vector<int> getRequiredMaterials(int locationID) const;
};

class LoadedProductsBuildingIcon : public GameItemIcon<LoadedProductsBuildingData> {
public:
    LoadedProductsBuildingIcon()
        : GameItemIcon("windows/LoadedProductsBuildingIcon.json", "LoadedProductsBuildingIcon") {}

private:
    void initResourcesIcon() override { setImageHolder(getChild("BuildingImageAnchorView")); }
    void onRefresh() override;
};

// The buildings of a location, one at a time, and what the one in sight needs.
class LoadedProductsBuildingsTab : public WindowPart {
public:
    using WindowPart::WindowPart;

    void setup(int locationID);
    tessel::Event<> onWeightChanged;

private:
    void initResources() override;
    void onRefresh() override;
    void showMaterialsOf(int buildingIndex);
    void onStashChanged();

    int locationID_ = -1;
    InfiniteScrollablePanel<LoadedProductsBuildingIcon> buildingsPanel_{
        *this, {.orientation = Orientation::Horizontal, .itemsCellSize = {330, 251}}};
    // One of the two is used, as the barn is common to all locations or not.
    std::optional<InfiniteScrollablePanel<BoatBuildingProductIcon>> itemsPanel_;
    std::optional<InfiniteScrollablePanel<BoatBuildingProductNoLoadIcon>> noLoadItemsPanel_;
};

}  // namespace wrenholt

// A material that a building on another location needs.
#pragma once

#include "quests/locations/location_building_product_data.h"
#include "ui/controls/plus_minus_hold_control.h"
#include "ui/icons/game_item_icon_base.h"

namespace wrenholt {

// What both kinds show: the material, and how much of it the barn has.
class BoatMaterialIcon : public GameItemIcon<LocationBuildingProductData> {
protected:
    explicit BoatMaterialIcon(std::string resourcePath)
        : GameItemIcon(std::move(resourcePath), "BoatBuildingProductIcon") {}

    void initResourcesIcon() override;
    void onRefresh() override;
    void onMouseClick() override;
    virtual void updateStorageView();
    void showCount(std::string_view view, int64_t count) const;
};

// Plus and minus change the BoatManager's stash, and give no command.
class BoatBuildingProductIcon : public BoatMaterialIcon {
public:
    BoatBuildingProductIcon() : BoatMaterialIcon("windows/BoatBuildingProductIcon.json") {}

private:
    void initResourcesIcon() override;
    void updateStorageView() override;
    bool canIncreaseValue() const { return hasData() && data().canIncreaseValue(); }
    bool canDecreaseValue() const { return hasData() && data().canDecreaseValue(); }
    void onValueChanged(int difference);

    std::optional<PlusMinusHoldControl> plusMinusControl_;
};

// Where all locations share one barn.
class BoatBuildingProductNoLoadIcon : public BoatMaterialIcon {
public:
    BoatBuildingProductNoLoadIcon() : BoatMaterialIcon("windows/BoatBuildingProductNoLoadIcon.json") {}

private:
    void initResourcesIcon() override;
    void updateStorageView() override;
};

}  // namespace wrenholt

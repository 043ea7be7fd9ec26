// One material of one building at a location, as the boat's window shows it: how much of it is in the barn,
// on board and there already. What the player plans to load counts as if it were done.
#pragma once

#include <functional>

#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

class Location;

class LocationBuildingProductData : public GameItemIconBaseDataEntity {
public:
    LocationBuildingProductData(int id, const Location& openedForLocation, int buildingID,
                                std::function<void()> onChangeValueCallback);

    const Location* openedForLocation;
    std::function<void()> onChangeValueCallback;

    int64_t getStashQuantity() const;
    int64_t storageClearQuantity() const;  // without the plan, as of the boat
    int64_t storageQuantity() const { return storageClearQuantity() - getStashQuantity(); }
    int64_t balanceAfterTrip() const { return storageQuantity(); }
    int64_t boatClearQuantity() const;
    int64_t boatQuantity() const { return boatClearQuantity() + getStashQuantity(); }

    int64_t required() const { return requiredToBuild_; }
    int64_t transported() const;
    int64_t toTransport() const;  // below 0 if there is more than enough

    bool canIncreaseValue() const;
    bool canDecreaseValue() const { return boatQuantity() > 0; }

private:
    int buildingID_;
    int64_t requiredToBuild_;
};

}  // namespace wrenholt

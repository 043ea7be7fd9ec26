// One material of one building on another location, on its way there: how much is in the barn, aboard and
// already there. The numbers are those of the moment, with what the stash plans.
#pragma once

#include <cstdint>
#include <functional>

#include "ui/icons/game_item_icon_base_data_entity.h"

namespace wrenholt {

class Location;

class LocationBuildingProductData : public GameItemIconBaseDataEntity {
public:
    LocationBuildingProductData(int id, const Location& openedForLocation, int buildingID,
                                std::function<void()> onChangeValueCallback);

    const Location* openedForLocation;
    std::function<void()> onChangeValueCallback;  // for its icon, when that has changed the stash

    int getStashQuantity() const;
    // Those that are "clear" leave the stash out.
    int64_t storageClearQuantity() const;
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
    int64_t requiredToBuild_ = 0;
};

}  // namespace wrenholt

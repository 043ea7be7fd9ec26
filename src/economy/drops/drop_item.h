// One drop on the screen: so much of an item, on its way to where it is counted. The player has it already.
#pragma once

#include <memory>

#include "economy/drops/idrop_icon.h"

namespace wrenholt {

struct ItemMeta;

class DropItem {
public:
    DropItem(const ItemMeta& item, int64_t quantity, bool isQuantityPositive, DropParams dropParams)
        : item(item),
          quantity(quantity),
          isQuantityPositive(isQuantityPositive),
          dropParams(std::move(dropParams)) {}

    const ItemMeta& item;
    const int64_t quantity;  // never below 0
    const bool isQuantityPositive;
    DropParams dropParams;
    // Whether counters and windows wait for it.
    bool isAwaited = true;
    std::unique_ptr<IDropIcon> icon;

    int64_t gain() const { return isQuantityPositive ? quantity : 0; }
    bool isGoods() const;                // it goes into the storage
    std::string signedQuantity() const;  // "+3"
    std::string iconPath() const;

    // Gives the parameters an end, unless they have one: the item's counter, or else the storage. Where there
    // is neither, it is the middle of the screen.
    void processTargetUIObjectPosition();
    // "+3 eggs", at a point of the screen.
    void showDropFlyOut(const Vec3& point) const;
    void playCollectSound() const;
};

}  // namespace wrenholt

// For a class of which there is one item in the game, whichever item names the class.
#pragma once

#include "core/startup/shortcuts.h"
#include "objects/model/item_meta.h"

namespace wrenholt {

template <class Base, int itemId>
class FixedItem : public Base {
public:
    static constexpr int YML_ID = itemId;

    explicit FixedItem(const ItemMeta& asked = ItemMeta::none())
        : Base(itemWithId(YML_ID) ? *itemWithId(YML_ID) : asked) {}
};

}  // namespace wrenholt

// A relic, or a part of one, as far as the player has come with it.
#pragma once

#include <cstdint>
#include <string_view>

namespace wrenholt {

// TODO(objects/relics): all of it
class RelicItem {
public:
    RelicItem(std::string_view itemName, int64_t requiredQuantity) {}

    // Neither locked nor completed.
    bool isActive() const { return false; }
};

}  // namespace wrenholt

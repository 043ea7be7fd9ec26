// Lets things grow on a location by themselves.
// TODO(quests/locations): everything but what others ask
#pragma once

#include <optional>
#include <string_view>

#include "core/startup/singleton.h"
#include "core/time/entity_tick.h"

namespace wrenholt {

struct SpreadItem {
    std::optional<EntityTick> nextTickTime;
    float spreadTime = 0;  // in minutes
};

class SpreadManager : public Singleton<SpreadManager> {
public:
    // What spreads around the item of this name here; null for nothing.
    const SpreadItem* getItemWithAnchor(std::string_view anchorName) const { return nullptr; }
};

}  // namespace wrenholt

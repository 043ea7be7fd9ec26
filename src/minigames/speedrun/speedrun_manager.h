// Chains of tasks that are played against the clock.
// TODO(minigames/speedrun): everything but what others ask
#pragma once

#include <string_view>

#include "core/startup/singleton.h"

namespace wrenholt {

class SpeedrunManager : public Singleton<SpeedrunManager> {
public:
    bool isActive(std::string_view name) const { return false; }
};

}  // namespace wrenholt

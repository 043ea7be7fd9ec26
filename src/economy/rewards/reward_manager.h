// Knows what commands give the player and what they cost him, as the "drop" of an item's state says.
// TODO(economy/rewards): everything; nothing gives or costs anything yet
#pragma once

#include <algorithm>
#include <string_view>
#include <vector>

#include "core/startup/singleton.h"
#include "economy/rewards/resource_error.h"
#include "economy/rewards/reward_item.h"
#include "tessel/data/json.h"

namespace wrenholt {

struct ResourceRequirements {
    std::vector<RewardItem> rewards;  // costs are below 0
    std::vector<ResourceError> errors;

    // Null if that isn't what is missing.
    const ResourceError* firstUnlockerError() const {
        return first([](const ResourceError& error) { return error.unlockerMeta != nullptr; });
    }
    const ResourceError* getLevelError() const {
        return first([](const ResourceError& error) { return error.isLevel; });
    }

private:
    template <class Test>
    const ResourceError* first(Test test) const {
        const auto found = std::ranges::find_if(errors, test);
        return found == errors.end() ? nullptr : &*found;
    }
};

class RewardManager : public Singleton<RewardManager> {
public:
    // Without changing anything.
    ResourceRequirements collectAllRequirements(const tessel::Json& drop, std::string_view command) const {
        return {};
    }
    // Into the command, as often as its "quantity" says. Throws a ResourceError if something is missing.
    // With an item it adds a task event of it.
    void processActionRewards(const ItemMeta* producedItem, const tessel::Json& drop,
                              std::string_view command, GameAction& action, int state = 0) {}
    // As the item's first state says.
    void processActionRewardsWithDefaultRoot(const ItemMeta& producedItem, std::string_view command,
                                             GameAction& action) {}
};

}  // namespace wrenholt

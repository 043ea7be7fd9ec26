// Why the player can't have one more of an item, whatever he pays.
#pragma once

#include <vector>

#include "economy/rewards/resource_error.h"

namespace wrenholt {

std::vector<ResourceError> creationLimitErrors(const ItemMeta& item);

}  // namespace wrenholt

// Why the player can't have one more of an item, whatever he pays.
#pragma once

#include <vector>

#include "economy/rewards/resource_error.h"

namespace wrenholt {

std::vector<ResourceError> creationLimitErrors(const ItemMeta& item);
// The same for one that he has already. To be asked inside the command that puts it on the estate.
bool isOneTooMany(const ItemMeta& item);

}  // namespace wrenholt

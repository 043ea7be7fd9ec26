#include "economy/rewards/creation_limits.h"

namespace wrenholt {

std::vector<ResourceError> creationLimitErrors(const ItemMeta& item) {
    return {};
}

}  // namespace wrenholt

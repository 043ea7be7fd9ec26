// What the player lacks for an action. A command's local effect throws it, one or all at once, before it has
// changed anything.
// TODO(economy/rewards): what else it is
#pragma once

#include <cstdint>
#include <exception>
#include <vector>

namespace wrenholt {

struct ItemMeta;

struct ResourceError : std::exception {
    bool isLevel = false;
    const ItemMeta* unlockerMeta = nullptr;  // what must be bought first, or null
    int64_t requiredErrorQuantity = 0;       // may be below 0, as costs are
};

struct ResourceMultipleError : std::exception {
    explicit ResourceMultipleError(std::vector<ResourceError> errors) : errors(std::move(errors)) {}

    std::vector<ResourceError> errors;
};

}  // namespace wrenholt

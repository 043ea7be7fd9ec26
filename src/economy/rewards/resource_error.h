// What the player lacks for an action. A command's local effect throws it, one or all at once, before it has
// changed anything.
// TODO(economy/rewards): what it is, and how much of it
#pragma once

#include <exception>
#include <vector>

namespace wrenholt {

struct ResourceError : std::exception {};

struct ResourceMultipleError : std::exception {
    explicit ResourceMultipleError(std::vector<ResourceError> errors) : errors(std::move(errors)) {}

    std::vector<ResourceError> errors;
};

}  // namespace wrenholt

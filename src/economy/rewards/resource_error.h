// What the player lacks for an action. A command's local effect throws it, one or all at once, before it has
// changed anything; a preview lists it. It is a value: what the player reads is made of its code and item.
//
//     throw ResourceError(ResourceError::INSUFFICIENT_RESOURCE, *coins, price, player.game_coins);
#pragma once

#include <cstdint>
#include <exception>
#include <string>
#include <vector>

namespace wrenholt {

struct ItemMeta;

struct ResourceError : std::exception {
    enum Code {
        INSUFFICIENT_RESOURCE = 1,
        WRONG_RESOURCE = 2,
        LIMIT_IS_REACHED = 3,        // of objects on the estate
        NEED_DEPENDENCY_OBJECT = 4,  // as a pet needs its house
        NEED_MODE_POWER = 5,
        PSEUDO_LIMIT_IS_REACHED = 6,  // of purchases
    };

    ResourceError(Code code, const ItemMeta& meta, int64_t requiredErrorQuantity,
                  int64_t currentErrorQuantity, std::string unlockerName = {})
        : code(code),
          meta(&meta),
          requiredErrorQuantity(requiredErrorQuantity),
          currentErrorQuantity(currentErrorQuantity),
          unlockerName(std::move(unlockerName)) {}

    Code code;
    const ItemMeta* meta;           // what is missing or limited
    int64_t requiredErrorQuantity;  // or the limit. May be below 0, as costs are
    int64_t currentErrorQuantity;   // what the player had then
    std::string unlockerName;

    // What the player has now.
    int64_t currentGameQuantity() const;
    // What could be bought instead, or null.
    const ItemMeta* unlockerMeta() const;
    std::string toString() const;

    const char* what() const noexcept override { return "The player lacks something"; }
};

struct ResourceMultipleError : std::exception {
    explicit ResourceMultipleError(std::vector<ResourceError> errors) : errors(std::move(errors)) {}

    std::vector<ResourceError> errors;

    const char* what() const noexcept override { return "The player lacks something"; }
};

}  // namespace wrenholt

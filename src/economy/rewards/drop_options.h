// How the drops of an action are read. Name only what differs:
//
//     {.producedItem = &meta(), .multiplier = 3, .state = state()}
#pragma once

#include <cstdint>
#include <optional>

#include "economy/drops/drop_params.h"

namespace wrenholt {

struct ItemMeta;

struct DropOptions {
    // What is built, sown or picked. Prices rise with the number of its objects, and "create" minds its
    // limits.
    const ItemMeta* producedItem = nullptr;
    int64_t multiplier = 1;
    int state = 0;  // of the object; tasks count by it
    // Drops that come by chance. A preview never has them.
    bool includeRandom = true;
    // Undoes it: gains are costs and costs are gains, also those that the command has already.
    bool revert = false;
    // How all the command's rewards fly.
    std::optional<DropParams> dropParams = {};
};

}  // namespace wrenholt

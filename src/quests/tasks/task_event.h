// Something that the player did, for the goals of tasks to count.
#pragma once

#include <cstdint>
#include <string>

#include "core/data/parameters_collection.h"

namespace wrenholt {

struct TaskEvent {
    std::string eventName;  // mostly the name of the command
    std::string itemName;   // the item concerned, or some other subject
    int objectState = 0;
    int64_t count = 1;
    ParametersCollection prms = {};  // for a goal's special test

    // Events without parameters that have the same one are counted as one.
    std::string getUniqKey() const { return eventName + '_' + itemName + '_' + std::to_string(objectState); }
};

}  // namespace wrenholt

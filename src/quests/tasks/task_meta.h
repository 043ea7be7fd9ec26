// The definition of a task: its goals, its rewards, and when it is there.
// TODO(quests/tasks): the other keys of a definition
#pragma once

#include <string>

#include "tessel/data/json.h"

namespace wrenholt {

struct TaskMeta {
    TaskMeta() = default;
    explicit TaskMeta(const tessel::Json& data)
        : id(data["id"].asInt()),
          qname(data["qname"].asText()),
          goal(data["goal"]),
          require(data["require"]),
          requirePlatforms(data["requirePlatforms"]),
          abtest(data["abtest"]) {}

    int id = 0;
    std::string qname;
    tessel::Json goal;  // an array of objects
    tessel::Json require, requirePlatforms, abtest;

    // In the player's language, from the start of the game on
    std::string name;
    std::string hint;
    std::string descriptionText;
    std::string completeText;
};

}  // namespace wrenholt

// What one test group has instead of an item's, a task's or a location's own values. Definitions list them by
// test, the control group first:
//
//     "abtest": {"abtesthens": [{}, {"required_level": 2, "icon_name": "animals/red_hen.png"}]}
//
// What a group doesn't say, or says with a null, is missing here: no value, an empty text, or -1.
#pragma once

#include <string>

#include "tessel/data/json.h"

namespace wrenholt {

struct ObjectAbTestConfig {
    // Pictures and an offer's main reward depend on the season, so SeasonsManager reads those.
    tessel::Json data;

    int level() const { return given("level").orElse(-1).asInt(); }
    int requiredLevel() const { return given("required_level").orElse(-1).asInt(); }
    // These two may differ from platform to platform: "required_task_AN_".
    int requiredTask() const { return givenForPlatform("required_task").orElse(-1).asInt(); }
    int requiredLocation() const { return givenForPlatform("required_location").orElse(-1).asInt(); }
    std::string paymentCost() const { return given("payment_cost").asText(); }
    tessel::Json objectStates() const { return given("object_states"); }
    tessel::Json goal() const { return given("goal"); }
    tessel::Json require() const;

    tessel::Json given(std::string_view key) const { return data[key].isNull() ? tessel::Json() : data[key]; }
    tessel::Json givenForPlatform(std::string_view key) const;
};

}  // namespace wrenholt

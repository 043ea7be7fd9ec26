// What steps give to windows and commands, written as KEY=VALUE. A value is a number, true, false, a word or
// "a text"; or id:wheat for an item's id, item:wheat for its `const ItemMeta*`, and object:garden_bed for an
// object of the estate, which a command gets as its id. Throws StepFailed for what the game doesn't have.
#pragma once

#include <string>
#include <vector>

#include "core/data/parameters_collection.h"
#include "core/data/url_variables.h"

namespace wrenholt {

struct ItemMeta;

using WrittenValues = std::vector<std::pair<std::string, std::string>>;

const ItemMeta& itemCalled(std::string_view name);
URLVariables variablesFrom(const WrittenValues& values);
ParametersCollection parametersFrom(const WrittenValues& values);

// Also one that wants what can't be written so.
void openWindow(std::string_view name, const WrittenValues& values);

}  // namespace wrenholt

// How items look in a season, which their definitions needn't say: where "well_winter.png" lies beside
// "well.png", winter shows that, and "scarecrow_winter.fbx" stands in for "scarecrow.fbx". So do the
// portraits of characters.
#pragma once

#include <set>
#include <string>

#include "json.h"

namespace wrenholt {

// `files` are the bare names of all that is made.
void addSeasonLooks(Json& items, const std::set<std::string>& files);

}  // namespace wrenholt

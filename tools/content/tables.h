// The configuration, the texts and the list of revisions, by which a client knows what it has already.
#pragma once

#include <map>

#include "json.h"
#include "output.h"

namespace wrenholt {

// The output holds all other files by now, as their revision hangs on them.
void writeTables(Json config, std::map<std::string, Json> languages, Output& output);

}  // namespace wrenholt

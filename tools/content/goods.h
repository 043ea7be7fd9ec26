// How goods get about. Each location has a barn and a shed of its own, so what the player gets at one must
// find its way to where it is needed. It goes by boat ("canTrip"), or home without one ("freeTripFrom"), or is
// of use right there: a box that opens there, decor that may stand there.
#pragma once

#include <string>
#include <vector>

#include "json.h"

namespace wrenholt {

// Lets whatever names no way of its own go home from wherever it is of no use.
void letGoodsTravel(Json& config);

// Of the item that stands under this name: where it would be stuck, and what it takes at a location to which
// that can't be brought.
std::vector<std::string> faultsOfGoods(const std::string& name, const Json& config);

}  // namespace wrenholt

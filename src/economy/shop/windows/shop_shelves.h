// How the shop's window sorts the catalogue: which sub-departments a department has now, and in which order
// their entries stand.
#pragma once

#include "economy/shop/game_shop_manager.h"

namespace wrenholt {

// Those that have something to show. New things are also together in "common".
std::vector<std::string> subDepartmentsOf(std::string_view department);

// By level; within one, what the player can have comes first, and what is free before what has a price.
GameShopManager::Listing shelfOf(std::string_view department, std::string_view subDepartment);

}  // namespace wrenholt

// The helps that look for one certain thing. Goals ask for them by the names in task_help_custom_handler.cpp.
#pragma once

#include <string_view>

namespace wrenholt {

struct ItemMeta;
struct TaskGoal;

// On the estate, or else in the shop.
void findBabyChicken(const TaskGoal& goal);
// Taps the bed that is soonest free for the seed, when the foreman has said what it needs first.
void findBedForSeed(const TaskGoal& goal);

// The goal's target object: under the fog first.
void findTargetUnderFog(const TaskGoal& goal);
// On the opened land first. At other locations there is only the tip.
void findConcreteObjectUnderFog(const TaskGoal& goal, std::string_view itemToFindName, int allowedLocation);

// Opens the building in which the part is made, or the window in which the whole relic is restored.
void findRelicPart(const TaskGoal& goal);
// The first one that takes it; null if none does.
const ItemMeta* getRelicMetaByPartId(int productId);

}  // namespace wrenholt

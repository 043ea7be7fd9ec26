// The helps for events that happen at an object: they look for one where the player can do it.
#pragma once

namespace wrenholt {

class PseudoFogItem;
struct ItemMeta;
struct TaskGoal;

// Sowing, reaping, feeding and clearing.
void handlePick(const TaskGoal& goal);
// The hut of a helper who can bring the goal's item.
void handleFactoryHelperStart(const TaskGoal& goal);
// A bed, a fruit tree or an animal.
void handleSpeedUpByMixture(const TaskGoal& goal);

// Highlights the one that is nearest to the goal's target object, or to the avatar. If all are under fog, it
// tells the nearest of those.
struct PickedItem {
    bool found = false;
    PseudoFogItem* fogItem = nullptr;
};
PickedItem handlePickItem(const ItemMeta& itemMeta, const TaskGoal& goal);

}  // namespace wrenholt

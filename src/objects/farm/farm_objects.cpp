// The classes of what grows and lives on the estate.

#include "objects/farm/fruit_tree_base.h"
#include "objects/farm/garden_bed_base.h"
#include "objects/farm/wild_object_base.h"
#include "objects/model/object_manager.h"

namespace wrenholt {

void addFarmObjects(ObjectManager& kinds) {
    kinds.add<GardenBedBase>("GardenBedBase");
    kinds.add<GardenBedWaterBase>("GardenBedWaterBase");
    kinds.add<FruitTreeBase>("FruitTreeBase");
    kinds.add<WildObjectBase>("WildObjectBase");
    kinds.add<WildObjectBeechTree>("WildObjectBeechTree");
}

}  // namespace wrenholt

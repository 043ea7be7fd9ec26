// The classes of what grows and lives on the estate.

#include "objects/farm/garden_bed_base.h"
#include "objects/model/object_manager.h"

namespace wrenholt {

void addFarmObjects(ObjectManager& kinds) {
    kinds.add<GardenBedBase>("GardenBedBase");
    kinds.add<GardenBedWaterBase>("GardenBedWaterBase");
}

}  // namespace wrenholt

// The classes of objects that have no feature of their own.

#include "minigames/shooting_range/shooting_range_base.h"
#include "objects/model/fog_object_base.h"
#include "objects/model/object_manager.h"
#include "quests/expeditions/private_car.h"
#include "quests/expeditions/traveller_airship.h"

namespace wrenholt {
namespace {

// Stands for what is kept somewhere, and is seen by its icon only.
class StorageBase final : public ObjectBase {
public:
    using ObjectBase::ObjectBase;

    std::string modelUrl() const override { return {}; }
};

}  // namespace

void addModelObjects(ObjectManager& kinds) {
    kinds.add<ObjectBase>("ObjectBase");
    kinds.add<StorageBase>("StorageBase");
    kinds.add<FogObjectBase>("FogObjectBase");
    kinds.add<PrivateCar>("PrivateCar");
    kinds.add<TravellerAirship>("TravellerAirship");
    kinds.add<ShootingRangeBase>("ShootingRangeBase");
}

}  // namespace wrenholt

// The classes of objects that have no feature of their own.

#include <sstream>

#include "objects/model/fog_object_base.h"
#include "objects/model/look_only_object.h"
#include "objects/model/object_manager.h"

namespace wrenholt {
namespace {

// Stands for what is kept somewhere, and is seen by its icon only.
class StorageBase final : public ObjectBase {
public:
    using ObjectBase::ObjectBase;

    std::string modelUrl() const override { return {}; }
};

// These stand there and can do nothing. Whoever builds one takes its name off.
// TODO(objects/farm): all of them
constexpr const char* notBuiltYet = R"(
    BoatBuilding
    ExchangePostBase
    PrivateCar
    ShipObjectBase
    ShootingRangeBase
    TravellerAirship
)";

}  // namespace

void addModelObjects(ObjectManager& kinds) {
    kinds.add<ObjectBase>("ObjectBase");
    kinds.add<StorageBase>("StorageBase");
    kinds.add<FogObjectBase>("FogObjectBase");

    std::istringstream later(notBuiltYet);
    for (std::string className; later >> className;)
        kinds.add<LookOnlyObject>(className);
}

}  // namespace wrenholt

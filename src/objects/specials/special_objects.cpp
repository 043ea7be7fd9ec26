// The classes of building places and of objects that are one of a kind. Those that are done in a line stand
// here whole.

#include "objects/model/fixed_item.h"
#include "objects/model/object_manager.h"
#include "objects/specials/building_places.h"
#include "objects/specials/expedition_building4.h"
#include "objects/specials/friends_club.h"
#include "objects/specials/spread_anchor.h"
#include "objects/specials/trip_by_click_object.h"
#include "objects/specials/water_elements.h"
#include "ui/windows/window_provider.h"

namespace wrenholt {
namespace {

// Holds small classes that differ from their bases in what a tap does, and registers them,
// together with the larger special classes, under the names that ObjectManager is given. FixedItem
// takes an item's id as a template argument, which lets two piers share one class and lets some
// kinds be mere aliases. None of them is registered until addSpecialObjects() is called with the
// manager.
class PondForLocation final : public FixedItem<CreatableBuildingPlaces, 150013> {
public:
    using FixedItem::FixedItem;

    void executeSmartAction(const ParametersCollection&) override {
        WindowProvider::showVuzuvuDialogWindow(localized(meta().customTitle()));
    }
};

class TeleportItemBase final : public CreatableBuildingPlaces {
public:
    using CreatableBuildingPlaces::CreatableBuildingPlaces;

    // The whole tap is replaced, so the level and task checks of the base aren't run before the
    // window opens.
    void executeSmartAction(const ParametersCollection&) override {
        WindowProvider::showWindow(Windows::MenuMiniGameWindow);
    }
};

// Each id makes a type of its own, so the small and the big pier can be added separately. As the
// base depends on itemId, its constructors have to be inherited by its full name; the short form
// in PondForLocation wouldn't compile here.
template <int itemId>
class PierWithStorage final : public FixedItem<CreatableBuildingPlaces, itemId> {
public:
    using FixedItem<CreatableBuildingPlaces, itemId>::FixedItem;

private:
    // Takes the place of the inner step, in which the base would check level and task and then
    // build.
    void executeSmartActionInner(const ParametersCollection&) override {
        WindowProvider::showWindow(Windows::StorageWindow);
    }
};

using LandingPierSmall = PierWithStorage<150003>;
using LandingPierBig = PierWithStorage<150010>;
using ThicketsOfLians = FixedItem<BuildingBase, 30149>;
using Loco = FixedItem<BuildingBase, 30092>;
using RailwayStation = FixedItem<ObjectBase, 30102>;

}  // namespace

// The names are plain text that the compiler can't compare with the classes, so renaming a class
// leaves its entry as it was.
void addSpecialObjects(ObjectManager& kinds) {
    kinds.add<CreatableBuildingPlaces>("CreatableBuildingPlaces");
    kinds.add<CreatableCaveBuildingPlace>("CreatableCaveBuildingPlace");
    kinds.add<PondForLocation>("PondForLocation");
    kinds.add<TeleportItemBase>("TeleportItemBase");
    kinds.add<LandingPierSmall>("LandingPierSmall");
    kinds.add<LandingPierBig>("LandingPierBig");

    kinds.add<WaterElements>("WaterElements");
    kinds.add<SpreadAnchor>("SpreadAnchor");
    kinds.add<FriendsClub>("FriendsClub");
    kinds.add<TripByClickObject>("TripByClickObject");
    kinds.add<ExpeditionBuilding4>("ExpeditionBuilding4");
    kinds.add<ThicketsOfLians>("ThicketsOfLians");
    kinds.add<Loco>("Loco");
    kinds.add<RailwayStation>("RailwayStation");
}

}  // namespace wrenholt

// Places on the map where something can be built: a plot, the mouth of a cave. The world puts them up by
// itself where their definitions say, and the server tells nothing of them. What is built there is an object
// like any other, and the place stays away for as long as that stands:
//
//     "summerhouse_place": {"superClass": "creatable_building_places", "buildingPlace": true,
//                           "positionPlaceX": "0:374", "positionPlaceY": "0:297",
//                           "produceBuild": "summerhouse", "needCountProduce": true, ...}
#pragma once

#include "objects/buildings/building_base.h"

namespace wrenholt {

class CreatableBuildingPlaces : public BuildingBase {
public:
    using BuildingBase::BuildingBase;

    void loadObjectInfo(const XmlElement&) override {}
    bool isReadyToBuild() const override { return isTaskDone() && BuildingBase::isReadyToBuild(); }
    void completeBuild() override;

protected:
    void executeSmartActionInner(const ParametersCollection& parameters) override;

private:
    bool isTaskDone() const;
};

// It opens once the player is done with its "requiredLocation", or owns its "requiredUnlock".
class CreatableCaveBuildingPlace final : public CreatableBuildingPlaces {
public:
    using CreatableBuildingPlaces::CreatableBuildingPlaces;

    bool isLevelEnough() const;
    bool locationIsClosed() const;
    bool requiredUnlockExists() const;

    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    bool canChangeState() const override { return true; }

private:
    void open();
};

}  // namespace wrenholt

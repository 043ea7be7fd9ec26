// A piece of waterworks. It is built by a tap, without a window but for the question whether to pay for it,
// and whatever its "specialBuildings" name goes on to its next stage with it: the sluice is mended, and the
// fountains run again.
#pragma once

#include "objects/buildings/building_base.h"

namespace wrenholt {

class WaterElements final : public BuildingBase {
public:
    using BuildingBase::BuildingBase;

    // Those that stand there now, as the server will find them too.
    std::vector<int> specialBuildingsDBIDsList() const;
    std::string specialBuildingsDBIDs() const;

    void executeSmartAction(const ParametersCollection& = {}) override { completeBuild(); }
    void completeBuild() override;
    void processLocalCompleteBuild(GameAction& action) override;

private:
    bool lacksRequiredBuilding() const;
    std::string costText() const;
};

}  // namespace wrenholt

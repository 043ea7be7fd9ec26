// A way to another location, as a cave or a bridge. A tap asks whether the player wants to go.
#pragma once

#include "objects/buildings/building_base.h"

namespace wrenholt {

class TripByClickObject final : public BuildingBase {
public:
    using BuildingBase::BuildingBase;

    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    // The first asks him, the second doesn't.
    void tryGoToLocation();
    void goToLocation();
    // Where the avatar comes out; else where it always does.
    std::optional<Vec3> arrivalPosition() const;

    std::string model3dPath() const override;
};

}  // namespace wrenholt

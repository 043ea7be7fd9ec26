// The house that makes room for more neighbours: each stage for its "additionNeighboursLimit". A tap only
// tells of it; it is improved from the window of the neighbours.
#pragma once

#include "objects/buildings/building_base.h"

namespace wrenholt {

class FriendsClub final : public BuildingBase {
public:
    using BuildingBase::BuildingBase;

    // Opens the window for its next stage, or tells why not.
    void improve();

    // With the places that the next stage adds as its "{0}".
    std::string descriptionText() const override;
    std::string actionCursor() const override { return {}; }
    ObjectBasePopupDescriptor getPopupDescriptor() const override { return ObjectBase::getPopupDescriptor(); }

private:
    void executeSmartActionInner(const ParametersCollection&) override;
    // Nothing without a next stage.
    std::optional<int> neighboursGain() const;
};

}  // namespace wrenholt

// The traveller's camp, from which expeditions set out while it is his season.
#pragma once

#include "objects/buildings/building_base.h"
#include "objects/model/fixed_item.h"

namespace wrenholt {

class ExpeditionBuilding4 final : public FixedItem<BuildingBase, 30376> {
public:
    using FixedItem::FixedItem;

    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;
    void onObjectCreated() override;
};

}  // namespace wrenholt

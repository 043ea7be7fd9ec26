// What other things grow around, by themselves and one after the other. It tells how many there are or when
// the next one comes, and stays where it is for as long as any of them stands.
#pragma once

#include "objects/buildings/building_base.h"

namespace wrenholt {

class SpreadAnchor final : public BuildingBase {
public:
    using BuildingBase::BuildingBase;

    bool itCanMove() const { return spreadCount() == 0 && meta().move; }
    bool canMove() const override { return itCanMove(); }
    ObjectBaseTooltipType clickTooltipType() const override { return ObjectBaseTooltipType::ClickTooltip; }
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override;

private:
    std::vector<const ItemMeta*> pool() const;
    int spreadCount() const;
};

}  // namespace wrenholt

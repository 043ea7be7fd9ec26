// What pirates leave behind when they capture a trader's boat. Both chests are buildings: the one in the
// water is "built" by fishing it out before it sinks, the one ashore by opening it.
#pragma once

#include "objects/buildings/building_base.h"

namespace wrenholt {

class PirateWaterChestBase : public BuildingBase {
public:
    static constexpr int SANDGLASS_ID = 70215;  // its picture stands for the time that is left

    using BuildingBase::BuildingBase;

    bool doTick(GameAction& action) override;

    void updateUI() override;
    ObjectBasePopupDescriptor getPopupDescriptor() const override;
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;
    ObjectBaseTooltipType clickTooltipType() const override { return ObjectBaseTooltipType::ClickTooltip; }
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override;
    void onTooltipItemSelected() {}

private:
    int64_t secondsLeft() const { return std::max<int64_t>(millisecondsToFinish() / 1000, 0); }
};

class PirateGroundChestBase : public BuildingBase {
public:
    using BuildingBase::BuildingBase;

    void processLocalCompleteBuild(GameAction& action) override;
};

}  // namespace wrenholt

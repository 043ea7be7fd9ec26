// A decoration that yields something again and again: the drop "pick" of its first state. The "stage_length"
// of its second state is how long the next yield takes.
#pragma once

#include "objects/buildings/building_base.h"

namespace wrenholt {

class PickDecorBase : public BuildingBase {
public:
    static constexpr int STATE_WAIT = 0, STATE_PREPARING = 1;

    using BuildingBase::BuildingBase;

    bool isWaiting() const { return state() == STATE_WAIT; }
    bool isPreparing() const { return state() == STATE_PREPARING; }

    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    void processLocalPick(GameAction& action) override;
    bool doTick(GameAction& action) override;

    std::string model3dPath() const override;
    void addCurrentStateEffects() override;
    void updateUI() override;
    std::string actionCursor() const override;
    float getAvatarTimeForAction(const GameAction& action) const override;
    ObjectBasePopupDescriptor getPopupDescriptor() const override;
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;
    ObjectBaseTooltipType clickTooltipType() const override;
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override;

private:
    void setNewState();
};

}  // namespace wrenholt

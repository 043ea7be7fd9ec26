// Prepares a present again and again for "timeLife" days: the drop "collect" of its second state. Its life is
// only looked at when one is taken, so there is always a last one; then it goes, or becomes something else.
#pragma once

#include "objects/buildings/building_base.h"

namespace wrenholt {

class PresentFactory : public BuildingBase {
public:
    static constexpr int STATE_CRAFT = 0, STATE_REWARD = 1;

    using BuildingBase::BuildingBase;

    bool isPreparingPresent() const { return state() == STATE_CRAFT; }
    bool isReadyToGivePresent() const { return state() == STATE_REWARD; }
    // In milliseconds; below 1 when it is over.
    int64_t getFinishLifeTime() const;

    void loadObjectInfo(const XmlElement& element) override;
    void saveObjectInfo(XmlElement& element) const override;
    void processCreateSelf(GameAction& action, std::optional<int> defaultState = {}) override;
    bool doTick(GameAction& action) override;
    void processLocalPick(GameAction& action) override;
    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    void executeTooltipAction(const TooltipItemInfo& item) override;

    std::string model3dPath() const override;
    void updateUI() override;
    std::string actionCursor() const override;
    float getAvatarTimeForAction(const GameAction& action) const override;
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;
    ObjectBaseTooltipType clickTooltipType() const override;
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override;

private:
    const ItemMeta* present() const;

    std::optional<int64_t> lifeTimeDate_;  // unless it was told, it is over
};

}  // namespace wrenholt

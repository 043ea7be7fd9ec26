// Counts down while the event "activeOnEvent" runs. After it, a tap takes the drop "pick" of its second
// state, and the object goes. Without an event it waits for ever.
#pragma once

#include "objects/buildings/building_base.h"

namespace wrenholt {

class TaskEventBase;

class TimeLimitedObjectBase : public BuildingBase {
public:
    static constexpr int STATE_WAIT = 0, STATE_REWARD = 1;

    explicit TimeLimitedObjectBase(const ItemMeta& meta);

    // It follows from the event, whatever the server tells.
    int state() const override;
    virtual const TaskEventBase* activeOnEvent() const;
    // In milliseconds
    int64_t getFinishStatusTime() const;

    void loadObjectInfo(const XmlElement& element) override;
    void onObjectCreated() override { updateAll(); }
    void processLocalPick(GameAction& action) override;

    void updateUI() override;
    ObjectBasePopupDescriptor getPopupDescriptor() const override;
    std::optional<ObjectBaseTooltipIconsDescriptor> getTooltipIconsDescriptor() override;

    bool isMoveCommandForObject(const GameAction&) const override { return false; }
    std::optional<CharacterAnimations> getAvatarAnimation(const GameAction& action) const override;
    float getAvatarTimeForAction(const GameAction& action) const override;

protected:
    void executeSmartActionInner(const ParametersCollection& parameters) override;

private:
    bool hasReward() const { return state() == STATE_REWARD; }
};

}  // namespace wrenholt

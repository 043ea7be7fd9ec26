// An animal that has strayed onto the estate. One tap catches it, and it leaves what its drops say.
#pragma once

#include "objects/model/object_base.h"

namespace wrenholt {

class WildAnimalBase final : public ObjectBase {
public:
    using ObjectBase::ObjectBase;

    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    void processLocalPick(GameAction& action) override;
    bool isMoveCommandForObject(const GameAction&) const override { return false; }

    std::string actionCursor() const override;
    ObjectBasePopupDescriptor getPopupDescriptor() const override;
    ObjectBaseTooltipType clickTooltipType() const override { return ObjectBaseTooltipType::ClickTooltip; }
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override;
};

}  // namespace wrenholt

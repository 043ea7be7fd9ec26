// The buttons around an object while the player looks for a place for it: above it what else he can do with
// it, below it yes and no. They only call what the tool gave.
#pragma once

#include <deque>

#include "ui/tooltips/object_base_action_tooltip_item_view.h"
#include "ui/tooltips/object_base_tooltip.h"

namespace wrenholt {

class ObjectBaseMoveTooltip final : public ObjectBaseTooltip {
public:
    explicit ObjectBaseMoveTooltip(ObjectBase& object)
        : ObjectBaseTooltip(object, "QZObjectBaseMoveTooltip", Layer::actions) {}

    void init(ObjectBaseMoveTooltipType type, const ObjectBaseMoveTooltipActions& actions) {
        type_ = type;
        actions_ = actions;
    }

private:
    void initTooltipResources() override;
    void onRefresh(bool isFirstShow) override;
    void onResize(const Vec3& topAnchorPos) override;
    void updateActionItemData(int index, const std::string& cursorName, bool isEnabled,
                              const std::function<void()>& onSelect);

    ObjectBaseMoveTooltipType type_ = ObjectBaseMoveTooltipType::OnHold;
    ObjectBaseMoveTooltipActions actions_;
    Ref<IJXObject> actionRoot_, cancelButton_;
    std::deque<ObjectBaseActionTooltipItemView> items_;
};

}  // namespace wrenholt

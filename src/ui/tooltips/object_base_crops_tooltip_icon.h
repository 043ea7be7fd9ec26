// One seed of the crops tooltip: its picture, its price and how much of its crop the barn holds, in a bubble
// that points at the bed.
#pragma once

#include "ui/icons/game_item_icon_base.h"
#include "ui/tooltips/object_base_action_tooltip_item_view.h"

namespace wrenholt {

struct ObjectBaseCropsTooltipIconInfo {
    ObjectBaseCropsTooltipItemInfo itemData;
    std::function<void()> onItemClickAction;
};

// Writes the count without an "x", and in red if there is nothing.
class ObjectBaseCropsTooltipItemView final : public ObjectBaseActionTooltipItemView {
public:
    explicit ObjectBaseCropsTooltipItemView(const Ref<IJXObject>& view);

private:
    void showCounterText(int64_t quantity) override;
    void hideCounterText() override;

    Ref<TesselTextFieldJXObject> countItemRedTextView_;
};

class ObjectBaseCropsTooltipIcon : public GameItemIcon<ObjectBaseCropsTooltipIconInfo> {
public:
    ObjectBaseCropsTooltipIcon()
        : GameItemIcon("windows/QZObjectBaseCropsTooltipIcon.json", "ObjectBaseCropsTooltipIcon") {}

    void rotateToGardenBed();

private:
    void initResourcesIcon() override;
    void onRefresh() override;
    void onAddToScene() override;

    std::optional<ObjectBaseCropsTooltipItemView> actionItemView_;
    Ref<IJXObject> root_, background_;
    Ref<TesselTextFieldJXObject> costLabel_;
};

}  // namespace wrenholt

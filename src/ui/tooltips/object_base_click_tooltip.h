// What a tap on an object opens: above it up to three tools to choose from, below it how long it still takes
// or how far it has come. The object says what these are, by getClickTooltipDescriptor().
#pragma once

#include <deque>

#include "ui/tooltips/object_base_action_tooltip_item_view.h"
#include "ui/tooltips/object_base_tooltip.h"

namespace wrenholt {

class ObjectBaseClickTooltip final : public ObjectBaseTooltip {
public:
    using OnItemSelected = std::function<void(ObjectBase&, const ObjectBaseClickTooltipItemInfo&)>;

    explicit ObjectBaseClickTooltip(ObjectBase& object)
        : ObjectBaseTooltip(object, "QZObjectBaseClickTooltip", Layer::actions) {}

    void init(OnItemSelected onItemSelected) { onItemSelected_ = std::move(onItemSelected); }
    // In pixels from the lower left; none while it shows no tool.
    std::optional<Vec3> firstActionPosition() const;

private:
    // A bar with a picture at its start and a text on it.
    struct Indicator {
        Ref<IJXObject> view, bar, imageAnchor;
        Ref<TesselTextFieldJXObject> label;
        ImageItem image;

        void find(const Ref<IJXObject>& indicator, std::string_view labelName);
    };

    void initTooltipResources() override;
    void onRefresh(bool isFirstShow) override;
    void onResize(const Vec3& topAnchorPos) override;

    void applyIndicators(const ObjectBaseClickTooltipDescriptor& descriptor);
    void setupIndicator(const ObjectBaseClickTooltipIndicatorDescriptor& descriptor, float y);
    void applyActionItems(const std::vector<ObjectBaseClickTooltipItemInfo>& items);
    void startViewAnimation();
    Ref<IJXObject> slotRoot(int number) const;

    OnItemSelected onItemSelected_;
    Ref<IJXObject> actionRoot_, indicatorRoot_;
    std::deque<ObjectBaseActionTooltipItemView> actions_;
    Indicator timer_, counter_;
    Ref<TesselTextFieldJXObject> descriptionLabel_, resourceQuantityText_;
    float progressStartWidth_ = 0;
};

}  // namespace wrenholt

// Fills up while the player holds an object, until he may move it. The time runs whether or not the picture
// is there, so that a slow download never keeps him from moving things.
#pragma once

#include "ui/tooltips/object_base_tooltip.h"

namespace wrenholt {

class ObjectBaseHoldTooltip final : public ObjectBaseTooltip {
public:
    static constexpr float TOUCH_TOOLTIP_SHIFT_Y = 20;  // out from under the finger

    explicit ObjectBaseHoldTooltip(ObjectBase& object)
        : ObjectBaseTooltip(object, "QZObjectBaseHoldTooltip", Layer::actions) {}

    // Begins anew.
    void init(float holdTime, std::function<void()> onHoldComplete);

private:
    void initTooltipResources() override;
    void onResize(const Vec3& topAnchorPos) override;
    void setProgress(float share) { progressImage_->setHeight(share * fullHeight_); }

    Ref<IJXObject> progressImage_;
    float fullHeight_ = 0;
};

}  // namespace wrenholt

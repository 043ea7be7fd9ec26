// A hand that shows how a tool is used: it rests on the tool's button, and glides in a curve to the top of
// the object. It does so again and again, as long as its holder tells it in every frame where the two are.
#pragma once

#include "ui/controls/image_item.h"
#include "ui/windows/ui_entity.h"

namespace wrenholt {

class ObjectBase;

class HandHelpTool : public UIEntity {
public:
    // The parent must be centred on the screen. The shifts move the two ends of the way.
    HandHelpTool(const Ref<IJXObject>& parent, const Vec2& startShift, const Vec2& endShift);

    // The button is in pixels from the lower left. Without one the hand keeps out of sight.
    void alignToGameObjectTop(const ObjectBase& obj, const std::optional<Vec3>& button);
    // It rests or glides.
    bool isActive() const { return share_.has_value(); }

private:
    void startAnimation();

    Vec2 startShift_, endShift_;
    ImageItem imageItem_;
    std::optional<float> share_;  // of the way
};

}  // namespace wrenholt

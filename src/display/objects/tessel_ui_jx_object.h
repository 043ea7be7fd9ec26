// The display object of the interface: a rectangle on the canvas. It is hidden by its alpha and stays alive
// meanwhile: what is written to it counts, texts can be measured, lists can be filled.
//
// A new one has no size, and stands at its parent's centre.
#pragma once

#include "display/objects/ijx_object.h"
#include "tessel/ui/graphic.h"

namespace wrenholt {

class TesselUIJXObject : public IJXObject {
public:
    bool active() const override { return active_; }
    void setActive(bool active) override;
    float alpha() const override { return alpha_; }
    void setAlpha(float alpha) override;
    bool enable() const override { return enable_; }
    void setEnable(bool enable) override;

    float width() const override { return element().width(); }
    float height() const override { return element().height(); }
    void setWidth(float width) override { element().setWidth(width); }
    void setHeight(float height) override { element().setHeight(height); }
    void setPivot(const Vec2& pivot) override { element().setPivot(pivot); }
    void setAnchor(const Vec2& anchorMin, const Vec2& anchorMax) override;

    // Points count from the centre.
    Vec3 localToGlobal(const Vec3& point) const override { return element().toWorld(point); }
    Vec3 globalToLocal(const Vec3& point) const override { return element().toLocal(point); }
    // Turns its lower end towards a point on the estate.
    void lookAt(const Vec3& worldPosition) override;

    void applyColorFilter(uint32_t color, ColorFilter filter = ColorFilter::tint) override;
    void removeColorFilter() override;

    std::shared_ptr<Component> copy() const override { return std::make_shared<TesselUIJXObject>(*this); }

protected:
    void added() override;
    tessel::Element& element() const { return *element_; }
    Vec2 pivot() const override { return element().pivot(); }
    // Its place in the parent is more use to it than the pixels where that was.
    void detach() override {}
    void subscribeToPointerEvents() override;
    void subscribeToScrollEvents() override;

private:
    void updateGroup();
    void setMaterialBelow(const std::shared_ptr<tessel::Material>& material);

    tessel::Element* element_ = nullptr;
    bool active_ = true;
    bool enable_ = true;
    float alpha_ = 1;
};

}  // namespace wrenholt

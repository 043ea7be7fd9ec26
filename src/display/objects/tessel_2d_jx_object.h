// The display object of flat models, which stand upright on the estate. They neither sway nor bounce, and are
// see-through where their picture is, whatever material they came with.
#pragma once

#include "display/objects/world_jx_object.h"

namespace wrenholt {

class Tessel2DJXObject : public WorldJXObject {
public:
    float width() const override { return scaleX(); }
    float height() const override { return scaleY(); }
    void setWidth(float width) override { setScaleX(width); }
    void setHeight(float height) override { setScaleY(height); }

    Vec3 getUIScreenCoords() const override { return getScreenCoords(); }

    std::shared_ptr<Component> copy() const override { return std::make_shared<Tessel2DJXObject>(*this); }

protected:
    void wrapPart(tessel::Object& part) override { part.add<Tessel2DJXObject>(); }
    tessel::MaterialList dressed(const tessel::MaterialList& loaded) const override;
};

}  // namespace wrenholt

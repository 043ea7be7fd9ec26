// The display object of the estate's solid things: models, the avatar, drops, effects, and the nodes that
// they hang on. Made on the top of a loaded model, it makes one for every part of it.
#pragma once

#include "display/objects/world_jx_object.h"

namespace wrenholt {

class Tessel3DJXObject : public WorldJXObject {
public:
    // On the ground, by its scale. Both make the height 1.
    float width() const override { return scaleX(); }
    float height() const override { return scaleZ(); }
    void setWidth(float width) override { setScale(width, 1, scaleZ()); }
    void setHeight(float height) override { setScale(scaleX(), 1, height); }
    void lookAt(const Vec3& worldPosition) override { transform().lookAt(worldPosition); }

    void shake(float strength, float duration, const Ref<IJXObject>& rootTarget, float outOfSyncTimeshift = 0,
               Sway sway = Sway::once) override;
    void bounce(float strength, float duration, const Ref<IJXObject>& rootTarget) override;

    std::shared_ptr<Component> copy() const override { return std::make_shared<Tessel3DJXObject>(*this); }

protected:
    void wrapPart(tessel::Object& part) override { part.add<Tessel3DJXObject>(); }
};

}  // namespace wrenholt

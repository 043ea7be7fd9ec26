// What the estate's objects have in common, solid or flat: how they are drawn and where rays hit them.
//
// An object rests on one driver of its materials, its source. It leaves it for another one while it bounces,
// or while it is transparent and its own shader can't be. Every change goes through updateLook(), which works
// out from the object's state what it looks like now.
#pragma once

#include "display/objects/ijx_object.h"
#include "display/renderers/engine_renderer.h"
#include "tessel/scene/collider.h"

namespace wrenholt {

class WorldJXObject : public IJXObject {
public:
    WorldJXObject() = default;
    WorldJXObject(const WorldJXObject& other);

    float alpha() const override { return alpha_; }
    void setAlpha(float alpha) override;
    // Counts from the place that the materials have by themselves.
    int getLayer() const override { return layer_; }
    void setLayer(int layer) override;
    void highlight(uint32_t color) override;
    void clearHighlight() override;

    Vec3 getScreenCoords() const override;
    Vec3 getUIScreenCoords() const override;

    // Null for what isn't drawn, or not by a mesh.
    tessel::Renderer* renderer() const { return renderer_; }
    std::shared_ptr<const tessel::Mesh> mesh() const;
    // The materials that it came with, shared by all its clones.
    const tessel::MaterialList& sourceMaterials() const { return sourceMaterials_; }
    void changeSourceFilter(std::unique_ptr<EngineRenderer> filter);
    // Back to how it came, here and below.
    void clearFilters();

    AnimationPlayer* animationPlayer() const override;

    // Whatever has a mesh can be hit, unless the model brings a shape for it.
    void initColliders() override;
    std::vector<tessel::Collider*> colliders() const;
    void recalculateBounds() override;
    Vec3 boundsMinSize() const override { return bounds_.min; }
    Vec3 boundsMaxSize() const override { return bounds_.max; }
    Vec3 boundsCenter() const override { return bounds_.center(); }
    // A hit counts only on what is drawn.
    static bool hitTest(const tessel::RayHit& hit);

    // The first descendant with this in its name.
    Ref<IJXObject> findChildLikeName(std::string_view part) const;

protected:
    void added() override;
    // Makes a display object of a part of a loaded model.
    virtual void wrapPart(tessel::Object& part) {}
    // Those of a loaded model, as this kind of object wears them.
    virtual tessel::MaterialList dressed(const tessel::MaterialList& loaded) const { return loaded; }

    // Made when first asked for. Null if there is nothing to drive, or no such driver.
    EngineRenderer* filter(const std::string& className);
    EngineRenderer* sourceFilter() const { return sourceFilter_.get(); }
    // Lets a driver move the object: once, or from now on whenever nothing else does.
    void play(EngineRenderer* filter, ShaderAnimation animation);
    void playForever(EngineRenderer* filter, const ShaderAnimation& animation);

private:
    void updateLook();
    EngineRenderer& alphaFilter();

    tessel::Renderer* renderer_ = nullptr;
    tessel::MaterialList sourceMaterials_;
    std::unique_ptr<EngineRenderer> sourceFilter_;
    std::map<std::string, std::unique_ptr<EngineRenderer>> filters_;  // the others, by their class
    EngineRenderer* restingFilter_ = nullptr;
    EngineRenderer* animatedFilter_ = nullptr;  // while something moves the object once
    EngineRenderer* currentFilter_ = nullptr;

    float alpha_ = 1;
    int ownLayer_ = 0;  // that of the source
    int layer_ = 0;
    std::optional<uint32_t> color_;
    tessel::Box bounds_{Vec3(0), Vec3(0)};
};

}  // namespace wrenholt

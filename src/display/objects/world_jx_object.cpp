/*
 * Works out how an object of the world is drawn, and passes alpha, layer and highlight on to its
 * children. The setters only store state and call updateLook(), which picks one driver: the
 * animated one, else the resting one, else an alpha driver if that one can't fade. The drivers are
 * owned by sourceFilter_ and filters_; the resting, animated and current pointers only point into
 * these, so they must be reset whenever the owners change. Hits and bounds work from the
 * colliders.
 */
#include "display/objects/world_jx_object.h"

#include "display/models/animation_player.h"
#include "display/renderers/shader_factory.h"
#include "display/world/world_3d_layers.h"
#include "tessel/platform/screen.h"
#include "tessel/scene/camera.h"

namespace wrenholt {

using namespace tessel;

// A copy starts from the shared materials again, and looks like its original by its own drivers.
WorldJXObject::WorldJXObject(const WorldJXObject& other)
    : IJXObject(other),
      sourceMaterials_(other.sourceMaterials_),
      alpha_(other.alpha_),
      layer_(other.layer_),
      color_(other.color_),
      bounds_(other.bounds_) {}

void WorldJXObject::added() {
    renderer_ = object().get<Renderer>();
    if (renderer_) {
        // A copy brings this list along from its original, so dressed() isn't applied a second
        // time.
        if (sourceMaterials_.empty()) sourceMaterials_ = dressed(renderer_->materials());
        // Must come before wrap(), since a driver copies the materials that the renderer has at
        // that moment.
        renderer_->setMaterials(sourceMaterials_);
        changeSourceFilter(ShaderFactory::wrap(*renderer_));
    }
    // Children that are display objects already are left alone; the other parts go to wrapPart().
    for (size_t i = 0; i < object().childCount(); i++)
        if (!object().child(i).get<IJXObject>()) wrapPart(object().child(i));
}

std::shared_ptr<const Mesh> WorldJXObject::mesh() const {
    if (auto* shown = dynamic_cast<const MeshRenderer*>(renderer_)) return shown->mesh();
    if (auto* shown = dynamic_cast<const SkinnedRenderer*>(renderer_)) return shown->mesh();
    return nullptr;
}

AnimationPlayer* WorldJXObject::animationPlayer() const {
    return &object().getOrAdd<AnimationPlayer>();
}

// ---- Look ----

void WorldJXObject::setAlpha(float alpha) {
    alpha_ = std::clamp(alpha, 0.0f, 1.0f);
    updateLook();
    for (const Ref<IJXObject>& child : children())
        child->setAlpha(alpha);
}

void WorldJXObject::setLayer(int layer) {
    layer_ = layer;
    updateLook();
    for (const Ref<IJXObject>& child : children())
        child->setLayer(layer);
}

void WorldJXObject::highlight(uint32_t color) {
    // The first colour stays until clearHighlight(); a second call changes nothing here or below.
    if (color_) return;
    color_ = color;
    updateLook();
    for (const Ref<IJXObject>& child : children())
        child->highlight(color);
}

void WorldJXObject::clearHighlight() {
    color_ = std::nullopt;
    updateLook();
    for (const Ref<IJXObject>& child : children())
        child->clearHighlight();
}

// The layer and the resting driver stay as they are. A one-time movement loses its driver here,
// and its completion then finds another animatedFilter_ and does nothing.
void WorldJXObject::clearFilters() {
    alpha_ = 1;
    color_ = std::nullopt;
    animatedFilter_ = nullptr;
    updateLook();
    for (const Ref<IJXObject>& child : children())
        if (auto* part = dynamic_cast<WorldJXObject*>(child.get())) part->clearFilters();
}

void WorldJXObject::changeSourceFilter(std::unique_ptr<EngineRenderer> filter) {
    filters_.clear();  // they were made after the old one
    sourceFilter_ = std::move(filter);
    // The old pointers may lead to drivers that are gone by now, so all three are set anew before
    // anything reads them. As currentFilter_ is the source already, updateLook() won't activate
    // it; that is done below.
    restingFilter_ = currentFilter_ = sourceFilter_.get();
    animatedFilter_ = nullptr;
    if (!sourceFilter_) return;
    sourceFilter_->activate();
    ownLayer_ = sourceFilter_->layer();
    updateLook();
}

void WorldJXObject::updateLook() {
    EngineRenderer* look = animatedFilter_ ? animatedFilter_ : restingFilter_;
    if (!look) return;
    // fade() is false only for a shader that doesn't blend while alpha_ isn't 1. A moving object
    // keeps its driver nevertheless, or the movement would not be seen.
    if (!look->fade(alpha_) && !animatedFilter_ && mesh()) {
        look = &alphaFilter();
        look->fade(alpha_);
    }
    // Worked out from the start each time, so repeated calls don't add up.
    look->setLayer(ownLayer_ + layer_ + (alpha_ < 1 ? World3DLayers::ALPHA : 0));
    if (color_)
        look->setColor(*color_);
    else
        look->setColorActive(false);
    // Materials are handed to the renderer only when the driver changes; the properties above
    // reach those already shown.
    if (std::exchange(currentFilter_, look) != look) look->activate();
}

EngineRenderer* WorldJXObject::filter(const std::string& className) {
    if (!renderer_) return nullptr;
    std::unique_ptr<EngineRenderer>& filter = filters_[className];
    if (filter) return filter.get();
    // It takes the materials that are shown for its own, so those must not be faded meanwhile.
    if (currentFilter_) currentFilter_->fade(1);
    // The new driver reads its own alphas from the shown materials. At alpha_ 0.5, a material of
    // 0.8 would show 0.4; taken over like that and faded again, it would end at 0.2.
    filter = ShaderFactory::getByClassName(*renderer_, className);
    if (currentFilter_) currentFilter_->fade(alpha_);
    return filter.get();
}

EngineRenderer& WorldJXObject::alphaFilter() {
    constexpr float sourceAlpha = 5, oneMinusSourceAlpha = 10, less = 2;
    // Needs a renderer, which updateLook() ensures by asking for mesh() first. The name is in the
    // factory's table, so there is a driver to refer to.
    EngineRenderer& alpha = *filter("AlphaShader");
    alpha.set(CommonProperties::get().sourceMode, sourceAlpha);
    alpha.set(CommonProperties::get().targetMode, oneMinusSourceAlpha);
    alpha.set(CommonProperties::get().depthTest, less);
    return alpha;
}

void WorldJXObject::play(EngineRenderer* filter, ShaderAnimation animation) {
    if (!filter || !mesh()) return;
    animatedFilter_ = filter;
    updateLook();
    animation.onComplete = whileAlive(this, [this, filter] {
        // A later movement by another driver has taken over, and must not be ended by this one.
        if (animatedFilter_ != filter) return;
        animatedFilter_ = nullptr;
        updateLook();
    });
    filter->startAnimation(animation);
}

void WorldJXObject::playForever(EngineRenderer* filter, const ShaderAnimation& animation) {
    if (!filter || !mesh()) return;
    // Stays after one-time movements: when animatedFilter_ is cleared, updateLook() comes back to
    // this driver instead of the source.
    restingFilter_ = filter;
    updateLook();
    filter->startAnimation(animation);
}

// ---- Place ----

Vec3 WorldJXObject::getScreenCoords() const {
    return Camera::main() ? Camera::main()->worldToScreen(getWorldPosition()) : Vec3(0);
}

Vec3 WorldJXObject::getUIScreenCoords() const {
    // Counts from the middle of the screen: at 1920 by 1080, the point (960, 540) becomes (0, 0).
    return getScreenCoords() - Vec3(Screen::instance().size() * 0.5f, 0);
}

// ---- Hits ----

void WorldJXObject::initColliders() {
    if (mesh() && !object().get<Collider>()) object().add<MeshCollider>(mesh());
    for (const Ref<IJXObject>& child : children())
        child->initColliders();
}

void WorldJXObject::recalculateBounds() {
    Box box;
    for (const Collider* collider : colliders())
        box.add(collider->worldBox());
    // Without colliders the former bounds stay.
    if (!box.empty()) bounds_ = box;
    for (const Ref<IJXObject>& child : children())
        child->recalculateBounds();
}

std::vector<Collider*> WorldJXObject::colliders() const {
    return object().getAllBelow<Collider>();
}

bool WorldJXObject::hitTest(const RayHit& hit) {
    return hit.collider && hit.collider->object().get<Renderer>();
}

// Goes depth first: everything below one child is searched before the next child. Children of
// other kinds are passed over together with what is below them.
Ref<IJXObject> WorldJXObject::findChildLikeName(std::string_view part) const {
    for (const Ref<IJXObject>& view : children()) {
        const auto* child = dynamic_cast<const WorldJXObject*>(view.get());
        if (!child) continue;
        if (child->name().find(part) != std::string::npos) return view;
        if (Ref<IJXObject> found = child->findChildLikeName(part)) return found;
    }
    return nullptr;
}

}  // namespace wrenholt

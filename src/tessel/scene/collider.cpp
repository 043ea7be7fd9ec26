/*
 * Keeps a list of the active colliders and tests rays against them. Colliders enter and leave the
 * list through their enabled() and disabled() hooks. cast() first tries the box in the world and
 * only then the shape itself, in the object's own space.
 */
#include "tessel/scene/collider.h"

#include "tessel/scene/triangle_tree.h"

namespace tessel {

Box Collider::worldBox() const {
    return transformBox(object().transform().matrix(), box());
}

std::optional<float> Collider::distanceAlong(const Ray& ray) const {
    // What a scale of 0 has wiped out can't be hit.
    const Mat4& matrix = object().transform().matrix();
    if (glm::determinant(matrix) == 0) return {};
    const Mat4 toLocal = glm::inverse(matrix);
    // The direction isn't normalized again, so distances hold in both spaces: at scale 2 a
    // direction of length 1 shrinks to 0.5, and a face at 3 inside is 3 / 0.5 = 6 away in the
    // world.
    return nearest({transformPoint(toLocal, ray.origin), transformDirection(toLocal, ray.direction)});
}

void Collider::enabled() {
    Colliders::instance().add(*this);
}

void Collider::disabled() {
    Colliders::instance().remove(*this);
}

MeshCollider::MeshCollider(std::shared_ptr<const Mesh> mesh)
    : triangles_(std::make_shared<TriangleTree>(std::move(mesh))) {}

const std::shared_ptr<const Mesh>& MeshCollider::mesh() const {
    return triangles_->mesh();
}

Box MeshCollider::box() const {
    return mesh() ? mesh()->box() : Box();
}

std::optional<float> MeshCollider::nearest(const Ray& ray) const {
    return triangles_->nearest(ray);
}

void Colliders::add(Collider& collider) {
    collider.place_ = entries_.size();
    entries_.push_back({Box(), &collider.object().transform(), 0, &collider});
}

void Colliders::remove(Collider& collider) {
    // The last entry fills the gap and learns its new place, so nothing has to shift, but the
    // order changes.
    entries_[collider.place_] = entries_.back();
    entries_[collider.place_].collider->place_ = collider.place_;
    entries_.pop_back();
}

std::vector<RayHit> Colliders::cast(const Ray& ray) {
    std::vector<RayHit> hits;
    for (Entry& entry : entries_) {
        // Boxes are renewed only here, and only after the transform has changed.
        if (entry.version != entry.transform->version()) {
            entry.box = entry.collider->worldBox();
            entry.version = entry.transform->version();
        }
        if (!hit(ray, entry.box)) continue;
        if (auto distance = entry.collider->distanceAlong(ray))
            hits.push_back({ray.at(*distance), *distance, entry.collider});
    }
    std::ranges::stable_sort(hits, std::greater(), &RayHit::distance);
    return hits;
}

}  // namespace tessel

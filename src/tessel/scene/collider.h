// What rays can hit: the shapes of meshes and boxes. Nothing needs to be drawn for it, and nothing ever
// collides by itself.
//
//     for (const RayHit& hit : Colliders::instance().cast(camera.rayThrough(pointer)))
//         if (hit.collider) touch(hit.collider->object());
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "tessel/base/service.h"
#include "tessel/gfx/mesh.h"
#include "tessel/scene/object.h"

namespace tessel {

class TriangleTree;

class Collider : public Component {
public:
    // Around the shape, in the world; works while inactive too. Empty without a shape.
    Box worldBox() const;
    // How far along a ray of the world it is hit; works while inactive too.
    std::optional<float> distanceAlong(const Ray& ray) const;

protected:
    Collider() = default;

    void enabled() override;
    void disabled() override;

    virtual Box box() const = 0;  // in the object's own space, as the ray
    virtual std::optional<float> nearest(const Ray& ray) const = 0;

private:
    friend class Colliders;

    size_t place_ = 0;  // in the list of all colliders
};

// The triangles of a mesh, from both sides. Copies share the work of sorting them.
class MeshCollider : public Collider {
public:
    explicit MeshCollider(std::shared_ptr<const Mesh> mesh);

    const std::shared_ptr<const Mesh>& mesh() const;

    std::shared_ptr<Component> copy() const override { return std::make_shared<MeshCollider>(*this); }

protected:
    Box box() const override;
    std::optional<float> nearest(const Ray& ray) const override;

private:
    std::shared_ptr<TriangleTree> triangles_;
};

class BoxCollider : public Collider {
public:
    explicit BoxCollider(const Box& box) : box_(box) {}

    std::shared_ptr<Component> copy() const override { return std::make_shared<BoxCollider>(*this); }

protected:
    Box box() const override { return box_; }
    std::optional<float> nearest(const Ray& ray) const override { return hit(ray, box_); }

private:
    Box box_;
};

struct RayHit {
    Vec3 point = Vec3(0);
    float distance = 0;  // in lengths of the ray's direction
    Handle<Collider> collider;
};

// All active colliders of the scene. Must be there before the scene and outlive it.
class Colliders : public Service<Colliders> {
public:
    // Every collider that the ray meets, once, where it meets it first. The farthest comes first.
    std::vector<RayHit> cast(const Ray& ray);

private:
    friend class Collider;

    struct Entry {
        Box box;  // in the world, as of `version`
        const Transform* transform;
        uint64_t version;
        Collider* collider;
    };

    void add(Collider& collider);
    void remove(Collider& collider);

    std::vector<Entry> entries_;
};

}  // namespace tessel

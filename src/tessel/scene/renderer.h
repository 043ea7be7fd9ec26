// Components that draw in the world: meshes, meshes moved by bones, particles. Each shows one material for
// each part of what it draws. A renderer without a mesh draws nothing; it may still hold materials.
#pragma once

#include <memory>
#include <vector>

#include "tessel/gfx/draw_list.h"
#include "tessel/scene/component.h"
#include "tessel/scene/object.h"

namespace tessel {

using MaterialList = std::vector<std::shared_ptr<Material>>;  // slots may be empty

class Renderer : public Component {
public:
    const MaterialList& materials() const { return materials_; }
    // Shows exactly these, shared with whoever else has them.
    void setMaterials(MaterialList materials) { materials_ = std::move(materials); }
    // Replaces all materials by fresh copies that only this renderer shows, and gives them.
    const MaterialList& copyMaterials();

    // Around everything drawn, in the world; works while inactive too. Empty without a mesh.
    virtual Box worldBox() const = 0;

protected:
    explicit Renderer(Steps steps = Steps::none) : Component(steps) {}
    Renderer(const Renderer& other) : Component(other), materials_(other.materials_) {}

    void enabled() override;
    void disabled() override;
    virtual void addTo(DrawList& list) const = 0;

private:
    friend class World;

    MaterialList materials_;
    size_t place_ = 0;  // in the world's list
};

class MeshRenderer : public Renderer {
public:
    MeshRenderer() = default;
    MeshRenderer(std::shared_ptr<const Mesh> mesh, MaterialList materials);

    const std::shared_ptr<const Mesh>& mesh() const { return mesh_; }

    Box worldBox() const override;
    std::shared_ptr<Component> copy() const override { return std::make_shared<MeshRenderer>(*this); }

protected:
    void addTo(DrawList& list) const override;

private:
    std::shared_ptr<const Mesh> mesh_;
    mutable Box box_;
    mutable uint64_t boxVersion_ = 0;
};

// A mesh that follows its bones. `rest` holds, for each bone, the matrix from the mesh's space to the bone's
// own in the pose in which the mesh was made. What hung on a bone that is gone follows this object.
class SkinnedRenderer : public Renderer {
public:
    // Throws ArgumentError unless there is a rest matrix for each bone and a bone for all that the mesh
    // names.
    SkinnedRenderer(std::shared_ptr<const Mesh> mesh, MaterialList materials,
                    std::vector<Handle<Object>> bones, std::vector<Mat4> rest);

    const std::shared_ptr<const Mesh>& mesh() const { return mesh_; }
    const std::vector<Handle<Object>>& bones() const { return bones_; }
    const std::vector<Mat4>& rest() const { return rest_; }

    Box worldBox() const override;
    std::shared_ptr<Component> copy() const override { return std::make_shared<SkinnedRenderer>(*this); }

protected:
    void copied(const Copies& copies) override;
    void addTo(DrawList& list) const override;

private:
    void updatePose() const;

    std::shared_ptr<const Mesh> mesh_;
    std::vector<Handle<Object>> bones_;
    std::vector<Mat4> rest_;
    mutable std::vector<Mat4> pose_;
};

// All active renderers of the scene, drawn as one camera sees them.
class World : public Service<World> {
public:
    void draw(const View& view);
    const DrawCount& count() const { return list_.count(); }

private:
    friend class Renderer;

    void add(Renderer& renderer);
    void remove(Renderer& renderer);
    void tidy();

    // By age, so that what is equally far keeps its order. Left ones are empty until the next picture.
    std::vector<Renderer*> renderers_;
    bool changed_ = false;
    DrawList list_;
};

}  // namespace tessel

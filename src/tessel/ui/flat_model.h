// Shows the model that hangs on its element, and below, as a picture on the canvas: seen along z, with one of
// its units for one of the canvas. Clips move it as ever. The world has nothing of it any more, neither to
// draw nor to hit.
//
// What hides things behind it shows its texture x its vertices' colours; glass and soft shadows have their
// own material. Tints and particles are left out.
#pragma once

#include "tessel/scene/renderer.h"
#include "tessel/ui/graphic.h"

namespace tessel {

class FlatModel final : public Graphic {
public:
    std::shared_ptr<Texture> texture() const override { return nullptr; }
    void paint(Painter& painter, const Mat4& matrix, float alpha) const override;
    std::shared_ptr<Component> copy() const override { return std::make_shared<FlatModel>(*this); }

private:
    // The triangles of one material.
    struct Part {
        Handle<Object> object;
        std::shared_ptr<const Mesh> mesh;
        size_t place = 0;  // among the parts of the mesh
        std::shared_ptr<Material> material;
        std::vector<Handle<Object>> bones;
        std::vector<Mat4> rest;
    };

    void added() override;
    void copied(const Copies& copies) override;
    void take(Renderer& renderer);
    Mat4 placeOf(const Object& part) const;
    std::vector<Mat4> poseOf(const Part& part) const;
    void build(FlatMesh& mesh) const override;
    bool outdated() const override;

    std::vector<Part> parts_;  // those that can be seen through come last
};

}  // namespace tessel

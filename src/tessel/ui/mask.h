// Clips everything below an object, for the eye and for the pointer, on and off at any time. Masks nest.
#pragma once

#include "tessel/ui/graphic.h"

namespace tessel {

class Mask final : public MeshEffect {
public:
    enum class Shape {
        picture,   // where the object's picture is opaque; the picture itself isn't drawn
        rectangle  // the element's rectangle; its picture is drawn as ever
    };

    explicit Mask(Shape shape = Shape::picture) : shape_(shape) {}

    Shape shape() const { return shape_; }
    // Only the picture's own alpha counts, not that of its colour.
    void change(FlatMesh& mesh) const override;

    std::shared_ptr<Component> copy() const override { return std::make_shared<Mask>(*this); }

private:
    void added() override;
    void destroyed() override;

    Shape shape_;
};

}  // namespace tessel

// What can be laid behind a picture or text: copies of its triangles in a colour of their own.
#pragma once

#include "tessel/ui/graphic.h"

namespace tessel {

// One copy, moved by the offset.
class Shadow : public MeshEffect {
public:
    explicit Shadow(const Vec2& offset = Vec2(1, -1), const Color& color = {0, 0, 0, 0.5f})
        : offset_(offset), color_(color) {}

    const Vec2& offset() const { return offset_; }
    void setOffset(const Vec2& offset);
    const Color& color() const { return color_; }
    void setColor(const Color& color);

    void change(FlatMesh& mesh) const override { addBehind(mesh, std::array{offset_}); }
    std::shared_ptr<Component> copy() const override { return std::make_shared<Shadow>(*this); }

protected:
    // Copies at each of the places, behind all that is there. They are as transparent as the original.
    void addBehind(FlatMesh& mesh, std::span<const Vec2> places) const;

private:
    Vec2 offset_;
    Color color_;
};

// Four copies, at plus and minus the offset in both directions.
class Outline final : public Shadow {
public:
    using Shadow::Shadow;

    void change(FlatMesh& mesh) const override;
    std::shared_ptr<Component> copy() const override { return std::make_shared<Outline>(*this); }
};

}  // namespace tessel

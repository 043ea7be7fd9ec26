// A picture on the canvas: a sprite, or a plain area without one.
#pragma once

#include "tessel/ui/graphic.h"

namespace tessel {

class Image final : public Graphic {
public:
    enum class Type {
        simple,  // stretched over the rectangle
        sliced,  // the sprite's borders keep their size; without borders like simple
        tiled,   // repeated at the sprite's own size from the lower left, cut at the edges
        filled   // only the left part is shown, as much as fill() says
    };

    explicit Image(std::shared_ptr<const Sprite> sprite = nullptr) : sprite_(std::move(sprite)) {}

    const std::shared_ptr<const Sprite>& sprite() const { return sprite_; }
    void setSprite(std::shared_ptr<const Sprite> sprite);
    Type type() const { return type_; }
    void setType(Type type);
    float fill() const { return fill_; }
    void setFill(float share);  // 0 to 1

    std::shared_ptr<Texture> texture() const override { return sprite_ ? sprite_->texture : nullptr; }
    std::shared_ptr<Component> copy() const override { return std::make_shared<Image>(*this); }

private:
    void build(FlatMesh& mesh) const override;
    bool staysInside() const override { return !object().get<MeshEffect>(); }
    void buildSliced(FlatMesh& mesh, const Rect& place, const Rect& uv) const;
    void buildTiled(FlatMesh& mesh, const Rect& place, const Rect& uv) const;

    std::shared_ptr<const Sprite> sprite_;
    Type type_ = Type::simple;
    float fill_ = 1;
};

}  // namespace tessel

#include "tessel/ui/image.h"

namespace tessel {
namespace {

Rect uvOf(const Sprite& sprite) {
    const auto [topLeft, topRight, bottomLeft, bottomRight] = sprite.uv();
    return {bottomLeft, topRight - bottomLeft};
}

// Where an axis is cut for slicing: both ends, and the inner edges of the borders.
struct Cuts {
    std::array<float, 4> place, picture;  // from the picture's start, in its own units
};

// Borders shrink together when there is no room for them. The middle is only ever stretched: squeezed, it
// would be drawn from a small copy of the texture, into which its neighbours are mixed. So in a place that is
// shorter than the picture, the borders grow until they meet, and the midst is left out.
Cuts cuts(float start, float length, float picture, float low, float high) {
    const float borders = low + high, end = start + length;
    if (borders > length) {
        const float meet = start + low * length / borders;
        return {{start, meet, meet, end}, {0, low, picture - high, picture}};
    }
    if (borders > 0 && length < picture) {
        const float more = (length - borders) / 2, meet = start + low + more;
        return {{start, meet, meet, end}, {0, low + more, picture - high - more, picture}};
    }
    return {{start, start + low, end - high, end}, {0, low, picture - high, picture}};
}

}  // namespace

void Image::setSprite(std::shared_ptr<const Sprite> sprite) {
    if (sprite == sprite_) return;
    sprite_ = std::move(sprite);
    rebuild();
}

void Image::setType(Type type) {
    if (type == type_) return;
    type_ = type;
    rebuild();
}

void Image::setFill(float share) {
    share = share > 0 ? std::min(share, 1.0f) : 0;  // not a number counts as 0
    if (share == fill_) return;
    fill_ = share;
    rebuild();
}

void Image::build(FlatMesh& mesh) const {
    Rect place = element().rect();
    Rect uv = sprite_ ? uvOf(*sprite_) : Rect{Vec2(0), Vec2(1)};
    if (type_ == Type::sliced && sprite_ && sprite_->border != Vec4(0)) return buildSliced(mesh, place, uv);
    if (type_ == Type::tiled && sprite_) return buildTiled(mesh, place, uv);
    if (type_ == Type::filled) {
        place.size.x *= fill_;
        uv.size.x *= fill_;
    }
    if (place.size.x != 0 && place.size.y != 0) mesh.addRect(place, uv, color());
}

void Image::buildSliced(FlatMesh& mesh, const Rect& place, const Rect& uv) const {
    const Vec4 border = sprite_->border;
    const Vec2 size = sprite_->rect.size, scale = uv.size / size;
    const auto [x, u] = cuts(place.position.x, place.size.x, size.x, border.x, border.z);
    const auto [y, v] = cuts(place.position.y, place.size.y, size.y, border.y, border.w);
    // The nine parts share their corners, so that no gap can open between them.
    for (int row = 0; row < 4; row++)
        for (int column = 0; column < 4; column++)
            mesh.vertices.push_back(
                {Vec3(x[column], y[row], 0), uv.position + Vec2(u[column], v[row]) * scale, packed(color())});
    for (uint32_t row = 0; row < 3; row++) {
        for (uint32_t column = 0; column < 3; column++) {
            if (x[column] == x[column + 1] || y[row] == y[row + 1]) continue;
            const uint32_t low = row * 4 + column, high = low + 4;
            for (uint32_t corner : {high, high + 1, low, low, high + 1, low + 1})
                mesh.triangles.push_back(corner);
        }
    }
}

void Image::buildTiled(FlatMesh& mesh, const Rect& place, const Rect& uv) const {
    constexpr float mostTiles = 10000;
    const Vec2 tile = sprite_->rect.size;
    const Vec2 count = place.size / tile;
    if (!(count.x > 0 && count.y > 0)) return;
    // A whole texture repeats by itself. Tiles too small to be seen aren't worth their triangles.
    const bool whole = uv == Rect{Vec2(0), Vec2(1)} && sprite_->texture->wrap() == Wrap::repeat;
    if (whole || count.x * count.y > mostTiles)
        return mesh.addRect(place, whole ? Rect{Vec2(0), count} : uv, color());
    for (float row = 0; row < count.y; row++) {
        for (float column = 0; column < count.x; column++) {
            const Vec2 at(column, row);
            const Vec2 part = glm::min(count - at, Vec2(1));
            mesh.addRect({place.position + at * tile, part * tile}, {uv.position, part * uv.size}, color());
        }
    }
}

}  // namespace tessel

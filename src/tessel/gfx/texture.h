// Pictures: as pixels in memory, as textures on the graphics card, and as sprites, which are parts of
// textures. Rows and texture coordinates count from the lower left. Textures are mipmapped, because icons
// and photos are drawn far below their size.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "tessel/base/handle.h"
#include "tessel/base/raw_vector.h"
#include "tessel/gfx/gl_name.h"
#include "tessel/math/box.h"
#include "tessel/math/color.h"

namespace tessel {

// Pixels as packed() colours, row by row from the bottom. Can be made and filled on any thread.
struct Bitmap {
    int width = 0;
    int height = 0;
    RawVector<uint32_t> pixels;
    // Gives the pixels of a file that isn't decoded yet. A texture calls it when it is drawn or changed.
    std::function<RawVector<uint32_t>()> decode = {};

    static Bitmap filled(int width, int height, const Color& color);
    bool empty() const { return pixels.empty() && !decode; }
};

enum class Wrap { repeat, clamp };

class Texture : public Trackable {
public:
    // A name is never empty: materials are shared by the names of their textures. Throws ArgumentError for
    // an empty name or bitmap.
    Texture(std::string name, Bitmap bitmap, Wrap wrap = Wrap::repeat);
    // Others may have the bitmap, too. The texture never changes what they see.
    Texture(std::string name, std::shared_ptr<Bitmap> bitmap, Wrap wrap = Wrap::repeat);

    const std::string& name() const { return name_; }
    int width() const { return bitmap_->width; }
    int height() const { return bitmap_->height; }
    Vec2 size() const { return Vec2(width(), height()); }
    Wrap wrap() const { return wrap_; }
    void setWrap(Wrap wrap);

    // Changes count from the next upload(). What lies outside wraps round.
    void setPixel(int x, int y, const Color& color);
    void setBlock(int x, int y, const Bitmap& block);
    void upload() { changed_ = true; }

    // For drawing only: the OpenGL texture, made when it is first needed.
    unsigned glName() const;

    // One white pixel, for everything drawn without a picture.
    static std::shared_ptr<Texture> white();

private:
    Bitmap& decoded() const;
    Bitmap& ownBitmap();
    void markRow(int row);
    void send() const;
    int coarseness() const;
    void sendCoarser(int step) const;

    std::string name_;
    std::shared_ptr<Bitmap> bitmap_;
    Wrap wrap_;
    mutable GlName glName_;
    // What OpenGL doesn't know yet: the rows written since they were last sent, once upload() was called.
    mutable int firstRow_;
    mutable int endRow_ = 0;
    mutable bool changed_ = false;
};

struct Sprite {
    std::string name;
    std::shared_ptr<Texture> texture;
    Rect rect;                // in pixels of the texture
    Vec2 pivot = Vec2(0.5f);  // as a share of the size
    Vec4 border = Vec4(0);    // left, bottom, right, top, in pixels: what slicing keeps unstretched

    // Top left, top right, bottom left, bottom right: places in pixels from the pivot, and texture
    // coordinates.
    std::array<Vec2, 4> vertices() const;
    std::array<Vec2, 4> uv() const;
    static constexpr std::array<uint16_t, 6> triangles = {0, 1, 2, 2, 1, 3};

    static std::shared_ptr<Sprite> whole(std::shared_ptr<Texture> texture);
};

}  // namespace tessel

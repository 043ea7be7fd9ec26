/*
 * Keeps pictures in memory and brings them to OpenGL when glName() is asked for. Pixels may be
 * decoded late and shared between textures; a texture that writes takes its own copy first. Writes
 * gather as one range of rows, and send() passes on that range, or the whole picture if the
 * texture is new or must be made coarser. The sprite functions turn a part of a texture into
 * corners.
 */
#include "tessel/gfx/texture.h"

#include <epoxy/gl.h>

#include "tessel/base/errors.h"
#include "tessel/base/log.h"

namespace tessel {
namespace {

int wrapped(int place, int size) {
    const int rest = place % size;
    // C++ keeps the sign of the remainder: for a size of 4, -1 leaves -1 and becomes 3.
    return rest < 0 ? rest + size : rest;
}

}  // namespace

Bitmap Bitmap::filled(int width, int height, const Color& color) {
    return {width, height, RawVector<uint32_t>(static_cast<size_t>(width) * height, packed(color))};
}

Texture::Texture(std::string name, Bitmap bitmap, Wrap wrap)
    : Texture(std::move(name), std::make_shared<Bitmap>(std::move(bitmap)), wrap) {}

Texture::Texture(std::string name, std::shared_ptr<Bitmap> bitmap, Wrap wrap)
    : name_(std::move(name)), bitmap_(std::move(bitmap)), wrap_(wrap), firstRow_(height()) {
    if (name_.empty()) throw ArgumentError("A texture needs a name");
    // A bitmap that still waits for its decoding has no pixels to count, so only its sides are
    // checked.
    const bool isWhole = bitmap_->decode || bitmap_->pixels.size() == static_cast<size_t>(width()) * height();
    if (width() <= 0 || height() <= 0 || !isWhole)
        throw ArgumentError("The picture '" + name_ + "' has no pixels");
}

void Texture::setWrap(Wrap wrap) {
    if (wrap == wrap_) return;
    wrap_ = wrap;
    // The edges are set only when a texture is new, so the name is dropped and the next glName()
    // sends everything again.
    glName_ = GlName();
}

Bitmap& Texture::decoded() const {
    // Taking the function out makes it run once, for all textures that share the bitmap.
    if (const auto decode = std::exchange(bitmap_->decode, nullptr)) bitmap_->pixels = decode();
    return *bitmap_;
}

Bitmap& Texture::ownBitmap() {
    // Decoding comes before the copy, so that both bitmaps have the pixels and neither decodes
    // again.
    if (bitmap_.use_count() > 1) bitmap_ = std::make_shared<Bitmap>(decoded());
    return decoded();
}

void Texture::markRow(int row) {
    // Writes to rows 3 and 7 give the range 3 to 8, and the rows between are sent along.
    firstRow_ = std::min(firstRow_, row);
    endRow_ = std::max(endRow_, row + 1);
}

void Texture::setPixel(int x, int y, const Color& color) {
    const int row = wrapped(y, height());
    ownBitmap().pixels[static_cast<size_t>(row) * width() + wrapped(x, width())] = packed(color);
    markRow(row);
}

void Texture::setBlock(int x, int y, const Bitmap& block) {
    uint32_t* pixels = ownBitmap().pixels.data();
    for (int blockRow = 0; blockRow < block.height; blockRow++) {
        const int row = wrapped(y + blockRow, height());
        const uint32_t* from = block.pixels.data() + static_cast<size_t>(blockRow) * block.width;
        uint32_t* to = pixels + static_cast<size_t>(row) * width();
        int column = wrapped(x, width());
        for (int left = block.width; left > 0; column = 0) {
            // A run ends at the right edge and goes on at column 0: 5 pixels from column 6 of a
            // texture 8 wide are written as 2 and then 3.
            const int run = std::min(left, width() - column);
            std::copy_n(from, run, to + column);
            from += run;
            left -= run;
        }
        markRow(row);
    }
}

// How many pixels of the picture become one, so that the graphics card takes it.
int Texture::coarseness() const {
    GLint most = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &most);
    const int longest = std::max(width(), height());
    // Rounded up: with a limit of 4096, a side of 4096 gives 1 and one of 5000 gives 2.
    return most > 0 ? (longest + most - 1) / most : 1;
}

void Texture::sendCoarser(int step) const {
    const Bitmap& whole = decoded();
    const int columns = std::max(width() / step, 1), rows = std::max(height() / step, 1);
    Bitmap coarse{columns, rows, {}};
    for (int row = 0; row < rows; row++)
        for (int column = 0; column < columns; column++)
            coarse.pixels.push_back(whole.pixels[static_cast<size_t>(row) * step * width() + column * step]);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, columns, rows, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 coarse.pixels.data());
}

unsigned Texture::glName() const {
    // Sending binds this texture to the active unit, so callers choose the unit first.
    if (!glName_ || changed_) send();
    return glName_;
}

void Texture::send() const {
    const bool isNew = !glName_;
    if (isNew) glName_ = GlName::make(GlName::Kind::texture);
    glBindTexture(GL_TEXTURE_2D, glName_);
    if (isNew) {
        const GLint edge = wrap_ == Wrap::repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
        // Mixing two sizes of the picture as well would look hardly better, and costs a processor that
        // draws a third of its time.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    }
    if (const int step = coarseness(); step > 1) {
        if (isNew)
            logWarning("The picture '{}' is too large for the graphics card, so it is drawn coarser", name_);
        sendCoarser(step);
    } else if (isNew) {
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width(), height(), 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     decoded().pixels.data());
    } else if (firstRow_ < endRow_) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstRow_, width(), endRow_ - firstRow_, GL_RGBA,
                        GL_UNSIGNED_BYTE, bitmap_->pixels.data() + static_cast<size_t>(firstRow_) * width());
    }
    // The smaller sizes don't follow the pixels by themselves, and the filter above reads them, so
    // they are made again after each sending.
    glGenerateMipmap(GL_TEXTURE_2D);
    firstRow_ = height();
    endRow_ = 0;
    changed_ = false;
}

std::shared_ptr<Texture> Texture::white() {
    // A weak pointer shares the texture without keeping it alive: it goes with its last user and
    // is made anew when next wanted.
    static std::weak_ptr<Texture> shared;
    std::shared_ptr<Texture> white = shared.lock();
    if (!white) shared = white = std::make_shared<Texture>("white", Bitmap::filled(1, 1, Color()));
    return white;
}

std::array<Vec2, 4> Sprite::vertices() const {
    // The pivot is a share of the size and lies at the origin: 10 x 4 with a pivot of (0.5, 0.5)
    // reaches from (-5, -2) to (5, 2).
    const Vec2 low = -pivot * rect.size, high = low + rect.size;
    return {Vec2(low.x, high.y), high, low, Vec2(high.x, low.y)};
}

std::array<Vec2, 4> Sprite::uv() const {
    const Vec2 low = rect.position / texture->size(), high = rect.end() / texture->size();
    // The corners must come in the same order as in vertices(), since they are matched by index:
    // top left, top right, bottom left, bottom right.
    return {Vec2(low.x, high.y), high, low, Vec2(high.x, low.y)};
}

std::shared_ptr<Sprite> Sprite::whole(std::shared_ptr<Texture> texture) {
    const Rect all = {Vec2(0), texture->size()};
    return std::make_shared<Sprite>(Sprite{texture->name(), texture, all});
}

}  // namespace tessel

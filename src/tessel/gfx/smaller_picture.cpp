/*
 * Draws into a framebuffer of its own and stretches its colours over the window at the end.
 * begin() doesn't set the viewport, so the caller must fit it to the size.
 */
#include "tessel/gfx/smaller_picture.h"

#include <epoxy/gl.h>

namespace tessel {
namespace {

GlName attachStorage(GLenum place, GLenum format, const Vec2& size) {
    GlName storage = GlName::make(GlName::Kind::renderbuffer);
    glBindRenderbuffer(GL_RENDERBUFFER, storage);
    glRenderbufferStorage(GL_RENDERBUFFER, format, size.x, size.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, storage);
    return storage;
}

}  // namespace

Vec2 SmallerPicture::sizeFor(const Vec2& window) {
    constexpr float mostPixels = 1280 * 720;
    // The same share for both sides keeps the proportions: 1920 x 1080 gives 2/3 and so 1280 x
    // 720, while 1400 x 800 gives 0.91 and stays.
    const float share = std::sqrt(mostPixels / (window.x * window.y));
    // Stretching costs something too.
    return share > 0.85f ? window : glm::round(window * share);
}

void SmallerPicture::begin(const Vec2& size) {
    if (std::exchange(size_, size) != size || !frame_) make();
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
}

void SmallerPicture::make() {
    frame_ = GlName::make(GlName::Kind::framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, frame_);
    colors_ = attachStorage(GL_COLOR_ATTACHMENT0, GL_RGB8, size_);
    depths_ = attachStorage(GL_DEPTH_ATTACHMENT, GL_DEPTH_COMPONENT24, size_);
}

void SmallerPicture::end(const Vec2& window) {
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glViewport(0, 0, window.x, window.y);
    // The small picture has no stencil, so the window's is emptied here for what is drawn next.
    glClear(GL_STENCIL_BUFFER_BIT);
    glBlitFramebuffer(0, 0, size_.x, size_.y, 0, 0, window.x, window.y, GL_COLOR_BUFFER_BIT, GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
}

}  // namespace tessel

/*
 * Turns the four packed bytes of a Look's modes into OpenGL's blending and depth state. The upper
 * three are places in tables, and a place beyond the end falls back to ordinary alpha blending or
 * GL_LEQUAL; the lowest switches depth writing.
 */
#include "tessel/gfx/modes.h"

#include <array>
#include <epoxy/gl.h>

namespace tessel {
namespace {

constexpr std::array<GLenum, 11> factors = {GL_ZERO,
                                            GL_ONE,
                                            GL_DST_COLOR,
                                            GL_SRC_COLOR,
                                            GL_ONE_MINUS_DST_COLOR,
                                            GL_SRC_ALPHA,
                                            GL_ONE_MINUS_SRC_COLOR,
                                            GL_DST_ALPHA,
                                            GL_ONE_MINUS_DST_ALPHA,
                                            GL_SRC_ALPHA_SATURATE,
                                            GL_ONE_MINUS_SRC_ALPHA};
constexpr std::array<GLenum, 9> tests = {GL_ALWAYS,  GL_NEVER,    GL_LESS,   GL_EQUAL, GL_LEQUAL,
                                         GL_GREATER, GL_NOTEQUAL, GL_GEQUAL, GL_ALWAYS};

// The uint8_t parameter cuts off the higher bytes: 0x050A0401 >> 16 is 0x050A, of which 0x0A is
// left, place 10.
template <size_t count>
GLenum at(const std::array<GLenum, count>& table, uint8_t number, GLenum otherwise) {
    return number < count ? table[number] : otherwise;
}

}  // namespace

void setBlending(uint32_t modes) {
    GLenum source = at(factors, modes >> 24, GL_SRC_ALPHA);
    const GLenum target = at(factors, modes >> 16, GL_ONE_MINUS_SRC_ALPHA);
    // A source taken whole still counts by its alpha, or what is transparent would show.
    if (source == GL_ONE) source = GL_SRC_ALPHA;
    glBlendFunc(source, target);
}

// Looks at the factors as named, before setBlending() replaces GL_ONE, so a source of 1 gives
// false.
bool blendsByAlpha(uint32_t modes) {
    return at(factors, modes >> 24, GL_SRC_ALPHA) == GL_SRC_ALPHA &&
           at(factors, modes >> 16, GL_ONE_MINUS_SRC_ALPHA) == GL_ONE_MINUS_SRC_ALPHA;
}

void setModes(uint32_t modes) {
    setBlending(modes);
    glDepthFunc(at(tests, modes >> 8, GL_LEQUAL));
    // Any number but 0 turns writing on.
    glDepthMask(modes & 0xFF ? GL_TRUE : GL_FALSE);
}

}  // namespace tessel

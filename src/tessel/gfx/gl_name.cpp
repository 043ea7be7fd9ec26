/*
 * Makes and deletes OpenGL objects, with one owner for each name. A GlName holds a weak pointer to
 * the context that Shaders gave when it was made, and reads as 0 once that has ended. Moving hands
 * the name over, so that it is deleted once.
 */
#include "tessel/gfx/gl_name.h"

#include <epoxy/gl.h>

#include "tessel/gfx/shader.h"

namespace tessel {

GlName::GlName(Kind kind, unsigned name)
    : context_(Shaders::instance().context()), kind_(kind), name_(name) {}

GlName::GlName(GlName&& other) noexcept
    : context_(std::move(other.context_)), kind_(other.kind_), name_(std::exchange(other.name_, 0)) {}

// Swaps, so the name that was held here is deleted when `other` ends, not at once.
GlName& GlName::operator=(GlName&& other) noexcept {
    std::swap(context_, other.context_);
    std::swap(kind_, other.kind_);
    std::swap(name_, other.name_);
    return *this;
}

GlName::~GlName() {
    // Goes through the conversion, which gives 0 after the context has ended: in a newer context
    // the same number could belong to something else.
    const unsigned name = *this;
    if (!name) return;
    switch (kind_) {
        case Kind::texture:
            glDeleteTextures(1, &name);
            break;
        case Kind::buffer:
            glDeleteBuffers(1, &name);
            break;
        case Kind::vertexArray:
            glDeleteVertexArrays(1, &name);
            break;
        case Kind::framebuffer:
            glDeleteFramebuffers(1, &name);
            break;
        case Kind::renderbuffer:
            glDeleteRenderbuffers(1, &name);
            break;
        case Kind::program:
            glDeleteProgram(name);
            break;
    }
}

GlName GlName::make(Kind kind) {
    unsigned name = 0;
    switch (kind) {
        case Kind::texture:
            glGenTextures(1, &name);
            break;
        case Kind::buffer:
            glGenBuffers(1, &name);
            break;
        case Kind::vertexArray:
            glGenVertexArrays(1, &name);
            break;
        case Kind::framebuffer:
            glGenFramebuffers(1, &name);
            break;
        case Kind::renderbuffer:
            glGenRenderbuffers(1, &name);
            break;
        case Kind::program:
            name = glCreateProgram();
            break;
    }
    return GlName(kind, name);
}

}  // namespace tessel

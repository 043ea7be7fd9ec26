// The names by which OpenGL knows our textures, buffers and programs. For this folder's sources only.
#pragma once

#include <memory>

namespace tessel {

// Frees what it names together with its owner. If the context ended before, it reads 0, so that the owner
// makes the thing anew in the next one.
class GlName {
public:
    enum class Kind { texture, buffer, vertexArray, framebuffer, renderbuffer, program };

    GlName() = default;
    GlName(Kind kind, unsigned name);
    GlName(GlName&& other) noexcept;
    GlName& operator=(GlName&& other) noexcept;
    ~GlName();

    static GlName make(Kind kind);

    operator unsigned() const { return context_.expired() ? 0 : name_; }

private:
    std::weak_ptr<const void> context_;
    Kind kind_ = Kind::texture;
    unsigned name_ = 0;
};

}  // namespace tessel

// A shader as OpenGL runs it. For this folder's sources only.
#pragma once

#include <vector>

#include "tessel/gfx/gl_name.h"
#include "tessel/gfx/material.h"

namespace tessel {

class ShaderProgram {
public:
    // The program of a shader; the fallback's, if its text doesn't compile.
    static const ShaderProgram& of(const Shader& shader);

    // Draws from here on with this program, into this view and with the time of this moment.
    void use(const Mat4& toScreen) const;
    // Textures and numbers. `picture`, if any, takes the place of the main texture.
    void setLook(const Look& look, const Texture* picture = nullptr) const;
    // For vertices in an object's own space.
    void setObject(const Mat4& matrix, const Vec4& tint, const Vec2& tiling) const;
    // For vertices that a VertexStream has moved already; `foot` is the height of their object's origin.
    void setStreamed(float foot = 0) const;

private:
    void setVertices(const Mat4& matrix, const Vec4& tint, const Vec2& tiling, float foot) const;

    explicit ShaderProgram(const Shader& shader);

    GlName name_;
    int toScreen_ = -1, matrix_ = -1, tint_ = -1, tiling_ = -1, time_ = -1, foot_ = -1;
    int textures_ = 0;
    struct Number {
        int place;
        int parts;
    };
    std::vector<Number> numbers_;
};

}  // namespace tessel

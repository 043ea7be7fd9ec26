/*
 * Builds the OpenGL program of a shader and feeds it its uniforms. Each stage is put together from
 * common code, declarations written from the shader's lists, the shader's own GLSL and a fixed
 * main() that calls it. The result is kept in the Shader and built again once its OpenGL name is
 * gone. To draw, call of(), then use(), then the setters, because they write into whichever
 * program is current.
 */
#include "tessel/gfx/program.h"

#include <epoxy/gl.h>
#include <glm/gtc/type_ptr.hpp>

#include "tessel/base/clock.h"
#include "tessel/base/errors.h"
#include "tessel/base/log.h"

namespace tessel {
namespace {

// Steady movement must not grow coarse with the hours: whole turns are dropped before they are multiplied.
constexpr const char* commonCode = R"(#version 300 es
precision highp float;
precision highp sampler2D;
uniform vec2 time;  // whole thousands of seconds, and the rest
vec2 travelled(vec2 speed) {
    return fract(fract(speed * 1000.0) * time.x + speed * time.y);
}
vec2 ripples(sampler2D normals, vec2 uv, float speed) {
    return texture(normals, uv + travelled(vec2(speed))).xy - 0.5;
}
float opacity(sampler2D map, vec2 uv) {
    vec4 pixel = texture(map, uv);
    return pixel.r * pixel.a;
}
)";

// place() gets a position that the matrix has already put into the world, and its height above
// foot: with a foot of 2, a vertex at y 5 has height 3.
constexpr const char* vertexCode = R"(
uniform mat4 toScreen;
uniform mat4 matrix;
uniform vec4 tint;
uniform vec2 tiling;
uniform float foot;
layout(location = 0) in vec3 vertexPosition;
layout(location = 1) in vec2 vertexUv;
layout(location = 2) in vec4 vertexColor;
out vec2 pixelUv;
out vec4 pixelColor;
void main() {
    vec3 position = (matrix * vec4(vertexPosition, 1.0)).xyz;
#ifdef MOVES
    position = place(position, position.y - foot);
#endif
    gl_Position = toScreen * vec4(position, 1.0);
    pixelUv = vertexUv * tiling;
    pixelColor = vertexColor * tint;
}
)";

constexpr const char* pixelCode = R"(
in vec2 pixelUv;
in vec4 pixelColor;
out vec4 pixel;
void main() {
    pixel = paint(pixelUv, pixelColor);
    if (pixel.a < 0.02) discard;
}
)";

std::string inputsOf(const Shader& shader) {
    std::string code = shader.moves() > 0 ? "#define MOVES\n" : "";
    for (const PropertyId texture : shader.textures())
        code += fmt::format("uniform sampler2D {};\n", texture.name());
    for (const Shader::Input& number : shader.numbers()) {
        const char* type = number.parts == 1 ? "float" : number.parts == 2 ? "vec2" : "vec4";
        code += fmt::format("uniform {} {};\n", type, number.property.name());
    }
    // Lines are counted anew from here, so that the numbers in a compiler message fit the text
    // that of() logs with it.
    return code + "#line 1\n";
}

void attach(GLuint program, GLenum kind, const std::string& code) {
    const GLuint part = glCreateShader(kind);
    const char* text = code.c_str();
    glShaderSource(part, 1, &text, nullptr);
    glCompileShader(part);
    glAttachShader(program, part);
    glDeleteShader(part);  // lives on as a part of the program

    GLint compiled = 0;
    glGetShaderiv(part, GL_COMPILE_STATUS, &compiled);
    if (compiled) return;
    char problem[1000] = "";
    glGetShaderInfoLog(part, sizeof(problem), nullptr, problem);
    throw FormatError(problem);
}

void link(GLuint program) {
    glLinkProgram(program);
    GLint linked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (linked) return;
    char problem[1000] = "";
    glGetProgramInfoLog(program, sizeof(problem), nullptr, problem);
    throw FormatError(problem);
}

}  // namespace

const ShaderProgram& ShaderProgram::of(const Shader& shader) {
    if (shader.program_ && shader.program_->name_) return *shader.program_;
    try {
        shader.program_.reset(new ShaderProgram(shader));
    } catch (const FormatError& error) {
        logError("The shader '{}' doesn't compile: {}\n{}", shader.name(), error.what(), shader.source_);
        const Shader& fallback = *Shaders::instance().fallback();
        // Without this, a fallback that fails would make of() call itself without end.
        if (&shader == &fallback) throw;
        of(fallback);
        // Sharing the program keeps the bad text from being compiled at every draw. The fallback
        // reads no numbers and only the main texture, which comes first in every shader, so it
        // fits this shader's look too.
        shader.program_ = fallback.program_;
    }
    return *shader.program_;
}

ShaderProgram::ShaderProgram(const Shader& shader) : name_(GlName::make(GlName::Kind::program)) {
    // Both stages hold the shader's whole text, so it must compile in both: dFdx, for one, exists
    // only for pixels. main() comes last because it calls paint() and place().
    const std::string code = commonCode + inputsOf(shader) + shader.source_;
    attach(name_, GL_VERTEX_SHADER, code + vertexCode);
    attach(name_, GL_FRAGMENT_SHADER, code + pixelCode);
    link(name_);

    // A uniform that the program doesn't use gets -1, and glUniform calls ignore that place, so
    // callers needn't check.
    const auto find = [this](const std::string& name) { return glGetUniformLocation(name_, name.c_str()); };
    toScreen_ = find("toScreen");
    matrix_ = find("matrix");
    tint_ = find("tint");
    tiling_ = find("tiling");
    time_ = find("time");
    foot_ = find("foot");
    // glUniform1i works on the current program. The units stay set in it, so once is enough; the
    // main texture gets unit 0.
    glUseProgram(name_);
    for (const PropertyId texture : shader.textures())
        glUniform1i(find(texture.name()), textures_++);
    for (const Shader::Input& number : shader.numbers())
        numbers_.push_back({find(number.property.name()), number.parts});
}

void ShaderProgram::use(const Mat4& toScreen) const {
    glUseProgram(name_);
    glUniformMatrix4fv(toScreen_, 1, GL_FALSE, glm::value_ptr(toScreen));
    // After 2500 seconds this sends (2, 500). At a speed of 0.0123, travelled() adds 0.3 x 2 and
    // 6.15 and returns 0.75, the same as the fraction of 30.75.
    const double seconds = Clock::instance().seconds(), thousands = std::floor(seconds / 1000);
    glUniform2f(time_, thousands, seconds - thousands * 1000);
}

void ShaderProgram::setLook(const Look& look, const Texture* picture) const {
    static_assert(Shader::maxTextures <= 16, "OpenGL ES 3 promises no more");
    for (int i = textures_; i-- > 0;) {
        const Texture* texture = i == 0 && picture ? picture : look.textures[i];
        if (!texture) texture = Shaders::instance().white().get();
        // The unit must be chosen before glName(), which may bind and send the texture and would
        // otherwise disturb the previous unit.
        glActiveTexture(GL_TEXTURE0 + i);
        glBindTexture(GL_TEXTURE_2D, texture->glName());
    }
    const float* value = look.numbers.data();
    for (const Number& number : numbers_) {
        switch (number.parts) {
            case 1:
                glUniform1fv(number.place, 1, value);
                break;
            case 2:
                glUniform2fv(number.place, 1, value);
                break;
            default:
                glUniform4fv(number.place, 1, value);
                break;
        }
        // The numbers lie packed in the order of the shader's inputs: with 1, 2 and 4 parts they
        // start at 0, 1 and 3.
        value += number.parts;
    }
}

void ShaderProgram::setVertices(const Mat4& matrix, const Vec4& tint, const Vec2& tiling, float foot) const {
    glUniformMatrix4fv(matrix_, 1, GL_FALSE, glm::value_ptr(matrix));
    glUniform4fv(tint_, 1, glm::value_ptr(tint));
    glUniform2fv(tiling_, 1, glm::value_ptr(tiling));
    glUniform1f(foot_, foot);
}

void ShaderProgram::setObject(const Mat4& matrix, const Vec4& tint, const Vec2& tiling) const {
    setVertices(matrix, tint, tiling, matrix[3].y);
}

void ShaderProgram::setStreamed(float foot) const {
    // The matrix leaves the vertices where they are. The tint doubles the colours but not the
    // alpha: a red of 0.5 becomes 1.
    setVertices(Mat4(1), Vec4(2, 2, 2, 1), Vec2(1), foot);
}

}  // namespace tessel

#include "tessel/gfx/painter.h"

#include <epoxy/gl.h>

#include "tessel/gfx/modes.h"
#include "tessel/gfx/program.h"
#include "tessel/gfx/vertex_stream.h"

namespace tessel {
namespace {

// Whole pixels, from the lower left one to the first ones outside.
struct Clip {
    glm::ivec2 low = glm::ivec2(0);
    glm::ivec2 end = glm::ivec2(0);

    bool empty() const { return low.x >= end.x || low.y >= end.y; }
    bool operator==(const Clip&) const = default;
};

// Masks count in the stencil buffer how many of them a pixel lies in: the shape of a mask is drawn there
// once to begin it, which adds one, and once more to end it.
enum class Purpose { show, beginMask, endMask };

struct PaintCall {
    Purpose purpose = Purpose::show;
    const Look* look = nullptr;
    const Texture* texture = nullptr;
    Clip clip;
    int masks = 0;  // those around it
    size_t firstIndex = 0;
    size_t indexCount = 0;

    bool alike(const PaintCall& other) const {
        return purpose == other.purpose && texture == other.texture && clip == other.clip &&
               masks == other.masks && look->sharesCallWith(*other.look);
    }
};

uint32_t withAlpha(uint32_t color, float alpha) {
    return (color & 0xFFFFFF) | static_cast<uint32_t>((color >> 24) * alpha + 0.5f) << 24;
}

bool visible(const Shape& shape) {
    return std::ranges::any_of(shape.vertices, [](const Vertex& vertex) { return vertex.color >> 24; });
}

void setMasking(Purpose purpose, int masks) {
    const GLboolean shown = purpose == Purpose::show;
    glColorMask(shown, shown, shown, shown);
    switch (purpose) {
        case Purpose::show:
            glStencilFunc(GL_EQUAL, masks, 0xFF);
            return glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
        case Purpose::beginMask:
            glStencilFunc(GL_EQUAL, masks, 0xFF);
            return glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
        case Purpose::endMask:
            glStencilFunc(GL_EQUAL, masks + 1, 0xFF);
            return glStencilOp(GL_KEEP, GL_KEEP, GL_DECR);
    }
}

}  // namespace

struct Painter::Data {
    Material plain{Shaders::instance().fallback()};
    Material mask{Shaders::instance().find("Mask")};
    Vec2 screen = Vec2(0);
    std::vector<Vertex> vertices;
    std::vector<uint32_t> triangles;
    std::vector<PaintCall> calls;
    std::vector<Clip> clips;
    std::vector<PaintCall> masks;
    VertexStream stream;

    bool addTriangles(const Shape& shape, const Mat4& matrix, float alpha);
    void addCall(PaintCall call);
    Mat4 toScreen() const;
    void draw(const PaintCall& call, const ShaderProgram& program) const;
};

Painter::Painter() : data_(std::make_unique<Data>()) {}
Painter::~Painter() = default;

int Painter::calls() const {
    return data_->calls.size();
}

void Painter::begin(const Vec2& screen) {
    data_->screen = screen;
    data_->vertices.clear();
    data_->triangles.clear();
    data_->calls.clear();
    data_->masks.clear();
    data_->clips.assign(1, {glm::ivec2(0), glm::ivec2(screen)});
}

// Adds nothing if all of it lies outside the clip.
bool Painter::Data::addTriangles(const Shape& shape, const Mat4& matrix, float alpha) {
    const size_t first = vertices.size();
    Vec2 low(std::numeric_limits<float>::infinity()), high = -low;
    for (const Vertex& vertex : shape.vertices) {
        const Vec3 place = transformPoint(matrix, vertex.position);
        vertices.push_back({place, vertex.uv, withAlpha(vertex.color, alpha)});
        low = glm::min(low, Vec2(place));
        high = glm::max(high, Vec2(place));
    }
    const Clip& clip = clips.back();
    const Vec2 from(clip.low), to(clip.end);
    if (clip.empty() || !(low.x < to.x && low.y < to.y && high.x > from.x && high.y > from.y)) {
        vertices.resize(first);
        return false;
    }
    for (const uint32_t index : shape.triangles)
        triangles.push_back(first + index);
    return true;
}

void Painter::Data::addCall(PaintCall call) {
    if (!calls.empty() && calls.back().alike(call))
        calls.back().indexCount += call.indexCount;
    else
        calls.push_back(call);
}

void Painter::add(const Shape& shape, const Mat4& matrix, float alpha) {
    Data& data = *data_;
    alpha = std::min(alpha, 1.0f);
    if (!(alpha > 0) || !visible(shape)) return;
    const size_t first = data.triangles.size();
    if (!data.addTriangles(shape, matrix, alpha)) return;
    const Material& material = shape.material ? *shape.material : data.plain;
    data.addCall({Purpose::show, &material.look(), shape.texture, data.clips.back(),
                  static_cast<int>(data.masks.size()), first, data.triangles.size() - first});
}

void Painter::pushClip(const Rect& rect) {
    const Clip outer = data_->clips.back();
    const Vec2 low = glm::min(rect.position, rect.end()), high = glm::max(rect.position, rect.end());
    // Clamped first: what lies far outside doesn't fit whole numbers.
    const auto pixel = [&](const Vec2& place) {
        return glm::ivec2(glm::round(glm::clamp(place, Vec2(0), data_->screen)));
    };
    data_->clips.push_back({glm::max(outer.low, pixel(low)), glm::min(outer.end, pixel(high))});
}

void Painter::popClip() {
    if (data_->clips.size() > 1) data_->clips.pop_back();
}

void Painter::pushMask(const Shape& shape, const Mat4& matrix) {
    Data& data = *data_;
    const size_t first = data.triangles.size();
    data.addTriangles(shape, matrix, 1);
    const PaintCall mask = {Purpose::beginMask,
                            &data.mask.look(),
                            shape.texture,
                            data.clips.back(),
                            static_cast<int>(data.masks.size()),
                            first,
                            data.triangles.size() - first};
    data.calls.push_back(mask);
    data.masks.push_back(mask);
}

void Painter::popMask() {
    if (data_->masks.empty()) return;
    PaintCall mask = data_->masks.back();
    data_->masks.pop_back();
    mask.purpose = Purpose::endMask;
    data_->calls.push_back(mask);
}

// Pixels count from the lower left; depth has no meaning here.
Mat4 Painter::Data::toScreen() const {
    Mat4 matrix(0);
    matrix[0].x = 2 / screen.x;
    matrix[1].y = 2 / screen.y;
    matrix[3] = Vec4(-1, -1, 0, 1);
    return matrix;
}

void Painter::Data::draw(const PaintCall& call, const ShaderProgram& program) const {
    program.setLook(*call.look, call.texture ? call.texture : Shaders::instance().white().get());
    setBlending(call.look->modes);
    const glm::ivec2 size = call.clip.end - call.clip.low;
    glScissor(call.clip.low.x, call.clip.low.y, std::max(size.x, 0), std::max(size.y, 0));
    setMasking(call.purpose, call.masks);
    stream.draw(call.firstIndex, call.indexCount);
}

void Painter::end() {
    Data& data = *data_;
    while (!data.masks.empty())
        popMask();
    if (data.triangles.empty()) return;
    data.stream.begin(data.vertices.size(), data.triangles.size());
    data.stream.add({data.vertices, data.triangles}, Mat4(1), Vec4(1), Vec2(1));
    data.stream.end();

    glDisable(GL_DEPTH_TEST);
    glEnable(GL_BLEND);
    glEnable(GL_SCISSOR_TEST);
    glEnable(GL_STENCIL_TEST);
    const ShaderProgram* last = nullptr;
    for (const PaintCall& call : data.calls) {
        if (call.indexCount == 0) continue;
        const ShaderProgram& program = ShaderProgram::of(*call.look->shader);
        if (std::exchange(last, &program) != &program) {
            program.use(data.toScreen());
            program.setStreamed();
        }
        data.draw(call, program);
    }
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_SCISSOR_TEST);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

}  // namespace tessel

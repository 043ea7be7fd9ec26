/*
 * Collects flat shapes and solids in pixels and draws them in the order of adding. After begin(),
 * add() and the push and pop methods append vertices, indices and PaintCalls, each with its clip
 * and number of masks; end() streams all triangles at once and then runs through the calls. Calls
 * point to looks and textures, so these must stay as they are until end(). The stencil buffer must
 * be 0 at the start, and ending each mask counts it back down.
 */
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
enum class Purpose { show, beginMask, endMask, fillDepth };

struct PaintCall {
    Purpose purpose = Purpose::show;
    const Look* look = nullptr;
    const Texture* texture = nullptr;
    Clip clip;
    int masks = 0;  // those around it
    size_t firstIndex = 0;
    size_t indexCount = 0;
    int solid = 0;  // the number of the solid that it is a part of; 0: it is flat

    bool alike(const PaintCall& other) const {
        return purpose == other.purpose && texture == other.texture && clip == other.clip &&
               masks == other.masks && solid == other.solid && look->sharesCallWith(*other.look);
    }
};

uint32_t withAlpha(uint32_t color, float alpha) {
    // Rounds to the nearest: 0x80 at an alpha of 0.5 gives 64.5, cut to 0x40. Above 1 the result
    // might not fit into its byte, so add() caps alpha.
    return (color & 0xFFFFFF) | static_cast<uint32_t>((color >> 24) * alpha + 0.5f) << 24;
}

bool visible(const Shape& shape) {
    return std::ranges::any_of(shape.vertices, [](const Vertex& vertex) { return vertex.color >> 24; });
}

void setClip(const Clip& clip) {
    const glm::ivec2 size = clip.end - clip.low;
    // Clips that don't overlap leave a negative size, which glScissor refuses.
    glScissor(clip.low.x, clip.low.y, std::max(size.x, 0), std::max(size.y, 0));
}

// With two masks around it, a piece shows where the count is exactly 2. Beginning a third raises 2
// to 3, ending it lowers 3 to 2. A pixel covered twice by the mask's triangles no longer matches
// after the first, so it counts once.
void setMasking(Purpose purpose, int masks) {
    const GLboolean shown = purpose == Purpose::show;
    glColorMask(shown, shown, shown, shown);
    switch (purpose) {
        case Purpose::show:
        case Purpose::fillDepth:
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
    Material solid{Shaders::instance().find("Solid")};
    Vec2 screen = Vec2(0);
    std::vector<Vertex> vertices;
    std::vector<uint32_t> triangles;
    std::vector<PaintCall> calls;
    std::vector<Clip> clips;
    std::vector<PaintCall> masks;
    int solids = 0;                     // begun so far
    std::optional<size_t> solidVertex;  // the first of the solid that is being added
    VertexStream stream;
    const ShaderProgram* program = nullptr;  // in use

    bool addTriangles(const Shape& shape, const Mat4& matrix, float alpha);
    void addCall(PaintCall call);
    Mat4 toScreen() const;
    void draw(const PaintCall& call);
    void drawDepth(size_t firstCall);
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
    data_->solids = 0;
    data_->solidVertex.reset();
    data_->clips.assign(1, {glm::ivec2(0), glm::ivec2(screen)});
}

// Adds nothing if all of it lies outside the clip.
bool Painter::Data::addTriangles(const Shape& shape, const Mat4& matrix, float alpha) {
    const size_t first = vertices.size();
    // Inverted at first, so that a shape without vertices overlaps nothing.
    Vec2 low(std::numeric_limits<float>::infinity()), high = -low;
    for (const Vertex& vertex : shape.vertices) {
        Vec3 place = transformPoint(matrix, vertex.position);
        // Only a solid keeps its depth, for endSolid() to scale.
        if (!solidVertex) place.z = 0;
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
    // From a place in the mesh to one in the frame: with 100 vertices before it and a firstVertex
    // of 20, index 23 becomes 103.
    for (const uint32_t index : shape.triangles)
        triangles.push_back(first + index - shape.firstVertex);
    return true;
}

void Painter::Data::addCall(PaintCall call) {
    // Only the last call can grow, since the new indices lie right behind its own; joining an
    // earlier one would also change the order of drawing.
    if (!calls.empty() && calls.back().alike(call))
        calls.back().indexCount += call.indexCount;
    else
        calls.push_back(call);
}

void Painter::add(const Shape& shape, const Mat4& matrix, float alpha) {
    Data& data = *data_;
    alpha = std::min(alpha, 1.0f);
    // Written this way round, a NaN for alpha ends here too.
    if (!(alpha > 0) || !visible(shape)) return;
    const size_t first = data.triangles.size();
    if (!data.addTriangles(shape, matrix, alpha)) return;
    const Material& usual = data.solidVertex ? data.solid : data.plain;
    const Material& material = shape.material ? *shape.material : usual;
    data.addCall({Purpose::show, &material.look(), shape.texture, data.clips.back(),
                  static_cast<int>(data.masks.size()), first, data.triangles.size() - first,
                  data.solidVertex ? data.solids : 0});
}

// Takes pixels, and turns a negative size around. 50 to 150 within 0 to 100 leaves 50 to 100; 20
// to 30 within 0 to 10 leaves a low of 20 and an end of 10, which counts as empty.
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
    // The screen itself stays, so that clips.back() is always there.
    if (data_->clips.size() > 1) data_->clips.pop_back();
}

void Painter::pushMask(const Shape& shape, const Mat4& matrix) {
    Data& data = *data_;
    const size_t first = data.triangles.size();
    // A mask outside the clip adds no triangles but is still pushed: popMask() stays in step, and
    // as no pixel reaches its count, nothing inside it shows.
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

void Painter::beginSolid() {
    // Counts from 1, as 0 marks what is flat.
    data_->solids++;
    // While this is set, addTriangles() keeps z and add() falls back to the solid material.
    data_->solidVertex = data_->vertices.size();
}

void Painter::endSolid() {
    Data& data = *data_;
    // Needs a beginSolid() before it, which sets solidVertex.
    const auto vertices = std::span(data.vertices).subspan(*data.solidVertex);
    data.solidVertex.reset();
    if (vertices.empty()) return;
    Box room;
    for (const Vertex& vertex : vertices)
        room.add(vertex.position);

    // However deep it is, it fits into the screen's depth.
    const float depth = std::max(room.size().z, 1e-6f);
    // Depths from 10 to 30 become -1 to 1, and 20 becomes 0. If all are equal, the lower bound
    // above prevents a division by 0, and all become -1.
    for (Vertex& vertex : vertices)
        vertex.position.z = 2 * (vertex.position.z - room.min.z) / depth - 1;

    // So no more of the depth is cleared than it takes.
    pushClip({Vec2(room.min) - 1.0f, Vec2(room.size()) + 2.0f});
    // Goes back from the end over this solid's calls. All get one clip, so drawDepth() can take
    // that of the first for clearing.
    for (size_t i = data.calls.size(); i-- > 0 && data.calls[i].solid == data.solids;)
        data.calls[i].clip = data.clips.back();
    popClip();
}

// Pixels count from the lower left.
Mat4 Painter::Data::toScreen() const {
    // With a width of 800, x 0 becomes -1, 400 becomes 0 and 800 becomes 1; z passes unchanged, as
    // endSolid() has scaled it.
    Mat4 matrix(1);
    matrix[0].x = 2 / screen.x;
    matrix[1].y = 2 / screen.y;
    matrix[3] = Vec4(-1, -1, 0, 1);
    return matrix;
}

void Painter::Data::draw(const PaintCall& call) {
    if (call.indexCount == 0) return;
    const ShaderProgram& next = ShaderProgram::of(*call.look->shader);
    // The matrix is set once for each change of program, not for each call.
    if (std::exchange(program, &next) != &next) {
        next.use(toScreen());
        next.setStreamed();
    }
    next.setLook(*call.look, call.texture ? call.texture : Shaders::instance().white().get());
    (call.solid ? setModes : setBlending)(call.look->modes);
    (call.solid ? glEnable : glDisable)(GL_DEPTH_TEST);
    setClip(call.clip);
    setMasking(call.purpose, call.masks);
    stream.draw(call.firstIndex, call.indexCount);
}

// Of a whole solid, before anything of it is shown: so only what is nearest will be.
void Painter::Data::drawDepth(size_t firstCall) {
    // glClear obeys both the scissor and the depth mask, so both must be set before it.
    setClip(calls[firstCall].clip);
    glDepthMask(GL_TRUE);
    glClear(GL_DEPTH_BUFFER_BIT);
    for (size_t i = firstCall; i < calls.size() && calls[i].solid == calls[firstCall].solid; i++) {
        // A copy, because the call itself must still be shown afterwards.
        PaintCall call = calls[i];
        call.purpose = Purpose::fillDepth;
        draw(call);
    }
}

void Painter::end() {
    Data& data = *data_;
    // Masks left open are closed, or their counts would stay in the stencil buffer.
    while (!data.masks.empty())
        popMask();
    if (data.triangles.empty()) return;
    data.stream.begin(data.vertices.size(), data.triangles.size());
    // The vertices are in pixels and have their final colours, so matrix and factors change
    // nothing.
    data.stream.add({data.vertices, data.triangles}, Mat4(1), Vec4(1), Vec2(1));
    data.stream.end();

    glEnable(GL_BLEND);
    glEnable(GL_SCISSOR_TEST);
    glEnable(GL_STENCIL_TEST);
    // The screen may have changed since the last frame, so the first call must set its matrix
    // anew.
    data.program = nullptr;
    int solid = 0;
    for (size_t i = 0; i < data.calls.size(); i++) {
        const PaintCall& call = data.calls[i];
        // True at the first call of each solid: for the numbers 0, 1, 1, 0, 2 at the second and
        // the fifth call.
        if (std::exchange(solid, call.solid) != call.solid && call.solid) data.drawDepth(i);
        data.draw(call);
    }
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_SCISSOR_TEST);
    // The last call may have ended a mask, which leaves the colours switched off.
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

}  // namespace tessel

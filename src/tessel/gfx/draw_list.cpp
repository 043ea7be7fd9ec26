/*
 * Gathers the pieces of a picture, sorts them and draws those of like look together. begin takes
 * the view and empties the lists, add drops what lies outside the view and gives the rest a sort
 * key, and draw sorts, plans the calls, fills one vertex stream and issues the calls. Meshes,
 * looks, matrices and bones are kept as pointers, so they must stay alive and in place from add
 * until draw is done. The pieces of a call form a list, linked by their index in pieces.
 */
#include "tessel/gfx/draw_list.h"

#include <epoxy/gl.h>

#include "tessel/gfx/draw_order.h"
#include "tessel/gfx/mesh_buffers.h"
#include "tessel/gfx/modes.h"
#include "tessel/gfx/program.h"
#include "tessel/gfx/screen_cells.h"
#include "tessel/gfx/vertex_stream.h"

namespace tessel {
namespace {

// Up to this queue the order within a number is free.
constexpr int lastFreeQueue = 2500;
// Moving more vertices than this takes longer than a draw call of their own.
constexpr size_t mostStreamedVertices = 1500;
// How many draw calls back a piece looks for one of its own look.
constexpr size_t mostCallsBack = 24;
// After so many, a processor that paints can begin on its other cores while this one hands it the next.
constexpr size_t mostUnsentIndices = 150'000;

// Ends a list of pieces.
constexpr uint32_t none = ~0u;
// Loose triangles get this matrix, so that every piece has one to point to.
const Mat4 inPlace(1);

struct Piece {
    const Mesh* mesh;  // none: one of the loose triangles
    uint32_t part;
    uint32_t next;  // in the same call
    const Look* look;
    const Mat4* matrix;
    const Mat4* bones;
    Box box;
};

bool isStreamed(const Piece& piece, const Triangles& triangles) {
    // Loose triangles have no mesh with buffers, and drawing from a mesh's own buffers passes no
    // bones, so both are streamed at any size.
    return !piece.mesh || piece.bones || triangles.vertices.size() <= mostStreamedVertices;
}

// Nothing shows through it, so it needs no blending.
bool isSolid(const Look& look) {
    constexpr int solidQueue = 2000;
    return look.shader->queue() <= solidQueue && blendsByAlpha(look.modes);
}

// Pieces that are drawn together.
struct Call {
    const Look* look;
    float foot;     // of the object, for shaders that move it
    bool streamed;  // else it is one large mesh, drawn from its own buffers
    uint32_t first;
    uint32_t last;
    size_t firstIndex = 0;
    size_t indexCount = 0;
    // What the pieces up to here cover. Worked out only when somebody asks.
    uint32_t nextToCover;
    ScreenCells cells = {};
};

// The six sides of what a camera sees.
class Frustum {
public:
    explicit Frustum(const Mat4& toScreen) {
        // A point is in view if each of x, y and z lies between -w and w on the screen. Each side
        // is therefore the row of w plus or minus another row; glm stores columns, hence the
        // transpose. The sides aren't normalized, as only the sign of the result counts.
        const Mat4 rows = glm::transpose(toScreen);
        for (int axis = 0; axis < 3; axis++) {
            sides_[axis * 2] = rows[3] + rows[axis];
            sides_[axis * 2 + 1] = rows[3] - rows[axis];
        }
    }
    bool sees(const Box& box) const {
        const Vec3 center = box.center(), half = box.size() * 0.5f;
        for (const Vec4& side : sides_) {
            const Vec3 inwards(side);
            // The last term is how far the box reaches inwards from its center. If even its
            // innermost corner is outside one side, the box can't be seen. A box near an edge of
            // the view may pass without being visible, which only costs time.
            if (glm::dot(inwards, center) + side.w + glm::dot(glm::abs(inwards), half) < 0) return false;
        }
        return true;
    }

private:
    std::array<Vec4, 6> sides_;
};

constexpr uint64_t firstKeyOf(int queue) {
    // Flipping the sign bit puts negative queues before positive ones in an unsigned comparison:
    // -1 becomes 0x7FFFFFFF and 0 becomes 0x80000000. The lower half stays free for the order
    // within the queue.
    return static_cast<uint64_t>(static_cast<uint32_t>(queue) ^ 0x80000000u) << 32;
}

uint64_t keyOf(int queue, const Look& look, const Box& box, const Vec3& eye) {
    const uint64_t place = firstKeyOf(queue);
    // The hash brings pieces of the same look next to each other, where plan can join them.
    if (queue <= lastFreeQueue) return place | look.hash;
    const Vec3 way = box.center() - eye;
    // The bits of positive floats are ordered like the floats.
    return place | ~std::bit_cast<uint32_t>(glm::dot(way, way));
}

}  // namespace

struct DrawList::Data {
    Frustum frustum{Mat4(1)};
    std::vector<Piece> pieces;
    std::vector<Triangles> loose;
    std::vector<Ordered> order, scratch;
    std::vector<Call> calls;
    size_t freeCalls = 0;  // those that nothing blended may join
    size_t streamedVertices = 0, streamedIndices = 0;
    VertexStream stream;

    void add(Piece piece, const Material& material, const Vec3& eye);
    Triangles trianglesOf(const Piece& piece) const;
    bool fits(const Call& call, const Piece& piece) const;
    bool covers(Call& call, const ScreenCells::Range& range, const Mat4& toScreen);
    Call* callFor(const Piece& piece, bool freeOrder, const Mat4& toScreen);
    void plan(const Mat4& toScreen);
    void fillStream();
    size_t draw(const Call& call, const ShaderProgram& program) const;
};

void startPicture(const Vec2& screen, const Color& background) {
    glViewport(0, 0, screen.x, screen.y);
    // glClear heeds the scissor test and the write masks, so whatever the last picture left there
    // must be undone first.
    glDisable(GL_SCISSOR_TEST);
    glDepthMask(GL_TRUE);
    glStencilMask(0xFF);
    glClearColor(background.r, background.g, background.b, background.a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

DrawList::DrawList() : data_(std::make_unique<Data>()) {}
DrawList::~DrawList() = default;

// Comes before add, which needs the frustum and the position of the eye. Each draw needs a begin
// of its own, as plan only appends to the calls and nothing else empties them.
void DrawList::begin(const View& view) {
    view_ = view;
    data_->frustum = Frustum(view.toScreen);
    data_->pieces.clear();
    data_->loose.clear();
    data_->order.clear();
    data_->calls.clear();
}

void DrawList::add(const Mesh& mesh, size_t part, const Material& material, const Mat4& matrix,
                   const Box& box, std::span<const Mat4> bones) {
    // A part that doesn't exist or has no triangles is passed over silently.
    if (part >= mesh.parts().size() || mesh.parts()[part].count == 0) return;
    data_->add({&mesh, static_cast<uint32_t>(part), none, nullptr, &matrix,
                bones.empty() ? nullptr : bones.data(), box},
               material, view_.position);
}

void DrawList::add(const Triangles& triangles, const Material& material, const Box& box) {
    if (triangles.triangles.empty()) return;
    // For loose triangles, part is the index in loose. A pointer wouldn't do, since the vector
    // moves its contents as it grows.
    const uint32_t place = data_->loose.size();
    data_->loose.push_back(triangles);
    data_->add({nullptr, place, none, nullptr, &inPlace, nullptr, box}, material, view_.position);
}

void DrawList::Data::add(Piece piece, const Material& material, const Vec3& eye) {
    // The shader moves vertices out of the box, so the box grows on all sides by that share of its
    // longest side: 0.1 on a box of 2 by 10 by 2 adds 1 each way. Both the view test and the test
    // for overlap use the larger box.
    if (const float moves = material.shader().moves()) {
        const Vec3 size = piece.box.size();
        const Vec3 room(moves * std::max({size.x, size.y, size.z}));
        piece.box = {piece.box.min - room, piece.box.max + room};
    }
    if (!frustum.sees(piece.box)) return;
    piece.look = &material.look();
    order.push_back(
        {keyOf(material.queue(), *piece.look, piece.box, eye), static_cast<uint32_t>(pieces.size())});
    pieces.push_back(piece);
}

Triangles DrawList::Data::trianglesOf(const Piece& piece) const {
    return piece.mesh ? piece.mesh->part(piece.part) : loose[piece.part];
}

// ---- Planning: which pieces share a call ----

bool DrawList::Data::fits(const Call& call, const Piece& piece) const {
    // A call passes a single foot to the program, so pieces whose shader moves them can share it
    // only at the same height.
    return call.streamed && call.look->sharesCallWith(*piece.look) &&
           (piece.look->shader->moves() == 0 || call.foot == (*piece.matrix)[3].y);
}

bool DrawList::Data::covers(Call& call, const ScreenCells::Range& range, const Mat4& toScreen) {
    // Goes on from where the last question stopped, so each piece is added to the cells once,
    // however often the call is asked.
    for (; call.nextToCover != none; call.nextToCover = pieces[call.nextToCover].next)
        call.cells.add(ScreenCells::rangeOf(toScreen, pieces[call.nextToCover].box));
    return call.cells.touch(range);
}

// An earlier call that may show the piece too: nothing drawn since may cover or be covered by it.
Call* DrawList::Data::callFor(const Piece& piece, bool freeOrder, const Mat4& toScreen) {
    if (calls.empty()) return nullptr;
    // Nothing was drawn after the last call, so joining it can't change the order.
    if (fits(calls.back(), piece)) return &calls.back();
    if (freeOrder) return nullptr;  // sorted by look already
    const ScreenCells::Range range = ScreenCells::rangeOf(toScreen, piece.box);
    // Looks back over 24 calls at most and not into the free ones: with 100 calls, of which 80 are
    // free, it stops at 80.
    const size_t end = std::max(freeCalls, calls.size() - std::min(calls.size(), mostCallsBack));
    for (size_t i = calls.size(); i-- > end;) {
        // Asked before the overlap, because a piece that joins is drawn after all others in the
        // call and may well cover them. Only calls that it skips over must not touch it.
        if (fits(calls[i], piece)) return &calls[i];
        if (covers(calls[i], range, toScreen)) return nullptr;
    }
    return nullptr;
}

void DrawList::Data::plan(const Mat4& toScreen) {
    freeCalls = 0;
    streamedVertices = streamedIndices = 0;
    for (const Ordered& ordered : order) {
        const uint32_t place = ordered.piece;
        const Piece& piece = pieces[place];
        // Keys below the first one of the next queue belong to the queues sorted by look.
        const bool freeOrder = ordered.key < firstKeyOf(lastFreeQueue + 1);
        const Triangles triangles = trianglesOf(piece);
        const bool streamed = isStreamed(piece, triangles);
        if (streamed) {
            streamedVertices += triangles.vertices.size();
            streamedIndices += triangles.triangles.size();
        }
        Call* call = streamed ? callFor(piece, freeOrder, toScreen) : nullptr;
        if (call) {
            pieces[call->last].next = place;
            call->last = place;
            // If pieces are still waiting to be covered, their list leads to this one as well.
            if (call->nextToCover == none) call->nextToCover = place;
        } else {
            calls.push_back({piece.look, (*piece.matrix)[3].y, streamed, place, place, 0, 0, place});
        }
        // Free pieces come first in the order, so this ends up as the number of their calls, where
        // the search in callFor stops.
        if (freeOrder) freeCalls = calls.size();
    }
}

// ---- Drawing ----

void DrawList::Data::fillStream() {
    if (streamedIndices == 0) return;
    // plan has counted exactly the pieces that are added below.
    stream.begin(streamedVertices, streamedIndices);
    for (Call& call : calls) {
        if (!call.streamed) continue;
        // The pieces of a call are added one after the other, so one range of indices draws them
        // all.
        call.firstIndex = stream.indexCount();
        for (uint32_t place = call.first; place != none; place = pieces[place].next) {
            const Piece& piece = pieces[place];
            // In drawing order, the matrices lie scattered over the memory: the next one comes meanwhile.
            if (piece.next != none) __builtin_prefetch(pieces[piece.next].matrix);
            const Triangles triangles = trianglesOf(piece);
            if (piece.bones)
                stream.add(triangles, piece.mesh->bonesOf(piece.part), piece.bones, piece.look->tint,
                           piece.look->tiling);
            else
                stream.add(triangles, *piece.matrix, piece.look->tint, piece.look->tiling);
        }
        call.indexCount = stream.indexCount() - call.firstIndex;
    }
    stream.end();
}

// Tells how many indices it drew.
size_t DrawList::Data::draw(const Call& call, const ShaderProgram& program) const {
    if (call.streamed) {
        // Matrix, tint and tiling went into the stream with the vertices, so only the foot is left
        // to set.
        program.setStreamed(call.foot);
        stream.draw(call.firstIndex, call.indexCount);
        return call.indexCount;
    }
    // A call that isn't streamed holds just this piece, as fits lets no other join it.
    const Piece& piece = pieces[call.first];
    program.setObject(*piece.matrix, call.look->tint, call.look->tiling);
    const SubMesh& part = piece.mesh->parts()[piece.part];
    MeshBuffers::of(*piece.mesh).draw(part);
    return part.count;
}

void DrawList::draw() {
    Data& data = *data_;
    // Has to come before plan, which expects like looks side by side and blended pieces from far
    // to near.
    sortByKey(data.order, data.scratch);
    data.plan(view_.toScreen);
    data.fillStream();

    glEnable(GL_DEPTH_TEST);
    glDisable(GL_STENCIL_TEST);
    glDisable(GL_SCISSOR_TEST);
    const Look* last = nullptr;
    const ShaderProgram* program = nullptr;
    size_t unsent = 0;
    count_ = {static_cast<int>(data.pieces.size()), static_cast<int>(data.calls.size())};
    for (const Call& call : data.calls) {
        // State is set only where it differs from the call before; for the first call, last is
        // null and everything is set.
        if (!last || last->shader != call.look->shader) {
            program = &ShaderProgram::of(*call.look->shader);
            program->use(view_.toScreen);
        }
        if (!last || !last->sharesCallWith(*call.look)) program->setLook(*call.look);
        if (!last || last->modes != call.look->modes) setModes(call.look->modes);
        if (!last || isSolid(*last) != isSolid(*call.look))
            (isSolid(*call.look) ? glDisable : glEnable)(GL_BLEND);
        last = call.look;
        unsent += data.draw(call, *program);
        if (unsent > mostUnsentIndices) {
            glFlush();
            unsent = 0;
        }
    }
}

}  // namespace tessel

/*
 * Turns the bytes of a GLB file into a ModelFile. The document's lists are read in an order that
 * lets later ones refer to earlier ones, and numbers of the file's nodes are translated through
 * places_ into places in the model's flat list. Positions, turns and matrices are mirrored along x
 * on the way, which changes the handedness of glTF's axes. Faults are thrown from wherever they
 * are found, and readModel() turns them into a log line and null.
 */
#include <glm/gtc/quaternion.hpp>

#include "tessel/assets/glb.h"
#include "tessel/assets/model.h"
#include "tessel/assets/model_file.h"
#include "tessel/assets/shared_textures.h"
#include "tessel/base/errors.h"
#include "tessel/base/log.h"
#include "tessel/data/digests.h"
#include "tessel/math/angles.h"

namespace tessel {
namespace {

// More than any model needs; a damaged file could ask for the same bytes again and again.
constexpr size_t mostVertices = 5'000'000;
constexpr int deepest = 100;

Vec3 mirrored(const Vec4& point) {
    return {-point.x, point.y, point.z};
}

// Mirroring along x keeps a turn about x and reverses those about y and z. A quarter turn about y,
// (0, 0.71, 0, 0.71), becomes (0, -0.71, 0, 0.71), a quarter turn the other way.
Vec4 mirroredTurn(const Vec4& turn) {
    return {turn.x, -turn.y, -turn.z, turn.w};
}

// The mirror is its own inverse, so the product goes back to the file's axes, applies the matrix
// there and mirrors the result. A shift of x changes its sign; a plain scale stays as it was.
Mat4 mirrored(const Mat4& matrix) {
    const Mat4 mirror(Vec4(-1, 0, 0, 0), Vec4(0, 1, 0, 0), Vec4(0, 0, 1, 0), Vec4(0, 0, 0, 1));
    return mirror * matrix * mirror;
}

// A component that isn't a finite number keeps the one passed in, so callers give the default this
// way: [2, 3] over (0, 0, 0, 1) gives (2, 3, 0, 1).
Vec4 vectorFrom(const Json& json, Vec4 vector) {
    for (int i = 0; i < 4; i++)
        if (json[i].isNumber() && std::isfinite(json[i].asFloat())) vector[i] = json[i].asFloat();
    return vector;
}

// The turn is brought to length 1 first, as the matrix would be scaled otherwise. One of nearly no
// length has no direction and would divide by zero, so it counts as no turn.
Vec3 anglesOf(const Vec4& turn) {
    const glm::quat quaternion(turn.w, turn.x, turn.y, turn.z);
    const float length = glm::length(quaternion);
    return length > 1e-6f ? anglesFrom(glm::mat4_cast(quaternion / length)) : Vec3(0);
}

// Good for one call of read(), which appends to the model made with the reader.
class ModelReader {
public:
    ModelReader(std::string name, std::string_view file) : glb_(file), document_(glb_.document()) {
        model_->name = std::move(name);
    }

    // The order matters: surfaces check their picture against those read, particles in the nodes
    // check their surface, and skins and clips need places_, which readNodes() fills. checkBones()
    // needs nodes, skins and shapes together.
    std::shared_ptr<ModelFile> read() {
        readPictures();
        for (const Json& material : document_["materials"])
            model_->surfaces.push_back(surfaceFrom(material));
        readNodes();
        for (const Json& skin : document_["skins"])
            model_->skins.push_back(skinFrom(skin));
        for (const Json& mesh : document_["meshes"])
            model_->shapes.push_back(shapeFrom(mesh));
        checkBones();
        for (const Json& animation : document_["animations"])
            model_->clips.push_back(clipFrom(animation));
        return model_;
    }

private:
    // A number in a list of `count`, or -1.
    static int placeIn(const Json& number, size_t count) {
        // A missing reference and one out of range both come out as -1: with three entries, 2
        // stays 2 and 3 becomes -1.
        const int place = number.isNumber() ? number.asInt() : -1;
        return place >= 0 && static_cast<size_t>(place) < count ? place : -1;
    }

    // ---- Pictures and surfaces ----

    void readPictures() {
        // There is one Picture for each texture, not for each image, since materials count
        // textures and the wrap belongs to the texture. Two textures of one image still share a
        // bitmap through SharedTextures.
        for (const Json& texture : document_["textures"]) {
            const Json image = document_["images"][texture["source"].asInt()];
            // A texture without a sampler repeats in glTF, as Picture::wrap does from the start.
            const Json sampler = document_["samplers"][texture["sampler"].orElse(-1).asInt()];
            ModelFile::Picture& picture = model_->pictures.emplace_back();
            const std::string_view file = glb_.view(image["bufferView"]);
            picture.name = image["name"].asText();
            // Several unnamed images then bear the same name, and their content tells them apart.
            if (picture.name.empty()) picture.name = model_->name;
            picture.content = crc32(file);
            constexpr int clampToEdge = 33071;
            if (sampler["wrapS"].asInt() == clampToEdge) picture.wrap = Wrap::clamp;
            picture.bitmap = SharedTextures::instance().read(picture.name, picture.content, file);
            // The pointer leads into an existing Picture and is never null, so emptiness is the
            // sign of failure. One such picture rejects the whole model.
            if (picture.bitmap->empty()) throw FormatError("its picture is damaged");
        }
    }

    ModelFile::Surface surfaceFrom(const Json& material) {
        ModelFile::Surface surface;
        surface.name = material["name"].asText();
        surface.picture =
            placeIn(material["pbrMetallicRoughness"]["baseColorTexture"]["index"], model_->pictures.size());
        // glTF leaves extras to the application. Here they carry what its materials have no place
        // for: the shader, its properties and the queue.
        const Json extras = material["extras"];
        surface.shader = extras["shader"].asText();
        for (const auto& [name, value] : extras["properties"].members()) {
            // The type of the value decides the list, and other types are dropped. An array [1,
            // 0.5] becomes (1, 0.5, 0, 0).
            if (value.isNumber()) surface.numbers.emplace_back(name, value.asFloat());
            if (value.isArray()) surface.vectors.emplace_back(name, vectorFrom(value, Vec4(0)));
        }
        if (extras["queue"].isNumber()) surface.queue = extras["queue"].asInt();
        return surface;
    }

    // ---- The tree ----

    void readNodes() {
        const Json all = document_["nodes"];
        // Here -1 means not reached yet. What still has it after the walk lies outside the scene.
        places_.assign(all.size(), -1);
        // The model's own node comes first in any case, so the scene's roots can have 0 as their
        // parent.
        model_->nodes.push_back({.name = model_->name});
        const Json roots = document_["scenes"][document_["scene"].asInt()]["nodes"];
        // A single node at the origin is the model itself.
        const int only = placeIn(roots.size() == 1 ? roots[0] : Json(), all.size());
        if (only >= 0) {
            // Folding the root into node 0 saves a level, but needs neutral angles and scale as
            // well. A root at (0, 0, 1) stays a node of its own, below node 0.
            const ModelFile::Node root = nodeFrom(all[only]);
            if (root.position == Vec3(0) && root.angles == Vec3(0) && root.scale == Vec3(1)) {
                // Marked before its children are walked, so a child list that leads back to the
                // root is refused.
                places_[only] = 0;
                model_->nodes[0] = root;
                model_->nodes[0].name = model_->name;
                addNodes(all[only]["children"], 0, 1);
                return;
            }
        }
        addNodes(roots, 0, 1);
    }

    // Goes depth first, so parents come before their children in the list. Roots A, with a child
    // B, and C become nodes 1, 2 and 3 with the parents 0, 1 and 0.
    void addNodes(const Json& numbers, int parent, int depth) {
        // The call for a node's children comes even if it has none, so 99 levels pass and a node
        // on the hundredth fails.
        if (depth > deepest) throw FormatError("its parts are nested too deeply");
        const Json all = document_["nodes"];
        for (const Json& number : numbers) {
            const int place = placeIn(number, all.size());
            // A node met twice has two parents or is its own ancestor. Refusing it also ends the
            // recursion on a cycle.
            if (place < 0 || places_[place] >= 0) throw FormatError("its parts are no tree");
            // The size before the push is the place the node is about to get. It must be known
            // before the children are walked, as they take it for their parent.
            places_[place] = static_cast<int>(model_->nodes.size());
            model_->nodes.push_back(nodeFrom(all[place]));
            model_->nodes.back().parent = parent;
            addNodes(all[place]["children"], places_[place], depth + 1);
        }
    }

    // Gives the node without its parent, which addNodes() sets. The scale isn't mirrored, since it
    // is a factor along an axis and not a direction.
    ModelFile::Node nodeFrom(const Json& json) {
        ModelFile::Node node;
        node.name = json["name"].asText();
        node.position = mirrored(vectorFrom(json["translation"], Vec4(0)));
        node.angles = anglesOf(mirroredTurn(vectorFrom(json["rotation"], Vec4(0, 0, 0, 1))));
        node.scale = Vec3(vectorFrom(json["scale"], Vec4(1)));
        if (json.has("matrix")) placeByMatrix(node, json["matrix"]);
        // Shapes and skins aren't read yet, so the document's counts are the limit. They fit
        // later, because read() makes one shape for each mesh and one skin for each entry.
        node.shape = placeIn(json["mesh"], document_["meshes"].size());
        node.skin = placeIn(json["skin"], document_["skins"].size());

        const Json extras = json["extras"], collider = extras["collider"];
        node.active = extras["active"].orElse(true).asBool();
        node.meshCollider = collider.asText() == "mesh";
        // A collider is either the text "mesh" or an object with two corners. Mirroring swaps
        // which corner has the smaller x: 1 and 3 become -1 and -3. So both are added as points
        // instead of being set as lower and upper end.
        if (collider.isObject()) {
            node.collider.emplace();
            node.collider->add(mirrored(vectorFrom(collider["min"], Vec4(0))));
            node.collider->add(mirrored(vectorFrom(collider["max"], Vec4(0))));
        }
        if (extras["particles"].isObject()) {
            node.particles = particleSettings(extras["particles"]);
            node.particleSurface = placeIn(extras["particles"]["material"], model_->surfaces.size());
        }
        return node;
    }

    // Takes a matrix apart into position, scale and angles. The sixteen numbers come column by
    // column, so number 13 is matrix[3][1], the y of the position.
    static void placeByMatrix(ModelFile::Node& node, const Json& numbers) {
        Mat4 matrix(1);
        for (int column = 0; column < 4; column++)
            for (int row = 0; row < 4; row++)
                matrix[column][row] = numbers[column * 4 + row].asFloat();
        matrix = mirrored(matrix);
        node.position = Vec3(matrix[3]);
        node.scale = {glm::length(Vec3(matrix[0])), glm::length(Vec3(matrix[1])),
                      glm::length(Vec3(matrix[2]))};
        // Lengths have lost their sign, and a negative determinant tells that the matrix mirrors.
        // Putting the sign on x is enough, as the turn takes up the rest: a scale of (1, -2, 1)
        // comes out as (-1, 2, 1) with a half turn about z.
        if (glm::determinant(glm::mat3(matrix)) < 0) node.scale.x = -node.scale.x;
        // Dividing the scale out leaves the turn that anglesFrom() needs. A column of length zero
        // is left alone, as it can't be divided.
        for (int i = 0; i < 3; i++)
            if (node.scale[i] != 0) matrix[i] /= node.scale[i];
        node.angles = anglesFrom(matrix);
    }

    // ---- Meshes and bones ----

    ModelFile::Shape shapeFrom(const Json& json) {
        // The primitives of a mesh become the parts of one Mesh. addPart() adds one part and the
        // loop one surface, so both lists run alike.
        MeshData data;
        data.name = json["name"].asText();
        std::vector<int> surfaces;
        for (const Json& primitive : json["primitives"]) {
            constexpr int triangles = 4;
            if (primitive["mode"].orElse(triangles).asInt() != triangles)
                throw FormatError("it has more than triangles");
            addPart(data, primitive);
            surfaces.push_back(placeIn(primitive["material"], model_->surfaces.size()));
        }
        // Parts without joints after the last one with them have left this list short. It must be
        // empty or as long as the vertices.
        if (!data.bones.empty()) data.bones.resize(data.vertices.size());
        return {std::make_shared<const Mesh>(std::move(data)), std::move(surfaces)};
    }

    void addPart(MeshData& data, const Json& primitive) {
        const Json attributes = primitive["attributes"];
        const std::vector<Vec4> positions = glb_.vectors(attributes["POSITION"]);
        const uint32_t first = static_cast<uint32_t>(data.vertices.size());
        // Counted over the whole model and checked before the memory is asked for.
        vertices_ += positions.size();
        if (vertices_ > mostVertices) throw FormatError("it is too large");
        data.vertices.resize(first + positions.size());
        for (size_t i = 0; i < positions.size(); i++)
            data.vertices[first + i].position = mirrored(positions[i]);

        // Runs `set` over an optional attribute, with places among the vertices of the whole mesh.
        // The count must match the positions, or `set` would write past this part's vertices.
        auto forEach = [&](const char* name, const Vec4& missing, auto set) {
            if (!attributes.has(name)) return;
            const std::vector<Vec4> values = glb_.vectors(attributes[name], missing);
            if (values.size() != positions.size()) throw FormatError("its vertices are incomplete");
            for (size_t i = 0; i < values.size(); i++)
                set(first + i, values[i]);
        };
        forEach("TEXCOORD_0", Vec4(0), [&](size_t i, const Vec4& uv) {
            // In glTF v runs down from the top; here it runs up, as the bitmaps have their lowest
            // row first. 0.25 becomes 0.75.
            data.vertices[i].uv = {uv.x, 1 - uv.y};
        });
        forEach("COLOR_0", Vec4(1), [&](size_t i, const Vec4& color) {
            data.vertices[i].color = packed({color.r, color.g, color.b, color.a});
        });
        // Also fills the places of earlier parts that had no joints.
        if (attributes.has("JOINTS_0")) data.bones.resize(data.vertices.size());
        forEach("JOINTS_0", Vec4(0), [&](size_t i, const Vec4& bones) {
            for (int k = 0; k < 4; k++) {
                // Bone numbers are stored in a byte, so 255 is the highest.
                if (bones[k] > 255) throw FormatError("it has too many bones");
                data.bones[i].bones[k] = static_cast<uint8_t>(bones[k]);
            }
        });
        forEach("WEIGHTS_0", Vec4(0), [&](size_t i, const Vec4& weights) {
            // Weights are brought to a sum of 1: (2, 1, 1, 0) becomes (0.5, 0.25, 0.25, 0).
            // Without any weight the vertex goes wholly with its first bone. Weights without
            // joints find no entry in the list and are passed over.
            const float sum = weights.x + weights.y + weights.z + weights.w;
            if (i < data.bones.size()) data.bones[i].weights = sum > 0 ? weights / sum : Vec4(1, 0, 0, 0);
        });

        std::vector<uint32_t> triangles;
        if (primitive.has("indices"))
            triangles = glb_.integers(primitive["indices"]);
        else
            for (uint32_t i = 0; i < positions.size(); i++)
                triangles.push_back(i);
        // Cuts off an incomplete last triangle: of 8 indices 6 remain.
        triangles.resize(triangles.size() / 3 * 3);
        vertices_ += triangles.size() / 3;
        // A part is its start among the mesh's indices and their count, so it must be noted before
        // the indices are appended. Three indices after an earlier six give {6, 3}.
        data.parts.push_back(
            {static_cast<uint32_t>(data.triangles.size()), static_cast<uint32_t>(triangles.size())});
        // The file counts from the primitive's own first vertex. The check comes before the shift,
        // since a shifted index could hit a vertex of another part: with 100 vertices before it, 2
        // becomes 102.
        for (uint32_t& index : triangles) {
            if (index >= positions.size()) throw FormatError("it has triangles without vertices");
            index += first;
        }
        data.triangles.insert(data.triangles.end(), triangles.begin(), triangles.end());
    }

    // Joints are numbers of the file's nodes and are translated to the model's. One outside the
    // scene has no node to follow and rejects the model.
    ModelFile::Skin skinFrom(const Json& json) {
        ModelFile::Skin skin;
        for (const Json& joint : json["joints"]) {
            const int place = placeIn(joint, places_.size());
            if (place < 0 || places_[place] < 0) throw FormatError("it lacks a bone");
            skin.bones.push_back(places_[place]);
        }
        if (json.has("inverseBindMatrices"))
            for (const Mat4& rest : glb_.matrices(json["inverseBindMatrices"]))
                skin.rest.push_back(mirrored(rest));
        // Bones without a matrix get the identity and surplus matrices are dropped, so both lists
        // end up equally long.
        skin.rest.resize(skin.bones.size(), Mat4(1));
        return skin;
    }

    // Goes by node, because a node is what pairs a mesh with a skin, and one mesh may meet several
    // skins.
    void checkBones() const {
        for (const ModelFile::Node& node : model_->nodes)
            if (node.skin >= 0 && node.shape >= 0 &&
                model_->shapes[node.shape].mesh->boneBoxes().size() > model_->skins[node.skin].bones.size())
                throw FormatError("it lacks a bone");
    }

    // ---- Clips ----

    std::shared_ptr<Clip> clipFrom(const Json& animation) {
        auto clip = std::make_shared<Clip>();
        clip->name = animation["name"].asText();
        for (const Json& channel : animation["channels"]) {
            const Json target = channel["target"];
            const int place = placeIn(target["node"], places_.size());
            // Unlike a missing bone, a channel for a node outside the scene is no error. It is
            // left out.
            if (place < 0 || places_[place] < 0) continue;
            std::optional<ClipTrack> track =
                trackFrom(animation["samplers"][channel["sampler"].asInt()], target["path"].asText());
            if (!track) continue;
            track->path = pathOf(places_[place]);
            // The last time is the greatest and exists, as trackFrom() refuses unsorted and empty
            // times. The clip lasts as long as its longest track.
            clip->length = std::max(clip->length, track->times.back());
            clip->tracks.push_back(std::move(*track));
        }
        for (const Json& event : animation["extras"]["events"])
            clip->events.push_back(
                {event["time"].asFloat(), event["handler"].asText(), event["text"].asText()});
        return clip;
    }

    // Gives nothing for a path it doesn't know, such as glTF's weights, and throws for damaged
    // data.
    std::optional<ClipTrack> trackFrom(const Json& sampler, const std::string& what) {
        ClipTrack track;
        if (what == "translation")
            track.moves = ClipTrack::Moves::position;
        else if (what == "rotation")
            track.moves = ClipTrack::Moves::turn;
        else if (what == "scale")
            track.moves = ClipTrack::Moves::scale;
        else
            return std::nullopt;
        track.times = glb_.floats(sampler["input"]);
        track.values = glb_.vectors(sampler["output"]);
        // Clips count towards the same limit as vertices, since many channels may name the same
        // data.
        vertices_ += track.values.size();
        if (vertices_ > mostVertices) throw FormatError("it is too large");
        track.jumps = sampler["interpolation"].asText() == "STEP";
        // Keeps the middle one of each three: of six values, those at 1 and 4 move to 0 and 1. The
        // source is always ahead of the target, so this works in place.
        if (sampler["interpolation"].asText() == "CUBICSPLINE") {
            // Each value stands between the slopes before and after it.
            for (size_t i = 0; i < track.values.size() / 3; i++)
                track.values[i] = track.values[i * 3 + 1];
            track.values.resize(track.values.size() / 3);
        }
        // Has to follow the thinning above, after which there must be one value for each time.
        if (track.times.empty() || track.times.size() != track.values.size() ||
            !std::ranges::is_sorted(track.times))
            throw FormatError("its clips are damaged");
        // The same mirroring as for the nodes, or the clip would pull them to the wrong side.
        // Scales need none.
        for (Vec4& value : track.values) {
            if (track.moves == ClipTrack::Moves::position) value.x = -value.x;
            if (track.moves == ClipTrack::Moves::turn) value = mirroredTurn(value);
        }
        return track;
    }

    // Joins the names from below the model down to the node, such as "arm/hand". Node 0 isn't part
    // of it and has an empty path. Parents have lower places, so the climb ends.
    std::string pathOf(int place) const {
        std::string path;
        for (; place > 0; place = model_->nodes[place].parent)
            path = model_->nodes[place].name + (path.empty() ? "" : "/") + path;
        return path;
    }

    // Must stay before document_, which is initialised from it.
    Glb glb_;
    Json document_;
    std::shared_ptr<ModelFile> model_ = std::make_shared<ModelFile>();
    std::vector<int> places_;  // of the file's nodes among the model's; -1 for those outside the scene
    // Vertices, triangles and clip values so far, measured against mostVertices.
    size_t vertices_ = 0;
};

}  // namespace

// The reader gets a copy of the name, so it is still there for the log.
std::shared_ptr<ModelFile> readModel(std::string name, std::string_view file) {
    try {
        return ModelReader(name, file).read();
    } catch (const std::exception& error) {
        logError("Can't read the model {}: {}", name, error.what());
        return nullptr;
    }
}

}  // namespace tessel

/*
 * Packs a model into one binary glTF string held in memory. Materials go in first, then parts as
 * nodes, then clips; on the way each number array and picture is appended to a single byte buffer,
 * and the JSON lists refer to it and to each other by index. Those indices are bare list
 * positions, so the order of adding is part of the result: a node has the index of its part, and a
 * material the index that pieces carry. The last step joins JSON and bytes behind the headers. A
 * writer serves for one model, since nothing empties its lists.
 */
#include "models/glb.h"

#include <cstring>

namespace wrenholt::models {

namespace {

Json list(const Vec3& vector) {
    return {vector.x, vector.y, vector.z};
}

// Negating one axis also reverses which way round a triangle's corners run. The indices are
// written in their old order, so in the glTF they run the other way round than in the model.
Vec3 mirrored(const Vec3& point) {
    return {-point.x, point.y, point.z};
}

class Writer {
public:
    // There must be one entry in pieces for each part, in the same order, even if it is empty.
    std::string write(const Model& model, const std::vector<std::vector<Piece>>& pieces,
                      const std::vector<Material>& materials) {
        for (const Material& material : materials)
            addMaterial(material);
        for (size_t i = 0; i < model.parts.size(); i++)
            addPart(model, i, pieces[i]);
        for (const Clip& clip : clipsOf(model))
            addClip(model, clip);
        return file();
    }

private:
    template <class T>
    int addView(const std::vector<T>& values) {
        return addView(
            std::string_view(reinterpret_cast<const char*>(values.data()), values.size() * sizeof(T)));
    }
    // Each view starts at a multiple of 4, because glTF wants numbers aligned to their own size:
    // with 10 bytes stored, (10 + 3) / 4 * 4 moves the start to 12. The view is noted before the
    // bytes are appended, while the size of the data is still its offset.
    int addView(std::string_view bytes) {
        data_.resize((data_.size() + 3) / 4 * 4);
        views_.push_back({{"buffer", 0}, {"byteOffset", data_.size()}, {"byteLength", bytes.size()}});
        data_ += bytes;
        return views_.size() - 1;
    }
    // The range is merged into the accessor as it is, so it can carry min and max or, for colors,
    // the normalized flag.
    int addAccessor(int view, int component, const char* type, size_t count, Json range = Json::object()) {
        Json accessor = {
            {"bufferView", view}, {"componentType", component}, {"count", count}, {"type", type}};
        accessor.update(range);
        accessors_.push_back(accessor);
        return accessors_.size() - 1;
    }
    static constexpr int asByte = 5121, asFloat = 5126, asShort = 5123, asInt = 5125;

    // Materials are not merged here even if they are equal, since dropping one would shift the
    // indices that the pieces hold. Shader and properties have no place of their own in glTF, so
    // they travel as extras.
    void addMaterial(const Material& material) {
        materials_.push_back(
            {{"name", material.picture.name},
             {"pbrMetallicRoughness", {{"baseColorTexture", {{"index", textureOf(material.picture)}}}}},
             {"extras", {{"shader", material.shader}, {"properties", material.properties}}}});
    }

    // Searches the images but returns the index of a texture: both lists grow together, so the
    // numbers agree. The name alone decides, and a second picture with a known name is not stored.
    size_t textureOf(const Picture& picture) {
        for (size_t i = 0; i < images_.size(); i++)
            if (images_[i]["name"] == picture.name) return i;
        // The first bytes tell PNG; whatever else comes is labelled JPEG. The file pointer must be
        // set here, which it is not in a default Picture.
        const bool png = picture.file->starts_with("\x89PNG");
        images_.push_back({{"name", picture.name},
                           {"mimeType", png ? "image/png" : "image/jpeg"},
                           {"bufferView", addView(*picture.file)}});
        textures_.push_back({{"source", images_.size() - 1}});
        return textures_.size() - 1;
    }

    // A parent must stand before its children in the model, since its node is extended when a
    // child arrives. Pivots are in the model's space while glTF counts from the parent: a pivot at
    // height 2 under one at 1.5 gives a translation of 0.5.
    void addPart(const Model& model, size_t place, const std::vector<Piece>& pieces) {
        const Part& part = model.parts[place];
        const Vec3 above = part.parent < 0 ? Vec3(0) : model.parts[part.parent].pivot;
        Json node = {{"name", part.name}, {"translation", list(mirrored(part.pivot - above))}};
        if (!part.extras.empty()) node["extras"] = part.extras;
        // The word "box" is a request, replaced in the node by the measured corners. Other values
        // stay as they are.
        if (part.extras.value("collider", "") == "box") node["extras"]["collider"] = boxAround(part, pieces);
        if (!pieces.empty()) {
            node["mesh"] = meshes_.size();
            Json primitives = Json::array();
            for (const Piece& piece : pieces)
                primitives.push_back(primitiveOf(piece, part.pivot));
            meshes_.push_back({{"name", part.name}, {"primitives", primitives}});
        }
        nodes_.push_back(node);
        if (part.parent >= 0) nodes_[part.parent]["children"].push_back(place);
    }

    // Points are mirrored before they are compared, because negating swaps the ends: x from 1 to 3
    // becomes -3 to -1. The box is relative to the pivot, like the mesh.
    static Json boxAround(const Part& part, const std::vector<Piece>& pieces) {
        if (pieces.empty())
            throw std::runtime_error(part.name + " has no shapes of its own to put a box around");
        Vec3 low(1e9f), high(-1e9f);
        for (const Piece& piece : pieces)
            for (const Vec3& position : piece.positions) {
                low = glm::min(low, mirrored(position - part.pivot));
                high = glm::max(high, mirrored(position - part.pivot));
            }
        return {{"min", list(low)}, {"max", list(high)}};
    }

    // Positions are stored relative to the pivot, and the translations of the nodes put them back
    // in place. glTF requires min and max for positions, so they are taken from the mirrored
    // values that are really written.
    Json primitiveOf(const Piece& piece, const Vec3& pivot) {
        std::vector<Vec3> positions;
        Vec3 low(1e9f), high(-1e9f);
        for (const Vec3& position : piece.positions) {
            positions.push_back(mirrored(position - pivot));
            low = glm::min(low, positions.back());
            high = glm::max(high, positions.back());
        }
        const int position = addAccessor(addView(positions), asFloat, "VEC3", positions.size(),
                                         {{"min", list(low)}, {"max", list(high)}});
        const int uv = addAccessor(addView(piece.uvs), asFloat, "VEC2", piece.uvs.size());
        int indices;
        // Short indices suffice up to 65534 corners, which makes 65533 the highest index. 65535
        // must not occur, as glTF reserves it for restarting a primitive.
        if (positions.size() < 0xFFFF)
            indices =
                addAccessor(addView(std::vector<uint16_t>(piece.triangles.begin(), piece.triangles.end())),
                            asShort, "SCALAR", piece.triangles.size());
        else
            indices = addAccessor(addView(piece.triangles), asInt, "SCALAR", piece.triangles.size());
        Json attributes = {{"POSITION", position}, {"TEXCOORD_0", uv}};
        // White changes nothing when multiplied, so colors are left out unless some corner differs
        // from it.
        if (std::ranges::any_of(piece.colors, [](const Vec4& color) { return color != Vec4(1); }))
            attributes["COLOR_0"] = addAccessor(addView(bytesOf(piece.colors)), asByte, "VEC4",
                                                piece.colors.size(), {{"normalized", true}});
        return {{"attributes", attributes}, {"indices", indices}, {"material", piece.material}};
    }

    // Clamps first, since converting a float outside the range of a byte is undefined. Adding 0.5
    // rounds: 0.5 gives 127.5 + 0.5, so 128.
    static std::vector<uint8_t> bytesOf(const std::vector<Vec4>& colors) {
        std::vector<uint8_t> bytes;
        for (const Vec4& color : colors)
            for (int i = 0; i < 4; i++)
                bytes.push_back(static_cast<uint8_t>(glm::clamp(color[i], 0.0f, 1.0f) * 255 + 0.5f));
        return bytes;
    }

    void addClip(const Model& model, const Clip& clip) {
        Json animation = {{"name", clip.name}, {"samplers", Json::array()}, {"channels", Json::array()}};
        // All channels of the clip share these times, so they must not be empty, and each track
        // needs one pose per time.
        const int times = addAccessor(addView(clip.times), asFloat, "SCALAR", clip.times.size(),
                                      {{"min", {clip.times.front()}}, {"max", {clip.times.back()}}});
        auto addChannel = [&](int node, const char* path, const char* type, const auto& values) {
            animation["samplers"].push_back(
                {{"input", times}, {"output", addAccessor(addView(values), asFloat, type, values.size())}});
            animation["channels"].push_back({{"sampler", animation["samplers"].size() - 1},
                                             {"target", {{"node", node}, {"path", path}}}});
        };
        // What stays at rest needs no channel.
        auto add = [&](int node, const char* path, const char* type, const auto& values, const auto& rest) {
            if (std::ranges::any_of(values, [&](const auto& value) { return value != rest; }))
                addChannel(node, path, type, values);
        };
        for (const Track& track : clip.tracks) {
            const Part& part = model.parts[track.part];
            const Vec3 above = part.parent < 0 ? Vec3(0) : model.parts[part.parent].pivot;
            std::vector<Vec3> places, sizes;
            std::vector<Vec4> turns;
            for (const Pose& pose : track.poses) {
                // A channel replaces the node's translation instead of adding to it, so the
                // resting place is included.
                places.push_back(mirrored(part.pivot - above + pose.offset));
                // In a mirror across x, turns about x keep their sense and those about y and z
                // reverse. A quarter turn about y, (0, 0.71, 0, 0.71), becomes (0, -0.71, 0,
                // 0.71).
                turns.push_back({pose.turn.x, -pose.turn.y, -pose.turn.z, pose.turn.w});
                sizes.push_back(pose.size);
            }
            // The comparison is exact, so the resting value is computed just as addPart does it
            // for the node.
            add(track.part, "translation", "VEC3", places, mirrored(part.pivot - above));
            if (track.turnsBack) addChannel(track.part, "rotation", "VEC4", turns);
            add(track.part, "rotation", "VEC4", turns, Vec4(0, 0, 0, 1));
            add(track.part, "scale", "VEC3", sizes, Vec3(1));
        }
        animations_.push_back(animation);
    }

    // The scene names only node 0, so a part belongs to it only as a descendant of the first one.
    std::string file() {
        data_.resize((data_.size() + 3) / 4 * 4);
        Json json = {{"asset", {{"version", "2.0"}}},
                     {"scene", 0},
                     {"scenes", {{{"nodes", {0}}}}},
                     {"nodes", nodes_},
                     {"meshes", meshes_},
                     {"materials", materials_},
                     {"textures", textures_},
                     {"images", images_},
                     {"animations", animations_},
                     {"accessors", accessors_},
                     {"bufferViews", views_},
                     {"buffers", {{{"byteLength", data_.size()}}}}};
        // glTF knows no empty lists.
        for (const char* list :
             {"materials", "textures", "images", "meshes", "animations", "accessors", "bufferViews"})
            if (json[list].empty()) json.erase(list);
        std::string text = json.dump();
        // Chunks must end at a multiple of 4. The JSON is filled up with spaces, which keep it
        // readable as JSON, and the data with zeros.
        text.resize((text.size() + 3) / 4 * 4, ' ');
        std::string bytes = "glTF";
        auto number = [&](uint32_t value) { bytes.append(reinterpret_cast<const char*>(&value), 4); };
        number(2);
        // The total counts the 12 bytes of the header and 8 before each chunk: text of 100 and
        // data of 40 give 168.
        number(12 + 8 + text.size() + 8 + data_.size());
        number(text.size());
        bytes += "JSON" + text;
        number(data_.size());
        // The length is given because the chunk's name ends in a zero byte, which would otherwise
        // be cut off.
        bytes += std::string_view("BIN\0", 4);
        return bytes + data_;
    }

    Json nodes_ = Json::array(), meshes_ = Json::array(), materials_ = Json::array(),
         textures_ = Json::array(), images_ = Json::array(), animations_ = Json::array(),
         accessors_ = Json::array(), views_ = Json::array();
    std::string data_;
};

}  // namespace

std::string glbFrom(const Model& model, const std::vector<std::vector<Piece>>& pieces,
                    const std::vector<Material>& materials) {
    return Writer().write(model, pieces, materials);
}

}  // namespace wrenholt::models

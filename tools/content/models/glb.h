// Writes a model as a binary glTF file. glTF is right-handed: x is turned round on the way out.
#pragma once

#include "models/model.h"
#include "models/motion.h"

namespace wrenholt::models {

struct Picture {
    std::string name;
    std::shared_ptr<const std::string> file;  // PNG or JPEG

    Picture() = default;
    Picture(std::string name, std::string file)
        : name(std::move(name)), file(std::make_shared<const std::string>(std::move(file))) {}
};

// A picture and how a surface shows it.
struct Material {
    Picture picture;
    std::string shader;
    Json properties = Json::object();

    bool operator==(const Material& other) const {
        return picture.name == other.picture.name && shader == other.shader;
    }
};

// Triangles of a part that share a material.
struct Piece {
    size_t material = 0;
    std::vector<Vec3> positions;
    std::vector<Vec2> uvs;
    std::vector<Vec4> colors;  // multiplied into the picture
    std::vector<uint32_t> triangles;
};

// `pieces` holds the triangles of each part, in the model's space.
std::string glbFrom(const Model& model, const std::vector<std::vector<Piece>>& pieces,
                    const std::vector<Material>& materials);

}  // namespace wrenholt::models

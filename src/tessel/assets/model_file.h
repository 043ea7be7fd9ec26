// What a model's file holds, in the engine's own terms and axes.
#pragma once

#include "tessel/gfx/mesh.h"
#include "tessel/gfx/texture.h"
#include "tessel/scene/clips.h"
#include "tessel/scene/particle_settings.h"

namespace tessel {

struct ModelFile {
    struct Picture {
        std::string name;
        uint32_t content = 0;  // its sum, to tell pictures of one name apart
        std::shared_ptr<Bitmap> bitmap;
        Wrap wrap = Wrap::repeat;
    };
    struct Surface {
        std::string name;
        std::string shader;
        int picture = -1;
        std::vector<std::pair<std::string, Vec4>> vectors;
        std::vector<std::pair<std::string, float>> numbers;
        std::optional<int> queue;
    };
    struct Shape {
        std::shared_ptr<const Mesh> mesh;
        std::vector<int> surfaces;  // of each part; -1 for none
    };
    struct Skin {
        std::vector<int> bones;  // places among the nodes
        std::vector<Mat4> rest;
    };
    struct Node {
        std::string name;
        int parent = -1;  // comes before its children
        Vec3 position = Vec3(0);
        Vec3 angles = Vec3(0);
        Vec3 scale = Vec3(1);
        bool active = true;
        int shape = -1;
        int skin = -1;
        bool meshCollider = false;
        std::optional<Box> collider;
        std::optional<ParticleSettings> particles;
        int particleSurface = -1;
    };

    std::string name;
    std::vector<Picture> pictures;
    std::vector<Surface> surfaces;
    std::vector<Shape> shapes;
    std::vector<Skin> skins;
    std::vector<Node> nodes;  // the first is the model itself
    std::vector<std::shared_ptr<Clip>> clips;
};

}  // namespace tessel

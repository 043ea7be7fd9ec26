#include "display/objects/drawing_planes.h"

#include "display/objects/tessel_3d_jx_object.h"
#include "display/world/world_3d_layers.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr int tilePixels = 64;
constexpr float less = 2, always = 8;  // tests of the depth

// How far a point lies within a rectangle with round corners; negative outside.
float depthWithin(const Vec2& point, const Vec2& size, float radius) {
    const Vec2 fromCorner = glm::abs(point - size * 0.5f) - size * 0.5f + radius;
    const float outside = glm::length(glm::max(fromCorner, Vec2(0)));
    return radius - outside - std::min(std::max(fromCorner.x, fromCorner.y), 0.0f);
}

// A line with soft edges, whose colour shines a little way inwards.
std::shared_ptr<Texture> paintFrame(int width, int height, float thickness, float radius, uint32_t color) {
    constexpr float shine = 0.4f;
    Bitmap bitmap = Bitmap::filled(width, height, colorFrom(color, 0));
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++) {
            const float depth = depthWithin(Vec2(x + 0.5f, y + 0.5f), Vec2(width, height), radius);
            const float inside = std::max(thickness + 0.5f - depth, shine * (1 - depth / (4 * thickness)));
            const float alpha = std::clamp(std::min(depth + 0.5f, inside), 0.0f, 1.0f);
            bitmap.pixels[y * width + x] = packed(colorFrom(color, alpha));
        }
    return std::make_shared<Texture>("frame", std::move(bitmap));
}

// The pointer passes many objects in a second, and they have few sizes.
struct SelectionPictures : Singleton<SelectionPictures> {
    std::map<std::tuple<uint32_t, int, int>, std::shared_ptr<Texture>> byColorAndSize;
};

std::shared_ptr<Material> makeMaterial(std::shared_ptr<Texture> texture, const Vec2& tiling) {
    const CommonProperties& common = CommonProperties::get();
    auto material = std::make_shared<Material>(Shaders::instance().find("Nimbrel Works/Unlit/AlphaShader"));
    material->set(common.mainTexture, std::move(texture));
    material->setTiling(common.mainTexture, tiling);
    return material;
}

void addPlane(const Ref<IJXObject>& view, std::string name, std::shared_ptr<Material> material) {
    Object& plane = Object::make(std::move(name));
    view->object().addChild(plane);
    plane.add<MeshRenderer>(planeMesh(1, 1), MaterialList{std::move(material)});
}

Ref<IJXObject> makePlanes(std::shared_ptr<Texture> texture, const Vec2& tiling) {
    const PropertyId depthTest = CommonProperties::get().depthTest;
    Ref<IJXObject> view = IJXObject::make<Tessel3DJXObject>("SelectionPlaneFront");

    auto front = makeMaterial(texture, tiling);
    front->set(depthTest, less);
    addPlane(view, "front", front);

    auto back = makeMaterial(texture, tiling);
    back->set(depthTest, always);
    back->set(CommonProperties::get().alpha, 0.4f);
    back->setQueue(back->queue() + World3DLayers::SELECTION);
    addPlane(view, "planeBack", back);
    return view;
}

void addLine(MeshData& mesh, const Vec2& from, const Vec2& to) {
    constexpr float halfWidth = 0.025f;
    if (from == to) return;
    const Vec2 along = glm::normalize(to - from) * halfWidth, across(along.y, -along.x);
    for (const uint32_t corner : {0, 1, 2, 2, 1, 3})
        mesh.triangles.push_back(static_cast<uint32_t>(mesh.vertices.size()) + corner);
    for (const Vec2& point : {from - across, from + across, to - across, to + across})
        mesh.vertices.push_back({.position = {point.x, 0, point.y}});
}

}  // namespace

Ref<IJXObject> makeOutlines(uint32_t color, const std::vector<std::vector<Vec2>>& outlines, int order) {
    MeshData mesh{.name = "outlines"};
    for (const std::vector<Vec2>& points : outlines)
        for (size_t i = 0; i < points.size(); i++)
            addLine(mesh, points[i], points[(i + 1) % points.size()]);
    auto material =
        makeMaterial(std::make_shared<Texture>("line", Bitmap::filled(1, 1, colorFrom(color, 1))), Vec2(1));
    material->set(CommonProperties::get().depthTest, always);
    material->setQueue(material->queue() + World3DLayers::SELECTION + order);

    Ref<IJXObject> view = IJXObject::make<Tessel3DJXObject>("Outlines");
    Object& lines = Object::make("lines");
    view->object().addChild(lines);
    lines.add<MeshRenderer>(std::make_shared<Mesh>(std::move(mesh)), MaterialList{std::move(material)});
    return view;
}

Ref<IJXObject> makeSelection(uint32_t color, int width, int height) {
    auto& picture = SelectionPictures::instance().byColorAndSize[{color, width, height}];
    if (!picture) picture = paintFrame(width * tilePixels, height * tilePixels, 8, 15, color);
    return makePlanes(picture, Vec2(1));
}

Ref<IJXObject> makePlacementGrid(uint32_t color, int width, int height) {
    return makePlanes(paintFrame(tilePixels, tilePixels, 2, 0, color), Vec2(width, height));
}

}  // namespace wrenholt

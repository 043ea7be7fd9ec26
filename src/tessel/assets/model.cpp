/*
 * Builds a template in the order in which its parts need each other: textures, materials, the tree
 * of objects, and then the components. The parts of the file refer to each other by number, so
 * each list here keeps the file's order, and a negative number means none. The numbers are used
 * without a check and have to be in range already.
 */
#include "tessel/assets/model.h"

#include "tessel/assets/model_file.h"
#include "tessel/assets/shared_textures.h"
#include "tessel/scene/collider.h"
#include "tessel/scene/particles.h"
#include "tessel/scene/renderer.h"

namespace tessel {
namespace {

std::shared_ptr<Material> materialFrom(const ModelFile::Surface& surface,
                                       const std::vector<std::shared_ptr<Texture>>& textures) {
    auto material = std::make_shared<Material>(Shaders::instance().find(surface.shader), surface.name);
    for (const auto& [name, value] : surface.numbers)
        material->set(PropertyId(name), value);
    for (const auto& [name, value] : surface.vectors)
        material->set(PropertyId(name), value);
    // Without a picture the main texture isn't set at all.
    if (surface.picture >= 0) material->set(CommonProperties::get().mainTexture, textures[surface.picture]);
    if (surface.queue) material->setQueue(*surface.queue);
    return material;
}

void addComponents(Object& object, const ModelFile& file, const ModelFile::Node& node,
                   const std::vector<Object*>& objects, const MaterialList& materials) {
    auto materialAt = [&](int place) { return place < 0 ? nullptr : materials[place]; };
    if (node.shape >= 0) {
        const ModelFile::Shape& shape = file.shapes[node.shape];
        MaterialList list;
        for (int surface : shape.surfaces)
            list.push_back(materialAt(surface));
        // A skin counts only if the mesh has bones as well; otherwise the shape gets a plain
        // renderer and stays stiff.
        if (node.skin >= 0 && !shape.mesh->bones().empty()) {
            const ModelFile::Skin& skin = file.skins[node.skin];
            std::vector<Handle<Object>> bones;
            // Bones are numbers of nodes and become the objects made from them, so the copied list
            // stays in the skin's order, beside its rest poses.
            for (int bone : skin.bones)
                bones.push_back(objects[bone]);
            object.add<SkinnedRenderer>(shape.mesh, list, bones, skin.rest);
        } else {
            object.add<MeshRenderer>(shape.mesh, list);
        }
        if (node.meshCollider) object.add<MeshCollider>(shape.mesh);
    }
    if (node.collider) object.add<BoxCollider>(*node.collider);
    // The list has one material, which is null if no surface is named.
    if (node.particles)
        object.add<Particles>(*node.particles, MaterialList{materialAt(node.particleSurface)});
}

}  // namespace

std::shared_ptr<Object> makeTemplate(ModelFile& file) {
    std::vector<std::shared_ptr<Texture>> textures;
    for (ModelFile::Picture& picture : file.pictures)
        textures.push_back(
            SharedTextures::instance().share(picture.name, picture.content, picture.wrap, picture.bitmap));
    MaterialList materials;
    for (const ModelFile::Surface& surface : file.surfaces)
        materials.push_back(materialFrom(surface, textures));

    // Keeps the objects alive while the tree is put together; `objects` has the same ones as bare
    // pointers, by node number.
    std::vector<std::shared_ptr<Object>> held;
    std::vector<Object*> objects;
    for (const ModelFile::Node& node : file.nodes) {
        Object& object = *held.emplace_back(Object::makeTemplate(node.name));
        object.transform().setPosition(node.position);
        object.transform().setRotation(node.angles);
        object.transform().setScale(node.scale);
        object.setActive(node.active);
        // A parent must stand before its children in the file: node 5 may hang on node 2, but not
        // on node 7, which has no object yet.
        if (node.parent >= 0) objects[node.parent]->addChild(object);
        objects.push_back(&object);
    }
    // A second pass, because a skin may name bones that come later in the file than the node that
    // wears it.
    for (size_t i = 0; i < objects.size(); i++)
        addComponents(*objects[i], file, file.nodes[i], objects, materials);
    // The first node is the root, so the file must have at least one. The clips are played from
    // there, and it is the object that is returned.
    if (!file.clips.empty()) objects[0]->add<ClipPlayer>(file.clips);
    return held[0];
}

}  // namespace tessel

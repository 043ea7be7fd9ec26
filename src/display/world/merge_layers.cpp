#include "display/world/merge_layers.h"

#include "core/startup/game_context.h"
#include "display/world/merged_parts.h"
#include "objects/model/object_base.h"
#include "quests/locations/location_manager.h"

namespace wrenholt {

MergeLayers::MergeLayers(const World3DLayers& nodes) : nodes_(nodes) {
    GameContext::framesListener->add(this, &MergeLayers::onFrame);
}

MergedMesh::Look MergeLayers::lookOf(Layer layer, int group) const {
    switch (layer) {
        case Layer::beds:
            return {"mrgBed", nodes_.bedLayer, World3DLayers::BED, 0, &bedOf};
        case Layer::terrainMarks:
            return {"mrgDirt", nodes_.terrainLayer, World3DLayers::DIRT, 0.05f, &terrainMarkOf};
        case Layer::shadows:
            return {"mrgShadow", nodes_.shadowsLayer, World3DLayers::SHADOW, 0.05f, &shadowOf};
        case Layer::staticDecor:
            return {fmt::format("mrgStaticDecor_{}", group),
                    nodes_.staticDecorLayer,
                    World3DLayers::GAME_OBJECT,
                    0,
                    &bodyOf,
                    &hideBody};
        case Layer::trees:
            return {fmt::format("mrgTrees_{}", group),
                    nodes_.staticDecorLayer,
                    World3DLayers::GAME_OBJECT,
                    0,
                    &bodyOf,
                    &hideBody,
                    MergedMesh::Wind::sways};
        default:
            return {
                fmt::format("mrgFog_{}", group), nodes_.fogLayer, World3DLayers::FOGS, 0, &bodyOf, &hideBody};
    }
}

MergeLayers::Meshes MergeLayers::meshesFor(const ObjectBase& obj) {
    const int group = LocationManager::instance().currentLocation().getMergeGroup(obj);
    Meshes meshes;
    const auto add = [&](Layer layer) {
        meshes.push_back(&meshes_.try_emplace({layer, group}, lookOf(layer, group)).first->second);
    };
    if (obj.hasBed()) add(Layer::beds);
    if (obj.hasDirt()) add(Layer::terrainMarks);
    if (obj.hasShadow()) add(Layer::shadows);
    if (obj.merge() == MergeType::ALWAYS) add(obj.swaysAlways() ? Layer::trees : Layer::staticDecor);
    if (obj.merge() == MergeType::FOG) add(Layer::fog);
    return meshes;
}

void MergeLayers::addObject(ObjectBase& obj) {
    const auto [found, isNew] = meshesByObject_.try_emplace(&obj, meshesFor(obj));
    if (!isNew) return;
    for (MergedMesh* mesh : found->second)
        mesh->add(obj);
    obj.onModelLoaded.add(this, &MergeLayers::updateObject);
}

void MergeLayers::removeObject(ObjectBase& obj) {
    const auto removed = meshesByObject_.extract(&obj);
    if (!removed) return;
    for (MergedMesh* mesh : removed.mapped())
        mesh->remove(obj);
    obj.onModelLoaded.remove(this, &MergeLayers::updateObject);
    showBody(obj);
}

void MergeLayers::removeAll() {
    meshesByObject_.clear();
    meshes_.clear();
}

void MergeLayers::updateObject(ObjectBase& obj) {
    const auto found = meshesByObject_.find(&obj);
    if (found == meshesByObject_.end()) return;
    if (found->second != meshesFor(obj)) {
        removeObject(obj);
        return addObject(obj);
    }
    for (MergedMesh* mesh : found->second)
        mesh->update();
}

void MergeLayers::onFrame(float frameTime) {
    constexpr size_t enoughObjects = 100;
    size_t merged = 0;
    for (auto& [key, mesh] : meshes_) {
        mesh.wait(frameTime);
        if (!mesh.isDue() || merged >= enoughObjects) continue;
        mesh.merge();
        merged += mesh.size();
    }
}

}  // namespace wrenholt

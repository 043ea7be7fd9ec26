#include "display/world/merge_layers.h"

#include "core/startup/game_context.h"
#include "display/world/merged_parts.h"
#include "objects/model/object_base.h"
#include "quests/locations/location_manager.h"

namespace wrenholt {

MergeLayers::MergeLayers(const World3DLayers& nodes)
    : nodes_(nodes),
      shadows_(meshes_.emplace_back(
          MergedMesh::Look{"mrgShadow", nodes.shadowsLayer, World3DLayers::SHADOW, 0.05f, &shadowOf})),
      terrainMarks_(meshes_.emplace_back(
          MergedMesh::Look{"mrgDirt", nodes.terrainLayer, World3DLayers::DIRT, 0.05f, &terrainMarkOf})),
      beds_(meshes_.emplace_back(MergedMesh::Look{"mrgBed", nodes.bedLayer, World3DLayers::BED, 0, &bedOf})) {
    GameContext::framesListener->add(this, &MergeLayers::onFrame);
}

MergedMesh* MergeLayers::blockOf(const ObjectBase& obj) {
    const bool isFog = obj.merge() == MergeType::FOG;
    if (!isFog && obj.merge() != MergeType::ALWAYS) return nullptr;
    const int group = LocationManager::instance().currentLocation().getMergeGroup(obj);
    MergedMesh*& block = (isFog ? fog_ : decor_)[group];
    if (!block)
        block = &meshes_.emplace_back(
            isFog ? MergedMesh::Look{fmt::format("mrgFog_{}", group), nodes_.fogLayer, World3DLayers::FOGS, 0,
                                     &bodyOf}
                  : MergedMesh::Look{fmt::format("mrgStaticDecor_{}", group), nodes_.staticDecorLayer,
                                     World3DLayers::GAME_OBJECT, 0, &bodyOf});
    return block;
}

void MergeLayers::addObject(ObjectBase& obj) {
    const auto [found, isNew] = places_.try_emplace(&obj);
    if (!isNew) return;
    Place& place = found->second;
    if (obj.hasShadow()) place.meshes.push_back(&shadows_);
    if (obj.hasDirt()) place.meshes.push_back(&terrainMarks_);
    if (obj.hasBed()) place.meshes.push_back(&beds_);
    place.block = blockOf(obj);
    if (place.block) place.meshes.push_back(place.block);
    for (MergedMesh* mesh : place.meshes)
        mesh->add(obj);
    if (!place.meshes.empty()) obj.onModelLoaded.add(this, &MergeLayers::updateObject);
}

void MergeLayers::removeObject(ObjectBase& obj) {
    const auto found = places_.find(&obj);
    if (found == places_.end()) return;
    for (MergedMesh* mesh : found->second.meshes)
        mesh->remove(obj);
    places_.erase(found);
    obj.onModelLoaded.remove(this, &MergeLayers::updateObject);
    showBody(obj);
}

void MergeLayers::removeAll() {
    places_.clear();
    for (MergedMesh& mesh : meshes_)
        mesh.removeAll();
}

void MergeLayers::updateObject(ObjectBase& obj) {
    const auto found = places_.find(&obj);
    if (found == places_.end()) return;
    if (found->second.block != blockOf(obj)) {
        removeObject(obj);
        return addObject(obj);
    }
    for (MergedMesh* mesh : found->second.meshes)
        mesh->update();
}

void MergeLayers::onFrame(float frameTime) {
    for (MergedMesh& mesh : meshes_)
        mesh.wait(frameTime);
    const auto due = std::ranges::find_if(meshes_, &MergedMesh::isDue);
    if (due != meshes_.end()) due->merge();
}

}  // namespace wrenholt

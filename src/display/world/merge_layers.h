// Keeps the estate quick to draw. Each block of the map has one mesh for the shadows, one for the worn
// ground, one for the beds, one for the objects that seldom change, one for the trees among them, which sway,
// and one for the fog; a change makes only those of its own block anew, and no frame gets more of that work
// than it can bear. While the player drags an object or has just touched it, it is drawn by itself.
#pragma once

#include <map>

#include "display/world/merged_mesh.h"
#include "display/world/world_3d_layers.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class MergeLayers : public tessel::Trackable {
public:
    explicit MergeLayers(const World3DLayers& nodes);

    void addObject(ObjectBase& obj);
    void removeObject(ObjectBase& obj);
    void removeAll();
    // It has moved, or looks different.
    void updateObject(ObjectBase& obj);

private:
    // In the order of merging: the last three are seen even before.
    enum class Layer { beds, terrainMarks, shadows, staticDecor, trees, fog };
    using Meshes = std::vector<MergedMesh*>;

    MergedMesh::Look lookOf(Layer layer, int group) const;
    Meshes meshesFor(const ObjectBase& obj);
    void onFrame(float frameTime);

    World3DLayers nodes_;
    std::map<std::pair<Layer, int>, MergedMesh> meshes_;
    std::unordered_map<const ObjectBase*, Meshes> meshesByObject_;
};

}  // namespace wrenholt

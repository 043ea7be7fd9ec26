// Keeps the estate quick to draw: shadows, worn ground and beds lie in one mesh each, and objects that seldom
// change, and the fog, in one for each block of the map. While the player drags an object, it is drawn by
// itself; so is one that isn't loaded yet, once it is there.
#pragma once

#include <list>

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
    using Blocks = std::map<int, MergedMesh*>;

    MergedMesh* blockOf(const ObjectBase& obj);
    void onFrame(float frameTime);

    World3DLayers nodes_;
    std::list<MergedMesh> meshes_;
    MergedMesh& shadows_;
    MergedMesh& terrainMarks_;
    MergedMesh& beds_;
    Blocks decor_, fog_;
    // Where each object is a part.
    struct Place {
        MergedMesh* block = nullptr;
        std::vector<MergedMesh*> meshes;
    };
    std::unordered_map<const ObjectBase*, Place> places_;
};

}  // namespace wrenholt

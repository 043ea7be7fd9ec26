// Makes display objects. What it gives waits unseen until it is added somewhere:
//
//     Ref<IJXObject> row = GameContext::gameObjectProvider->createUIEmpty("row");
//     list->addChild(row);
//
// TODO(display/objects): texts, scroll areas, pop-up views, empty models and the builder of rich texts
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class TesselGameObjectProvider {
public:
    Ref<IJXObject> createUIEmpty(std::string name);

    Ref<IJXObject> create3DEmpty(std::string name);
    Ref<IJXObject> create2DEmpty(std::string name);
    // One unit long and wide. Nobody sees it, but rays hit it.
    Ref<IJXObject> create3DPlane(std::string name);
    Ref<IJXObject> create2DPlane(std::string name);

    // A frame on the ground, of a size in tiles; and as many tiles, each in a frame.
    Ref<IJXObject> createSelection(uint32_t color, int width, int height);
    Ref<IJXObject> createPlacementGrid(uint32_t color, int width, int height);

    // Everything solid in these objects and below them as one object, with a single mesh for each material,
    // where it stands in the world now. The objects stay as they are.
    Ref<IJXObject> merge3DObjects(const std::vector<Ref<IJXObject>>& objects, const std::string& meshName);
};

}  // namespace wrenholt

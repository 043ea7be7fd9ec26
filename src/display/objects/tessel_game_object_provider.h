// Makes display objects. What it gives waits unseen until it is added somewhere:
//
//     Ref<IJXObject> row = GameContext::gameObjectProvider->createUIEmpty("row");
//     list->addChild(row);
//
// Display objects that need no more than their class are made with IJXObject::make().
#pragma once

#include "display/objects/ijx_object.h"
#include "tessel/data/json.h"

namespace wrenholt {

class ObjectBaseModel;
class TesselTextFieldJXObject;
struct TextFormat;

class TesselGameObjectProvider {
public:
    Ref<IJXObject> createUIEmpty(std::string name);
    // In Persian, texts that start on the left start on the right.
    Ref<TesselTextFieldJXObject> createUITextField(std::string name, TextFormat textFormat);

    Ref<IJXObject> create3DEmpty(std::string name);
    Ref<IJXObject> create2DEmpty(std::string name);
    // One unit long and wide. Nobody sees it, but rays hit it.
    Ref<IJXObject> create3DPlane(std::string name);
    Ref<IJXObject> create2DPlane(std::string name);
    // Plain white, two units high and one wide.
    Ref<IJXObject> create3DCapsule(std::string name);

    // A model to put together by hand, as that of the avatar.
    std::shared_ptr<ObjectBaseModel> create3DEmptyModel(const std::string& id, const tessel::Json& meta);

    // A frame on the ground, of a size in tiles; and as many tiles, each in a frame.
    Ref<IJXObject> createSelection(uint32_t color, int width, int height);
    Ref<IJXObject> createPlacementGrid(uint32_t color, int width, int height);

    // ---- Merging (merging.cpp) ----
    // Everything solid in these objects and below them as one object, with a single mesh for each material,
    // where it stands in the world now. The objects stay as they are.
    Ref<IJXObject> merge3DObjects(const std::vector<Ref<IJXObject>>& objects, const std::string& meshName);
    // The same for more than a frame has time for: another thread does the work. Nothing comes if the owner
    // is gone by then.
    void merge3DObjectsLater(const std::vector<Ref<IJXObject>>& objects, const std::string& meshName,
                             const tessel::Trackable& owner,
                             std::function<void(const Ref<IJXObject>&)> onMerged);
};

}  // namespace wrenholt

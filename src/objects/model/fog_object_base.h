// A square of fog over closed land. The pointer goes through it to the ground.
#pragma once

#include "display/world/world_3d_layers.h"
#include "objects/model/object_base.h"

namespace wrenholt {

class FogObjectBase : public ObjectBase {
public:
    explicit FogObjectBase(const ItemMeta& meta) : ObjectBase(meta) { layer_ = World3DLayers::FOGS; }

    MergeType merge() const override { return MergeType::FOG; }
    bool needHitTest() const override { return false; }
    bool obstacle() const override { return false; }
    std::string model3dPath() const override { return "objects/fogs/"; }
};

}  // namespace wrenholt

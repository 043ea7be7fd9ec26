// The soft shadows and the worn ground under objects whose models have none. All shadows share one material,
// and so do all patches of ground: however many there are, each kind is merged into a single mesh.
#pragma once

#include <map>

#include "core/startup/singleton.h"
#include "display/objects/tessel_3d_jx_object.h"

namespace wrenholt {

class GroundPlanes : public Singleton<GroundPlanes> {
public:
    // Sizes are in tiles.
    Ref<WorldJXObject> makeShadow(float width, float height);
    Ref<WorldJXObject> makeTerrain(float width, float height);

private:
    Ref<WorldJXObject> make(const char* name, float width, float height,
                            const std::shared_ptr<tessel::Material>& material, int layer);

    std::map<std::pair<float, float>, std::shared_ptr<const tessel::Mesh>> planes_;
    std::shared_ptr<tessel::Material> shadow_;
    std::shared_ptr<tessel::Material> terrain_;
};

}  // namespace wrenholt

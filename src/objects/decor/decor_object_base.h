// A decoration that only looks nice. Tapped, it is described; or, if it is a path, walked on.
#pragma once

#include "objects/model/object_base.h"

namespace wrenholt {

class DecorObjectBase : public ObjectBase {
public:
    using ObjectBase::ObjectBase;

    void executeSmartAction(const ParametersCollection& parameters = {}) override;
    std::string model3dPath() const override;
    ObjectBaseTooltipType clickTooltipType() const override;
    std::optional<ObjectBaseClickTooltipDescriptor> getClickTooltipDescriptor() override;
};

// Models that differ by a number share a folder: "lamp_2" gives "lamp".
std::string decorFolderOf(const std::string& modelName);
// On a friend's estate, all decorations tell only of the hunt for hidden ones.
bool isOnOwnEstate();

}  // namespace wrenholt

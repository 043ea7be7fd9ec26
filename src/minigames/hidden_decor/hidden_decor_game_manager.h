// The hunt for decorations that are hidden on the estates of neighbours.
// TODO(minigames/hidden_decor): everything but what others ask
#pragma once

#include "core/startup/singleton.h"
#include "ui/tooltips/object_tooltips.h"

namespace wrenholt {

class ObjectBase;

class HiddenDecorGameManager : public Singleton<HiddenDecorGameManager> {
public:
    // Whether a task asks for it.
    bool connectedTaskWithObject(const ObjectBase& obj) const { return false; }
    // How many of it were found; none unless a task asks for it.
    std::optional<ObjectBaseClickTooltipDescriptor> getDecorClickTooltipDescriptor(
        const ObjectBase& decor) const {
        return {};
    }
};

}  // namespace wrenholt

// The hunt for decorations that are hidden on the estates of neighbours.
// TODO(minigames/hidden_decor): everything but what others ask
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class ObjectBase;

class HiddenDecorGameManager : public Singleton<HiddenDecorGameManager> {
public:
    // Whether a task asks for it.
    bool connectedTaskWithObject(const ObjectBase& obj) const { return false; }
};

}  // namespace wrenholt

// What only developers can do.
// TODO(guidance/cheats): everything but what others ask
#pragma once

#include "core/startup/singleton.h"

namespace wrenholt {

class CheatManager : public Singleton<CheatManager> {
public:
    // A map is being made, on which everything can be moved.
    bool mapGenerationMode() const { return false; }
    // The camera stays where it is.
    bool fixCameraMode() const { return false; }
};

}  // namespace wrenholt

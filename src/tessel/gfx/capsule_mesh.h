#pragma once

#include "tessel/gfx/mesh.h"

namespace tessel {

// It stands upright around the origin, two units high and one wide.
std::shared_ptr<Mesh> capsuleMesh();

}  // namespace tessel

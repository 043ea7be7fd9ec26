// Pictures of models for lists and windows, so that a thing looks the same there as on the estate: seen as
// the game's camera sees it, with the line of ink that all pictures have.
#pragma once

#include "models/glb.h"
#include "models/page.h"

namespace wrenholt::models {

// Shows the triangles that have this material, whose picture is the page. PNG.
std::string iconOf(const std::vector<std::vector<Piece>>& parts, size_t material, const Page& page,
                   const Vec3& ink);

}  // namespace wrenholt::models

// Paints a model's charts: their colours and patterns, and the light that falls on them. The sun stands at
// the viewer's upper left; what faces away from it, what lies under something else and what touches the
// ground gets softer and darker.
#pragma once

#include "models/model.h"
#include "models/page.h"

namespace wrenholt::models {

// `charts` gives the number on the page of each chart of the solid, which is the whole model.
void paintCharts(const Solid& solid, Sun sun, const Paints& paints, const std::vector<size_t>& charts,
                 Page& page);

// The shadow on the ground: a flat piece around the foot of the model, empty if nothing stands there.
Solid shadowPiece(const Solid& model);
void paintShadow(const Solid& piece, const Solid& model, Sun sun, size_t chart, Page& page);

// An endless picture of a paint, as it lies in the sun.
std::string paintTile(const Paint& paint, int pixels);

}  // namespace wrenholt::models

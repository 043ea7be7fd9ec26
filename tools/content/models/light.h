// Paints a model's charts: their colors and patterns, and the light that falls on them. The sun stands at
// the viewer's upper left; what faces away from it, what lies under something else and what touches the
// ground gets softer and darker.
#pragma once

#include "models/model.h"
#include "models/page.h"
#include "models/season.h"

namespace wrenholt::models {

// Tells of each chart of a model whether anybody can see a bit of it, from above and outside.
std::vector<bool> seenCharts(const Solid& model);

// A page as it looks in another season. All pages of a list have their charts in the same places.
struct SeasonPage {
    const Season* season = nullptr;  // null in summer
    Page page;
};

// `model` is all of it, and its charts have the numbers from `firstChart` on. Those without a place on the
// pages are left out. `kind` is any number of its own, for what differs from tree to tree.
void paintCharts(const Solid& model, Sun sun, const Paints& paints, size_t firstChart, uint32_t kind,
                 std::vector<SeasonPage>& pages);

// How much of the sunlight reaches each corner of the charts that show an endless picture, as a color to
// multiply into it. White for all others.
std::vector<Vec3> lightOnTiles(const Solid& model, Sun sun, const Paints& paints);

// The shadow on the ground: a flat piece around the foot of the model, empty if nothing stands there.
Solid shadowPiece(const Solid& model);
void paintShadow(const Solid& piece, const Solid& model, Sun sun, size_t chart,
                 std::vector<SeasonPage>& pages);

// An endless picture of a paint, as it lies in the sun.
std::string paintTile(const Paint& paint, int pixels, const Season* season = nullptr);

}  // namespace wrenholt::models

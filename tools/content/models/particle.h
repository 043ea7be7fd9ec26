// The pictures of particles: small white shapes, which take the color of their effect.
#pragma once

#include <string>

namespace wrenholt::models {

// A PNG file of one of: dot, puff, ring, star, spark, drop, leaf, petal, heart, paper, or four of a butterfly
// that beats its wings. Empty for any other name.
std::string particlePicture(const std::string& shape);

}  // namespace wrenholt::models

// The simple shapes of recipes. Each stands on the ground at the origin and grows up, but for the ball,
// whose middle is there.
#pragma once

#include "models/solid.h"
#include "models/words.h"

namespace wrenholt::models {

// The words that name a shape, and those that only some shapes know.
extern const std::vector<std::string_view> shapeWords;
extern const std::vector<std::string_view> shapeDetails;

// Makes the shape that the words name. `supple`: it is going to be bent, so it needs corners in between.
Solid makeShape(const Words& words, const std::string& shape, bool supple, Random& random);

}  // namespace wrenholt::models

// The patterns that a paint can have, by name.
#pragma once

#include "models/paint.h"

namespace wrenholt::models {

const std::map<std::string, Pattern>& patterns();

}  // namespace wrenholt::models

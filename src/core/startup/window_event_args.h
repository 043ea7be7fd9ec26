// What every window event tells: which window, and what it was opened with.
#pragma once

#include <string>

#include "core/data/parameters_collection.h"

namespace wrenholt {

struct WindowEventArgs {
    std::string windowName;
    ParametersCollection parameters;
};

}  // namespace wrenholt

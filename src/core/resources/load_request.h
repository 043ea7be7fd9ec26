// All that can be said about a resource when it is asked for.
#pragma once

#include <optional>
#include <string>

#include "core/data/url_variables.h"
#include "core/resources/resource_type.h"

namespace wrenholt {

// Whether a copy that is there already, or on its way, will do.
enum class Force { no, yes };

struct LoadRequest {
    std::string url;
    ResourceType type;
    LoadPriority priority = LoadPriority::NONE;
    Force force = Force::no;
    std::string rev = {};  // of a bundle: its check sum
    float shownSize = 0;   // of a picture: the longest side of its place, if that is large
    std::optional<URLVariables> urlVars = {};  // with them it is the answer to a form
};

}  // namespace wrenholt

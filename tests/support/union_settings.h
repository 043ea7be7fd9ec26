// What a player sends to found a union or to change it.
#pragma once

#include "core/data/url_variables.h"
#include "social/unions/union.h"

namespace wrenholt {

inline URLVariables unionSettings(std::string_view name = "The Larks",
                                  UnionType type = UnionType::OPEN_UNION_TYPE) {
    return {{"union_name", name},    {"union_description", "We like it here"},
            {"union_level", 8},      {"union_type", static_cast<int>(type)},
            {"union_frame", 3},      {"union_priority_language", 2},
            {"union_background", 1}, {"union_picture", 2}};
}

}  // namespace wrenholt

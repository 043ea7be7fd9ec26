// One file that a maker made out of a source text: where it belongs, and what is in it.
#pragma once

#include <string>

namespace wrenholt {

struct BuiltFile {
    std::string name;
    std::string bytes;
};

}  // namespace wrenholt

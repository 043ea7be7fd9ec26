// Makes solids out of the shapes of a recipe: placed, bent, repeated, scattered and painted.
#pragma once

#include "models/model.h"
#include "models/paint.h"
#include "models/rays.h"
#include "models/words.h"

namespace wrenholt::models {

class Builder {
public:
    // `shapes` holds the lists that "use" finds by name.
    Builder(Paints& paints, const Json& shapes) : paints_(paints), shapes_(shapes) {}

    // Other names for paints, for one model or one use of a list.
    using Renamed = std::map<std::string, std::string>;
    Solid makeAll(const Json& entries, const std::string& what, uint32_t seed, const Renamed& colors);

private:
    struct List;  // what stands in one list so far

    Solid makeEntry(const Json& entry, const std::string& what, uint32_t seed, const Renamed& colors,
                    List& list);
    Solid makeOne(const Words& words, const std::string& shape, const std::string& what, uint32_t seed,
                  const Renamed& colors);
    uint32_t paintOf(const Words& words, const char* word, const Renamed& colors);

    Paints& paints_;
    const Json& shapes_;
    int depth_ = 0;
};

// Where the props of a list stand.
std::vector<Prop> placeProps(const Json& entries, const std::string& what, uint32_t seed);

}  // namespace wrenholt::models

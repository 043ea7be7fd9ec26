// Sorts what is to be drawn. For this folder's sources only.
#pragma once

#include <cstdint>
#include <vector>

namespace tessel {

// A piece and its place in the order, lowest first.
struct Ordered {
    uint64_t key;
    uint32_t piece;
};

// Equal keys keep their order. The time grows with the number of pieces, no faster, and `scratch` is there
// so that nothing is allocated.
void sortByKey(std::vector<Ordered>& pieces, std::vector<Ordered>& scratch);

}  // namespace tessel

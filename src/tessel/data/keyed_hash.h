// A hash that nobody outside can foresee, as each process has a key of its own: so no stranger can choose
// names that all share a slot, and make every look-up among them a search through them all.
#pragma once

#include <cstdint>
#include <string_view>

namespace tessel {

// SipHash-1-3.
uint64_t keyedHash(std::string_view text);
// The highest bits are as good as drawn by lot.
uint64_t keyedHash(uint64_t number);

}  // namespace tessel

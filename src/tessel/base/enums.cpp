/*
 * Compares texts with only A to Z lowered, so "Clamp" equals "clamp" and other bytes must match
 * exactly.
 */
#include "tessel/base/enums.h"

#include <algorithm>

namespace tessel {
namespace {

char lower(char letter) {
    return letter >= 'A' && letter <= 'Z' ? letter + ('a' - 'A') : letter;
}

}  // namespace

bool equalIgnoringCase(std::string_view one, std::string_view other) {
    return std::ranges::equal(one, other, {}, lower, lower);
}

}  // namespace tessel

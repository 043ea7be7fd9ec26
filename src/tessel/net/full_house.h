// Who has to leave when more have come than there is room for. Whoever has the most places gives one back, so
// a crowd is in its own way and not in that of others. Those who haven't said yet who they are may have a
// quarter of all places together: whoever comes finds the time to say it, however many are there.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

namespace tessel {

struct Occupant {
    std::string name;  // empty until he has said it
    int64_t claim;     // of equals, the one with the smallest goes
};

// Their numbers in the list, until no more than that many are left.
std::vector<size_t> whoHasToLeave(const std::vector<Occupant>& all, size_t most);

}  // namespace tessel

// Whether an address lies out in the world, and not on this machine or in the network around it: where a
// stranger names an address, the program must not open doors for him to which only it has the key.
#pragma once

#include <string>

namespace tessel {

// An IP address as a text, of either version. False for anything else.
bool isPublicAddress(const std::string& address);

}  // namespace tessel

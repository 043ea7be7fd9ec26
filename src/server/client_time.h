// The estate server has no clock of its own. Tests and steps move the client's clock, and without a window it
// runs faster than real time; so each request to the server tells the time at which the client sent it, and
// that is the time for the server too. Only where people play, the system's clock has a say: see
// ServerOptions::ownClock.
#pragma once

#include <cstdint>
#include <string>

namespace tessel {
struct HttpRequest;
class Trackable;
}  // namespace tessel

namespace wrenholt {

// Adds the time to every web request whose address begins like this, while the owner lives.
void tellTime(const tessel::Trackable& owner, const std::string& address);

bool tellsTime(const tessel::HttpRequest& request);
// In milliseconds since 1970. The system's time for a request that doesn't tell it.
int64_t timeOf(const tessel::HttpRequest& request);

}  // namespace wrenholt

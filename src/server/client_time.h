// What a request tells of the time. Tests and steps move the client's clock, and without a window it runs
// faster than real time; so each request to the server tells the time at which the client sent it, and there
// that is the time for the server too. Where people play, the clock of the server's machine has a say: see
// ServerTime.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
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

// What the server's machine shows, in milliseconds: its clock, which may be set at any moment, and how long
// it has been running.
struct MachineTime {
    int64_t utc = 0;
    int64_t sinceStart = 0;
    std::string start = {};  // another one each time that it is started

    static MachineTime now();
};

// For plays and tests: every web request tells the server what its machine is to show, while the owner lives.
// A server where people play doesn't believe it.
void tellMachineTime(const tessel::Trackable& owner, std::function<MachineTime()> show);
std::optional<MachineTime> toldMachineTime(const tessel::HttpRequest& request);

}  // namespace wrenholt

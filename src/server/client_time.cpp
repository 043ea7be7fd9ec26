/*
 * Sends clocks along in request headers and reads them on the server. The senders hook into the
 * start of web requests, so the time is taken anew for each request and not when the hook is
 * added. The readers fall back to the system's time or to nothing when a header holds no number.
 */
#include "server/client_time.h"

#include "tessel/base/clock.h"
#include "tessel/data/coding.h"
#include "tessel/data/numbers.h"
#include "tessel/net/http_listener.h"
#include "tessel/net/web_request.h"
#include "tessel/storage/files.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr const char* headerName = "Client-Time";
constexpr const char* machineHeader = "Machine-Time";

}  // namespace

void tellTime(const Trackable& owner, const std::string& address) {
    // The address is copied into the hook, which outlives this call.
    Web::instance().starts.add(&owner, [address](WebCall& call) {
        if (call.address.starts_with(address))
            call.headers.emplace_back(headerName, numberText(Clock::instance().utc()));
    });
}

bool tellsTime(const HttpRequest& request) {
    return readNumber<int64_t>(request.header(headerName)).has_value();
}

int64_t timeOf(const HttpRequest& request) {
    const std::optional<int64_t> time = readNumber<int64_t>(request.header(headerName));
    return time ? *time : systemUtc();
}

MachineTime MachineTime::now() {
    // Read once per process. Linux gives another boot_id at each boot; without that file, one
    // made-up id serves until the process ends.
    static const std::string start = readFile("/proc/sys/kernel/random/boot_id").value_or(makeGuid());
    return {systemUtc(), std::llround(secondsSinceBoot() * 1000), start};
}

void tellMachineTime(const Trackable& owner, std::function<MachineTime()> show) {
    Web::instance().starts.add(&owner, [show = std::move(show)](WebCall& call) {
        const MachineTime time = show();
        call.headers.emplace_back(machineHeader, fmt::format("{} {}", time.utc, time.sinceStart));
    });
}

std::optional<MachineTime> toldMachineTime(const HttpRequest& request) {
    const std::string told = request.header(machineHeader);
    const size_t space = told.find(' ');
    if (space == told.npos) return {};
    const auto utc = readNumber<int64_t>(told.substr(0, space));
    const auto sinceStart = readNumber<int64_t>(told.substr(space + 1));
    // Both halves must be numbers, as in "1700000000000 5000". The start is the header's name, the
    // same for every told time, so such times all seem to come from one run of the machine.
    return utc && sinceStart ? std::optional(MachineTime{*utc, *sinceStart, machineHeader}) : std::nullopt;
}

}  // namespace wrenholt

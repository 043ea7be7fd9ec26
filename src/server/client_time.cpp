#include "server/client_time.h"

#include "tessel/base/clock.h"
#include "tessel/data/numbers.h"
#include "tessel/net/http_listener.h"
#include "tessel/net/web_request.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr const char* headerName = "Client-Time";

}  // namespace

void tellTime(const Trackable& owner, const std::string& address) {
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

}  // namespace wrenholt

/*
 * Puts a header on requests as they start and looks for it on the server, where any text in it
 * counts, not just "yes".
 */
#include "server/as_it_stands.h"

#include "tessel/net/http_listener.h"
#include "tessel/net/web_request.h"

namespace wrenholt {

using namespace tessel;

static constexpr const char* asItStandsHeader = "As-It-Stands";

void askAsItStands(const Trackable& owner) {
    Web::instance().starts.add(&owner,
                               [](WebCall& call) { call.headers.emplace_back(asItStandsHeader, "yes"); });
}

bool asksAsItStands(const HttpRequest& request) {
    return !request.header(asItStandsHeader).empty();
}

}  // namespace wrenholt

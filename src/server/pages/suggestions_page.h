// The file from which a client draws the players that it suggests as neighbours: those who were here last,
// the residents among them, and nobody who has asked not to be suggested.
#pragma once

#include <string>

namespace tessel {
struct HttpRequest;
}

namespace wrenholt {

class Players;

std::string suggestionsPage(Players& players, const tessel::HttpRequest& request);

}  // namespace wrenholt

// Where the phones' stores have their purchases confirmed, with the key of the player's session. A receipt is
// noted here, once, and becomes a purchase in the player's next turn that asks for his balance or starts a
// game: see payments_share.cpp.
//
// The only receipts that it knows are those of the stand-in stores, which nobody has signed.
#pragma once

#include <functional>
#include <map>
#include <string>

namespace tessel {
struct HttpRequest;
}

namespace wrenholt {

class Players;

// By their paths.
std::map<std::string, std::function<std::string(Players&, const tessel::HttpRequest&)>> storePages();

}  // namespace wrenholt

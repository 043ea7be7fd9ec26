// The server's part with the web portals. The stand-in page tells it what was paid, as a portal's own server
// would, and all else is checked against that: the client's word alone pays for nothing. It comes with the
// key of the player's session, and only for what he has ordered.
#pragma once

#include <string>

#include "server/shared_elements.h"

namespace tessel {
struct HttpRequest;
}

namespace wrenholt {

class GameAction;
class Players;

struct PortalPages {
    static std::string paid(Players& players, const tessel::HttpRequest& request);
    static std::string confirmYg(Players& players, const tessel::HttpRequest& request);
    static std::string confirmFd(Players& players, const tessel::HttpRequest& request);
    // Answers in the place of the portal DR.
    static std::string proxyDr(Players& players, const tessel::HttpRequest& request);

    // ---- In a player's turn ----
    static bool isPaid(const std::string& orderID);
    // Of the purchases that a portal still keeps, those that were paid may be consumed.
    static void checkPending(const GameAction& action);
    static SharedElement verificationElement();
};

}  // namespace wrenholt

// Who may play which farm. A login is a method, an id and its secret; several may lead to one farm, and that
// of a stranger makes a new one. Who logs in gets a key, which every later request of this player has to
// carry until the next login.
//
// Neither ids nor secrets nor keys are kept, only their digests.
#pragma once

#include <string>
#include <string_view>

#include "tessel/data/json.h"

namespace tessel {
struct HttpRequest;
}

namespace wrenholt {

class Players;

class LoginPages {
public:
    explicit LoginPages(Players& players) : players_(players) {}

    std::string login(const tessel::HttpRequest& request);
    // There are no administrators here.
    std::string adminLogin() const;
    // The farm that a login leads to, without logging in.
    std::string check(const tessel::HttpRequest& request) const;
    // Lets another login lead to the farm too, whatever farm it led to before.
    std::string bind(const tessel::HttpRequest& request);
    // Tells where to send the player messages. This server sends none.
    std::string updateCredentials(const tessel::HttpRequest& request) const;

    bool isLoggedIn(std::string_view farmID, std::string_view authKey) const;

private:
    // Missing if the login leads nowhere.
    tessel::Json playerOf(std::string_view loginName) const;

    Players& players_;
};

}  // namespace wrenholt

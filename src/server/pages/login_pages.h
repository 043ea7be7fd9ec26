// Who may play which farm. A login is a method, an id and its secret; several may lead to one farm, and that
// of a stranger makes a new one. Who logs in begins a Session.
//
// Neither ids nor secrets are kept, only their digests.
#pragma once

#include <string>

namespace tessel {
struct HttpRequest;
}

namespace wrenholt {

class Players;

struct LoginPages {
    static std::string login(Players& players, const tessel::HttpRequest& request);
    // There are no administrators here.
    static std::string adminLogin(Players& players, const tessel::HttpRequest& request);
    // The farm that a login leads to, without logging in.
    static std::string check(Players& players, const tessel::HttpRequest& request);
    // Lets another login lead to the farm too, whatever farm it led to before.
    static std::string bind(Players& players, const tessel::HttpRequest& request);
    // Tells where to send the player messages. This server sends none.
    static std::string updateCredentials(Players& players, const tessel::HttpRequest& request);

    // In place of an answer: the client shows the player this text.
    static std::string notice(const std::string& text);
};

}  // namespace wrenholt

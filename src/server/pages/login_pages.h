// Who may play which farm. A login is a method, an id and its secret; several may lead to one farm, and that
// of a stranger makes a new one. Who logs in begins a Session.
//
// Clients prove who they are with a LoginProof. A plain secret still counts; neither ids nor secrets are
// kept, only their digests.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace tessel {
struct HttpRequest;
}

namespace wrenholt {

class Players;

class LoginPages {
public:
    // Whether a client that calls its server so means this one.
    using IsHere = std::function<bool(std::string_view host)>;

    explicit LoginPages(IsHere isHere) : isHere_(std::move(isHere)) {}

    std::string login(Players& players, const tessel::HttpRequest& request);
    // There are no administrators here.
    static std::string adminLogin(Players& players, const tessel::HttpRequest& request);
    // The farm that a login leads to, without logging in.
    std::string check(Players& players, const tessel::HttpRequest& request) const;
    // Lets another login lead to the farm too, whatever farm it led to before.
    std::string bind(Players& players, const tessel::HttpRequest& request) const;
    // Tells where to send the player messages. This server sends none.
    std::string updateCredentials(Players& players, const tessel::HttpRequest& request) const;

    // In place of an answer: the client shows the player this text.
    static std::string notice(const std::string& text);

private:
    IsHere isHere_;
};

}  // namespace wrenholt

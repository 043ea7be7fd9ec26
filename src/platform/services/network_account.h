// The player's account with a phone's network. This is its stand-in: he is signed out until the game asks,
// and from then on signed in, as somebody who belongs to this device. Its settings may give him a "profile"
// and "friends", each like {"id": "7", "first_name": "Ada", "last_name": "Finch"}.
#pragma once

#include <optional>
#include <vector>

#include "platform/services/service_stand_in.h"

namespace wrenholt {

class NetworkAccount : public ServiceStandIn {
public:
    struct LoginResult {
        bool cancelled = false;
        std::string error = {};
    };
    struct User {
        std::string id, userName;
    };

    explicit NetworkAccount(std::string network) : ServiceStandIn(std::move(network)) {}

    bool activate() const { return call("activate") == Outcome::works; }
    void logIn(const std::vector<std::string>& permissions, std::function<void(const LoginResult&)> onResult);
    void logOut() const { keep(tessel::Json::object()); }
    bool isLoggedIn() const { return kept().has("isLoggedIn"); }

    // Empty while he is signed out. The token is a secret.
    std::string userId() const;
    std::string token() const;
    User localUser() const;

    // Nothing if it has failed.
    void loadFriends(std::function<void(const std::optional<std::vector<User>>&)> onFriends) const;
    // "/me?fields=..." and "/me/friends?fields=...", answered in JSON.
    void graphGet(const std::string& query,
                  std::function<void(const std::string& error, const std::string& rawResult)> onResult) const;

private:
    tessel::Json profile() const;
};

}  // namespace wrenholt

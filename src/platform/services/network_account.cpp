/*
 * Plays a player's account from the settings and one stored mark. Being signed in is a key in the
 * kept state, so it outlasts the run until logOut empties that state. The token is worked out from
 * the network and the device and the user id from the token, so neither is stored and both come
 * back the same after a new login. Logins, friends and queries are answered in a later frame, as
 * their plan says.
 */
#include "platform/services/network_account.h"

#include "tessel/data/digests.h"
#include "tessel/platform/device.h"

namespace wrenholt {

using tessel::Json;

namespace {

// Shared by the player and his friends, so that names are joined alike: "Ada" and "Finch" give
// "Ada Finch".
NetworkAccount::User userOfProfile(const Json& profile) {
    return {profile["id"].asText(), profile["first_name"].asText() + " " + profile["last_name"].asText()};
}

}  // namespace

void NetworkAccount::logIn(const std::vector<std::string>& permissions,
                           std::function<void(const LoginResult&)> onResult) {
    answer("login", Json::array(permissions), [=, this](Outcome outcome) {
        // Kept before the game is told, so userId and token are already filled inside onResult.
        // The permissions are only noted with the call and change nothing.
        if (outcome == Outcome::works) keep(Json::object({{"isLoggedIn", true}}));
        onResult({outcome == Outcome::cancel, outcome == Outcome::fail ? "No connection" : ""});
    });
}

std::string NetworkAccount::token() const {
    return isLoggedIn() ? tessel::sha256(name() + " " + tessel::Device::instance().id()) : "";
}

std::string NetworkAccount::userId() const {
    // Hashed once more, so that the id is not a piece of the token.
    return isLoggedIn() ? tessel::sha256(token()).substr(0, 16) : "";
}

Json NetworkAccount::profile() const {
    Json profile = setting("profile").orElse(Json::object({{"first_name", "Robin"}, {"last_name", "Wren"}}));
    // Replaces an id from the settings, so the profile always agrees with userId. It is empty
    // while he is signed out.
    profile.set("id", userId());
    return profile;
}

NetworkAccount::User NetworkAccount::localUser() const {
    return userOfProfile(profile());
}

void NetworkAccount::loadFriends(
    std::function<void(const std::optional<std::vector<User>>&)> onFriends) const {
    answer("loadFriends", {}, [=, this](Outcome outcome) {
        // No list means a failure, while an empty list means that he has no friends.
        if (outcome != Outcome::works) return onFriends(std::nullopt);
        std::vector<User> users;
        for (const Json& person : setting("friends"))
            users.push_back(userOfProfile(person));
        onFriends(users);
    });
}

void NetworkAccount::graphGet(const std::string& query,
                              std::function<void(const std::string&, const std::string&)> onResult) const {
    answer("graph", query, [=, this](Outcome outcome) {
        // Garbage comes without an error but isn't JSON, so a caller can't rely on the error alone
        // before parsing.
        if (outcome == Outcome::garbage) return onResult("", "<html>");
        if (outcome != Outcome::works) return onResult("No connection", "");
        const Json friends = Json::object({{"data", setting("friends").orElse(Json::array())}});
        // Only the start of the query counts: the fields asked for are ignored, and whatever isn't
        // about friends gets the profile.
        onResult("", (query.starts_with("/me/friends") ? friends : profile()).write());
    });
}

}  // namespace wrenholt

/*
 * Answers the pages on which a client logs in, looks at its farm or binds another login to it. A
 * form becomes a Login, playerOf finds the farm that has its name, and opens() compares the
 * secret. login() then gives out a new auth key and keeps its digest with the player, against
 * which isLoggedIn() checks later requests. Changes to a player last only once they are put back
 * into players_.
 */
#include "server/login_pages.h"

#include "core/data/url_variables.h"
#include "server/client_time.h"
#include "server/players.h"
#include "tessel/data/coding.h"
#include "tessel/data/digests.h"
#include "tessel/net/http_listener.h"

namespace wrenholt {

using namespace tessel;

namespace {

// As it stands in a player's "logins".
struct Login {
    // Both are filled or both are empty, which is what isComplete() relies on.
    std::string name, secret;

    // Bind has two of them, whose fields have the names of the others behind "old_" and "new_".
    explicit Login(const URLVariables& form, const std::string& prefix = "") {
        // With the prefix "old_" it reads "old_uid", "old_secret" and "old_method". A method
        // "mail" gives a name of "mail:" and the digest of the id, so equal ids of two methods are
        // two logins.
        const std::string& id = form[prefix + "uid"];
        const std::string& text = form[prefix + "secret"];
        if (id.empty() || text.empty()) return;
        name = form[prefix + "method"] + ":" + sha256(id);
        secret = sha256(text);
    }
    bool isComplete() const { return !name.empty(); }
    bool opens(const Json& player) const { return isComplete() && player["logins"][name].asText() == secret; }
};

std::string refusal(std::string_view reason) {
    return Json::object({{"error", reason}}).write();
}

const std::string done = R"({"result":"ok"})";

}  // namespace

// Goes through all players until one has the login. Without one the result is empty, so callers
// must ask exists().
Json LoginPages::playerOf(std::string_view loginName) const {
    for (const auto& [farmID, player] : players_.all())
        if (player["logins"].has(loginName)) return player;
    return {};
}

std::string LoginPages::login(const HttpRequest& request) {
    const Login login(URLVariables::fromQuery(request.body));
    if (!login.isComplete()) return refusal("An id or a secret is missing");
    Json player = playerOf(login.name);
    const bool isNew = !player.exists();
    // A new farm is stored with this very login, so it passes the check below like an old one. Its
    // "created_at" is in seconds: 5500 milliseconds give 5.
    if (isNew)
        player = players_.add(Json::object({{"created_at", timeOf(request) / 1000},
                                            {"logins", Json::object({{login.name, login.secret}})}}));
    if (!login.opens(player)) return refusal("The secret is wrong");

    const std::string authKey = makeGuid();
    // Only the digest is stored, and the key itself goes out in this answer. Each login overwrites
    // it, so the key of an earlier one no longer fits.
    player.set("auth_key", sha256(authKey));
    players_.put(player);
    return Json::object({{"farm_id", player["farm_id"]},
                         {"auth_key", authKey},
                         {"is_new_registration", isNew},
                         {"user_lang", player["user_lang"].orElse(nullptr)}})
        .write();
}

std::string LoginPages::adminLogin() const {
    return refusal("There are no administrators here");
}

std::string LoginPages::check(const HttpRequest& request) const {
    const Login login(URLVariables::fromQuery(request.body));
    const Json player = playerOf(login.name);
    // An unknown login is no error here: the list of its farms is just empty. Nothing is created,
    // and the auth key stays as it is.
    if (!player.exists()) return "[]";
    if (!login.opens(player)) return refusal("The secret is wrong");
    const Json user = player["user"];
    return Json::array({Json::object({{"farm_id", player["farm_id"]},
                                      {"level", user["level"].orElse(1)},
                                      {"exp", user["exp"].orElse(0)},
                                      {"gold", user["gold"].orElse(0)},
                                      {"coins", user["game_coins"].orElse(0)},
                                      {"last_updated_at", player["last_updated_at"].orElse(0)}})})
        .write();
}

std::string LoginPages::bind(const HttpRequest& request) {
    const URLVariables form = URLVariables::fromQuery(request.body);
    const Login oldLogin(form, "old_"), newLogin(form, "new_");
    Json player = players_.get(form["farm_id"]);
    if (!oldLogin.opens(player)) return refusal("This login does not lead to the farm");
    if (!newLogin.isComplete()) return refusal("An id or a secret is missing");

    Json before = playerOf(newLogin.name);
    if (before.exists() && !newLogin.opens(before)) return refusal("The secret is wrong");
    // The farm gets the login before the other one loses it. Between the two steps it leads to
    // both, and never to none.
    player.child("logins").set(newLogin.name, newLogin.secret);
    players_.put(player);
    // If the login was already on this farm, removing it would undo what has just been set.
    if (before.exists() && before["farm_id"] != player["farm_id"]) {
        before.child("logins").remove(newLogin.name);
        players_.put(before);
    }
    return done;
}

std::string LoginPages::updateCredentials(const HttpRequest& request) const {
    const Login login(URLVariables::fromQuery(request.body));
    return login.opens(playerOf(login.name)) ? done : refusal("The secret is wrong");
}

bool LoginPages::isLoggedIn(std::string_view farmID, std::string_view authKey) const {
    const Json digest = players_.get(farmID)["auth_key"];
    // A farm without a stored digest has no key that fits.
    return digest.exists() && digest.asText() == sha256(authKey);
}

}  // namespace wrenholt

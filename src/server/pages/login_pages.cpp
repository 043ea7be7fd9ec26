#include "server/pages/login_pages.h"

#include "core/data/url_variables.h"
#include "core/data/xml_document.h"
#include "platform/login/login_proof.h"
#include "platform/wrappers/payment_platform.h"
#include "server/client_time.h"
#include "server/limits.h"
#include "server/newcomers.h"
#include "server/players.h"
#include "server/session.h"
#include "tessel/data/digests.h"
#include "tessel/net/http_listener.h"

namespace wrenholt {

using namespace tessel;

namespace {

// The network shows it to the player's friends.
bool isPublicId(std::string_view method, std::string_view id, std::string_view secret) {
    return method == enumText(AuthMethod::gpg_id) && id == secret;
}

struct Login {
    std::string name, secret;
    std::string farmID;  // to which its name leads, if to any
    bool isRight = false;

    // Bind has two of them, whose fields have the names of the others behind "old_" and "new_".
    Login(Players& players, const HttpRequest& request, const LoginPages::IsHere& isHere,
          const std::string& prefix = "") {
        const URLVariables form = URLVariables::fromQuery(request.body);
        const std::string& method = form[prefix + "method"];
        const std::string& id = form[prefix + "uid"];
        const std::string& text = form[prefix + "secret"];
        if (id.empty() || text.empty() || isPublicId(method, id, text)) return;
        if (!enumFromText<AuthMethod>(method)) return;
        const std::optional<LoginProof> proof = LoginProof::read(id, text);
        if (proof && !proof->isRight(isHere)) return;
        name = proof ? "key:" + id : method + ":" + sha256(id);
        secret = proof ? "" : sha256(text);
        if (proof) takeFormer(players, method, *proof);
        for (const Json& known : players.run("SELECT * FROM logins WHERE name = ?", {name})) {
            farmID = known["farm_id"].asText();
            isRight = known["secret"].asText() == secret;
        }
    }

    bool isComplete() const { return !name.empty(); }
    bool isKnown() const { return !farmID.empty(); }
    void leadTo(Players& players, std::string farm) {
        farmID = std::move(farm);
        isRight = true;
        players.run("REPLACE INTO logins (name, secret, farm_id) VALUES (?, ?, ?)", {name, secret, farmID});
    }

private:
    // The login of an older client. Its secret has been told to other servers, so it leads nowhere from now
    // on.
    void takeFormer(Players& players, const std::string& method, const LoginProof& proof) const {
        if (proof.formerIdStart().empty()) return;
        const std::string start = method + ":" + proof.formerIdStart();
        for (const Json& former : players.run(
                 R"(SELECT * FROM logins WHERE name > ?1 AND name < ?1 || 'g'
                    AND NOT EXISTS (SELECT 1 FROM logins WHERE name = ?2))",
                 {start, name}))
            if (proof.knowsFormerSecret(former["secret"].asText()))
                players.run("UPDATE logins SET name = ?, secret = '' WHERE name = ?", {name, former["name"]});
    }
};

std::string refusal(std::string_view reason) {
    return Json::object({{"error", reason}}).write();
}

const std::string done = R"({"result":"ok"})";

// Nobody can prove it, so nothing but the prices that he reads may depend on it.
void keepPaymentPlatform(Players& players, const std::string& farmID, const std::string& told) {
    const PaymentPlatform platform = enumFromText<PaymentPlatform>(told).value_or(PaymentPlatform::_AN_);
    players.run("REPLACE INTO payment_platforms VALUES (?, ?)", {farmID, enumText(platform)});
}

// More than anybody has devices and networks.
bool hasManyLogins(Players& players, std::string_view farmID) {
    return players.run("SELECT 1 FROM logins WHERE farm_id = ?", {farmID}).size() >= limits::loginsOfAFarm;
}

}  // namespace

std::string LoginPages::login(Players& players, const HttpRequest& request) {
    Login login(players, request, isHere_);
    if (!login.isComplete()) return refusal("An id or a secret is missing, or was meant for another server");
    const bool isNew = !login.isKnown();
    if (isNew) {
        login.leadTo(players, players.add(timeOf(request) / 1000).farmID);
        Newcomers::add(players, login.farmID);
    }
    if (!login.isRight) return refusal("The secret is wrong");
    keepPaymentPlatform(players, login.farmID, URLVariables::fromQuery(request.body)["payment_platform"]);
    players.get(login.farmID);  // damage shows before the game begins to load
    const std::string authKey = Session::begin(players, login.farmID);
    players.knownKey = {authKey, login.farmID};
    return Json::object({{"farm_id", login.farmID}, {"auth_key", authKey}, {"is_new_registration", isNew}})
        .write();
}

std::string LoginPages::adminLogin(Players&, const HttpRequest&) {
    return refusal("There are no administrators here");
}

std::string LoginPages::check(Players& players, const HttpRequest& request) const {
    const Login login(players, request, isHere_);
    if (!login.isKnown()) return "[]";
    if (!login.isRight) return refusal("The secret is wrong");
    const Player player = players.get(login.farmID).value();
    const XmlElement user = XmlDocument::fromText(player.state).findElement("game_data");
    return Json::array({Json::object({{"farm_id", player.farmID},
                                      {"level", user.get("level", 1)},
                                      {"exp", user.get<int64_t>("exp")},
                                      {"gold", user.get<int64_t>("gold")},
                                      {"coins", user.get<int64_t>("game_coins")},
                                      {"last_updated_at", player.savedAt}})})
        .write();
}

std::string LoginPages::bind(Players& players, const HttpRequest& request) const {
    const Login oldLogin(players, request, isHere_, "old_");
    Login newLogin(players, request, isHere_, "new_");
    if (!oldLogin.isRight || oldLogin.farmID != URLVariables::fromQuery(request.body)["farm_id"])
        return refusal("This login does not lead to the farm");
    if (!newLogin.isComplete())
        return refusal("An id or a secret is missing, or was meant for another server");
    if (newLogin.isKnown() && !newLogin.isRight) return refusal("The secret is wrong");
    if (!newLogin.isKnown() && hasManyLogins(players, oldLogin.farmID))
        return refusal("Too many logins lead to the farm");
    newLogin.leadTo(players, oldLogin.farmID);
    return done;
}

std::string LoginPages::updateCredentials(Players& players, const HttpRequest& request) const {
    return Login(players, request, isHere_).isRight ? done : refusal("The secret is wrong");
}

std::string LoginPages::notice(const std::string& text) {
    return Json::object({{"error", text}, {"is_for_player", true}}).write();
}

}  // namespace wrenholt

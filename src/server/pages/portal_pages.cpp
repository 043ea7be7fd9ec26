#include "server/pages/portal_pages.h"

#include "core/commands/command.h"
#include "core/commands/game_action.h"
#include "core/data/string_helper.h"
#include "core/data/url_variables.h"
#include "platform/portals/stand_in/stand_in_people.h"
#include "server/limits.h"
#include "server/session.h"
#include "server/turn.h"
#include "tessel/data/digests.h"
#include "tessel/net/http_listener.h"

namespace wrenholt {

using namespace tessel;

namespace {

std::string portalStatus(bool isRight) {
    return Json::object({{"result", Json::object({{"status", isRight ? "OK" : "REFUSED"}})}}).write();
}

bool hasPortalReceipt(Players& players, const URLVariables& form, std::string_view field) {
    return !players
                .run("SELECT 1 FROM portal_payments WHERE farm_id = ? AND order_id = ? AND receipt = ?",
                     {form["user_id"], form["payment_id"], sha256(form[field])})
                .empty();
}

void letConsume(Players& players, const std::string& farmID, const std::string& orderID, const char* list) {
    players.run("UPDATE portal_payments SET consume_list = ? WHERE farm_id = ? AND order_id = ?",
                {list, farmID, orderID});
}

// If the answer is lost, the purchases come again at the next start.
void writeConsumable(XmlElement& element) {
    Turn& turn = Turn::current();
    Json lists = Json::object();
    for (const Json& payment : turn.players.run(
             "SELECT * FROM portal_payments WHERE farm_id = ? AND consume_list != ''", {turn.farmID()})) {
        lists.child(payment["consume_list"].asText()).add(payment["order_id"]);
        letConsume(turn.players, turn.farmID(), payment["order_id"].asText(), "");
    }
    element.setAttribute("value", lists.write());
}

Json drUsers(const std::string& ids) {
    Json users = Json::array();
    for (const std::string& id : StringHelper::splitList(ids)) {
        const auto [first, last] = StandInPerson::withId(id);
        users.add(Json::object({{"uid", Json(id).asLong()}, {"name", first}, {"surname", last}}));
    }
    return users;
}

}  // namespace

std::string PortalPages::paid(Players& players, const HttpRequest& request) {
    const URLVariables form = URLVariables::fromQuery(request.body);
    if (!Session::isKeyOf(players, form["user_id"], form["auth_key"])) return portalStatus(false);
    const bool isOrdered = !players
                                .run("SELECT 1 FROM store_orders WHERE farm_id = ? AND id = ?",
                                     {form["user_id"], form["payment_id"]})
                                .empty();
    if (isOrdered) {
        players.run("INSERT OR IGNORE INTO portal_payments (farm_id, order_id, receipt) VALUES (?, ?, ?)",
                    {form["user_id"], form["payment_id"], sha256(form["receipt"])});
        players.keepLast("portal_payments", form["user_id"], limits::paymentsKept);
    }
    return portalStatus(isOrdered);
}

std::string PortalPages::confirmYg(Players& players, const HttpRequest& request) {
    return portalStatus(hasPortalReceipt(players, URLVariables::fromQuery(request.body), "purchase_sing"));
}

std::string PortalPages::confirmFd(Players& players, const HttpRequest& request) {
    const URLVariables form = URLVariables::fromQuery(request.body);
    if (!hasPortalReceipt(players, form, "signed_request")) return portalStatus(false);
    letConsume(players, form["user_id"], form["payment_id"], "fd_consume_purchases");
    return portalStatus(true);
}

// Nobody gets a lower price by asking for it.
std::string PortalPages::proxyDr(Players&, const HttpRequest& request) {
    const URLVariables form = URLVariables::fromQuery(request.body);
    const std::string& method = form["method"];
    const std::string playing = std::to_string(StandInPerson::PLAYING_FRIEND);
    Json answer = Json::object();
    if (method == "userdata") answer.set("users", drUsers(form["ids"]));
    if (method == "app_friends") answer = Json::object({{"total", 1}, {"userids", drUsers(playing)}});
    if (method == "app_all_friends")
        answer = Json::object(
            {{"total", 2}, {"users", drUsers(fmt::format("{},{}", playing, StandInPerson::OTHER_FRIEND))}});
    if (method == "transactions/create")
        answer.set("transaction",
                   Json::object({{"id", "1"}, {"link", "https://portal.example/stand-in-pay"}}));
    return answer.write();
}

bool PortalPages::isPaid(const std::string& orderID) {
    Turn& turn = Turn::current();
    return !turn.players
                .run("SELECT 1 FROM portal_payments WHERE farm_id = ? AND order_id = ?",
                     {turn.farmID(), orderID})
                .empty();
}

void PortalPages::checkPending(const GameAction& action) {
    const bool isYg = action.urlVars["check_yg_payments"] == "true";
    if (!isYg && action.urlVars["check_fd_payments"] != "true") return;
    Turn& turn = Turn::current();
    for (const Json& purchase : Json::parse(action.urlVars["purchases_data"]))
        letConsume(turn.players, turn.farmID(), purchase["developerPayload"].asText(),
                   isYg ? "yg_consume_purchases" : "fd_consume_purchases");
}

SharedElement PortalPages::verificationElement() {
    return {"payments_verification_data", writeConsumable, {Command::REFRESH_GAME_BALANCE}};
}

}  // namespace wrenholt

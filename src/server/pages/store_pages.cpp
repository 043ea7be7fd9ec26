#include "server/pages/store_pages.h"

#include "core/data/url_variables.h"
#include "platform/stores/huawei_agent.h"
#include "platform/wrappers/payment_platform.h"
#include "server/limits.h"
#include "server/players.h"
#include "server/session.h"
#include "tessel/data/coding.h"
#include "tessel/data/digests.h"
#include "tessel/net/http_listener.h"

namespace wrenholt {

using namespace tessel;

namespace {

constexpr size_t longestToken = 200;

std::string storeResult(Json result) {
    return Json::object({{"result", std::move(result)}}).write();
}

// A store hands a receipt over again until it is taken, so none is lost.
bool hasManyUnused(Players& players, std::string_view farmID) {
    return players.run("SELECT 1 FROM receipts WHERE farm_id = ? AND NOT is_used", {farmID}).size() >=
           limits::receiptsUnused;
}

std::string signedPurchaseToken(const std::string& payload) {
    return Json::parse(Json::parse(payload)["json"].asText())["purchaseToken"].asText();
}

std::string amazonReceiptId(const std::string& payload) {
    return Json::parse(payload)["receiptId"].asText();
}

// The fields of the form that name the farm and hold the receipt, and how its token is got out of that.
auto confirmationPage(PaymentPlatform store, const char* farmField, const char* receiptField,
                      std::string (*tokenOf)(const std::string&) = nullptr) {
    return [=](Players& players, const HttpRequest& request) {
        const URLVariables form = URLVariables::fromQuery(request.body);
        const std::string token = tokenOf ? tokenOf(form[receiptField]) : form[receiptField];
        const std::string product = StandInStore::productOfToken(token);
        const std::string& farmID = form[farmField];
        const bool isPlayer = Session::isKeyOf(players, farmID, form["auth_key"]);
        if (isPlayer && !product.empty() && token.size() <= longestToken && !hasManyUnused(players, farmID))
            players.run("INSERT OR IGNORE INTO receipts (token, farm_id, store, product) VALUES (?, ?, ?, ?)",
                        {token, farmID, enumText(store), product});
        const bool isHis =
            isPlayer &&
            !players.run("SELECT 1 FROM receipts WHERE token = ? AND farm_id = ?", {token, farmID}).empty();
        return storeResult(Json::object({{"status", isHis ? "OK" : "FAIL"}}));
    };
}

// The stand-in store checks no sign, so no key is needed for it.
std::string signPage(Players&, const HttpRequest& request) {
    return storeResult(sha256(URLVariables::fromQuery(request.body)["content_for_sign"]));
}

std::string temporaryCredentialPage(Players&, const HttpRequest&) {
    return storeResult(Json::object({{"status", "OK"}, {"oauth_token", makeGuid()}}));
}

}  // namespace

std::map<std::string, std::function<std::string(Players&, const HttpRequest&)>> storePages() {
    using enum PaymentPlatform;
    constexpr const char *user = "user_id", *farm = "farm_id", *payload = "purchase_payload";
    return {
        {"/api/android/confirm_purchase", confirmationPage(_AN_, user, payload, signedPurchaseToken)},
        {"/api/galaxystore/confirm_purchase", confirmationPage(_GS_, user, payload, signedPurchaseToken)},
        {"/api/amazon/confirm_purchase", confirmationPage(_AZ_, user, payload, amazonReceiptId)},
        {"/api/iphone/confirm_purchase", confirmationPage(_IP_, user, payload)},
        {"/api/cafebazaar/confirm_purchase", confirmationPage(_CB_, farm, "purchase_token")},
        {"/api/mobage/get_temp_cridentials", temporaryCredentialPage},
        {"/api/mobage/confirm_purchase", confirmationPage(_MB_, farm, "transaction_id")},
        {"/api/huawei/perform_sign", signPage},
        {fmt::format("/{}", HuaweiAgent::NOTICE_URL), confirmationPage(_HW_, farm, "purchase_token")},
    };
}

}  // namespace wrenholt

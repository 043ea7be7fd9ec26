/*
 * Turns the game's reports into calls on the clients of three attribution services, whose keys and
 * options come from StaticConfig. Adjust copies its settings in init() and looks up a token there
 * for each event. AppsFlyer and Tenjin instead raise a flag once their first call has gone
 * through, and drop purchases until then. A call that a service refuses leaves send() as an
 * exception, so the lines after it don't run.
 */
#include "platform/analytics/cores/attribution_cores.h"

#include "core/config/static_config.h"
#include "core/data/log.h"
#include "platform/phones/fb_sdk_social_wrapper.h"
#include "platform/stores/purchase_service.h"
#include "tessel/data/unicode.h"

namespace wrenholt {

using tessel::Json;

namespace {

Json adjustSettings() {
    return StaticConfig::instance().ADJUST_ANALYTICS_SETTINGS["adjust_settings"];
}

Json appsFlyerSettings() {
    return StaticConfig::instance().APPSFLYER_ANALYTICS_SETTINGS["appsflyer_settings"];
}

Json tenjinSettings() {
    return StaticConfig::instance().TENJIN_ANALYTICS_SETTINGS["tenjin_settings"];
}

// A missing value, a null or a number isn't a key, and neither is an empty text.
bool isKey(const Json& value) {
    return value.isText() && !value.asText().empty();
}

}  // namespace

// ---- Adjust ----

bool GameAnalyticsAdjustCore::isSupported() const {
    // Asks the config and not settings_, which stays empty until init(), so the answer doesn't
    // depend on the order of the calls.
    return isKey(adjustSettings()["app_token"]);
}

void GameAnalyticsAdjustCore::init(Text, Text) {
    // From here on track() can find tokens; before this, each lookup comes back without one and
    // nothing is sent.
    settings_ = adjustSettings();
    client_.send("start", {settings_["app_token"], tessel::lowerCase(settings_["environment"].asText()),
                           Json::object({{"sendInBackground", false},
                                         {"eventBuffering", false},
                                         {"launchDeferredDeeplink", true}})});
}

void GameAnalyticsAdjustCore::track(const Json& token, const Json& values) const {
    if (isKey(token)) client_.send("event", {token, values});
}

void GameAnalyticsAdjustCore::newBusinessEvent(Text, int amount, Text, Text, Text) {
    track(settings_["revenue_all"],
          Json::object({{"revenue", static_cast<float>(amount) / 100000}, {"currency", "USD"}}));
}

void GameAnalyticsAdjustCore::rewardedStart(int delay) {
    // Both 0 and -1 (no video) send the event without a "Delay"; 3 sends it as the text "3".
    track(settings_["rew_start"],
          delay > 0 ? Json::object({{"Delay", std::to_string(delay)}}) : Json::object());
}

void GameAnalyticsAdjustCore::sendSocialLogin(const SocialApiWrapper& platform) {
    // The cast gives null for the wrapper of another network, so only a Facebook SDK login is
    // reported.
    if (dynamic_cast<const FBSDKSocialWrapper*>(&platform)) track(settings_["fb_login"]);
}

// ---- AppsFlyer ----

bool GameAnalyticsAppsFlyerCore::isSupported() const {
    return isKey(appsFlyerSettings()["AppsFlyerDevKey"]);
}

void GameAnalyticsAppsFlyerCore::init(Text userID, Text) {
    const Json settings = appsFlyerSettings();
    client_.send("start",
                 {settings["AppsFlyerDevKey"], settings["debug"].asBool(), settings["id"].asText(), userID});
    // Comes after send(), so a refused start leaves the flag down and no purchase is reported.
    isStarted_ = true;
}

void GameAnalyticsAppsFlyerCore::newBusinessEvent(Text, int amount, Text, Text, Text) {
    if (!isStarted_) return;
    const std::string& currency = StaticConfig::instance().ANALYTICS_CURRENCY_BANK_ACCOUNT;
    // The amount is in hundredths: 499 becomes "4.99". Dividing by 100.0 and not by 100 keeps the
    // fraction.
    const std::string revenue = fmt::format("{}", amount / 100.0);
    client_.send("event", {"af_purchase", Json::object({{"af_currency", currency.empty() ? "usd" : currency},
                                                        {"af_revenue", revenue},
                                                        {"af_quantity", "1"},
                                                        {"af_content_type", "general"}})});
    Log::i("log af_purchase " + revenue, LogTag::SYSTEM);
}

// ---- Tenjin ----

bool GameAnalyticsTenjinCore::isSupported() const {
    return isKey(tenjinSettings()["api_key"]);
}

void GameAnalyticsTenjinCore::TenjinConnect() {
    const std::string store = tenjinSettings()["platform"].asText();
    // The names must match to the letter: "googleplay" or an empty setting connects as "other".
    const bool isKnown = store == "GooglePlay" || store == "Amazon";
    client_.send("connect", {tenjinSettings()["api_key"], isKnown ? store : "other"});
    // Stays as it was if send() throws: a first refusal leaves purchases blocked, a later one on
    // resume doesn't block them.
    isConnected_ = true;
}

void GameAnalyticsTenjinCore::newBusinessEvent(const std::any& realTypePayment,
                                               const std::any& eventPurchType) {
    // Given a pointer, any_cast returns null for a wrong or empty content instead of throwing, so
    // such a purchase is dropped below.
    const auto* product = std::any_cast<IapProduct>(&realTypePayment);
    const auto* bought = std::any_cast<IapProduct>(&eventPurchType);
    if (!isConnected_ || !product || !bought) return;
    // The receipt is JSON within JSON: its "Payload" is a text that has to be parsed again to
    // reach the purchase record and its signature.
    const Json payload = Json::parse(Json::parse(product->receipt)["Payload"].asText());
    client_.send("transaction", {bought->id, bought->isoCurrencyCode, 1, bought->localizedPrice,
                                 payload["json"].asText(), payload["signature"].asText()});
}

}  // namespace wrenholt

// What the stand-in page answers. Each portal picks what it knows out of an answer, so one serves for many.
#include "core/data/http_request_helper.h"
#include "core/data/string_helper.h"
#include "core/data/url_variables.h"
#include "core/startup/shortcuts.h"
#include "economy/payments/payments_set_manager.h"
#include "platform/portals/stand_in/stand_in_page.h"
#include "platform/portals/stand_in/stand_in_people.h"
#include "platform/users/game_user.h"
#include "tessel/data/coding.h"
#include "tessel/data/digests.h"
#include "tessel/engine.h"
#include "tessel/platform/device.h"
#include "tessel/platform/folders.h"
#include "tessel/storage/files.h"

namespace wrenholt {

using tessel::Json;

namespace {

bool isOneOf(std::string_view name, std::initializer_list<std::string_view> names) {
    return std::ranges::find(names, name) != names.end();
}

std::filesystem::path purchasesFile() {
    return tessel::Folders::instance().data() / "stand_in_page.json";
}

// What only this device knows, and no file has.
std::string standInSecret(const std::string& purpose) {
    // The same purpose on the same device gives the same text on every start, so nothing made here
    // has to be stored in order to be made again.
    return "stand-in-" + tessel::sha256(purpose + " " + tessel::Device::instance().id());
}

// With the names of both portals that keep purchases.
Json signedPurchase(const std::string& orderID) {
    // The receipt follows from the order ID and the device alone. That is why the file of kept
    // purchases can hold bare order IDs: the list for get_purchases is built anew from them, with
    // the receipts that were given at the payment.
    const std::string receipt = standInSecret("receipt " + orderID);
    return Json::object({{"developerPayload", orderID},
                         {"sign", receipt},
                         {"signedRequest", receipt},
                         {"purchaseToken", receipt},
                         {"isConsumed", false},
                         {"paymentActionType", "charge"},
                         {"paymentID", orderID},
                         {"productID", "set"},
                         {"purchasePlatform", "desktop"},
                         {"purchasePrice", "0"},
                         {"purchaseTime", "0"}});
}

Json standInProducts() {
    Json products = Json::array();
    // The cost is in hundredths: 499 becomes the text "$4.99" in price and the number 4.99 in
    // priceAmount.
    for (const Json& cost : PaymentsSetManager::instance().CostSet())
        products.add(Json::object({{"productID", cost["_FD_SERVICE"]},
                                   {"price", fmt::format("${:.2f}", cost["_FD_"].asDouble() / 100)},
                                   {"priceAmount", cost["_FD_"].asDouble() / 100},
                                   {"priceCurrencyCode", "USD"}}));
    return products;
}

}  // namespace

Json StandInPage::launchParams() const {
    Json parameters = Json::object({{"viewer_id", viewerID_},
                                    {"logged_user_id", viewerID_},
                                    {"hash", "userID=" + viewerID_},
                                    {"app_id", "1"},
                                    {"api_id", "1"},
                                    {"canvas_name", "wrenholt"},
                                    {"go_home_url", "https://portal.example/wrenholt"},
                                    {"publicUrl", "//portal.example/wrenholt/group"},
                                    {"GAGameKey", ""},
                                    {"GASecretKey", ""}});
    // Each key is its own purpose, so the seven values differ from one another.
    for (const char* key :
         {"auth_key", "auth_sig", "session_key", "sessionid", "sessionkey", "user_api_key", "access_token"})
        parameters.set(key, standInSecret(key));
    // The settings come last, so they win over everything above. An entry for "viewer_id" replaces
    // just that one: "logged_user_id", "hash" and the player's own profile still go by viewerID_.
    for (const auto& [name, value] : launch_.members())
        parameters.set(name, value);
    return parameters;
}

void StandInPage::play(const Call& call) {
    // Purchases come first because pay answers only after the game server has replied. Going on
    // from here would send dataFor's general success before that.
    if (playPurchase(call)) return;
    call.answer(dataFor(call));
    // Callbacks are raised after the answer has been handed on. A trouble such as silent holds
    // back only that answer, so an advert still reports its reward and its close.
    if (playAdvert(call.name)) return;
    if (call.name == "showRequestBox") raise("onRequestSuccess");
    if (call.name == "reload_game") tessel::Engine::instance().restart();
}

// ---- People and dialogs ----

Json StandInPage::user(const std::string& id) const {
    const auto [first, last] = StandInPerson::withId(id);
    Json user = Json::object({{"name", first + " " + last}, {"hasApp", true}, {"locale", "en_US"}});
    for (const char* key : {"id", "uid", "userID", "getID"})
        user.set(key, id);
    // These keys hold the first name alone, while "name" above holds both: for id 11 they give
    // "Alder" and "Alder Finch".
    for (const char* key : {"first_name", "firstname", "displayName", "getName"})
        user.set(key, first);
    for (const char* key : {"last_name", "lastname"})
        user.set(key, last);
    return user;
}

Json StandInPage::users(const Json& ids) const {
    Json users = Json::array();
    // The ids are read as text, so a single number does as well: users(playing) passes 11 and gets
    // an array with one user.
    for (const std::string& id : StringHelper::splitList(ids.asText()))
        users.add(user(id));
    return users;
}

Json StandInPage::dataFor(const Call& call) const {
    const std::string& name = call.name;
    const Json& value = call.value;
    // They also fill the general success at the end. There userIDList is ["11"] if the call has
    // hasApp set to true and ["22"] otherwise, and "to" repeats the ids the call was addressed to,
    // or 22 if it names none.
    const int playing = StandInPerson::PLAYING_FRIEND, other = StandInPerson::OTHER_FRIEND;
    if (name == "get_launch_params") return launchParams();
    if (isOneOf(name, {"/me", "getOwner", "yg_get_user_data", "FdScript.enqueueGetPlayerData"}))
        return user(viewerID_);
    // Whatever the method is called, a list of ids under one of these keys is answered with those
    // users. The test stands before the friend lists, so such a call never gets one of them.
    for (const char* key : {"user_ids", "uids", "userIds", "userIDList"})
        if (value.has(key)) return users(value[key]);
    if (name == "friends.get") return Json::array({playing, other});
    // The same method name comes through two functions that expect different shapes: {"uids":
    // [11]} here, and the bare [11] below.
    if (name == "friends.getAppUsers" && call.function == "EnqueueFApiClientCall")
        return Json::object({{"uids", Json::array({playing})}});
    if (name == "friends.getAppUsers") return Json::array({playing});
    if (isOneOf(name, {"getAppFriends", "FdScript.getConnectedPlayers"})) return users(playing);
    if (name == "/me/friends") return Json::object({{"data", users(playing)}});
    if (name == "/me/invitable_friends") return Json::object({{"data", users(other)}});
    if (name == "invite" && call.function == "callUiDrApi") return 1;
    if (name == "FdScript.getProducts") return standInProducts();
    // Success, in the words of every portal.
    return Json::object(
        {{"returnCode", 200},
         {"result", true},
         {"post_id", 1},
         {"globalError_", false},
         {"userIDList", Json::array({std::to_string(value["hasApp"].asBool() ? playing : other)})},
         {"to", Json::array(StringHelper::splitList(value["to"].orElse(other).asText()))}});
}

bool StandInPage::playAdvert(const std::string& name) {
    static constexpr std::array<const char*, 3> adverts[] = {
        {"JXAds_showRewardedVideo", "onRewardedVideoAdRewarded", "onRewardedVideoAdClosed"},
        {"JXAds_showInterstitial", "onInterstitialVideoAdRewarded", "onInterstitialVideoAdClosed"},
        {"JXAds_showMidroll", "onMidrollVideoAdStarted", "onMidrollVideoAdClosed"},
    };
    // The first callback must precede the last, as a show is settled by its close. The loop runs
    // on after a match, and the result is decided by the name at the end.
    for (const auto& [function, first, last] : adverts) {
        if (name != function) continue;
        raise(first);
        raise(last);
    }
    // "JXAds_loadRewardedVideo" raises "onRewardedVideoAvailabilityChanged", the event that a
    // waiting queryIsReady is answered by.
    if (name.starts_with("JXAds_load"))
        raise("on" + name.substr(std::strlen("JXAds_load")) + "AvailabilityChanged",
              Json::object({{"available", true}}));
    // True for the whole family, also for calls that raise nothing, such as "JXAds_webgl_init" or
    // the questions whether an advert is ready. Those have had their answer in play.
    return name.starts_with("JXAds_");
}

// ---- Purchases ----

bool StandInPage::playPurchase(const Call& call) {
    const std::string& name = call.name;
    if (isOneOf(name, {"yg_purchase", "FdScript.purchaseProduct"})) {
        pay(call, [this, call](const Json& purchase) {
            // The order is written down before the answer goes out. If that answer is late or
            // silent, the purchase can still be found through get_purchases until it is consumed.
            // The list is read only now, when the payment is through, so orders added meanwhile
            // are kept.
            Json kept = keptPurchases();
            kept.add(purchase["developerPayload"]);
            keepPurchases(kept);
            call.answer(purchase);
        });
    } else if (isOneOf(name, {"vk_payment_call_method", "pay", "showPayment", "infobox", "requestPayment"})) {
        pay(call, [call](const Json& purchase) {
            call.answer(Json::object(
                {{"returnCode", 200}, {"status", "completed"}, {"signed_request", purchase["sign"]}}));
        });
    } else if (name == "purchasePackage") {
        // This call tells its end by callbacks alone. The copy's fail is replaced, so that
        // plingaResume follows plingaPause whether the payment succeeds or not; the caller's own
        // answer and fail aren't used.
        raise("plingaPause");
        Call resuming = call;
        resuming.fail = [this](const std::string&) { raise("plingaResume"); };
        pay(resuming, [this](const Json&) { raise("plingaResume"); });
    } else if (isOneOf(name, {"get_purchases", "FdScript.getPurchases"})) {
        Json purchases = Json::array();
        for (const Json& orderID : keptPurchases())
            purchases.add(signedPurchase(orderID.asText()));
        const Json signedList =
            Json::object({{"purchases_data", purchases}, {"sign", standInSecret("list")}});
        // One portal wants the list inside an object with a signature, the other the bare array.
        call.answer(name == "get_purchases" ? signedList : purchases);
    } else if (isOneOf(name, {"consume_purchase", "consume_purchases", "FdScript.consumePurchases"})) {
        const Json kept = keptPurchases();
        // Without an argument the newest order is taken, as new ones are added at the end: of
        // ["a", "b"] this consumes "b" and leaves "a".
        const Json consumed = call.value.orElse(Json::array({kept[std::ssize(kept) - 1]}));
        Json left = Json::array();
        for (const Json& orderID : kept)
            if (std::find(consumed.begin(), consumed.end(), orderID) == consumed.end()) left.add(orderID);
        keepPurchases(left);
    } else {
        // Hands the call back to play, which then answers it from dataFor.
        return false;
    }
    return true;
}

// A portal's server tells the game server of a payment before the player hears of it.
void StandInPage::pay(const Call& call, const std::function<void(const Json&)>& onPaid) {
    // The order comes from the payment manager's state and not from the call, so the game must
    // have set it before it calls the page. It is read once, before the request, and the receipt
    // and the purchase both belong to that order.
    const Json orderID =
        PaymentsSetManager::instance().state()[PaymentsSetManager::INFO_DEVELOPER_PAYLOAD_ID_ATTR];
    const Json purchase = signedPurchase(orderID.asText());
    const auto take = [=](const Json& answer) {
        // Only "OK" from the game server lets the purchase through; with another status nothing is
        // kept and the caller's fail is told.
        answer["result"]["status"].asText() == "OK" ? onPaid(purchase) : call.fail("there is no such order");
    };
    HttpRequestHelper::makeRequestToGameServer(
        "api/stand_in/paid",
        {{"user_id", player().farmID()}, {"payment_id", orderID}, {"receipt", purchase["sign"]}},
        whileAlive(this, take), call.fail);
}

Json StandInPage::keptPurchases() const {
    // Before the first purchase there is no file, which counts as an empty list.
    return Json::parse(tessel::readFile(purchasesFile()).value_or("[]"));
}

void StandInPage::keepPurchases(const Json& purchases) {
    // Writes the whole list, so a caller has to read the kept one, change it and pass all of it
    // back.
    tessel::writeFile(purchasesFile(), purchases.write());
}

}  // namespace wrenholt

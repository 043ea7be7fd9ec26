/*
 * Sends logins and farm requests to the auth server as forms, and turns its JSON answers into one
 * of two callbacks. Each request takes the same path: formOf() or addTo() writes the credentials,
 * a reader is made that will judge the answer, and sendAuthRequest() posts the form. Both the
 * reader and the request get the error callback, since an answer that arrives can still be a
 * refusal. What outlasts a request in this class is notice_, which only login() empties and fills.
 */
#include "platform/login/server_auth.h"

#include "core/config/static_config.h"
#include "core/data/http_request_helper.h"
#include "core/data/log.h"
#include "core/resources/downloader_base.h"
#include "core/startup/game_context.h"
#include "core/storage/local_storage_provider.h"
#include "platform/login/login_proof.h"
#include "platform/wrappers/platform_api_wrapper.h"
#include "tessel/data/digests.h"

namespace wrenholt {

using tessel::enumText;
using tessel::Json;

namespace {

// The prefix lets one form carry two logins: bind() writes "old_uid" and "new_uid" side by side,
// where plain names would collide.
void addTo(URLVariables& form, const Credentials& credentials, const std::string& prefix = "") {
    const std::string& server = StaticConfig::instance().LOADER_PARAMS.estateServer();
    std::pair told(credentials.userID, credentials.token);
    if (!server.empty()) {
        // Made anew for each form, because a proof carries its time and is good for minutes only.
        // Its key name takes the place of the user's id, and its text that of the token.
        const LoginProof proof(credentials, server);
        told = {proof.keyName(), proof.text()};
    }
    form.set(prefix + "method", enumText(credentials.method));
    form.set(prefix + "uid", told.first);
    form.set(prefix + "secret", told.second);
}

URLVariables formOf(const Credentials& credentials) {
    URLVariables form;
    addTo(form, credentials);
    return form;
}

std::string textOf(const Json& value) {
    // A null reads as empty, so callers need one test for both.
    return value.isNull() ? "" : value.asText();
}

// The server's own words, if it has any.
std::string refusalOf(const Json& answer) {
    const std::string error = textOf(answer["error"]);
    return error.empty() ? "Invalid response from auth server" : error;
}

// Without a farm or its key there is no game to play, so that is no login.
auto loginReader(ServerAuth::OnLogin onComplete, ServerAuth::OnError onError) {
    // The reader owns its callbacks, as the answer comes in a later frame, when the arguments of
    // the request are gone.
    return [onComplete = std::move(onComplete), onError = std::move(onError)](const Json& answer) {
        const LoginInfo login{textOf(answer["farm_id"]), textOf(answer["auth_key"]),
                              answer["is_new_registration"].asBool()};
        // Both are needed: a "farm_id" of "7" with a null "auth_key" ends in onError, and neither
        // the locale nor the caller has been touched by then.
        if (login.farmID.empty() || login.authKey.empty()) return onError(refusalOf(answer));
        const bool isVisitor = StaticConfig::instance().LOADER_PARAMS.isVisitor();
        // Set before onComplete, so that whatever begins there finds the player's language
        // already. A visitor keeps the one he has.
        if (const std::string locale = textOf(answer["user_lang"]); !locale.empty() && !isVisitor)
            GameContext::localStorageProvider->setUserLocale(locale);
        onComplete(login);
    };
}

// For requests that bring back no data: "ok" is the one result that counts as success, and any
// other text is a refusal.
auto resultReader(ServerAuth::OnComplete onComplete, ServerAuth::OnError onError) {
    return [onComplete = std::move(onComplete), onError = std::move(onError)](const Json& answer) {
        if (answer["result"].asText() != "ok") return onError(refusalOf(answer));
        onComplete();
    };
}

}  // namespace

std::string LoginInfo::chatKey() const {
    // Whoever holds just the digest of authKey can work out the same value, and nobody gets from
    // it back to authKey. The word "chat" in front keeps it apart from a plain digest of that
    // digest.
    return tessel::sha256("chat" + tessel::sha256(authKey));
}

void ServerAuth::login(const Credentials& credentials, PaymentPlatform paymentPlatform,
                       GamePlatform gamePlatform, OnLogin onComplete, OnError onError) {
    Log::i(fmt::format("Invoking login with {}", enumText(credentials.method)), LogTag::AUTH);
    URLVariables form = formOf(credentials);
    form.set("payment_platform", enumText(paymentPlatform));
    form.set("game_platform", enumText(gamePlatform));
    // Otherwise the words about an earlier failure would still stand there after this login.
    notice_.clear();
    // onError is copied here because sendAuthRequest() needs it too. onComplete has just this one
    // use and can be moved.
    const auto read = [this, readLogin = loginReader(std::move(onComplete), onError)](const Json& answer) {
        // This comes before readLogin(), which may call onError at once, and whoever hears that
        // may ask for notice() right away.
        if (answer["is_for_player"].asBool()) notice_ = refusalOf(answer);
        readLogin(answer);
    };
    sendAuthRequest("login", form, read, onError);
}

void ServerAuth::adminLogin(const Credentials& credentials, const PlatformApiWrapper& platform,
                            OnLogin onComplete, OnError onError) {
    Log::i(fmt::format("Invoking admin login with {}", enumText(credentials.method)), LogTag::AUTH);
    URLVariables form = formOf(credentials);
    form.set("last_social_platform", platform.launchParams["lastSocialPlatform"].asText());
    // The answer is read as in login(), but notice_ isn't touched and keeps what the last login()
    // left.
    sendAuthRequest("admin_login", form, loginReader(std::move(onComplete), onError), onError);
}

void ServerAuth::check(const Credentials& credentials, OnFarm onComplete, OnError onError) {
    Log::i("Invoking check credentials=" + credentials.text(), LogTag::AUTH);
    const auto read = [onComplete = std::move(onComplete), onError](const Json& answer) {
        // The answer is a list. An empty one is no error: it says that these credentials lead to
        // no farm yet, and the callback gets nothing. Of a longer list only the first farm is
        // used.
        if (!answer.isArray()) return onError("invalid data received from server");
        if (answer.empty()) return onComplete({});
        const Json farm = answer[0];
        if (textOf(farm["farm_id"]).empty()) return onError("invalid auth server response");
        // The server's time is in seconds and becomes milliseconds, 1'700'000'000 turning into
        // 1'700'000'000'000. That is far beyond an int, hence asLong(). onSelect and name stay
        // empty here.
        onComplete(FarmInfo{.farmID = farm["farm_id"].asText(),
                            .level = farm["level"].asInt(),
                            .gold = farm["gold"].asLong(),
                            .coins = farm["coins"].asLong(),
                            .exp = farm["exp"].asInt(),
                            .lastUpdatedAtMs = farm["last_updated_at"].asLong() * 1000});
    };
    sendAuthRequest("check", formOf(credentials), read, onError);
}

void ServerAuth::bind(const std::string& farmID, const Credentials& oldCredentials,
                      const Credentials& newCredentials, OnComplete onComplete, OnError onError) {
    Log::i(fmt::format("Invoking bind with farmID={0}, c1={1}, c2={2}", farmID, oldCredentials.text(),
                       newCredentials.text()),
           LogTag::AUTH);
    URLVariables form{{"farm_id", farmID}};
    addTo(form, oldCredentials, "old_");
    addTo(form, newCredentials, "new_");
    sendAuthRequest("bind", form, resultReader(std::move(onComplete), onError), onError);
}

void ServerAuth::updateCredentials(const Credentials& credentials, const std::string& serverCredentials,
                                   OnComplete onComplete, OnError onError) {
    URLVariables form = formOf(credentials);
    form.set("credentials", serverCredentials);
    sendAuthRequest("update_credentials", form, resultReader(std::move(onComplete), onError), onError);
}

void ServerAuth::sendAuthRequest(const std::string& method, const URLVariables& params, OnAnswer onComplete,
                                 OnError onError) {
    LoaderParams& servers = StaticConfig::instance().LOADER_PARAMS;
    // The method's name is put straight behind the address, so authServerUrl() has to end with the
    // separator.
    HttpRequestHelper::instance().post(
        {.url = servers.authServerUrl() + method, .urlVars = params, .retries = 10}, servers.authServers,
        std::move(onComplete), std::move(onError));
}

}  // namespace wrenholt

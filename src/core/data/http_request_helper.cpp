/*
 * Posts forms and turns the answers into JSON. Each request lives in running_ from post() until
 * one of its callbacks removes it, so several can run at once. A failure moves the server
 * selection on, which the next call of makeRequestToGameServer() picks up when it builds its
 * address.
 */
#include "core/data/http_request_helper.h"

#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/data/url_helper.h"
#include "core/resources/tessel_data_downloader.h"
#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"

namespace wrenholt {

HttpRequestHelper::HttpRequestHelper() = default;
HttpRequestHelper::~HttpRequestHelper() = default;

void HttpRequestHelper::post(const Download& form, ServerSelector& servers, OnComplete onComplete,
                             OnError onError) {
    // A list keeps the other entries in place when one is added or removed, so each callback can
    // hold the iterator to its own download and erase it later.
    const auto downloader = running_.emplace(running_.end());
    downloader->load(
        form,
        [this, downloader, onComplete](const std::string& body) {
            const tessel::Json answer = tessel::Json::parse(body);
            if (!answer.exists()) return downloader->refuse("This is no JSON");
            running_.erase(downloader);
            if (onComplete) onComplete(answer);
        },
        [this, downloader, onError, &servers](const std::string& message) {
            // The selector is held by reference and has to outlive the request.
            running_.erase(downloader);
            Log::i("Http request error: " + message + ". Switching to next server");
            servers.selectNext();
            if (onError) onError(message);
        });
}

void HttpRequestHelper::makeRequestToGameServer(std::string_view relativeUrl, const URLVariables& parameters,
                                                OnComplete onComplete, OnError onError, int maxRetries) {
    LoaderParams& servers = StaticConfig::instance().LOADER_PARAMS;
    // Callers can read members without checking the kind first: an array or a number arrives as a
    // missing value.
    const auto take = [onComplete](const tessel::Json& answer) {
        if (onComplete) onComplete(answer.isObject() ? answer : tessel::Json());
    };
    URLVariables form = parameters;
    // Whoever names the player has to prove that he may speak for him. Other forms are passed on to a portal.
    const bool namesPlayer = form.hasItem("farm_id") || form.hasItem("user_id");
    // Without login data the form goes out without the key; otherwise the key replaces one that
    // the caller has set.
    if (namesPlayer && GameContext::apiManager->loginInfo)
        form.set("auth_key", GameContext::apiManager->loginInfo->authKey);
    instance().post({.url = UrlHelper::combineUrlParts({servers.gameServerUrl(), relativeUrl}),
                     .urlVars = std::move(form),
                     .retries = maxRetries},
                    servers.gameServers, take, std::move(onError));
}

}  // namespace wrenholt

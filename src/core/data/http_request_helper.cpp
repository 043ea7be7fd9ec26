#include "core/data/http_request_helper.h"

#include "core/config/static_config.h"
#include "core/data/log.h"
#include "core/data/url_helper.h"
#include "core/resources/tessel_data_downloader.h"

namespace wrenholt {

HttpRequestHelper::HttpRequestHelper() = default;
HttpRequestHelper::~HttpRequestHelper() = default;

void HttpRequestHelper::makeRequestToGameServer(std::string_view relativeUrl, const URLVariables& parameters,
                                                std::function<void(const tessel::Json&)> onComplete,
                                                std::function<void(const std::string&)> onError,
                                                int maxRetries) {
    std::list<TesselDataDownloader>& running = instance().running_;
    const auto downloader = running.emplace(running.end());
    const std::string url =
        UrlHelper::combineUrlParts({StaticConfig::instance().LOADER_PARAMS.gameServerUrl(), relativeUrl});

    downloader->load(
        {.url = url, .urlVars = parameters, .retries = maxRetries},
        [&running, downloader, onComplete](const std::string& body) {
            const tessel::Json answer = tessel::Json::parse(body);
            running.erase(downloader);
            if (onComplete) onComplete(answer.isObject() ? answer : tessel::Json());
        },
        [&running, downloader, onError](const std::string& message) {
            running.erase(downloader);
            Log::i("Http request error: " + message + ". Switching to next game server");
            StaticConfig::instance().LOADER_PARAMS.gameServers.selectNext();
            if (onError) onError(message);
        });
}

}  // namespace wrenholt

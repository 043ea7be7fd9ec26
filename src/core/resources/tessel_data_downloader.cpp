#include "core/resources/tessel_data_downloader.h"

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/data/url_helper.h"
#include "core/resources/file_servers.h"
#include "core/startup/game_context.h"
#include "tessel/data/random.h"
#include "tessel/net/web_request.h"

namespace wrenholt {
namespace {

std::string randomNumber() {
    return std::to_string(tessel::randomInt(0, std::numeric_limits<int>::max()));
}

// What the servers and everything on the way to them take for the version of the file.
std::string assetRevision(const Download& download) {
    switch (download.type) {
        case ResourceType::XML:
        case ResourceType::TEXT:
        case ResourceType::ZIP_TEXT:
        case ResourceType::BYTE:
        case ResourceType::JSON:
            // TODO(platform/wrappers): begin with the platform's analyticsID
            return "_" + randomNumber();  // never an old copy
        case ResourceType::BUNDLE:
            return "bundlecrcrev" + download.rev;
        default:
            return GameContext::dynamicConfig ? GameContext::dynamicConfig->assetRevision() : "none1";
    }
}

}  // namespace

TesselDataDownloader::TesselDataDownloader() {
    retryTimer_.onTick.add(this, [this](GameFrameTimer&) { start(); });
}

void TesselDataDownloader::load(Download download, OnComplete onComplete, OnError onError,
                                OnProgress onProgress) {
    abort();
    download_ = std::move(download);
    onComplete_ = std::move(onComplete);
    onError_ = std::move(onError);
    onProgress_ = std::move(onProgress);
    bytesDownloaded_ = 0;
    attempt_ = 0;
    server_ = 0;
    // Each server that has the file gets its chance.
    if (const FileServers* list = servers()) {
        server_ = list->lastToDeliver;
        download_.retries = std::max(download_.retries, static_cast<int>(list->size()) - 1);
    }
    start();
}

void TesselDataDownloader::abort() {
    GameContext::framesListener->remove(this, &TesselDataDownloader::watchProgress);
    retryTimer_.reset();
    request_.reset();
    onComplete_ = {};
    onError_ = {};
    onProgress_ = {};
}

// Those that have the file. What a form does, only the server that it is for can do.
FileServers* TesselDataDownloader::servers() const {
    return download_.urlVars ? nullptr : FileServers::find(download_.url);
}

void TesselDataDownloader::start() {
    if (onProgress_) GameContext::framesListener->add(this, &TesselDataDownloader::watchProgress);
    tessel::WebCall call{.address = requestUrl()};
    if (download_.urlVars)
        call.body = download_.urlVars->toString();
    else
        Log::i("Start loading: '" + urlForLog(download_.url) + "'");
    request_ =
        tessel::Web::instance().start(std::move(call), [this](tessel::WebAnswer& answer) { finish(answer); });
}

std::string TesselDataDownloader::requestUrl() const {
    std::string url = makeCdnUrl();
    if (!download_.urlVars) return url;
    url = UrlHelper::AddParamTooUrl(url, "rand", randomNumber());
    if (!download_.urlVars->hasItem("server_user_id")) return url;
    return UrlHelper::AddParamTooUrl(url, "uid", (*download_.urlVars)["server_user_id"]);
}

// Foreign servers get their addresses as they are.
std::string TesselDataDownloader::makeCdnUrl() const {
    if (!FileServers::areOwn(download_.url)) return download_.url;

    const FileServers* list = servers();
    std::string url = list ? list->on(server_, download_.url) : download_.url;
    if (attempt_ > 0) url = UrlHelper::AddParamTooUrl(url, "ret_n", std::to_string(attempt_));
    const std::string revision = assetRevision(download_);
    return revision.empty() ? url : UrlHelper::AddParamTooUrl(url, "asset_rev", revision);
}

void TesselDataDownloader::finish(tessel::WebAnswer& answer) {
    GameContext::framesListener->remove(this, &TesselDataDownloader::watchProgress);
    if (answer.failed()) {
        const bool isText = download_.type != ResourceType::BUNDLE;
        return refuse(isText ? fmt::format("{}(text={})", answer.error, answer.body) : answer.error);
    }
    watchProgress(0);
    if (FileServers* list = servers()) list->lastToDeliver = server_ % list->size();
    // The callback may load again, or destroy this.
    const OnComplete onComplete = onComplete_;
    onComplete(answer.body);
}

void TesselDataDownloader::refuse(const std::string& message) {
    Log::i(fmt::format("{}:{} Load {} IO error: {}, ", download_.retries - attempt_, attempt_,
                       urlForLog(download_.url), message),
           LogTag::RESOURCES);
    if (attempt_ < download_.retries) {
        attempt_++;
        server_++;
        retryTimer_.start();
        return;
    }
    // TODO(platform/analytics): unless ownErrorTracker is set or the file is a player's photo,
    // trackWarningError with "Download of '" + urlForLog(url) + "' failed: " + message
    const OnError onError = std::move(onError_);
    abort();
    if (onError) onError(message);
}

void TesselDataDownloader::watchProgress(float) {
    if (!onProgress_ || !request_ || request_->received() <= bytesDownloaded_) return;
    bytesDownloaded_ = request_->received();
    const OnProgress onProgress = onProgress_;
    onProgress({request_->progress() * 100, bytesDownloaded_});
}

std::string TesselDataDownloader::urlForLog(std::string url) {
    for (std::string_view name : {"auth_key_cash=", "session_key_cash="}) {
        const size_t found = url.find(name);
        if (found == url.npos) continue;
        const size_t value = found + name.size();
        url.erase(value, std::min(url.find('&', value), url.size()) - value);
    }
    return url;
}

}  // namespace wrenholt

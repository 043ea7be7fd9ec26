/*
 * Runs a download through its attempts, while a derived class does the actual transfer. start()
 * leads to onStartDownload(); the derived class then reports succeed() or refuse(), and refuse()
 * either starts the timer for the next attempt or gives up and calls the error handler. The
 * attempt and server counters decide which address makeCdnUrl() gives. The server that delivered
 * last is remembered in the shared server list, so later downloads begin there.
 */
#include "core/resources/downloader_base.h"

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/data/url_helper.h"
#include "core/resources/file_servers.h"
#include "core/startup/game_context.h"
#include "platform/analytics/analytics.h"
#include "platform/login/api_manager.h"
#include "tessel/data/random.h"

namespace wrenholt {
namespace {

std::string analyticsID() {
    const ApiManager* api = GameContext::apiManager;
    return api && api->platform ? api->platform->analyticsID() : "";
}

// What the servers and everything on the way to them take for the version of the file.
std::string assetRevision(const Download& download) {
    switch (download.type) {
        case ResourceType::XML:
        case ResourceType::TEXT:
        case ResourceType::ZIP_TEXT:
        case ResourceType::BYTE:
        case ResourceType::JSON:
            // Another one each time, so that no old copy comes.
            return fmt::format("{}_{}", analyticsID(), tessel::randomInt(0, std::numeric_limits<int>::max()));
        case ResourceType::BUNDLE:
            // The same version keeps its address, so copies on the way can be used; a new check
            // sum makes a new address.
            return "bundlecrcrev" + download.rev;
        default:
            return DynamicConfig::instance().assetRevision();
    }
}

}  // namespace

bool Download::isPhoto() const {
    return type == ResourceType::IMAGE && !FileServers::areOwn(url);
}

DownloaderBase::DownloaderBase() {
    retryTimer_.onTick.add(this, [this](GameFrameTimer&) { startAttempt(); });
}

void DownloaderBase::start(Download download, OnError onError, OnProgress onProgress) {
    // Has to come first: it clears the handlers and the timer of the download before, and would
    // clear the new ones too.
    abort();
    download_ = std::move(download);
    onError_ = std::move(onError);
    onProgress_ = std::move(onProgress);
    bytesDownloaded_ = 0;
    attempt_ = 0;
    server_ = 0;
    // Each server that has the file gets its chance.
    if (const FileServers* list = servers()) {
        server_ = list->lastToDeliver;
        // With six servers the usual 3 retries become 5, which makes six attempts, one on each
        // server.
        download_.retries = std::max(download_.retries, static_cast<int>(list->size()) - 1);
    }
    startAttempt();
}

void DownloaderBase::startAttempt() {
    // refuse() takes the watcher off, so it is put back for each attempt.
    if (onProgress_) GameContext::framesListener->add(this, &DownloaderBase::watchProgress);
    if (!download_.urlVars) Log::i("Start loading: '" + urlForLog(download_.url) + "'");
    onStartDownload();
}

void DownloaderBase::abort() {
    GameContext::framesListener->remove(this, &DownloaderBase::watchProgress);
    retryTimer_.reset();
    onError_ = {};
    onProgress_ = {};
    // start() comes through here as well, so onCleanUp() must cope with there being nothing to
    // clean up.
    onCleanUp();
}

void DownloaderBase::succeed() {
    // Reports the bytes that came since the last frame, before the watcher goes. The error handler
    // is kept, because the content may still be refused after it has arrived.
    if (onProgress_) watchProgress(0);
    GameContext::framesListener->remove(this, &DownloaderBase::watchProgress);
    // The counter runs on past the end of the list: with three servers, 4 stands for 1.
    if (FileServers* list = servers()) list->lastToDeliver = server_ % list->size();
}

void DownloaderBase::refuse(const std::string& message) {
    GameContext::framesListener->remove(this, &DownloaderBase::watchProgress);
    Log::i(fmt::format("{}:{} Load {} IO error: {}, ", download_.retries - attempt_, attempt_,
                       urlForLog(download_.url), message),
           LogTag::RESOURCES);
    if (!isLastAttempt()) {
        attempt_++;
        server_++;
        retryTimer_.start();
        return;
    }
    // A photo may well be gone.
    if (!download_.ownErrorTracker && !download_.isPhoto())
        Analytics::trackWarningError("Download of '" + urlForLog(download_.url) + "' failed: " + message);
    // The handler is taken out because abort() clears it, and called last so that it can start a
    // new download here without that being aborted.
    const OnError onError = std::move(onError_);
    abort();
    if (onError) onError(message);
}

// Those that have the file. What a form does, only the server that it is for can do.
FileServers* DownloaderBase::servers() const {
    return download_.urlVars ? nullptr : FileServers::find(download_.url);
}

// Foreign servers get their addresses as they are.
std::string DownloaderBase::makeCdnUrl() const {
    if (!FileServers::areOwn(download_.url)) return download_.url;

    // Both the address and the parameters are made anew for each attempt. The second one asks the
    // next server and carries ret_n=1; the first has no such parameter.
    const FileServers* list = servers();
    std::string url = list ? list->on(server_, download_.url) : download_.url;
    if (attempt_ > 0) url = UrlHelper::AddParamTooUrl(url, "ret_n", std::to_string(attempt_));
    const std::string revision = assetRevision(download_);
    return revision.empty() ? url : UrlHelper::AddParamTooUrl(url, "asset_rev", revision);
}

void DownloaderBase::watchProgress(float) {
    const LoadProgress now = progress();
    // The count is not set back between attempts. If the first broke off at 500 bytes, the second
    // stays silent until it has more than 500, so progress never goes backwards.
    if (now.bytesDownloaded <= bytesDownloaded_) return;
    bytesDownloaded_ = now.bytesDownloaded;
    const OnProgress onProgress = onProgress_;  // it may abort
    onProgress(now);
}

std::string DownloaderBase::urlForLog(std::string url) {
    for (std::string_view name : {"auth_key_cash=", "session_key_cash=", "&sig=", "&sid="}) {
        const size_t found = url.find(name);
        if (found == url.npos) continue;
        const size_t value = found + name.size();
        // Only the value goes: "&sid=42&x=1" becomes "&sid=&x=1". A value at the very end has no
        // "&" after it, and the size of the address takes its place.
        url.erase(value, std::min(url.find('&', value), url.size()) - value);
    }
    return url;
}

}  // namespace wrenholt

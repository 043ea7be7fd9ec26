/*
 * Makes one web call for each try, either a plain fetch or a form sent as the body, and turns its
 * answer into success or refusal. Photos get tighter limits than other files. The running request
 * is held in request_, which progress reads and the clean-up drops.
 */
#include "core/resources/tessel_data_downloader.h"

#include "core/data/url_helper.h"
#include "core/resources/file_servers.h"
#include "tessel/data/random.h"
#include "tessel/net/web_request.h"

namespace wrenholt {

void TesselDataDownloader::load(Download download, OnComplete onComplete, OnError onError,
                                OnProgress onProgress) {
    onComplete_ = std::move(onComplete);
    start(std::move(download), std::move(onError), std::move(onProgress));
}

void TesselDataDownloader::onStartDownload() {
    tessel::WebCall call;
    if (download().urlVars)
        call = {.address = formUrl(), .body = download().urlVars->toString()};
    else
        call = {.address = makeCdnUrl()};
    // 2 shifted by 20 bits is 2,097,152 bytes, or 2 MiB.
    constexpr size_t largestPhoto = 2 << 20;
    constexpr double longestForPhoto = 20;  // seconds, however little its server sends at a time
    if (download().isPhoto()) {
        call.largestBody = largestPhoto;
        call.timeOut = longestForPhoto;
        call.onlyPublic = true;
    }

    request_ = tessel::Web::instance().start(std::move(call), [this](tessel::WebAnswer& answer) {
        noteServer(answer.serverIsAway());
        // The body goes into the message too, since a server often explains there what went wrong.
        if (answer.failed()) return refuse(fmt::format("{}(text={})", answer.error, answer.body));
        // Settled before the handler runs; afterwards it could hit a new load that the handler had
        // begun.
        succeed();
        const OnComplete onComplete = onComplete_;  // it may load again, or destroy this
        onComplete(answer.body);
    });
}

std::string TesselDataDownloader::formUrl() const {
    // A new number for every form keeps a cache on the way from answering with the reply to an
    // earlier one. Called only when urlVars is set, as it is read here without a check.
    const std::string random = std::to_string(tessel::randomInt(0, std::numeric_limits<int>::max()));
    const std::string url = UrlHelper::AddParamTooUrl(makeCdnUrl(), "rand", random);
    if (!download().urlVars->hasItem("server_user_id")) return url;
    return UrlHelper::AddParamTooUrl(url, "uid", (*download().urlVars)["server_user_id"]);
}

LoadProgress TesselDataDownloader::progress() const {
    if (!request_) return {};
    return {request_->progress() * 100, request_->received()};
}

}  // namespace wrenholt

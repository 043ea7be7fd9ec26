/*
 * Fetches a bundle through the shared BundleCache and judges the answer before passing it on. Each
 * try begins in onStartDownload and ends in finish, which either refuses the answer or reports
 * success and calls the stored handler. The base class is given the error and progress handlers,
 * while the completion handler stays here.
 */
#include "core/resources/tessel_bundle_downloader.h"

#include "core/data/url_helper.h"
#include "core/startup/game_context.h"
#include "platform/login/api_manager.h"
#include "tessel/data/numbers.h"

namespace wrenholt {
namespace {

// Without an ApiManager or a platform nothing forbids keeping files, so the answer is yes;
// otherwise the platform's rule decides.
bool mayKeepBundles() {
    const ApiManager* api = GameContext::apiManager;
    return !api || !api->platform || api->mayKeepFiles();
}

}  // namespace

void TesselBundleDownloader::load(Download download, OnComplete onComplete, OnError onError,
                                  OnProgress onProgress) {
    onComplete_ = std::move(onComplete);
    start(std::move(download), std::move(onError), std::move(onProgress));
}

void TesselBundleDownloader::onStartDownload() {
    fetch_ = tessel::BundleCache::instance().fetch(
        {.address = makeCdnUrl(), .name = name(), .version = version(), .usesDisk = mayKeepBundles()},
        [this](const tessel::BundleAnswer& answer) { finish(answer); });
}

void TesselBundleDownloader::finish(const tessel::BundleAnswer& answer) {
    // Noted before the outcome is settled, so that whoever hears of a failure can already ask
    // whether the server was away.
    noteServer(answer.serverIsAway);
    if (!answer.bundle) return refuse(answer.error);
    // The last try must do as it is.
    if (!answer.isAsAsked && !isLastAttempt()) return refuse("The bundle has another check sum");
    succeed();
    const OnComplete onComplete = onComplete_;  // it may load again, or destroy this
    onComplete(answer.bundle);
}

std::string TesselBundleDownloader::name() const {
    return UrlHelper::getFileName(download().url);
}

tessel::BundleVersion TesselBundleDownloader::version() const {
    // The revision fills the last of four parts: "57" gives {0, 0, 0, 57}. Text that can't be read
    // as a number counts as 0.
    return {0, 0, 0, tessel::readNumber<uint32_t>(download().rev).value_or(0)};
}

LoadProgress TesselBundleDownloader::progress() const {
    if (!fetch_) return {};
    return {fetch_->progress() * 100, fetch_->received()};
}

}  // namespace wrenholt

/*
 * Keeps one request for each path and completes it once. load() has the file decoded by a job and
 * completes the request in the job's second function, while loadNow() does both within the call.
 * If loadNow() overtakes a running job, the job's result is dropped.
 */
#include "tessel/assets/package.h"

#include "tessel/assets/decoding.h"
#include "tessel/base/jobs.h"
#include "tessel/base/log.h"

namespace tessel {
namespace {

// Whoever waits hears of the end, whatever happens here.
std::vector<Asset> finished(const std::string& path, const FinishAsset& finish) {
    try {
        if (finish) return finish();
    } catch (...) {
        logException("Can't load " + path);
    }
    return {};
}

}  // namespace

Package::Package(ReadFile readFile) : readFile_(std::move(readFile)) {
    if (const std::optional<std::string> index = readFile_("index.json")) index_ = Json::parse(*index);
}

std::shared_ptr<AssetRequest> Package::load(const std::string& path) {
    auto [found, isNew] = requests_.try_emplace(path, std::make_shared<AssetRequest>());
    std::shared_ptr<AssetRequest> request = found->second;
    if (!isNew) return request;
    // The job has its own copies of the entry and the reader, and shares the request. So it needs
    // nothing of the Package, which may be cleared meanwhile.
    Jobs::instance().run([path, entry = index_[path], read = readFile_] { return decode(path, entry, read); },
                         [path, request](const FinishAsset& finish) {
                             // Somebody may have been in a hurry meanwhile.
                             if (!request->done()) request->complete(finished(path, finish));
                         });
    return request;
}

std::shared_ptr<AssetRequest> Package::loadNow(const std::string& path) {
    std::shared_ptr<AssetRequest> request =
        requests_.try_emplace(path, std::make_shared<AssetRequest>()).first->second;
    // A request still under way is decoded a second time here instead of being waited for.
    if (!request->done()) request->complete(finished(path, decode(path, index_[path], readFile_)));
    return request;
}

}  // namespace tessel

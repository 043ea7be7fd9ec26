#include "tessel/assets/package.h"

#include "tessel/assets/decoding.h"
#include "tessel/base/jobs.h"

namespace tessel {

Package::Package(ReadFile readFile) : readFile_(std::move(readFile)) {
    if (const std::optional<std::string> index = readFile_("index.json")) index_ = Json::parse(*index);
}

std::shared_ptr<AssetRequest> Package::load(const std::string& path) {
    auto [found, isNew] = requests_.try_emplace(path);
    if (!isNew) return found->second;
    auto request = found->second = std::make_shared<AssetRequest>();
    Jobs::instance().run([path, entry = index_[path], read = readFile_] { return decode(path, entry, read); },
                         [request](FinishAsset finish) {
                             if (!request->done())
                                 request->complete(finish ? finish() : std::vector<Asset>());
                         });
    return request;
}

std::shared_ptr<AssetRequest> Package::loadNow(const std::string& path) {
    std::shared_ptr<AssetRequest>& request = requests_[path];
    if (!request) request = std::make_shared<AssetRequest>();
    if (!request->done()) {
        const std::shared_ptr<AssetRequest> held = request;  // handlers may clear this package
        held->complete(decode(path, index_[path], readFile_)());
        return held;
    }
    return request;
}

}  // namespace tessel

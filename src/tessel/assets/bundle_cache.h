// The bundles that were downloaded before, on the disk, so that a version is only ever fetched once.
//
//     fetch_ = BundleCache::instance().fetch({.address = address, .version = {0, 0, 0, sum}},
//                                            [this](const BundleAnswer& answer) { ... });
#pragma once

#include <array>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "tessel/assets/bundle.h"
#include "tessel/net/web_request.h"

namespace tessel {

// The last word is the CRC-32 of the file, or 0 if nobody knows it.
using BundleVersion = std::array<uint32_t, 4>;

struct BundleCall {
    std::string address;
    std::string name = {};  // empty: the last part of the address's path
    BundleVersion version = {};
    bool usesDisk = true;  // else it always comes from the network, and isn't kept
};

struct BundleAnswer {
    std::shared_ptr<Bundle> bundle;  // null after an error
    std::string error;
    bool isAsAsked = true;  // else it was damaged on its way, or the server has another version
    bool serverIsAway = false;
};

// A bundle on its way, from the disk or from the network. Dropping it cancels it.
class BundleFetch : public std::enable_shared_from_this<BundleFetch> {
public:
    bool done() const { return done_; }
    float progress() const;    // 0 to 1
    int64_t received() const;  // bytes from the network
    const BundleAnswer& answer() const { return answer_; }

private:
    friend class BundleCache;
    using Callback = std::function<void(const BundleAnswer& answer)>;

    void finish(BundleAnswer answer);

    Callback callback_;
    std::shared_ptr<WebRequest> request_;
    BundleAnswer answer_;
    int64_t received_ = 0;
    bool done_ = false;
};

class BundleCache : public Service<BundleCache> {
public:
    explicit BundleCache(std::filesystem::path folder) : folder_(std::move(folder)) {}

    bool holds(const std::string& name, const BundleVersion& version) const;
    std::vector<BundleVersion> versions(const std::string& name) const;
    void remove(const std::string& name);  // all its versions
    void clear();

    // The answer comes in a later frame, once. A version that is held needs no network; any other is kept
    // when it has come, unless it is damaged.
    [[nodiscard]] std::shared_ptr<BundleFetch> fetch(BundleCall call,
                                                     BundleFetch::Callback callback = nullptr);

private:
    std::filesystem::path folderOf(const std::string& name) const;
    std::filesystem::path fileOf(const std::string& name, const BundleVersion& version) const;
    void download(const std::shared_ptr<BundleFetch>& fetch, const BundleCall& call);

    std::filesystem::path folder_;
};

}  // namespace tessel

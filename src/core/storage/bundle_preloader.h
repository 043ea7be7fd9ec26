// Before the game starts, brings the bundles that it can't start without onto this device, one after the
// other, and tells how far it has come. Copies of older versions are removed on the way.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "core/resources/bundle_asset.h"
#include "core/startup/singleton.h"
#include "tessel/base/handle.h"

namespace wrenholt {

class BundlePreloader : public Singleton<BundlePreloader> {
public:
    // Whether there is anything to do.
    bool needLoadBundles() const;

    // Calls one of the two, unless the device is full: then the game reloads with a message that says so.
    void loadAndInitAssets(std::function<void()> onInitAssets,
                           std::function<void(const std::string&)> onFailedAssets);

private:
    void clearCache();
    void collectMissingBundles();
    void loadNextBundle();
    void showProgress(int64_t ofThisBundle) const;
    void finish();

    std::unique_ptr<tessel::Trackable> run_;  // its downloads fall silent when the next one begins
    std::function<void()> onInitAssets_;
    std::function<void(const std::string&)> onFailedAssets_;
    std::deque<BundleAsset> bundlesToLoad_;
    int64_t bundlesSizeLoaded_ = 0;
    int64_t bundlesSizeToLoad_ = 0;
};

}  // namespace wrenholt

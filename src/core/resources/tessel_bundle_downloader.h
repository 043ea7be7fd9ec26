// Loads a bundle. The copy on this device will do if it is the version asked for; else the bundle comes from
// the static server and is kept, where the platform allows that.
#pragma once

#include <memory>

#include "core/resources/downloader_base.h"
#include "tessel/assets/bundle_cache.h"

namespace wrenholt {

class TesselBundleDownloader : public DownloaderBase {
public:
    using OnComplete = std::function<void(const std::shared_ptr<tessel::Bundle>&)>;

    void load(Download download, OnComplete onComplete, OnError onError = {}, OnProgress onProgress = {});

private:
    void onStartDownload() override;
    void onCleanUp() override { fetch_.reset(); }
    LoadProgress progress() const override;

    void finish(const tessel::BundleAnswer& answer);
    std::string name() const;
    tessel::BundleVersion version() const;

    OnComplete onComplete_;
    std::shared_ptr<tessel::BundleFetch> fetch_;
};

}  // namespace wrenholt

// Resources that lie on a server: files, each decoded on the pool by what it is to become, and whole bundles.
#pragma once

#include "core/resources/resource_provider.h"
#include "core/resources/tessel_bundle_downloader.h"
#include "core/resources/tessel_data_downloader.h"

namespace wrenholt {

class TesselFromServerProvider : public IResourceProvider {
public:
    void load(const LoadRequest& request, const Handlers& handlers) override;
    void refuse(const std::string& message) override;
    bool serverIsAway() const override { return files_.serverIsAway() || bundles_.serverIsAway(); }

private:
    void decode(std::string& file);
    void deliver(const tessel::Asset& asset);

    std::string url_;
    ResourceType type_ = ResourceType::BYTE;
    float shownSize_ = 0;
    Handlers handlers_;
    TesselDataDownloader files_;
    TesselBundleDownloader bundles_;
};

}  // namespace wrenholt

// Resources that lie as files on a server, each decoded on the pool by what it is to become.
#pragma once

#include "core/resources/resource_provider.h"
#include "core/resources/tessel_data_downloader.h"

namespace wrenholt {

class TesselFromServerProvider : public IResourceProvider {
public:
    void load(const LoadRequest& request, const Handlers& handlers) override;
    void refuse(const std::string& message) override { downloader_.refuse(message); }

private:
    void decode(const LoadRequest& request, std::string& body);
    void deliver(const LoadRequest& request, const tessel::Asset& asset);

    Handlers handlers_;
    TesselDataDownloader downloader_;
};

}  // namespace wrenholt

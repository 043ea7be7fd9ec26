// Resources that lie in a bundle, which is loaded first unless it is there.
#pragma once

#include "core/resources/bundle_asset.h"
#include "core/resources/resource_provider.h"

namespace tessel {
class Bundle;
}

namespace wrenholt {

class LoadItem;

class TesselFromBundleProvider : public IResourceProvider {
public:
    static bool hasData(std::string_view url) { return BundleList::instance().find(url) != nullptr; }

    void load(const LoadRequest& request, const Handlers& handlers) override;
    void refuse(const std::string& message) override { handlers_.onError(message); }
    bool serverIsAway() const override;

private:
    void take(tessel::Bundle& bundle);

    BundleAsset asset_;
    tessel::Handle<LoadItem> bundleItem_;
    Handlers handlers_;
};

}  // namespace wrenholt

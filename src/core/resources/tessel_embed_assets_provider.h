// Resources that are packaged with the program.
#pragma once

#include "core/resources/resource_provider.h"

namespace wrenholt {

class TesselEmbedAssetsProvider : public IResourceProvider {
public:
    static bool hasData(std::string_view url);

    void load(const LoadRequest& request, const Handlers& handlers) override;
    void refuse(const std::string& message) override { onError_(message); }

private:
    std::function<void(const std::string&)> onError_;
};

}  // namespace wrenholt

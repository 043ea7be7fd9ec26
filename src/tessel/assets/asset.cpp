/*
 * Stores what came and marks the request done before raising the event, so listeners can already
 * read the result.
 */
#include "tessel/assets/asset.h"

namespace tessel {

const Asset& AssetRequest::asset() const {
    static const Asset nothing;
    return assets_.empty() ? nothing : assets_.front();
}

void AssetRequest::complete(std::vector<Asset> assets) {
    assets_ = std::move(assets);
    done_ = true;
    completed.raise(*this);
}

}  // namespace tessel

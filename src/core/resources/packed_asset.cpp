/*
 * Hands over one asset of a request by its index, at once or when the request completes; an index
 * past the end gives a default Asset instead of failing.
 */
#include "core/resources/packed_asset.h"

namespace wrenholt {

void takeAsset(const std::shared_ptr<tessel::AssetRequest>& request, size_t index,
               const tessel::Trackable* owner, std::function<void(const tessel::Asset&)> onComplete) {
    const auto take = [index, onComplete = std::move(onComplete)](const tessel::AssetRequest& request) {
        onComplete(index < request.all().size() ? request.all()[index] : tessel::Asset());
    };
    if (request->done())
        take(*request);
    else
        request->completed.add(owner, take);
}

}  // namespace wrenholt

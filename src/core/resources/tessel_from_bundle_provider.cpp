/*
 * Finds out which bundle holds the resource, has the ResourceManager load that bundle, and then
 * takes the one asset out of it. A failed bundle is reported straight to the resource's own error
 * handler.
 */
#include "core/resources/tessel_from_bundle_provider.h"

#include "core/resources/packed_asset.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/startup/game_context.h"
#include "tessel/assets/bundle.h"

namespace wrenholt {

void TesselFromBundleProvider::load(const LoadRequest& request, const Handlers& handlers) {
    handlers_ = handlers;
    // The url must be in the BundleList, which hasData tells beforehand, for the result is used
    // unchecked. The entry is copied because take needs it once the bundle is there.
    asset_ = *BundleList::instance().find(request.url);
    LoadItem& bundle = GameContext::resourceManager->loadBundle(
        ResourcePaths::getBundlesUrl(asset_.bundlePath), asset_.rev(), this, &TesselFromBundleProvider::take);
    bundle.onError.add(this, handlers.onError);
    bundleItem_ = bundle;
}

bool TesselFromBundleProvider::serverIsAway() const {
    return bundleItem_ && bundleItem_->serverIsAway();
}

void TesselFromBundleProvider::take(tessel::Bundle& bundle) {
    takeAsset(bundle.load(asset_.assetInBundlePath), asset_.index, this, [this](const tessel::Asset& asset) {
        // The bundle stays until nothing has been taken out of it for a long time.
        if (bundleItem_) bundleItem_->startAsyncReleaseIfNeeded();
        // Called last, so no member is touched after the receiver has had its turn.
        handlers_.onComplete(asset);
    });
}

}  // namespace wrenholt

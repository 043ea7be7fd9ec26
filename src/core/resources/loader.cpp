/*
 * Gives each request a shared item and a queued job, and hands the item back so that the caller
 * can add handlers to it. The job gets the function that picks a provider, not a provider.
 */
#include "core/resources/loader.h"

#include "core/resources/tessel_embed_assets_provider.h"
#include "core/resources/tessel_from_bundle_provider.h"
#include "core/resources/tessel_from_server_provider.h"

namespace wrenholt {
namespace {

std::unique_ptr<IResourceProvider> providerOf(const std::string& url) {
    // The order decides: embedded data win over a bundle, and the server is left for an address
    // that neither has.
    if (TesselEmbedAssetsProvider::hasData(url)) return std::make_unique<TesselEmbedAssetsProvider>();
    if (TesselFromBundleProvider::hasData(url)) return std::make_unique<TesselFromBundleProvider>();
    return std::make_unique<TesselFromServerProvider>();
}

}  // namespace

std::shared_ptr<LoadItem> Loader::load(LoadRequest request) {
    auto item = std::make_shared<LoadItem>(std::move(request), settings_.lifeTimeExpired,
                                           settings_.needSelfClearOnComplete);
    jobQueue.queueJob(std::make_unique<LoadJob>(item, providerOf));
    return item;
}

}  // namespace wrenholt

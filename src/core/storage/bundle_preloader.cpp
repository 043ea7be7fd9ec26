/*
 * Compares the list of bundles with what the device holds and downloads what is missing and needed
 * at the start. loadAndInitAssets() collects the missing ones in bundlesToLoad_, and
 * loadNextBundle() takes one off and is called again when that one has arrived, until the queue is
 * empty and finish() hands over to the caller. The two size counters, set anew with each
 * collection, feed the progress that goes out through onGameLoadingState. An error ends the chain
 * without finish().
 */
#include "core/storage/bundle_preloader.h"

#include "core/config/dynamic_config.h"
#include "core/data/log.h"
#include "core/data/number_helper.h"
#include "core/localization/localization_manager.h"
#include "core/resources/preloaded_bundle_assets_list.h"
#include "core/resources/resource_manager.h"
#include "core/resources/resource_paths.h"
#include "core/resources/tessel_data_downloader.h"
#include "core/startup/game.h"
#include "core/startup/game_context.h"
#include "core/startup/game_event_manager.h"
#include "core/startup/game_loading_state.h"
#include "core/storage/local_storage_provider.h"
#include "platform/login/api_manager.h"
#include "tessel/assets/bundle_cache.h"
#include "ui/windows/windows_manager.h"

namespace wrenholt {

bool BundlePreloader::needLoadBundles() const {
    return BundleList::instance().hasNewToLoadOnDeviceBundles ||
           GameContext::dynamicConfig->isForseBundleAssetNeeded();
}

void BundlePreloader::loadAndInitAssets(std::function<void()> onInitAssets,
                                        std::function<void(const std::string&)> onFailedAssets) {
    // The handlers of a download are tied to this object, so replacing it cuts off those of an
    // earlier run before the callbacks and the queue change under them.
    run_ = std::make_unique<tessel::Trackable>();
    onInitAssets_ = std::move(onInitAssets);
    onFailedAssets_ = std::move(onFailedAssets);
    // Where no files may be kept there is nothing to fetch ahead, but the caller must still hear
    // that it can go on.
    if (!GameContext::apiManager->mayKeepFiles()) return finish();

    // Before the collecting, which asks what is on the device: bundles just cleared must count as
    // missing.
    if (GameContext::dynamicConfig->isForseBundleAssetNeeded()) clearCache();
    collectMissingBundles();
    if (bundlesToLoad_.empty()) return finish();

    GameContext::eventManager->onGameLoadingState.raise(
        {fmt::format("{0} {1}/{2}", GameContext::text->getLoaderLoadingResourceString(),
                     NumberHelper::sizeSuffix(0), NumberHelper::sizeSuffix(bundlesSizeToLoad_)),
         0, "loading_bundles"});
    // Negative when there is room to spare: 300 MB to load with 500 MB free gives -200, and the
    // loading begins. Otherwise the figure goes into the message for the player.
    const int64_t missing = bundlesSizeToLoad_ - GameContext::apiManager->platform->getAwailableSpace();
    if (missing < 0) return loadNextBundle();
    Log::e("There is no room for the bundles on this device", LogTag::STORAGE);
    Game::instance().reloadGame(GameContext::text->getSpaceIsNotEnoughtString(missing));
}

void BundlePreloader::clearCache() {
    Log::i("Clearing all stored bundles", LogTag::STORAGE);
    tessel::BundleCache::instance().clear();
    // At once, so that a start that is interrupted from here on goes on next time and does not begin anew.
    GameContext::localStorageProvider->setLastAssetBundleForceRev(
        GameContext::dynamicConfig->assetBundleForceRevision());
    GameContext::localStorageProvider->save();
}

void BundlePreloader::collectMissingBundles() {
    bundlesToLoad_.clear();
    bundlesSizeLoaded_ = bundlesSizeToLoad_ = 0;
    const auto neededAtStart = PreloadedBundleAssetsList::assetsToPreload(
        GameContext::apiManager->platform->getBundleAssetFolderKey());
    for (const auto& [path, bundle] : BundleList::instance().bundlesByUrls()) {
        if (bundle.isOnDevice()) continue;
        // Stands before the next check so that outdated copies also go for bundles that are not
        // loaded at the start.
        tessel::BundleCache::instance().remove(bundle.bundleName);
        if (bundle.notForStartLoad || !neededAtStart.contains(path)) continue;
        bundlesToLoad_.push_back(bundle);
        bundlesSizeToLoad_ += bundle.bundleSize;
    }
}

void BundlePreloader::loadNextBundle() {
    if (bundlesToLoad_.empty()) return finish();
    const BundleAsset bundle = std::move(bundlesToLoad_.front());
    // Off the queue before its download starts, so the count in the progress message is of those
    // still to come: with three bundles it shows 2 during the first.
    bundlesToLoad_.pop_front();

    const std::string url = ResourcePaths::getBundlesUrl(bundle.bundlePath);
    Log::i(fmt::format("Loading bundle {} from {}", bundle.assetName, url), LogTag::STORAGE);
    // The size is captured by value, because the local bundle is gone by the time the download
    // ends.
    LoadItem& item = GameContext::resourceManager->loadBundle(
        url, bundle.rev(), run_.get(), [this, url, size = bundle.bundleSize](tessel::Bundle&) {
            // The whole bundle is now in the sum, hence the 0 below; passing its bytes as well
            // would count them twice.
            bundlesSizeLoaded_ += size;
            showProgress(0);
            // It was only to come onto the disk.
            GameContext::resourceManager->getAsset(url).forceRelease();
            // Going on only from here keeps it to one download at a time.
            loadNextBundle();
        });
    item.onProgress.add(run_.get(),
                        [this](const LoadProgress& loaded) { showProgress(loaded.bytesDownloaded); });
    // Nothing calls loadNextBundle() after this, so the remaining bundles wait for another
    // loadAndInitAssets(), which collects afresh.
    item.onError.add(run_.get(), [this](const std::string& error) { onFailedAssets_(error); });
}

// Adds the bytes of the running download to the finished bundles: 30 MB done and 10 MB of this
// one, out of 80 MB, make 50 percent. The lower bound of 1 avoids a division by zero if the list
// gives no sizes.
void BundlePreloader::showProgress(int64_t ofThisBundle) const {
    const int64_t loaded = bundlesSizeLoaded_ + ofThisBundle;
    GameContext::eventManager->onGameLoadingState.raise(
        {fmt::format("{0}({1}) {2}/{3}", GameContext::text->getLoaderLoadingResourceString(),
                     bundlesToLoad_.size(), NumberHelper::sizeSuffix(loaded),
                     NumberHelper::sizeSuffix(bundlesSizeToLoad_)),
         100 * static_cast<float>(loaded) / std::max<int64_t>(bundlesSizeToLoad_, 1)});
}

void BundlePreloader::finish() {
    // Where files can't be kept no cache was cleared, so no revision is noted as done.
    if (GameContext::apiManager->mayKeepFiles())
        GameContext::localStorageProvider->setLastAssetBundleForceRev(
            GameContext::dynamicConfig->assetBundleForceRevision());
    // Reached only when nothing is left to load; after a failure the flag stays, and
    // needLoadBundles() still says yes.
    BundleList::instance().hasNewToLoadOnDeviceBundles = false;
    // The callback is handed on here, so it is not called below as well.
    if (GameContext::apiManager->platform->preloadAssets())
        return WindowsManager::instance().preinitWindows(onInitAssets_);
    onInitAssets_();
}

}  // namespace wrenholt

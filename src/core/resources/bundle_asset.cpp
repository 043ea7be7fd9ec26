/*
 * Takes in the server's list of bundled files and answers in which bundle a file lies. An entry
 * goes through addNew() into two maps, one by file name for find() and one by bundle path, and on
 * the way it is checked whether the device still lacks a bundle needed for the start.
 */
#include "core/resources/bundle_asset.h"

#include "core/data/log.h"
#include "core/data/url_helper.h"
#include "tessel/assets/bundle_cache.h"
#include "tessel/data/numbers.h"

namespace wrenholt {

void BundleList::collectFromJsonData(const tessel::Json& list) {
    for (const tessel::Json& entry : list) {
        const std::optional<uint32_t> crc = tessel::readNumber<uint32_t>(entry["bundleCRC"].asText());
        if (!crc) {
            Log::e(fmt::format("The bundle of {} has no check sum", entry["name"].asText()),
                   LogTag::RESOURCES);
            continue;
        }
        addNew({.assetName = entry["name"].asText(),
                .assetInBundlePath = entry["assetPath"].asText(),
                .bundlePath = entry["bandlePath"].asText(),
                .bundleName = entry["bundleName"].asText(),
                .asAtlas = entry["isAtlas"].asBool(),
                .index = entry["index"].asInt(),
                .bundleSize = entry["bundleSize"].asInt(),
                .bundleCRC = *crc,
                .notForStartLoad = entry["notForStart"].asBool()});
    }
}

void BundleList::addNew(BundleAsset asset) {
    // A new name gets an empty entry here, which is filled at the end. An unchanged entry leaves
    // early, without asking the device again.
    BundleAsset& known = bundleByAssets_[asset.assetName];
    if (known == asset) return;
    if (!asset.notForStartLoad && !asset.isOnDevice()) hasNewToLoadOnDeviceBundles = true;
    // Files of the same bundle overwrite one another here, so the last one added or changed stands
    // for the bundle.
    bundlesByUrls_[asset.bundlePath] = asset;
    known = std::move(asset);
}

bool BundleAsset::isOnDevice() const {
    return tessel::BundleCache::instance().holds(bundleName, {0, 0, 0, bundleCRC});
}

const BundleAsset* BundleList::find(std::string_view url) const {
    // Folders and server don't count: two addresses with the same file name find the same entry.
    const auto found = bundleByAssets_.find(UrlHelper::getFileName(url));
    return found == bundleByAssets_.end() ? nullptr : &found->second;
}

}  // namespace wrenholt

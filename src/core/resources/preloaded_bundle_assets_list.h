// The bundles that must be on the device before the game starts.
#pragma once

#include <string>
#include <string_view>
#include <unordered_set>

namespace wrenholt {

class PreloadedBundleAssetsList {
public:
    // Their paths for a platform, as BundleAsset::bundlePath has them.
    static std::unordered_set<std::string> assetsToPreload(std::string_view folderKey);
};

}  // namespace wrenholt

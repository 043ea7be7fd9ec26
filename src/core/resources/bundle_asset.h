// Which files lie in which bundle on the static server. The configuration server sends the list at each start
// and reload; a file is found in it by its name alone.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

#include "core/startup/singleton.h"
#include "tessel/data/json.h"

namespace wrenholt {

struct BundleAsset {
    std::string assetName;          // the file's name, with its ending
    std::string assetInBundlePath;  // its path inside, without ending
    std::string bundlePath;         // as ResourcePaths::getBundlesUrl takes it
    std::string bundleName;         // the one that its copies on this device are kept under
    bool asAtlas = false;           // one of the pictures on a sheet
    int index = 0;                  // which one, counted from 1
    int bundleSize = 0;             // in bytes
    uint32_t bundleCRC = 0;         // also tells whether the copy on this device is the right one
    bool notForStartLoad = false;   // fetched when it is needed, never before the game starts

    std::string rev() const { return std::to_string(bundleCRC); }
    // Whether this device has a copy of this version.
    bool isOnDevice() const;
    bool operator==(const BundleAsset&) const = default;
};

class BundleList : public Singleton<BundleList> {
public:
    // What was known stays, changed entries are replaced.
    void collectFromJsonData(const tessel::Json& list);
    void addNew(BundleAsset asset);

    // Null for a file that lies in no bundle.
    const BundleAsset* find(std::string_view url) const;
    // By bundle path, one entry for each bundle.
    const std::unordered_map<std::string, BundleAsset>& bundlesByUrls() const { return bundlesByUrls_; }

    // Whether a bundle that must be there before the game starts is missing on this device.
    bool hasNewToLoadOnDeviceBundles = false;

private:
    std::unordered_map<std::string, BundleAsset> bundleByAssets_;
    std::unordered_map<std::string, BundleAsset> bundlesByUrls_;
};

}  // namespace wrenholt

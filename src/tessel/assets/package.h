// A set of assets that lie together, in a folder or in a bundle, with an index: an object from each asset's
// path without ending to its kind and its files.
//
//     { "gui/loader": {"kind": "sheet", "file": "gui/loader.png", "sprites": "gui/loader.tpsheet"} }
//
// The kinds are texture, sheet, model, text, bytes, sound and font. Files are read and decoded on the pool.
// What was loaded is kept, so it comes at once the next time.
#pragma once

#include <functional>
#include <map>
#include <optional>

#include "tessel/assets/asset.h"
#include "tessel/data/json.h"

namespace tessel {

class Package {
public:
    // Called from any thread. Logs why, if it gives nothing.
    using ReadFile = std::function<std::optional<std::string>(const std::string& file)>;

    explicit Package(ReadFile readFile);

    bool has(std::string_view path) const { return index_.has(path); }
    // The same request for everybody who asks for a path. A missing asset gives nothing, and no error.
    std::shared_ptr<AssetRequest> load(const std::string& path);
    // Loads it within this call, if it isn't there yet.
    std::shared_ptr<AssetRequest> loadNow(const std::string& path);

    // Forgets what was loaded. Whoever took something keeps it.
    void clear() { requests_.clear(); }

private:
    ReadFile readFile_;
    Json index_;
    std::map<std::string, std::shared_ptr<AssetRequest>, std::less<>> requests_;
};

}  // namespace tessel

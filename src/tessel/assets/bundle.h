// Assets that were packed together and downloaded as one zip file, with an index as every package has.
#pragma once

#include <string>

#include "tessel/assets/package.h"

namespace tessel {

class Bundle {
public:
    // From the bytes of the file. Null for a damaged one, which is logged.
    static std::shared_ptr<Bundle> open(std::string name, std::string bytes);

    const std::string& name() const { return name_; }
    // By the path inside, without ending. The same request for everybody; nothing comes of a missing asset.
    std::shared_ptr<AssetRequest> load(const std::string& path) { return package_.load(path); }

private:
    Bundle(std::string name, Package package) : name_(std::move(name)), package_(std::move(package)) {}

    std::string name_;
    Package package_;
};

}  // namespace tessel

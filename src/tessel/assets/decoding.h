// Turns the files of one asset into the asset. The slow part can run on any thread; it gives back what is
// left to do on the main thread, which is little.
#pragma once

#include "tessel/assets/package.h"

namespace tessel {

using FinishAsset = std::function<std::vector<Asset>()>;

// Never empty, whatever the files hold.
FinishAsset decode(const std::string& path, const Json& entry, const Package::ReadFile& readFile);

}  // namespace tessel

// One asset out of a package: the whole of it, or one of the pictures on a sheet.
#pragma once

#include <functional>
#include <memory>

#include "tessel/assets/asset.h"

namespace wrenholt {

// Calls back at once if the asset is there. Nothing comes if it is missing.
void takeAsset(const std::shared_ptr<tessel::AssetRequest>& request, size_t index,
               const tessel::Trackable* owner, std::function<void(const tessel::Asset&)> onComplete);

}  // namespace wrenholt

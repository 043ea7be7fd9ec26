// What the models' descriptions needn't say: a model does what is usual in the folders that it lies in
// ("model_habits"), and plays the clips of its recipe. What its own description says comes on top.
#pragma once

#include <vector>

#include "json.h"
#include "source.h"

namespace wrenholt {

// Writes it into the configuration's "models_meta", in place of the habits.
void describeModels(Json& config, const std::vector<const Source*>& files);

}  // namespace wrenholt

// One of the looks that some objects can have: a model of its own, and with it a size, rotations and a price.
#pragma once

#include <string>
#include <vector>

#include "tessel/data/json.h"

namespace wrenholt {

struct CustomizeMeta {
    explicit CustomizeMeta(tessel::Json data) : data(std::move(data)) {}
    // From an item's `customizeSkins`; commands know a skin by its place in the list.
    static std::vector<CustomizeMeta> load(const tessel::Json& skins) { return {skins.begin(), skins.end()}; }

    tessel::Json data;

    std::string modelName = data["model_name"].asText();
    std::string iconName = data["icon_name"].asText();
    // Where these are 0 or empty, the item's own count.
    int width = data["width"].asInt();
    int height = data["height"].asInt();
    std::string rotate = data["rotate"].asText();

    // Keys of texts
    std::string descriptionKey = data["description_key"].asText();
    std::string descriptionTextKey = data["description_text_key"].asText();

    tessel::Json objectStates() const { return data["object_states"]; }
    // What the skin costs, as "buy_skin".
    tessel::Json drop() const { return objectStates()[0]["drop"]; }
};

}  // namespace wrenholt

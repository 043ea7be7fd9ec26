// The definition of an item: one kind of thing that can stand on an estate, be stored, bought, made or won.
// Reading never fails: what a definition lacks is 0, false or empty.
// TODO(objects/model): the other keys of a definition
#pragma once

#include <string>

#include "tessel/data/json.h"

namespace wrenholt {

struct ItemMeta {
    ItemMeta() = default;
    explicit ItemMeta(const tessel::Json& data)
        : id(data["id"].asInt()),
          itemName(data["itemName"].asText()),
          iconName(data["iconName"].asText()),
          bigIconName(data["bigIconName"].asText()),
          data(data) {}

    int id = 0;
    std::string itemName;
    std::string iconName;     // paths of pictures, for ResourcePaths::getItemBundleSpecificUrl
    std::string bigIconName;  // may be missing

    // The whole definition, for what few ask, as its looks in each season.
    tessel::Json data;
    // Members of a union may place more of it.
    bool isLimitedByUnionBuff() const { return data["objectTypeLimit"].has("union_buff_dependency"); }

    // In the player's language, from the start of the game on
    std::string description;      // its name
    std::string descriptionAcc;   // the name after 1,
    std::string descriptionAcc2;  // after 2
    std::string descriptionAcc5;  // and after 5 of them
    std::string descriptionText;
    std::string descriptionTextLocked;
    std::string descriptionTextInprogress;
    std::string descriptionTextScroll;
};

}  // namespace wrenholt

// What is said of an object under the pointer.
#pragma once

#include <string>

namespace wrenholt {

struct ObjectBasePopupDescriptor {
    std::string headerText;
    std::string descText;

    bool operator==(const ObjectBasePopupDescriptor&) const = default;
};

}  // namespace wrenholt

// The game's window, as the place where points and seconds fly to.
#pragma once

#include "core/data/geometry.h"

namespace wrenholt {

class IBubblesWindow {
public:
    virtual ~IBubblesWindow() = default;

    virtual Vec3 dropCoinsEndPosition() const = 0;
    virtual Vec3 dropCraftTimeEndPosition() const = 0;
};

}  // namespace wrenholt

// Whether a display object is there, and neither it nor anything that it lies in is hidden.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

inline bool isShown(const Ref<IJXObject>& view) {
    if (!view || !view->object().activeInTree()) return false;
    for (Ref<IJXObject> above = view; above; above = above->parent())
        if (!above->active()) return false;
    return true;
}

}  // namespace wrenholt

// Where the interface begins.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class TesselContext {
public:
    // The display object of the canvas: everything of the interface hangs below it.
    static Ref<IJXObject> canvasRoot();
};

}  // namespace wrenholt

/*
 * Finds the display object of the main canvas, and makes it when first asked.
 */
#include "display/objects/tessel_context.h"

#include "display/objects/tessel_ui_jx_object.h"
#include "tessel/ui/canvas.h"

namespace wrenholt {

Ref<IJXObject> TesselContext::canvasRoot() {
    return tessel::Canvas::main()->object().getOrAdd<TesselUIJXObject>();
}

}  // namespace wrenholt

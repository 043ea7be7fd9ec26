// How far the player is on his way to the next VIP level: the view's "purple_vip_indicator", which is so wide
// when it is full, and a text with his experience.
#pragma once

#include "display/views/tessel_text_field_jx_object.h"

namespace wrenholt {

void showVipProgress(const Ref<IJXObject>& view, float fullWidth, const Ref<TesselTextFieldJXObject>& text);

}  // namespace wrenholt

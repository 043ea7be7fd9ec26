// The button that the map and the expeditions' windows have for the top of the travellers. That begins with
// the first contests, so a window shows the button anew whenever it is refreshed.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

void setupExpeditionRateButton(const Ref<IJXObject>& view, tessel::Trackable* owner);
void showExpeditionRateButton(const Ref<IJXObject>& view);

}  // namespace wrenholt

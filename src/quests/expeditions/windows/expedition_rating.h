// The button that the map and the expeditions' windows have for the top of the travellers.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

void setupExpeditionRateButton(const Ref<IJXObject>& view, tessel::Trackable* owner);

}  // namespace wrenholt

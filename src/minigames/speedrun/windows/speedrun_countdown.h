// Writes every second how long a speedrun still lasts, and then that it is over.
#pragma once

#include "display/views/tessel_text_field_jx_object.h"

namespace wrenholt {

class SpeedrunTask;

class SpeedrunCountdown : public tessel::Trackable {
public:
    void start(SpeedrunTask& speedrun, const Ref<TesselTextFieldJXObject>& text);
    void stop();
};

}  // namespace wrenholt

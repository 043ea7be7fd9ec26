// Draws the eye to something that waits to be taken: it wobbles every five seconds, and rays turn behind it.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class Lure : public tessel::Trackable {
public:
    static constexpr int SECONDS_TO_ANIMATION = 5;

    // For the view that it lures to already, it just goes on.
    void start(const Ref<IJXObject>& view, const Ref<IJXObject>& rays);
    // Hides the rays.
    void stop();

private:
    void onTick();

    Ref<IJXObject> view_, rays_;
    int tickTimeDelta_ = -1;
};

}  // namespace wrenholt

// The home bar's way to the map of locations. While a new one waits there it wears a badge, which trembles
// every few seconds; until the player can travel, the foreman tells him what is missing.
#pragma once

#include "display/objects/ijx_object.h"

namespace wrenholt {

class MapButton : public tessel::Trackable {
public:
    static constexpr int BADGE_SHAKE_DELAY_SEC = 5;

    explicit MapButton(const Ref<IJXObject>& view);

    // A badge that is shown already keeps its beat.
    void update();

private:
    void showLocationMapWindow();
    void shakeLater();

    Ref<IJXObject> view_, badge_;
    float badgeX_;
};

}  // namespace wrenholt

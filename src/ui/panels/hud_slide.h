// Takes the parts of a panel off the screen while a window needs the room, and brings them back to where the
// layout has them, however often it changes its mind on the way:
//
//     slide_.add(shopButton_, {520, 0});   // in initPanel()
//     slide_.moveTo(HudSlide::Place::in);
//
// It begins outside, so that the panel slides in at the start. The movement is not a tween of the views, so
// a button that bounces or wobbles meanwhile still arrives.
#pragma once

#include <vector>

#include "display/objects/ijx_object.h"

namespace wrenholt {

class HUDPanel;

class HudSlide : public tessel::Trackable {
public:
    enum class Place { in, out };

    // The panel tells when they have arrived.
    explicit HudSlide(HUDPanel& panel, float secondsIn = 0.25f) : panel_(panel), secondsIn_(secondsIn) {}

    // The view rests where it stands now, also if it was added before. The way is in units of the interface.
    void add(const Ref<IJXObject>& view, const Vec2& way);
    // False if they are there already, or on their way.
    bool moveTo(Place place);
    Place place() const { return place_; }
    // They stand where the layout has them.
    bool isAtRest() const { return place_ == Place::in && std::abs(share_) < 0.001f; }

private:
    struct Part {
        Ref<IJXObject> view;
        Vec2 rest, way;
    };
    void setShare(float share);

    HUDPanel& panel_;
    float secondsIn_;
    std::vector<Part> parts_;
    Place place_ = Place::out;
    float share_ = 1;  // of the way out
};

}  // namespace wrenholt

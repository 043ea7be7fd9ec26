// Takes the parts of a panel off the screen while a window needs the room, and brings them back to where the
// layout has them, however often it changes its mind on the way:
//
//     slide_.add(shopButton_, {520, 0});   // in initPanel()
//     slide_.moveTo(HudSlide::Place::in);
//
// It begins outside, so that the panel slides in at the start.
#pragma once

#include <vector>

#include "display/objects/ijx_object.h"

namespace wrenholt {

class HUDPanel;

class HudSlide {
public:
    enum class Place { in, out };

    // The panel tells when they have arrived.
    explicit HudSlide(HUDPanel& panel) : panel_(panel) {}

    // The view's tweens are the slide's from now on. The way is in units of the interface.
    void add(const Ref<IJXObject>& view, const Vec2& way);
    // False if they are there already, or on their way.
    bool moveTo(Place place);
    Place place() const { return place_; }

private:
    struct Part {
        Ref<IJXObject> view;
        Vec2 rest, way;

        Vec2 at(Place place) const;
    };

    HUDPanel& panel_;
    std::vector<Part> parts_;
    Place place_ = Place::out;
};

}  // namespace wrenholt

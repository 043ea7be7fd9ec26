// Moves the parts of a panel off the screen while a window is open, and back:
//
//     slide_.add(getChild("ShopButton"), {500, 0});                             // in initPanel()
//     void animateGuiOnWindowsChanges(bool windowOpened) override { slide_.move(windowOpened); }
//
// The movement belongs to the slide and not to the parts, so nothing that kills their tweens leaves one of
// them on the way.
#pragma once

#include <functional>
#include <vector>

#include "display/objects/ijx_object.h"

namespace wrenholt {

class HudSlide : public tessel::Trackable {
public:
    static constexpr float SECONDS_OUT = 0.4f;

    explicit HudSlide(float secondsIn = 0.25f) : secondsIn_(secondsIn) {}

    // It is at home where it stands now; said again, that is its new home. Its way out is in units.
    void add(const Ref<IJXObject>& part, const Vec2& way);
    // For a panel that has just been loaded: it comes in from outside, or stays there under a window. In the
    // first tutorial it is there at once.
    void begin();
    // Nothing happens if it is there already, or on its way. One that is turned round calls nobody.
    void move(bool out, std::function<void()> onArrival = {});
    bool isOut() const { return isOut_; }

private:
    struct Part {
        Ref<IJXObject> view;
        Vec2 home, way;
    };
    void place(float share);

    float secondsIn_;
    std::vector<Part> parts_;
    bool isOut_ = false;
    float share_ = 0;  // of the way out
};

}  // namespace wrenholt

// Brings the pointer to the UI. What it hits is the last drawn graphic under it; from there upwards, press,
// release, click and wheel go to the nearest object that carries a receiver of that kind, enter and exit to
// all that do. Receivers are told whether or not they do anything with it.
//
// A tap is entered, pressed, released, clicked, in this order. A release goes to whoever was pressed,
// wherever the pointer is by then; a click only if it is still over it, or hasn't moved. When a scroll view
// takes over the drag, everything in it is left and released without a click.
//
// Whoever taps quickly means what he saw at first. So a control that has heard a tap hears the next one at
// this place after a pause of half a second, and what has come over it meanwhile after a whole second's.
// Whoever taps on without a pause gets through after a good second, too. What lay beside it all the time
// hears at once, unless it needs a pause. Taps that nobody hears can still drag a scroll view.
#pragma once

#include <limits>
#include <optional>
#include <vector>

#include "tessel/base/service.h"
#include "tessel/scene/object.h"

namespace tessel {

class ScrollView;

// The pointer is given in pixels from the lower left.
class PointerReceiver : public Component {
public:
    virtual void pointerEntered(const Vec2& pointer) {}
    virtual void pointerExited(const Vec2& pointer) {}
    virtual void pointerPressed(const Vec2& pointer) {}
    virtual void pointerReleased(const Vec2& pointer) {}
    virtual void pointerClicked(const Vec2& pointer) {}

protected:
    using Component::Component;
};

class WheelReceiver : public Component {
public:
    virtual void wheelTurned(float steps, const Vec2& pointer) = 0;  // positive towards the top

protected:
    using Component::Component;
};

// What can hold the selection, of which there is one: an input field. It selects itself when it is pressed;
// a press on anything else ends the selection.
class Selectable : public PointerReceiver {
public:
    virtual void selected() {}
    virtual void deselected() {}

protected:
    using PointerReceiver::PointerReceiver;
};

// Its object hears of all taps, unless the first of them was on something else: a plus, an arrow that turns
// pages, and whatever is dragged. What can be selected needs none.
class QuickTaps final : public Component {
public:
    std::shared_ptr<Component> copy() const override { return std::make_shared<QuickTaps>(*this); }
};

// What is on its object must have been read, as a price: taps without a pause get through to it after so many
// seconds. Those that began on a price or in the world never do.
class SlowTaps final : public Component {
public:
    std::shared_ptr<Component> copy() const override { return std::make_shared<SlowTaps>(*this); }

    float patience = std::numeric_limits<float>::infinity();
    // A tap elsewhere may bring it, or change what it takes, so it hears none within half a second of any.
    bool needsPause = false;
};

class Pointer : public Service<Pointer> {
public:
    // The pause after which a control hears the next tap, in seconds.
    static constexpr float tapPause = 0.5f;

    Pointer() = default;

    // Called by the engine once a frame, after the input of that frame has come.
    void update(float frameTime);

    // The object that the pointer is over; null if it is over nothing of the UI.
    Object* hovered() const { return hit_.get(); }
    // Whether it met the UI in this frame, even if a press has made that go away since.
    bool isOverInterface() const { return isOverInterface_; }
    // Whether the last press came too soon after another one, and whether one here would.
    bool isFurtherTap() const { return isFurtherTap_; }
    bool isFurtherTapAt(const Vec2& place) const;
    // Whether that one was on the UI.
    bool tapsInterface() const { return tapped_ != 0; }
    // Whether what is pressed hears of all.
    bool takesQuickTaps() const;
    // Nobody has heard the last press, so the next one is a first one, too, unless this one wasn't.
    void forgetTap();

    Selectable* selected() const { return selected_.get(); }
    void select(Selectable* selectable);

private:
    Object* findHit() const;
    void hover(Object* hit);
    void press();
    bool isWhereTapped(const Vec2& place) const;
    float patienceFor(Object* there) const;
    void drag();
    void letGo();
    void release();

    Vec2 place_ = Vec2(0);
    bool finger_ = false;  // a finger moved it last, not a mouse
    Handle<Object> hit_;
    std::vector<Handle<Object>> over_;    // what was entered, from the inside out
    std::vector<Handle<Object>> before_;  // the same of the last frame
    Handle<Selectable> selected_;

    // The last tap that was heard
    std::optional<Vec2> tappedAt_;
    uint64_t tapped_ = 0;   // the id of what has heard it; 0 is the world
    float patience_ = 1;    // of that
    float pause_ = 0;       // seconds since the last tap,
    float sinceHeard_ = 0;  // and since the one that was heard
    bool isFurtherTap_ = false;
    bool isHeard_ = false;  // the last press

    bool isOverInterface_ = false;
    bool down_ = false;
    Vec2 pressedAt_ = Vec2(0);
    Handle<Object> pressed_;
    Handle<ScrollView> scroll_;  // what a drag would move
    bool dragging_ = false;      // and does move by now
};

}  // namespace tessel

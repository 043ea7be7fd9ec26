// Brings the pointer to the UI. What it hits is the last drawn graphic under it; from there upwards, press,
// release, click and wheel go to the nearest object that carries a receiver of that kind, enter and exit to
// all that do. Receivers are told whether or not they do anything with it.
//
// A tap is entered, pressed, released, clicked, in this order. A release goes to whoever was pressed,
// wherever the pointer is by then; a click only if it is still over it. When a scroll view takes over the
// drag, everything in it is left and released without a click.
//
// Of quick taps at one place only the first counts, however many there are and whatever has come under the
// finger meanwhile: whoever taps twice means what he saw the first time. The others are passed over, from the
// press to the click, but they can still drag a scroll view. What is made for quick taps carries a QuickTaps.
#pragma once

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

class Pointer : public Service<Pointer> {
public:
    // So many seconds after the last one a tap is on its own.
    static constexpr float tapPause = 0.5f;

    Pointer() = default;

    // Called by the engine once a frame, after the input of that frame has come.
    void update(float frameTime);

    // The object that the pointer is over; null if it is over nothing of the UI.
    Object* hovered() const { return hit_.get(); }
    // Whether it met the UI in this frame, even if a press has made that go away since.
    bool isOverInterface() const { return isOverInterface_; }
    // Whether the last press wasn't the first of quick taps at one place, and whether one here would be so.
    bool isFurtherTap() const { return isFurtherTap_; }
    bool isFurtherTapAt(const Vec2& place) const;
    // Whether the first of them was on the UI.
    bool tapsInterface() const { return tapsInterface_; }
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
    void drag();
    void letGo();
    void release();

    Vec2 place_ = Vec2(0);
    bool finger_ = false;  // a finger moved it last, not a mouse
    Handle<Object> hit_;
    std::vector<Handle<Object>> over_;    // what was entered, from the inside out
    std::vector<Handle<Object>> before_;  // the same of the last frame
    Handle<Selectable> selected_;

    // The first of quick taps
    std::optional<Vec2> tappedAt_;
    Handle<Object> tapped_;
    bool tapsInterface_ = false;
    bool tapsCover_ = false;  // which hears nothing
    bool isFurtherTap_ = false;
    float sinceTap_ = 0;  // since the last one was let go; on a cover, since the first

    bool isOverInterface_ = false;
    bool down_ = false;
    Vec2 pressedAt_ = Vec2(0);
    Handle<Object> pressed_;
    Handle<ScrollView> scroll_;  // what a drag would move
    bool dragging_ = false;      // and does move by now
};

}  // namespace tessel

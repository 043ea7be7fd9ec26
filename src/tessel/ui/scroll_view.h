// Content that is larger than the element around it, its viewport, and moves under it: dragged, flung or
// wheeled. How far it is scrolled is simply the position of the content, which anybody may write: y grows as
// a vertical list scrolls down, x falls as a horizontal one scrolls right. The view only brings back what is
// out of bounds. Content smaller than its viewport rests where its anchors put it.
//
// A class of its own can derive from it and do more in lateUpdate().
#pragma once

#include "tessel/ui/element.h"
#include "tessel/ui/pointer.h"

namespace tessel {

class ScrollView : public WheelReceiver {
public:
    ScrollView() : WheelReceiver(Steps::lateUpdate) {}

    // The element that moves. It must hang in the viewport.
    Element* content() const { return content_.get(); }
    void setContent(Element* content) { content_ = content; }
    Element* viewport() const { return content_ ? content_->parent() : nullptr; }

    void setHorizontal(bool moves) { moves_.x = moves; }
    void setVertical(bool moves) { moves_.y = moves; }
    // Off, it takes no drag and no wheel and leaves the content alone.
    bool scrollEnabled() const { return enabled_; }
    void setScrollEnabled(bool enabled);
    // UI units for each step of the wheel.
    void setWheelDistance(float distance) { wheelDistance_ = distance; }

    void stop() { speed_ = Vec2(0); }

    // For the pointer, which gives its place in pixels.
    bool canScroll() const;
    void startDrag(const Vec2& pointer);
    void drag(const Vec2& pointer);
    void endDrag() { dragging_ = false; }
    void wheelTurned(float steps, const Vec2& pointer) override;

    std::shared_ptr<Component> copy() const override { return std::make_shared<ScrollView>(*this); }

protected:
    void lateUpdate(float frameTime) override;
    void copied(const Copies& copies) override;

private:
    // The positions of the content between which the viewport is filled, on one axis.
    struct Bounds {
        float low = 0, high = 0;
        float room = 0;  // the viewport's size
    };
    Bounds bounds(int axis) const;
    float glide(int axis, float position, float frameTime);

    Handle<Element> content_;
    glm::bvec2 moves_ = glm::bvec2(true);
    bool enabled_ = true;
    float wheelDistance_ = 50;
    bool dragging_ = false;
    Vec2 dragged_ = Vec2(0);  // where the pointer was, in the viewport
    Vec2 speed_ = Vec2(0);    // UI units a second
    Vec2 last_ = Vec2(0);     // position in the last frame
};

}  // namespace tessel

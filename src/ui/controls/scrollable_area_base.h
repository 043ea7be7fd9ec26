// Moves a content inside the mask that is its parent: by dragging, by the wheel, and sliding on after a drag.
// Both have their pivots in the middle. Windows use it as a ScrollbarControl.
//
// A content that fits its mask stays where setDefaultPosition() puts it, at first at the top.
#pragma once

#include "display/objects/ijx_object.h"
#include "ui/windows/text_format.h"

namespace wrenholt {

class ScrollableAreaBase : public tessel::Trackable {
public:
    static constexpr float STOP_SPEED = 6;    // a slide goes so many times as far as the drag's last frame
    static constexpr float STOP_TIME = 1.1f;  // and takes so many seconds
    static constexpr float SCROLL_FACTOR_DEFAULT = 0.1f;
    static constexpr float USUAL_WHEEL_SPEED = 8;

    ScrollableAreaBase(const Ref<IJXObject>& content, const Ref<IJXObject>& mask,
                       float scrollWheelSpeed = USUAL_WHEEL_SPEED);

    // To be called whenever the content or the mask has another size.
    virtual void onContentUpdated();
    // UpperCenter shows the content's beginning, LowerCenter its end.
    void setDefaultPosition(Align align);
    // Of the content's middle, as far as it can go.
    void setNewPosition(float x, float y);
    // Ends a drag.
    void reset();
    void forceStopResultMovingOfContent();

    bool isContentReachedTop() const { return content_->y() <= -travel().y; }
    bool isContentReachedBottom() const { return content_->y() >= travel().y; }
    bool isContentReachedLeft() const { return content_->x() <= -travel().x; }
    bool isContentReachedRight() const { return content_->x() >= travel().x; }

    tessel::Event<> onScroll;  // by the player's hand; not while it slides on

protected:
    const Ref<IJXObject>& content() const { return content_; }
    const Ref<IJXObject>& mask() const { return mask_; }
    // How far the content can go to either side of the middle; not above 0 where it fits.
    Vec2 travel() const;
    // Until reset(), the content moves so many times as far as the pointer.
    void startDrag(const Vec2& factor);
    void onWheel(float steps);

    // What a step of the wheel is divided by.
    virtual float scrollFactor() const { return SCROLL_FACTOR_DEFAULT; }
    virtual void onContentMoved() {}

private:
    static bool isMultitouchActivated();
    Vec2 pointer() const;
    void moveBy(const Vec2& way);
    void drag();
    void release();

    Ref<IJXObject> content_, mask_;
    float scrollWheelSpeed_;
    Align rest_ = Align::UpperCenter;
    std::optional<Vec2> prevMousePos_;  // during a drag
    Vec2 dragFactor_{1};
};

}  // namespace wrenholt

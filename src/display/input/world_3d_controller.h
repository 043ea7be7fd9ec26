// Turns the pointer over the estate into what the player means: he looks at an object, taps it or the ground,
// drags the map, which glides on when he lets go, or zooms by wheel or two fingers. What he does with objects
// goes to the event hub, from where the current tool takes it; the camera moves from here.
//
// Whoever doesn't want that, as a window over the estate, switches it off and on again:
//
//     world.controller.setEnabledWorld(World3DController::Enabled::no, "ShopWindow");
//
// It works while everybody who switched it off has switched it on.
#pragma once

#include <deque>

#include "core/data/geometry.h"
#include "display/input/tessel_user_input_provider_3d.h"

namespace wrenholt {

class World3D;

class World3DController : public tessel::Trackable {
public:
    // It starts switched off, until the player's estate is there.
    explicit World3DController(World3D& world);

    enum class Enabled { no, yes };
    void setEnabledWorld(Enabled enabled, std::string_view key);
    bool enabledWorld() const { return disabledWorldCounter_ == 0; }
    bool isDragEnabled() const { return isDragEnabled_; }
    void setDragEnabled(Enabled enabled);
    bool enabledWheel = true;  // and two fingers

    // From a press on, even if nothing moves yet; until the map has come to rest.
    bool isDragStarted() const { return grabbed_.has_value(); }
    bool isUserDragActive() const { return wasDrag_ && isMouseDown_; }
    bool isVelocityDragActive() const { return wasDrag_ && !isMouseDown_; }
    void stopSceneDrag();
    // How far on the ground the map is dragged before it moves, and goes on moving.
    static constexpr float minStartDragThreshold = 0.15f;
    static constexpr float minContinueDragThreshold = 0.02f;
    // How far it moved last, and glides in each frame.
    Vec3 lastDragOffset() const { return dragOffsets_.empty() ? Vec3(0) : dragOffsets_.back(); }
    const Vec3& dragSpeed() const { return dragSpeed_; }

    ObjectBase* objectUnderCursor() const { return underCursor_.get(); }
    // The ground that is under the pointer at this very moment; none beyond the world.
    std::optional<Vec3> getFieldMouseCollision();
    // A finger looks at things though it came down on the interface, as when it takes a tool from there.
    bool allowMouseOverOut = false;
    // Only these can be looked at and tapped from now on, and nothing else, not even the ground.
    void addAcceptableObjects(TesselUserInputProvider3D::Objects objects);
    void resetAcceptableObjects() { acceptableObjects_.reset(); }

    // Another plane at which the pointer finds the ground; whoever makes it puts it into the world.
    static Ref<IJXObject> createMouseTrackingPlane(float width, float height);
    TesselUserInputProvider3D picking;

private:
    using ObjectEvent = tessel::Event<ObjectBase*>;
    // What was done to an object; to the ground, without one.
    struct Touched {
        tessel::Handle<ObjectBase> object;
        ObjectEvent* event;
    };

    void onFrameUpdate();
    void dispatchSavedMouseClicks();
    void raise(ObjectEvent& event, ObjectBase* object) const;
    bool isAcceptable(ObjectBase* object) const;

    void onUserInputListener();
    void onMouseDown();
    void onMouseUp();
    void onMouseWheel(float delta);

    void handleMouseMove();
    ObjectBase* pick();
    void checkCurrentMouseOverObject() { setObjectUnderCursor(pick()); }
    void setObjectUnderCursor(ObjectBase* object);

    void startSceneDrag();
    bool tryPrepareCameraToDrag();
    void saveCurrentDragPosition();
    void updateEventOnDrag();
    void updateMouseDrag();
    void updateVelocityDrag();
    void calculateResidualDragSpeed();
    bool isDragHasResidualSpeed() const;

    void onMultitouchDown();
    void onMultitouchUp();

    World3D& world_;
    int disabledWorldCounter_ = 0;
    bool isDragEnabled_ = true;
    bool isMouseDown_ = false;

    tessel::Handle<ObjectBase> underCursor_;
    Vec2 lookedAt_ = Vec2(0);  // the pointer, when it was last looked what is under it
    bool looksLater_ = false;  // a fast mouse casts no rays
    std::optional<TesselUserInputProvider3D::Objects> acceptableObjects_;
    std::vector<Touched> presses_, clicks_;  // to be told in the next frame
    double lastWheelTime_ = -1;

    std::optional<Vec3> grabbed_;  // the ground that stays under the pointer
    Vec2 lastDragPointer_ = Vec2(0);
    bool wasDrag_ = false;  // the map has moved
    std::deque<Vec3> dragOffsets_;
    Vec3 dragSpeed_ = Vec3(0);  // each frame

    struct Pinch {
        int fingers[2];
        float distance;
        Vec2 center;
    };
    std::optional<Pinch> pinch_;
};

}  // namespace wrenholt

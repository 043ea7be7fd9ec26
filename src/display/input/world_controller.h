// Turns the pointer over the estate into what the player means: he looks at an object, taps it or the ground,
// drags the map, which glides on when he lets go, or zooms by wheel or two fingers. What he does with objects
// goes to the event hub, from where the current tool takes it; the camera moves from here.
//
// Whoever doesn't want that, as a window over the estate, switches it off and on again:
//
//     world.controller.setEnabledWorld(WorldController::Enabled::no, "ShopWindow");
//
// It works while everybody who switched it off has switched it on.
#pragma once

#include <deque>

#include "core/data/geometry.h"
#include "display/camera/tessel_camera_manager.h"
#include "display/input/tessel_user_input_provider.h"

namespace wrenholt {

class WorldController : public tessel::Trackable {
public:
    // Distances grow with the density of the screen.
    struct Tuning {
        float mouseMoveThreshold;  // in pixels, before it is looked again what is under the pointer
        // How far on the ground the map is dragged before it moves, and goes on moving.
        float minStartDragThreshold;
        float minContinueDragThreshold;
        float dragVelocity;           // how much of its speed a gliding map keeps in each frame
        float currentVelocityWeight;  // how much it counts that the pointer stands still when it lets go
        float cameraMoveSpeed;        // of a flat world: how far a drag moves the camera for each pixel
        float minVisibleDragSpeedDivisor = 1;  // the greater, the longer the map glides on
    };
    Tuning tuning;

    enum class Enabled { no, yes };
    void setEnabledWorld(Enabled enabled, std::string_view key);
    bool enabledWorld() const { return disabledWorldCounter_ == 0; }
    bool isDragEnabled() const;
    void setDragEnabled(Enabled enabled);
    bool enabledWheel = true;  // and two fingers

    // From a press on, even if nothing moves yet; until the map has come to rest.
    bool isDragStarted() const { return grab_.has_value(); }
    bool isUserDragActive() const { return wasDrag_ && isMouseDown_; }
    bool isVelocityDragActive() const { return wasDrag_ && !isMouseDown_; }
    void stopSceneDrag();
    // How far it moved last, and glides in each frame.
    Vec3 lastDragOffset() const { return dragOffsets_.empty() ? Vec3(0) : dragOffsets_.back(); }
    const Vec3& dragSpeed() const { return dragSpeed_; }

    ObjectBase* objectUnderCursor() const { return underCursor_.get(); }
    // Whether the tap that is being told isn't the first of quick ones on this object.
    bool isFurtherTap() const { return isFurtherTap_; }
    // The ground that is under the pointer at this very moment; none beyond the world.
    std::optional<Vec3> getFieldMouseCollision();
    // A finger looks at things though it came down on the interface, as when it takes a tool from there.
    bool allowMouseOverOut = false;
    // Only these can be looked at and tapped from now on, and nothing else, not even the ground.
    void addAcceptableObjects(TesselUserInputProvider::Objects objects);
    void resetAcceptableObjects() { acceptableObjects_.reset(); }

    // The same two for the current tool, apart from what others want: so a tool that ends never undoes what
    // a tutorial or a celebration has locked meanwhile, and leaves nothing locked either.
    void setDragEnabledByTool(Enabled enabled);
    void acceptOnlyForTool(ObjectBase& object);
    void resetAcceptedForTool() { acceptedForTool_.reset(); }

    // ---- Zooms that the game asks for, a step each ----
    using Drag = CameraDragStrategy;
    void zoomIn(Drag strategy);  // at the pointer
    void zoomOut(Drag strategy);
    void zoomInToObject(const ObjectBase& obj, Drag strategy);
    void zoomInMaxToObject(const ObjectBase& obj, Drag strategy);  // all the steps
    // Out for less than 1, else in: to the object, if it is seen.
    void zoom(float zoom, const ObjectBase* obj, Drag strategy);

protected:
    // It starts switched off, until the player's estate is there.
    WorldController(TesselCameraManager& camera, const WorldMap& map, const Tuning& tuning);

    // How the player holds the map.
    struct Grab {
        Vec3 ground;       // where he took it
        Vec2 lastPointer;  // in the frame before
    };
    virtual TesselUserInputProvider& inputProvider() = 0;
    // How far the camera goes for the pointer that is here now.
    virtual Vec3 getCursorFrameOffset(const Grab& grab, const Vec2& pointer) const = 0;
    virtual bool allowMultiTouch() const { return true; }

private:
    using ObjectEvent = tessel::Event<ObjectBase*>;
    // Of quick ones at one place: those that meet something else go astray, and nobody hears of them.
    enum class Tap { first, further, astray };
    // What was done to an object; to the ground, without one.
    struct Touched {
        tessel::Handle<ObjectBase> object;
        ObjectEvent* event;
        Tap tap;
    };

    void onFrameUpdate();
    static void onFrameWithoutWorld();
    void dispatchSavedMouseClicks();
    void raise(ObjectEvent& event, ObjectBase* object) const;
    // Null if all are.
    const TesselUserInputProvider::Objects* acceptable() const;
    bool isAcceptable(ObjectBase* object) const;
    bool isWheelEnabled() const;

    void onUserInputListener();
    void onMouseDown();
    uint64_t idUnderCursor() const;
    Tap currentTap() const;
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

    TesselCameraManager& camera_;
    const WorldMap& map_;
    int disabledWorldCounter_ = 0;
    bool isDragEnabled_ = true;
    bool isDragEnabledByTool_ = true;
    bool isMouseDown_ = false;

    tessel::Handle<ObjectBase> underCursor_;
    Vec2 lookedAt_ = Vec2(0);  // the pointer, when it was last looked what is under it
    bool looksLater_ = false;  // a fast mouse casts no rays
    std::optional<TesselUserInputProvider::Objects> acceptableObjects_, acceptedForTool_;
    std::vector<Touched> presses_, clicks_;  // to be told in the next frame
    double lastWheelTime_ = -1;
    Tap tap_ = Tap::first;
    struct {
        tessel::Handle<ObjectBase> object;
        uint64_t objectID = 0;  // even if that is gone; 0 for the ground
        Vec2 pointer = Vec2(0);
        Vec3 camera = Vec3(0);
    } lastTap_;
    bool isFurtherTap_ = false;

    std::optional<Grab> grab_;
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

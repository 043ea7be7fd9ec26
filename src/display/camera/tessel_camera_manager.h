// Moves the camera over the estate. It looks down on it from one of several heights, the steps of its zoom,
// and never leaves the bounds of the location:
//
//     camera.centerCameraOnObject(house, {.onComplete = [this] { showArrow(); }});
//     camera.zoomOutToScreenCenter();
//
// It does one thing at a time: while it moves, it refuses everything else, and no callback of that is called.
// Points on the screen are pixels from the lower left. Whoever lets the player drag the map or pinch it tells
// it so, that it doesn't pull against him.
#pragma once

#include <functional>
#include <vector>

#include "core/data/geometry.h"
#include "display/camera/camera_bounds.h"
#include "display/camera/zoom_info.h"
#include "tessel/base/event.h"

namespace wrenholt {

class JXTween;
class ObjectBase;

// What happens when the player drags the map while the camera moves by itself: nothing, he moves it too, or
// the camera stops.
enum class CameraDragStrategy { IgnoreDrag, AllowDrag, StopCamera };

struct CameraMove {
    float seconds = 0.5f;  // 0 jumps
    CameraDragStrategy whenDrag = CameraDragStrategy::AllowDrag;
    std::function<void()> onComplete = {};
    std::function<void()> onCancel = {};
    int helpZoomIndex = -1;  // the step to go to; -1 stays on the one that it is at
};

class TesselCameraManager : public tessel::Trackable {
public:
    static constexpr float ZOOM_DURATION = 0.5f;
    static constexpr int INITIAL_ZOOM_INDEX = 3;
    static constexpr int FOCUS_ZOOM_INDEX = 2;

    // ---- The location ----
    // Without steps, or with too few, there are those that most locations have. It jumps to one of them.
    void updateCameraZooms(std::vector<ZoomInfo> zooms, int initZoomIndex, const Vec3& initialCameraPos);
    void updateCameraBounds(const std::vector<Vec2>& bounds) { bounds_ = CameraBounds(bounds); }

    // ---- Going somewhere. These are false if it can't. ----
    // In the middle of the screen
    bool centerCameraOnObject(const ObjectBase& obj, CameraMove move = {});
    // What is seen at a point of the screen, so far above the ground.
    bool centerCameraOnPos(const Vec2& screenPos, const CameraMove& move = {}, float height = 0);
    // Near, but where it was on the screen
    bool focusCameraOnObject(const ObjectBase& obj, const CameraMove& move = {});
    bool focusCameraOnMousePos(const CameraMove& move = {});
    // What the player looks at, to come back to it later.
    struct View {
        Vec3 center;
        ZoomInfo zoom;
    };
    View currentView() const { return {getCurrentWorldCenterPosition(), zoom_}; }
    bool returnTo(const View& view, const CameraMove& move = {});
    // Stays with the object from now on, so many pixels from the middle of the screen. Null ends it.
    void snapCameraToObject(ObjectBase* obj, const Vec2& shift = Vec2(0));

    // ---- Steps of the zoom. A speed of 2 takes half the time. ----
    using Drag = CameraDragStrategy;
    enum class Aim { center, stay };  // whether the point comes to the middle of the screen
    bool zoomInToPosition(const Vec2& position, Aim aim, float speed = 1, Drag whenDrag = Drag::AllowDrag);
    bool zoomOutToPosition(const Vec2& position, Aim aim, float speed = 1, Drag whenDrag = Drag::AllowDrag);
    bool zoomInMaxToPosition(const Vec2& position, float speed = 1, Drag whenDrag = Drag::AllowDrag);
    bool zoomInToCursorPosition(float speed = 1, Drag whenDrag = Drag::AllowDrag);
    bool zoomOutToCursorPosition(float speed = 1, Drag whenDrag = Drag::AllowDrag);
    bool zoomInToScreenCenter(float speed = 1, Drag whenDrag = Drag::AllowDrag);
    bool zoomOutToScreenCenter(float speed = 1, Drag whenDrag = Drag::AllowDrag);
    // Comes back inside the bounds, softly. Too high or too low, it comes back by itself.
    void adjustCurrentZoom(Drag whenDrag = Drag::AllowDrag);
    // Goes back to where it began.
    void stopZooming();
    tessel::Event<> onZoomStarted;
    // For developers: unless it is 0, every way takes so many seconds, and so does a jump.
    float cheatZoomDuration = 0;
    bool zooming() const { return zooming_; }
    CameraDragStrategy dragStrategy() const { return dragStrategy_; }

    // ---- The player's hand ----
    bool isDragStarted = false;
    bool isMultitouchActive = false;
    void translate(const Vec3& way);
    // Back inside the bounds at once. Gives how far that was.
    Vec3 clampCameraPosition();
    // By how many pixels two fingers came nearer to each other.
    void touchZoom(float delta, const Vec2& screenZoomPoint);
    float baseTouchZoomSpeed = 0;

    // ---- What it sees ----
    const Vec3& getPosition() const { return position_; }
    const ZoomInfo& currentZoomInfo() const { return zoom_; }
    // The step that it is at or goes to, as a CameraMove's helpZoomIndex names it.
    int stepIndex() const { return stepIndex_; }
    float curCameraAngle() const { return angle_; }
    void addCameraAngle(float degrees);
    static Vec2 getScreenCenterPosition();
    // The point of the ground under a point of the screen, or of a plane above it.
    Vec3 screenToCameraView(const Vec2& screenPos, float height = 0) const;
    // The ground below the left and the right end of the screen, which has to stay inside the bounds.
    std::array<Vec3, 2> viewEnds() const;
    Vec3 getCurrentWorldCenterPosition() const { return screenToCameraView(getScreenCenterPosition()); }
    bool isCameraOnBirdViewHeight() const { return height() >= birdViewHeight(); }
    bool isCameraOnBuildingsViewHeight() const { return height() <= BUILDINGS_VIEW_HEIGHT; }
    // 1 from afar, up to 2 from nearby: how much greater things of the interface are that belong to objects.
    float zoomFactor() const;

protected:
    struct Kind {
        int heightAxis;  // of the world; the other two are the ground
        std::vector<ZoomInfo> standardZoomSteps;
        bool hasAnchor;  // without one, Aim::stay is Aim::center
    };
    explicit TesselCameraManager(Kind kind);

    // Puts the engine's camera where this one is.
    virtual void apply() const = 0;
    // Where on the screen it aims for the pointer, and for two fingers that bring it so much nearer.
    virtual Vec2 cursorZoomPoint() const;
    virtual Vec2 touchZoomPoint(const Vec2& fingers, float nearer) const { return fingers; }

private:
    static constexpr float BUILDINGS_VIEW_HEIGHT = 15;

    // The way from one place to another.
    struct Transition {
        Vec3 start = Vec3(0), end = Vec3(0);
        float startAngle = 0, endAngle = 0;
        std::optional<Vec3> anchor;  // what stays where it is on the screen
    };

    float height() const { return position_[kind_.heightAxis]; }
    void setHeight(float height) { position_[kind_.heightAxis] = height; }
    int depthAxis() const { return 3 - kind_.heightAxis; }  // the ground's second one, after x
    float nearestViewHeight() const { return kind_.standardZoomSteps[1].y; }
    float birdViewHeight() const { return kind_.standardZoomSteps.rbegin()[1].y; }

    int clampNewZoom(int step) const;
    int maxUserStep() const { return static_cast<int>(steps_.size()) - 2; }
    int minStep() const;
    int maxStep() const;
    int stepNear(float height) const;
    float angleAt(float height) const;

    bool setZoom(const ZoomInfo& zoom, const Vec2& screenPos, Aim aim, const CameraMove& move,
                 float height = 0);
    void startTransition(float height);
    void onTransformUpdate(float share);
    void onTransformComplete();
    void setStoppedState();
    void adjustCameraPosition();
    Vec3 getCameraClampPos() const;

    void onFrameUpdate();
    bool isNeedRescale() const;
    void zoomToNearAllowedStep();
    void followObject();

    const Kind kind_;
    std::vector<ZoomInfo> steps_;
    CameraBounds bounds_;
    Vec3 position_ = Vec3(0);
    float angle_ = 0;

    ZoomInfo zoom_;  // where it is or goes to
    int stepIndex_ = 0;
    bool zooming_ = false;
    CameraDragStrategy dragStrategy_ = CameraDragStrategy::AllowDrag;
    Vec2 screenPos_ = Vec2(0);
    Aim aim_ = Aim::center;
    Transition transition_;

    tessel::Handle<ObjectBase> snapToObject_;
    Vec2 snapShift_ = Vec2(0);
};

}  // namespace wrenholt

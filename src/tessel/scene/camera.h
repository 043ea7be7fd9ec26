// The eye of the world. It sees along +z of its object, in plain perspective. Every conversion follows a
// change of the camera in the same call, is never clamped and never gives NaN.
#pragma once

#include "tessel/gfx/draw_list.h"
#include "tessel/scene/component.h"
#include "tessel/scene/object.h"

namespace tessel {

class Camera : public Component {
public:
    // The camera that the world is drawn with: the first one in the scene. Null before the engine made one
    // or after it was destroyed.
    static Camera* main();

    float fieldOfView() const { return fieldOfView_; }  // vertical, in degrees
    void setFieldOfView(float degrees) { fieldOfView_ = degrees; }
    float nearDistance() const { return near_; }
    float farDistance() const { return far_; }
    float orthographicSize() const { return orthographicSize_; }  // stored, without effect
    void setOrthographicSize(float size) { orthographicSize_ = size; }

    // Screen points are pixels from the lower left; z is the distance in front of the camera.
    Vec3 worldToScreen(const Vec3& point) const;
    Vec3 screenToWorld(const Vec3& point) const;
    Ray rayThrough(const Vec2& pixel) const;
    View view() const;

    std::shared_ptr<Component> copy() const override { return std::make_shared<Camera>(*this); }

protected:
    void enabled() override;
    void destroyed() override;

private:
    Mat4 toCamera() const;
    Vec3 towards(const Vec2& pixel) const;  // from the camera, to distance 1 in front of it

    float fieldOfView_ = 30;
    float near_ = 0.5f;
    float far_ = 500;
    float orthographicSize_ = 5;
};

}  // namespace tessel

// The eye of the world. It sees along +z of its object, in plain perspective or without any. Every conversion
// follows a change of the camera in the same call, is never clamped and never gives NaN.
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

    enum class Projection { perspective, orthographic };
    void setProjection(Projection projection) { isFlat_ = projection == Projection::orthographic; }
    void setFieldOfView(float degrees) { fieldOfView_ = degrees; }  // vertical
    float nearDistance() const { return near_; }
    float farDistance() const { return far_; }
    float orthographicSize() const { return orthographicSize_; }  // half the height of what is seen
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
    float pixelsAt(float depth) const;  // that a thing of size 1 takes, so far in front of the camera
    Vec3 towards(const Vec2& pixel, float depth) const;  // from the camera

    bool isFlat_ = false;
    float fieldOfView_ = 30;
    float near_ = 0.5f;
    float far_ = 500;
    float orthographicSize_ = 5;
};

}  // namespace tessel

/*
 * Turns world points into screen pixels and back, gives rays through pixels and builds the
 * matrices of a view. pixelsAt() sets the scale for all of these, so points, rays and the drawn
 * picture agree. Nothing is cached between calls but the pointer to the main camera, which
 * enabled() sets and destroyed() clears.
 */
#include "tessel/scene/camera.h"

#include "tessel/platform/screen.h"

namespace tessel {
namespace {

Camera* mainCamera = nullptr;

// A window can be minimised to nothing.
Vec2 screenSize() {
    return glm::max(Screen::instance().size(), Vec2(1));
}

// How many pixels a thing of size 1 takes at distance 1.
float pixelsAtOne(float fieldOfView, float screenHeight) {
    return screenHeight * 0.5f / std::tan(glm::radians(glm::clamp(fieldOfView, 0.01f, 179.9f)) * 0.5f);
}

// What stands exactly beside the camera would be infinitely far out of the picture.
float dividable(float depth) {
    constexpr float least = 1e-6f;
    return std::abs(depth) < least ? std::copysign(least, depth) : depth;
}

}  // namespace

Camera* Camera::main() {
    return mainCamera;
}

void Camera::enabled() {
    if (!mainCamera) mainCamera = this;
}

// A camera that is merely switched off stays the main one. After this, the next camera to be
// enabled takes its place.
void Camera::destroyed() {
    if (mainCamera == this) mainCamera = nullptr;
}

Mat4 Camera::toCamera() const {
    // Transposing a rotation inverts it, so no general inverse is needed.
    Mat4 matrix = glm::transpose(object().transform().turn());
    matrix[3] = Vec4(-transformDirection(matrix, object().transform().worldPosition()), 1);
    return matrix;
}

float Camera::pixelsAt(float depth) const {
    const float height = screenSize().y;
    // Without perspective the depth plays no part: at a height of 1080 and a size of 5, one unit
    // takes 540 / 5 = 108 pixels.
    return isFlat_ ? height * 0.5f / dividable(orthographicSize_)
                   : pixelsAtOne(fieldOfView_, height) / dividable(depth);
}

Vec3 Camera::worldToScreen(const Vec3& point) const {
    const Vec3 seen = transformPoint(toCamera(), point);
    // In perspective the scale is negative behind the camera, which mirrors the point about the
    // middle; a negative z tells.
    return Vec3(screenSize() * 0.5f + Vec2(seen) * pixelsAt(seen.z), seen.z);
}

Vec3 Camera::towards(const Vec2& pixel, float depth) const {
    const Vec2 across = (pixel - screenSize() * 0.5f) / pixelsAt(depth);
    return transformDirection(object().transform().turn(), Vec3(across, depth));
}

Vec3 Camera::screenToWorld(const Vec3& point) const {
    return object().transform().worldPosition() + towards(Vec2(point), point.z);
}

Ray Camera::rayThrough(const Vec2& pixel) const {
    // Flat rays start side by side at depth 0 and run parallel. Both kinds have a direction of
    // length 1.
    if (isFlat_) return {screenToWorld(Vec3(pixel, 0)), towards(screenSize() * 0.5f, 1)};
    return {object().transform().worldPosition(), glm::normalize(towards(pixel, 1))};
}

View Camera::view() const {
    const Vec2 screen = screenSize();
    const Vec2 scale = pixelsAt(1) * 2.0f / screen;
    const float depth = far_ - near_;
    // Depth has to come out as -1 at near_ and 1 at far_. Flat, 0.5 gives (2 * 0.5 - 500.5) /
    // 499.5 = -1.
    const Vec4 z = isFlat_ ? Vec4(0, 0, 2 / depth, 0) : Vec4(0, 0, (far_ + near_) / depth, 1);
    const Vec4 w =
        isFlat_ ? Vec4(0, 0, -(far_ + near_) / depth, 1) : Vec4(0, 0, -2 * far_ * near_ / depth, 0);
    View view;
    view.toCamera = toCamera();
    view.toScreen = Mat4(Vec4(scale.x, 0, 0, 0), Vec4(0, scale.y, 0, 0), z, w) * view.toCamera;
    view.position = object().transform().worldPosition();
    view.screen = screen;
    return view;
}

}  // namespace tessel

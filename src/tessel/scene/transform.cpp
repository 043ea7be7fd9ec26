#include "tessel/scene/transform.h"

#include "tessel/scene/object.h"

namespace tessel {
namespace {

// The lengths of the axes; a mirrored matrix gets its sign back on x.
Vec3 scaleOf(const Mat4& matrix) {
    Vec3 scale(glm::length(Vec3(matrix[0])), glm::length(Vec3(matrix[1])), glm::length(Vec3(matrix[2])));
    if (glm::determinant(glm::mat3(matrix)) < 0) scale.x = -scale.x;
    return scale;
}

float divided(float value, float scale) {
    return scale == 0 ? 0 : value / scale;
}

Mat4 turnOf(const Mat4& matrix) {
    const Vec3 scale = scaleOf(matrix);
    Mat4 turn(1);
    for (int axis = 0; axis < 3; axis++)
        if (scale[axis] != 0) turn[axis] = matrix[axis] / scale[axis];
    return turn;
}

}  // namespace

Transform* Transform::parent() const {
    Object* parent = object_.parent();
    return parent ? &parent->transform() : nullptr;
}

void Transform::setPosition(const Vec3& position) {
    if (position == position_) return;
    position_ = position;
    placeChanged();
}

void Transform::setRotation(const Vec3& angles) {
    if (angles == rotation_) return;
    // Whole turns beyond one are dropped, so that endless turning keeps its precision.
    rotation_ = Vec3(std::fmod(angles.x, 360.0f), std::fmod(angles.y, 360.0f), std::fmod(angles.z, 360.0f));
    for (int axis = 0; axis < 3; axis++)
        if (std::abs(angles[axis]) <= 360) rotation_[axis] = angles[axis];
    placeChanged();
}

void Transform::setScale(const Vec3& scale) {
    if (scale == scale_) return;
    scale_ = scale;
    placeChanged();
}

void Transform::setPlace(const Transform& other) {
    position_ = other.position_;
    rotation_ = other.rotation_;
    scale_ = other.scale_;
    placeChanged();
}

void Transform::setOrigin(Origin* origin) {
    origin_ = origin;
    placeChanged();
}

Vec3 Transform::offset() const {
    return origin_ ? position_ + origin_->originInParent() : position_;
}

Vec3 Transform::worldPosition() const {
    return Vec3(matrix()[3]);
}

void Transform::setWorldPosition(const Vec3& position) {
    const Transform* above = parent();
    const Vec3 inParent = above ? above->toLocal(position) : position;
    setPosition(origin_ ? inParent - origin_->originInParent() : inParent);
}

void Transform::setWorldRotation(const Vec3& angles) {
    const Transform* above = parent();
    const Mat4 turned = above ? turnOf(above->matrix()) : Mat4(1);
    setRotation(turned == Mat4(1) ? angles : anglesFrom(glm::transpose(turned) * rotationFrom(angles)));
}

void Transform::lookAt(const Vec3& worldPoint) {
    setWorldRotation(anglesTowards(worldPoint - worldPosition()));
}

const Mat4& Transform::matrix() const {
    if (changed_) {
        const Transform* above = parent();
        matrix_ = above ? above->matrix() * matrixInParent() : matrixInParent();
        changed_ = false;
    }
    return matrix_;
}

Mat4 Transform::matrixInParent() const {
    return placeMatrix(offset(), rotation_, scale_);
}

Vec3 Transform::toLocal(const Vec3& worldPoint) const {
    const Transform* above = parent();
    Vec3 point = (above ? above->toLocal(worldPoint) : worldPoint) - offset();
    if (rotation_ != Vec3(0)) point = transformDirection(glm::transpose(rotationFrom(rotation_)), point);
    return {divided(point.x, scale_.x), divided(point.y, scale_.y), divided(point.z, scale_.z)};
}

void Transform::setMatrix(const Mat4& world) {
    const Transform* above = parent();
    Mat4 local = above ? glm::inverse(above->matrix()) * world : world;
    if (origin_) local[3] -= Vec4(origin_->originInParent(), 0);
    position_ = Vec3(local[3]);
    rotation_ = anglesFrom(turnOf(local));
    scale_ = scaleOf(local);
    placeChanged();
}

void Transform::placeChanged() {
    touch();
    if (Transform* above = parent()) above->touchContent();
}

void Transform::touchContent() {
    for (Transform* place = this; place && !place->contentChanged_; place = place->parent())
        place->contentChanged_ = true;
}

void Transform::touch() {
    if (changed_) return;
    changed_ = true;
    version_++;
    for (size_t i = 0; i < object_.childCount(); i++)
        object_.child(i).transform().touch();
}

}  // namespace tessel
